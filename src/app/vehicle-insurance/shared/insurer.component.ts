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
import { follow } from '../../common/fields/control-state';
import { enable } from '../../common/fields/enable';
import { SearchSelectComponent } from '../../common/fields/search-select.component';
import { textControl } from '../../common/fields/text-control';
import { filled, listed, rule } from '../../common/fields/validators';
import { InsurerEntries } from './last-policy.rules';
import { brings, changesOf, judge, Offered } from './looked-up';
import { Insurer, MotorLookUps } from './motor-look-ups';

export function insurerForm() {
  return new FormGroup({
    name: textControl(filled('Choose the insurer')),
    branch: textControl(),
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
  imports: [SearchSelectComponent],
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
    <ng-content />
    <!-- Nobody is at the last field yet when it turns out that there are no branches. -->
    @if (mayHaveBranches(insurer())) {
      <ui-search-select [label]="branchLabel()" [options]="offered()" [control]="fields.branch" />
    }
  `,
  host: { class: 'fields' },
})
export class InsurerComponent implements OnInit {
  readonly form = input.required<ReturnType<typeof insurerForm>>();
  readonly insurers = input.required<Offered<Insurer>>();
  /** In the record. The list may come late, or not at all. */
  readonly known = input.required<InsurerEntries>();
  readonly label = input('Insurer');
  readonly branchLabel = input('Branch (optional)');

  private readonly lookUps = inject(MotorLookUps);
  protected readonly names = computed(() =>
    this.insurers()
      .entries()
      .map(({ value }) => value),
  );
  protected readonly insurer = follow(this.form, ({ controls }) => controls.name.value);
  /** The last list that has come, and whose it is */
  private readonly branches = signal<{ of?: string; list: readonly string[] }>({ list: [] });
  protected readonly offered = computed(() => {
    const { list, of } = this.branches();
    return of === this.insurer() ? list : [];
  });

  constructor() {
    effect(() => {
      if (this.names().length) untracked(() => this.form().controls.name.updateValueAndValidity());
    });
  }

  ngOnInit(): void {
    const { address, branch, name } = this.form().controls;
    if (name.value) {
      // The list may never come. Until then there is what was chosen before.
      this.branches.set({ of: name.value, list: [branch.value].filter(Boolean) });
      if (!branch.value) enable(branch, false);
    }
    // Without the list, any name will do.
    const isTaken = (insurer: string) =>
      !this.names().length || [this.known().name, ...this.names()].includes(insurer);
    name.addValidators(rule(isTaken, 'Choose an insurer from the list'));
    name.addAsyncValidators(
      brings(
        (insurer) =>
          this.insurers()
            .entries()
            .find(({ value }) => value === insurer)?.id,
        (company) => orNothing(this.lookUps.branches(company)),
        (branches = []) => this.take(branches),
      ),
    );
    const taken = () => [this.known().branch, ...this.branches().list]; // it may not be listed any more
    branch.addValidators(listed(taken, 'Choose a branch from the list'));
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
    changesOf(name).subscribe((insurer) => {
      const known = this.known();
      branch.setValue('');
      address.setValue(insurer === known.name && !known.branch ? known.address : '');
      enable(branch, this.mayHaveBranches(insurer));
    });
  }

  /** They are found by the list of insurers. */
  protected mayHaveBranches(insurer: string): boolean {
    const { list, of } = this.branches();
    return (of === insurer ? list : this.names()).length > 0;
  }

  private take(list: readonly string[]): void {
    const { branch, name } = this.form().controls;
    this.branches.set({ of: name.value, list });
    enable(branch, list.length > 0);
    // Typed while the list was on its way; what was chosen before stays if the list can't be had.
    if (!list.length && branch.value !== this.known().branch) branch.setValue('');
    judge(branch);
  }
}
