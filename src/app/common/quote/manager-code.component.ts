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
import { LookupClient } from '../backend/lookup-client';
import { isUnclearOutcome } from '../backend/outcome';
import { emitNoReplyAfterTimeout } from '../backend/short-timeout';
import { createFormSignal } from '../fields/control-state';
import { textControl } from '../fields/text-control';
import { TextComponent } from '../fields/text.component';
import { required } from '../fields/validators';
import { RequiredField } from './required-fields';

export type ManagerCodeForm = ReturnType<typeof createManagerCodeForm>;

const MISSING_CODE_MESSAGE = "Enter the manager's code";

export function createManagerCodeForm(codeValidators = required(MISSING_CODE_MESSAGE)) {
  return new FormGroup({ code: textControl(codeValidators), name: textControl() });
}

/** Returns the manager's code as a field that is required only for some actions, such as "Continue". */
export function getRequiredManagerCodeField({ controls }: ManagerCodeForm): RequiredField {
  return [controls.code, MISSING_CODE_MESSAGE];
}

const CODE_CHECK_TIMEOUT_MS = 10_000;

/**
 * Field for the code of a partner bank's relationship manager. The user can't continue if the bank refuses the code,
 * but can if the bank doesn't reply.
 */
@Component({
  selector: 'ui-manager-code',
  imports: [TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-text
      label="Manager's code{{ isOptional() ? ' (optional)' : '' }}"
      [control]="form().controls.code"
      [hint]="managerCodeHint()"
    />
  `,
})
export class ManagerCodeComponent implements OnInit {
  readonly form = input.required<ManagerCodeForm>();
  readonly isOptional = input(false);

  private readonly lookupClient = inject(LookupClient);
  private readonly destroyRef = inject(DestroyRef);
  /** The code that belongs to the manager's name in the form. */
  private codeOfShownManager = '';
  /**
   * The last code that the bank has confirmed since this page was opened. The code of a saved quote is checked again,
   * because the manager may have left the bank.
   */
  private verifiedManagerCode = '';
  private readonly shownManagerName = createFormSignal(
    this.form,
    ({ controls }) => controls.name.value,
  );
  /** Whether the current code couldn't be checked, because the bank gave no clear reply. */
  private readonly isCodeCheckUnavailable = signal(false);
  protected readonly managerCodeHint = computed(
    () =>
      this.shownManagerName() ||
      (this.isCodeCheckUnavailable()
        ? "The bank can't check the code right now. You can continue without the check"
        : ''),
  );

  ngOnInit(): void {
    const { code, name } = this.form().controls;
    if (name.value) this.codeOfShownManager = code.value;
    code.addAsyncValidators(this.validateCodeAndShowManager);
    code.valueChanges.pipe(takeUntilDestroyed(this.destroyRef)).subscribe((enteredCode) => {
      if (enteredCode !== this.codeOfShownManager) this.setShownManager('', '');
    });
    code.updateValueAndValidity();
  }

  /**
   * Asks the bank whether the code is right. If the bank doesn't reply, the code is accepted for now, and checked again
   * the next time this page is opened.
   */
  private readonly validateCodeAndShowManager: AsyncValidatorFn = ({ value }) => {
    const code = value as string;
    this.isCodeCheckUnavailable.set(false);
    if (!code || (code === this.verifiedManagerCode && code === this.codeOfShownManager))
      return of(null);
    return timer(300).pipe(
      switchMap(() => this.lookupClient.verifyMangaerCode(code)),
      emitNoReplyAfterTimeout(CODE_CHECK_TIMEOUT_MS),
      map((outcome) => {
        if (outcome.ok) {
          this.verifiedManagerCode = code;
          this.setShownManager(code, outcome.value);
          return null;
        }
        this.isCodeCheckUnavailable.set(isUnclearOutcome(outcome));
        if (isUnclearOutcome(outcome)) return null;
        this.setShownManager('', '');
        return { rule: outcome.messages[0] };
      }),
    );
  };

  /**
   * Enters the manager's name in the form. If the user hasn't edited the code, the form emits no change, so that a new
   * name from the bank doesn't create a draft.
   */
  private setShownManager(code: string, managerName: string): void {
    this.codeOfShownManager = code;
    const { controls } = this.form();
    controls.name.setValue(managerName, { emitEvent: controls.code.dirty });
  }
}
