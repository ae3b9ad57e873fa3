import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  OnInit,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MatCheckbox } from '@angular/material/checkbox';
import { distinctUntilChanged, filter, skip, startWith } from 'rxjs';
import { controlState } from '../fields/control-state';
import { enable } from '../fields/enable';
import { SearchSelectComponent } from '../fields/search-select.component';
import { textControl } from '../fields/text-control';
import { filled, listed } from '../fields/validators';
import { AddressComponent, addressFields } from './address.component';
import { IdentityComponent, identityFields } from './identity.component';
import { insuredNominee, Member, relationToRead } from './proposer.rules';

export type NomineeForm = ReturnType<typeof nomineeForm>;

/** `relations`: as the back end calls them. */
export function nomineeForm(relations: () => readonly string[]) {
  const address = addressFields();
  const sameAddress = new FormControl(true, { nonNullable: true });
  const follow = () =>
    Object.values(address).forEach((control) => enable(control, !sameAddress.value));
  follow();
  sameAddress.valueChanges.subscribe(follow);
  return new FormGroup({
    relation: textControl(
      filled('Choose the relation'),
      listed(() => relations().map(relationToRead), 'Choose a relation from the list'),
    ),
    ...identityFields(),
    sameAddress,
    ...address,
  });
}

/** Who receives the money. An insured relative need not be entered again. */
@Component({
  selector: 'ui-nominee',
  imports: [
    AddressComponent,
    IdentityComponent,
    MatCheckbox,
    ReactiveFormsModule,
    SearchSelectComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form().controls;
    <ui-search-select
      label="Relation to the proposer"
      [options]="relationsToRead()"
      [control]="fields.relation"
    />
    <ui-identity [form]="form()" />
    <mat-checkbox [formControl]="fields.sameAddress">Lives at the same address</mat-checkbox>
    @if (!sameAddress.value()) {
      <ui-address short [form]="form()" />
    }
  `,
  host: { class: 'stack', 'data-of': 'Nominee' },
})
export class NomineeComponent implements OnInit {
  readonly form = input.required<NomineeForm>();
  readonly relations = input.required<readonly string[]>();
  readonly members = input.required<readonly Member[]>();

  private readonly closed = inject(DestroyRef);
  protected readonly relationsToRead = computed(() => this.relations().map(relationToRead).sort());
  protected readonly sameAddress = controlState(
    computed(() => this.form().controls.sameAddress),
    signal(''),
  );

  ngOnInit(): void {
    const { relation, dateOfBirth } = this.form().controls;
    relation.valueChanges
      .pipe(
        startWith(relation.value),
        distinctUntilChanged(),
        skip(1),
        filter((typed) => this.relationsToRead().includes(typed)),
        takeUntilDestroyed(this.closed),
      )
      .subscribe((chosen) => {
        this.form().patchValue(insuredNominee(chosen, this.members()));
        if (dateOfBirth.value) dateOfBirth.markAsTouched(); // an insured child is no nominee
      });
  }
}
