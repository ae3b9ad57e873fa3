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
import { AsyncValidatorFn, FormGroup } from '@angular/forms';
import { map, of, switchMap, timer } from 'rxjs';
import { briefly } from '../backend/briefly';
import { LookupClient } from '../backend/lookup-client';
import { isUnanswered } from '../backend/outcome';
import { follow } from '../fields/control-state';
import { textControl } from '../fields/text-control';
import { TextComponent } from '../fields/text.component';
import { filled } from '../fields/validators';
import { Needed } from './needed';

export type ManagerForm = ReturnType<typeof managerForm>;

const MISSING = "Enter the manager's code";

export function managerForm(codeRules = filled(MISSING)) {
  return new FormGroup({ code: textControl(codeRules), name: textControl() });
}

/** For forms that can do without the code until then. */
export function neededOfCode({ controls }: ManagerForm): Needed {
  return [controls.code, MISSING];
}

/** No sale waits longer for the bank to tell whose code it is. */
const MOST = 10_000;

/** A partner bank's relationship manager. Only a code that the bank refuses holds the sale. */
@Component({
  selector: 'ui-manager-code',
  imports: [TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-text
      label="Manager's code{{ optional() ? ' (optional)' : '' }}"
      [control]="form().controls.code"
      [hint]="hint()"
    />
  `,
})
export class ManagerCodeComponent implements OnInit {
  readonly form = input.required<ManagerForm>();
  readonly optional = input(false);

  private readonly lookups = inject(LookupClient);
  private readonly closed = inject(DestroyRef);
  /** The last code whose manager was told. */
  private settled = '';
  /** The last code that the bank has taken since. Who had one when the quote was saved may have left. */
  private taken = '';
  private readonly name = follow(this.form, ({ controls }) => controls.name.value);
  /** No answer came for the code that stands there. */
  private readonly isUnchecked = signal(false);
  protected readonly hint = computed(
    () =>
      this.name() ||
      (this.isUnchecked()
        ? "The bank can't check the code right now. You can continue without the check"
        : ''),
  );

  ngOnInit(): void {
    const { code, name } = this.form().controls;
    if (name.value) this.settled = code.value;
    code.addAsyncValidators(this.findManager);
    code.valueChanges.pipe(takeUntilDestroyed(this.closed)).subscribe((typed) => {
      if (typed !== this.settled) this.settle('', '');
    });
    code.updateValueAndValidity();
  }

  /** Whoever goes on at once waits for it. Without an answer, the next visit asks again. */
  private readonly findManager: AsyncValidatorFn = ({ value }) => {
    const code = value as string;
    this.isUnchecked.set(false);
    if (!code || (code === this.taken && code === this.settled)) return of(null);
    return timer(300).pipe(
      switchMap(() => this.lookups.verifyMangaerCode(code)),
      briefly(MOST),
      map((outcome) => {
        if (outcome.ok) {
          this.taken = code;
          this.settle(code, outcome.value);
          return null;
        }
        this.isUnchecked.set(isUnanswered(outcome));
        if (isUnanswered(outcome)) return null;
        this.settle('', '');
        return { rule: outcome.messages[0] };
      }),
    );
  };

  /** Whoever only looks at a saved quote has typed nothing, whatever the bank calls its manager now. */
  private settle(code: string, manager: string): void {
    this.settled = code;
    const { controls } = this.form();
    controls.name.setValue(manager, { emitEvent: controls.code.dirty });
  }
}
