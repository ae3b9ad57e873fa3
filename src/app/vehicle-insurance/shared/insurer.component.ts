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
import { acceptedOutcome, Outcome } from '../../common/backend/outcome';
import { createFormSignal } from '../../common/fields/control-state';
import { SearchSelectComponent } from '../../common/fields/search-select.component';
import { setEnabled } from '../../common/fields/set-enabled';
import { textControl } from '../../common/fields/text-control';
import { createValidator, oneOfValidator, required } from '../../common/fields/validators';
import {
  createLookUpValidator,
  observeValueChanges,
  OptionsLoader,
  revalidateFields,
} from './look-up-validator';
import { Insurer, MotorLookUps } from './motor-look-ups';
import { InsurerEntries } from './previous-policy.rules';

export function createInsurerForm() {
  return new FormGroup({
    name: textControl(required('Choose the insurer')),
    branch: textControl(),
    address: textControl(),
  });
}

/** Turns a failed request for an insurer's branches into an empty reply, because the branch is optional. */
function treatFailureAsEmptyReply<T>(
  request: Observable<Outcome<T>>,
): Observable<Outcome<T | undefined>> {
  return request.pipe(map((outcome) => (outcome.ok ? outcome : acceptedOutcome(undefined))));
}

/** Form fields for an insurer and its branch. Other fields, for example the policy number, can be passed as content. */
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
      (focusin)="insurerLoader().load()"
    />
    <ng-content />
    <!-- The branch is the last field, so that it can disappear before the user reaches it if there are no branches. -->
    @if (asksForBranch(insurerName())) {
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
  readonly form = input.required<ReturnType<typeof createInsurerForm>>();
  readonly insurerLoader = input.required<OptionsLoader<Insurer>>();
  /** The insurer and branch from the record. They are valid even if the loaded lists don't contain them. */
  readonly initialEntries = input.required<InsurerEntries>();
  readonly label = input('Insurer');
  readonly branchLabel = input('Branch (optional)');

  private readonly motorLookUps = inject(MotorLookUps);
  protected readonly insurerNames = computed(() =>
    this.insurerLoader()
      .options()
      .map(({ value }) => value),
  );
  protected readonly insurerName = createFormSignal(
    this.form,
    ({ controls }) => controls.name.value,
  );
  private readonly loadedBranches = signal<{ insurerName?: string; names: readonly string[] }>({
    names: [],
  });
  protected readonly branchOptions = computed(() => {
    const { names, insurerName } = this.loadedBranches();
    return insurerName === this.insurerName() ? names : [];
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
      // Until the insurer's branches have loaded, the saved branch is the only option.
      this.loadedBranches.set({ insurerName: name.value, names: [branch.value].filter(Boolean) });
      if (!branch.value) setEnabled(branch, false);
    }
    // If the list of insurers hasn't loaded, any name is valid.
    const isAllowedInsurer = (insurer: string) =>
      !this.insurerNames().length ||
      [this.initialEntries().name, ...this.insurerNames()].includes(insurer);
    name.addValidators(createValidator(isAllowedInsurer, 'Choose an insurer from the list'));
    name.addAsyncValidators(
      createLookUpValidator(
        (insurer) =>
          this.insurerLoader()
            .options()
            .find(({ value }) => value === insurer)?.id,
        (companyCode) =>
          treatFailureAsEmptyReply(this.motorLookUps.loadInsurerBranches(companyCode)),
        (branches = []) => this.applyLoadedBranches(branches),
      ),
    );
    const allowedBranches = () => [this.initialEntries().branch, ...this.loadedBranches().names]; // the saved branch may no longer be listed
    branch.addValidators(oneOfValidator(allowedBranches, 'Choose a branch from the list'));
    branch.addAsyncValidators(
      createLookUpValidator(
        (branchName) => branchName,
        (branchName) => treatFailureAsEmptyReply(this.motorLookUps.loadBranchAddress(branchName)),
        (branchAddress) => {
          const savedInsurer = this.initialEntries();
          const isSavedBranch =
            name.value === savedInsurer.name && branch.value === savedInsurer.branch;
          address.setValue(branchAddress || (isSavedBranch ? savedInsurer.address : ''));
        },
      ),
    );
    observeValueChanges(name).subscribe((insurer) => {
      const savedInsurer = this.initialEntries();
      branch.setValue('');
      address.setValue(
        insurer === savedInsurer.name && !savedInsurer.branch ? savedInsurer.address : '',
      );
      setEnabled(branch, this.asksForBranch(insurer));
    });
  }

  /**
   * Whether the insurer has branches, or may have some that haven't loaded yet. Without the list of insurers, branches
   * can't be loaded.
   */
  protected asksForBranch(insurer: string): boolean {
    const { names, insurerName } = this.loadedBranches();
    return (insurerName === insurer ? names : this.insurerNames()).length > 0;
  }

  private applyLoadedBranches(branchNames: readonly string[]): void {
    const { branch, name } = this.form().controls;
    this.loadedBranches.set({ insurerName: name.value, names: branchNames });
    setEnabled(branch, branchNames.length > 0);
    // Clears a branch that the user has typed while the branches were loading. The saved branch stays, because the
    // request may have failed.
    if (!branchNames.length && branch.value !== this.initialEntries().branch) branch.setValue('');
    revalidateFields(branch);
  }
}
