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
import { FormGroup } from '@angular/forms';
import { map, Observable } from 'rxjs';
import { accepted, Outcome } from '../../common/backend/outcome';
import { formSignal } from '../../common/fields/control-state';
import { SearchSelectComponent } from '../../common/fields/search-select.component';
import { setEnabled } from '../../common/fields/set-enabled';
import { textControl } from '../../common/fields/text-control';
import { oneOf, required, validator } from '../../common/fields/validators';
import { InsurerEntries } from './last-policy.rules';
import { distinctChanges, lookUpValidator, OptionsLoader, revalidate } from './look-up-validator';
import { Insurer, MotorLookUps } from './motor-look-ups';

export function insurerForm() {
  return new FormGroup({
    name: textControl(required('Choose the insurer')),
    branch: textControl(),
    address: textControl(),
  });
}

/** No sale waits for what is known of branches. */
function ignoreFailure<T>(request: Observable<Outcome<T>>): Observable<Outcome<T | undefined>> {
  return request.pipe(map((outcome) => (outcome.ok ? outcome : accepted(undefined))));
}

/** Who has insured the vehicle, and which branch. More about that policy is the content. */
@Component({
  selector: 'app-insurer',
  imports: [SearchSelectComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form().controls;
    <ui-search-select
      class="wide"
      [label]="label()"
      [options]="insurerNames()"
      [control]="fields.name"
      (focusin)="insurers().load()"
    />
    <ng-content />
    <!-- Nobody is at the last field yet when it turns out that there are no branches. -->
    @if (mayHaveBranches(insurer())) {
      <ui-search-select
        [label]="branchLabel()"
        [options]="branchOptions()"
        [control]="fields.branch"
      />
    }
  `,
  host: { class: 'fields' },
})
export class InsurerComponent implements OnInit {
  readonly form = input.required<ReturnType<typeof insurerForm>>();
  readonly insurers = input.required<OptionsLoader<Insurer>>();
  /** In the record. The list may come late, or not at all. */
  readonly initialEntries = input.required<InsurerEntries>();
  readonly label = input('Insurer');
  readonly branchLabel = input('Branch (optional)');

  private readonly lookUps = inject(MotorLookUps);
  protected readonly insurerNames = computed(() =>
    this.insurers()
      .options()
      .map(({ value }) => value),
  );
  protected readonly insurer = formSignal(this.form, ({ controls }) => controls.name.value);
  /** The last list that has come, and whose it is */
  private readonly branches = signal<{ insurerName?: string; list: readonly string[] }>({
    list: [],
  });
  protected readonly branchOptions = computed(() => {
    const { list, insurerName } = this.branches();
    return insurerName === this.insurer() ? list : [];
  });

  constructor() {
    effect(() => {
      if (this.insurerNames().length)
        untracked(() => this.form().controls.name.updateValueAndValidity());
    });
  }

  ngOnInit(): void {
    const { address, branch, name } = this.form().controls;
    if (name.value) {
      // The list may never come. Until then there is what was chosen before.
      this.branches.set({ insurerName: name.value, list: [branch.value].filter(Boolean) });
      if (!branch.value) setEnabled(branch, false);
    }
    // Without the list, any name will do.
    const isAccepted = (insurer: string) =>
      !this.insurerNames().length ||
      [this.initialEntries().name, ...this.insurerNames()].includes(insurer);
    name.addValidators(validator(isAccepted, 'Choose an insurer from the list'));
    name.addAsyncValidators(
      lookUpValidator(
        (insurer) =>
          this.insurers()
            .options()
            .find(({ value }) => value === insurer)?.id,
        (company) => ignoreFailure(this.lookUps.branches(company)),
        (branches = []) => this.setBranches(branches),
      ),
    );
    const acceptedBranches = () => [this.initialEntries().branch, ...this.branches().list]; // it may not be listed any more
    branch.addValidators(oneOf(acceptedBranches, 'Choose a branch from the list'));
    branch.addAsyncValidators(
      lookUpValidator(
        (chosen) => chosen,
        (chosen) => ignoreFailure(this.lookUps.branchAddress(chosen)),
        (branchAddress) => {
          const savedInsurer = this.initialEntries();
          const isSavedBranch =
            name.value === savedInsurer.name && branch.value === savedInsurer.branch;
          address.setValue(branchAddress || (isSavedBranch ? savedInsurer.address : ''));
        },
      ),
    );
    distinctChanges(name).subscribe((insurer) => {
      const savedInsurer = this.initialEntries();
      branch.setValue('');
      address.setValue(
        insurer === savedInsurer.name && !savedInsurer.branch ? savedInsurer.address : '',
      );
      setEnabled(branch, this.mayHaveBranches(insurer));
    });
  }

  /** They are found by the list of insurers. */
  protected mayHaveBranches(insurer: string): boolean {
    const { list, insurerName } = this.branches();
    return (insurerName === insurer ? list : this.insurerNames()).length > 0;
  }

  private setBranches(list: readonly string[]): void {
    const { branch, name } = this.form().controls;
    this.branches.set({ insurerName: name.value, list });
    setEnabled(branch, list.length > 0);
    // Typed while the list was on its way; what was chosen before stays if the list can't be had.
    if (!list.length && branch.value !== this.initialEntries().branch) branch.setValue('');
    revalidate(branch);
  }
}
