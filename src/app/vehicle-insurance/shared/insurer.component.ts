import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  OnInit,
  signal,
  untracked,
} from '@angular/core';
import { FormGroup, ValidatorFn } from '@angular/forms';
import { map, Observable } from 'rxjs';
import { accepted, Outcome } from '../../common/backend/outcome';
import { enable } from '../../common/fields/enable';
import { SearchSelectComponent } from '../../common/fields/search-select.component';
import { SelectComponent } from '../../common/fields/select.component';
import { textControl } from '../../common/fields/text-control';
import { filled, listed } from '../../common/fields/validators';
import { InsurerEntries } from './last-policy.rules';
import { brings, changesOf, Offered } from './looked-up';
import { Insurer, MotorLookUps } from './motor-look-ups';

/** `ofBranch`: what the choice of a branch has to keep. */
export function insurerForm(...ofBranch: ValidatorFn[]) {
  return new FormGroup({
    name: textControl(filled('Choose the insurer')),
    branch: textControl(...ofBranch),
    address: textControl(),
  });
}

/** No sale waits for what is known of branches. */
function orNothing<T>(found: Observable<Outcome<T>>): Observable<Outcome<T | undefined>> {
  return found.pipe(map((outcome) => (outcome.ok ? outcome : accepted(undefined))));
}

/** Who has insured the vehicle, and which branch. More about that policy is the content. */
@Component({
  selector: 'app-insurer',
  imports: [SearchSelectComponent, SelectComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form().controls;
    <ui-search-select
      class="wide"
      [label]="label()"
      [options]="names()"
      [control]="fields.name"
      (focusin)="insurers().load()"
    />
    @if (branches().length) {
      <ui-select [label]="branchLabel()" [options]="branches()" [control]="fields.branch" />
    }
    <ng-content />
  `,
  host: { class: 'fields' },
})
export class InsurerComponent implements OnInit {
  readonly form = input.required<ReturnType<typeof insurerForm>>();
  readonly insurers = input.required<Offered<Insurer>>();
  /** In the record. The list may come late, or not at all. */
  readonly known = input.required<InsurerEntries>();
  readonly label = input('Insurer');
  readonly branchLabel = input('Branch');

  private readonly lookUps = inject(MotorLookUps);
  protected readonly names = computed(() =>
    this.insurers()
      .entries()
      .map(({ value }) => value),
  );
  protected readonly branches = signal<readonly string[]>([]);

  constructor() {
    effect(() => {
      if (this.names().length) untracked(() => this.form().controls.name.updateValueAndValidity());
    });
  }

  ngOnInit(): void {
    const { address, branch, name } = this.form().controls;
    enable(branch, false);
    name.addValidators(
      listed(() => [this.known().name, ...this.names()], 'Choose an insurer from the list'),
    );
    name.addAsyncValidators(
      brings(
        (insurer) =>
          this.insurers()
            .entries()
            .find(({ value }) => value === insurer)?.id,
        (company) => orNothing(this.lookUps.branches(company)),
        (branches = []) => {
          this.branches.set(branches);
          enable(branch, branches.length > 0);
          const isListed = !branches.length || branches.includes(branch.value);
          if (branch.value && !isListed) branch.setValue('');
        },
      ),
    );
    branch.addAsyncValidators(
      brings(
        (chosen) => chosen,
        (chosen) => orNothing(this.lookUps.addressOf(chosen)),
        (found) => {
          const known = this.known();
          const isSame = name.value === known.name && branch.value === known.branch;
          address.setValue(found || (isSame ? known.address : ''));
        },
      ),
    );
    changesOf(name).subscribe(() => {
      branch.setValue('');
      address.setValue('');
    });
  }
}
