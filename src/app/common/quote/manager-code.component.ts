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
import { isUnclear } from '../backend/outcome';
import { shortTimeout } from '../backend/short-timeout';
import { formSignal } from '../fields/control-state';
import { textControl } from '../fields/text-control';
import { TextComponent } from '../fields/text.component';
import { required } from '../fields/validators';
import { RequiredField } from './required-fields';

export type ManagerCodeForm = ReturnType<typeof managerCodeForm>;

const MISSING_CODE = "Enter the manager's code";

export function managerCodeForm(codeRules = required(MISSING_CODE)) {
  return new FormGroup({ code: textControl(codeRules), name: textControl() });
}

/** For forms that can do without the code until then. */
export function requiredManagerCode({ controls }: ManagerCodeForm): RequiredField {
  return [controls.code, MISSING_CODE];
}

/** No sale waits longer for the bank to tell whose code it is. */
const MAX_WAIT = 10_000;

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
  readonly form = input.required<ManagerCodeForm>();
  readonly optional = input(false);

  private readonly lookupClient = inject(LookupClient);
  private readonly destroyRef = inject(DestroyRef);
  /** The last code whose manager was told. */
  private namedCode = '';
  /** The last code that the bank has taken since. Who had one when the quote was saved may have left. */
  private confirmedCode = '';
  private readonly name = formSignal(this.form, ({ controls }) => controls.name.value);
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
    if (name.value) this.namedCode = code.value;
    code.addAsyncValidators(this.validateCode);
    code.valueChanges.pipe(takeUntilDestroyed(this.destroyRef)).subscribe((typed) => {
      if (typed !== this.namedCode) this.setManager('', '');
    });
    code.updateValueAndValidity();
  }

  /** Whoever goes on at once waits for it. Without an answer, the next visit asks again. */
  private readonly validateCode: AsyncValidatorFn = ({ value }) => {
    const code = value as string;
    this.isUnchecked.set(false);
    if (!code || (code === this.confirmedCode && code === this.namedCode)) return of(null);
    return timer(300).pipe(
      switchMap(() => this.lookupClient.verifyMangaerCode(code)),
      shortTimeout(MAX_WAIT),
      map((outcome) => {
        if (outcome.ok) {
          this.confirmedCode = code;
          this.setManager(code, outcome.value);
          return null;
        }
        this.isUnchecked.set(isUnclear(outcome));
        if (isUnclear(outcome)) return null;
        this.setManager('', '');
        return { rule: outcome.messages[0] };
      }),
    );
  };

  /** Whoever only looks at a saved quote has typed nothing, whatever the bank calls its manager now. */
  private setManager(code: string, managerName: string): void {
    this.namedCode = code;
    const { controls } = this.form();
    controls.name.setValue(managerName, { emitEvent: controls.code.dirty });
  }
}
