import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  OnInit,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl } from '@angular/forms';
import { distinctUntilChanged, filter, skip, startWith } from 'rxjs';
import { SearchSelectComponent } from '../fields/search-select.component';
import { textControl } from '../fields/text-control';
import { filled, listed } from '../fields/validators';
import { IdentityComponent, identityFields } from '../people/identity.component';
import { relationInWords } from '../people/relations';
import { insuredNominee, Member } from './proposer.rules';

/** `relations`: as the back end calls them. */
export function nomineeFields(relations: () => readonly string[]) {
  return {
    relation: textControl(
      filled('Choose the relation'),
      listed(() => relations().map(relationInWords), 'Choose a relation from the list'),
    ),
    ...identityFields(),
  };
}

/** Who receives the money. Somebody who is insured need not be entered again. */
@Component({
  selector: 'ui-nominee',
  imports: [IdentityComponent, SearchSelectComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-search-select
      [label]="label()"
      [options]="relationsToRead()"
      [control]="form().controls.relation"
    />
    <ui-identity [form]="form()" />
  `,
  host: { class: 'stack' },
})
export class NomineeComponent implements OnInit {
  readonly form = input.required<{
    /** Some products want to know the occupation too. */
    controls: ReturnType<typeof nomineeFields> & { occupation?: FormControl<string> };
  }>();
  readonly relations = input.required<readonly string[]>();
  readonly members = input.required<readonly Member[]>();
  readonly label = input('Relation to the proposer');

  private readonly closed = inject(DestroyRef);
  protected readonly relationsToRead = computed(() => this.relations().map(relationInWords).sort());

  ngOnInit(): void {
    const { relation } = this.form().controls;
    relation.valueChanges
      .pipe(
        startWith(relation.value),
        distinctUntilChanged(),
        skip(1),
        filter((typed) => this.relationsToRead().includes(typed)),
        takeUntilDestroyed(this.closed),
      )
      .subscribe((chosen) => this.fillIn(chosen));
  }

  private fillIn(relation: string): void {
    if (!this.members().length) return;
    const { firstName, lastName, dateOfBirth, gender, occupation } = this.form().controls;
    const nominee = insuredNominee(relation, this.members());
    firstName.setValue(nominee.firstName);
    lastName.setValue(nominee.lastName);
    dateOfBirth.setValue(nominee.dateOfBirth);
    gender.setValue(nominee.gender);
    occupation?.setValue(nominee.occupation);
    if (nominee.dateOfBirth) dateOfBirth.markAsTouched(); // tells at once when it is a child
  }
}
