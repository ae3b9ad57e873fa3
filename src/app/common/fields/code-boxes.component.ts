import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  inject,
  input,
  model,
} from '@angular/core';
import { SelectAllDirective } from './select-all.directive';

export function isCompleteCode(code: string): boolean {
  return /^\d{6}$/.test(code);
}

/**
 * A field for a 6-digit code, with a box for each digit. Typing moves the focus to the next box, Backspace moves it
 * back.
 */
@Component({
  selector: 'ui-code-boxes',
  imports: [SelectAllDirective],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <fieldset [attr.aria-describedby]="errorText() ? 'code-error' : null">
      <legend>{{ label() }}</legend>
      <div>
        @for (d of digits(); track $index) {
          <!-- A click would deselect the digit, so that typing would add a second one. -->
          <input
            #box="uiSelectAll"
            uiSelectAll
            [value]="d"
            [attr.aria-label]="'Digit ' + ($index + 1) + ' of 6'"
            [attr.aria-invalid]="!!errorText()"
            inputmode="numeric"
            [attr.autocomplete]="$index ? 'off' : 'one-time-code'"
            (focus)="box.selectAll()"
            (mouseup)="box.selectAll(); $event.preventDefault()"
            (input)="enterDigitsAndMoveFocus($index, $event)"
            (keydown.backspace)="moveBackFromEmptyBox($index)"
            (keydown.arrowleft)="focusBoxByArrowKey($event, $index - 1)"
            (keydown.arrowright)="focusBoxByArrowKey($event, $index + 1)"
            (paste)="pasteCode($event)"
          />
        }
      </div>
      @if (errorText()) {
        <p id="code-error" role="alert">{{ errorText() }}</p>
      }
    </fieldset>
  `,
  styles: `
    legend {
      padding: 0;
      margin-block-end: 10px;
      font-weight: 600;
    }
    div {
      display: grid;
      grid-template-columns: repeat(6, minmax(0, 56px));
      gap: clamp(4px, 2.2vw - 3px, 8px);
    }
    input {
      inline-size: 100%;
      block-size: 60px;
      padding: 0;
      text-align: center;
      font-family: inherit;
      font-size: 1.625rem;
      font-weight: 700;
      color: var(--text);
      background: var(--panel);
      border: 1px solid var(--edge);
      border-radius: var(--round);
    }
    input:focus {
      outline: 3px solid var(--accent);
      outline-offset: -1px;
    }
    input[aria-invalid='true'] {
      border: 2px solid var(--error);
    }
    p {
      color: var(--error);
      font-weight: 600;
      font-size: 0.875rem;
      margin-block-start: 8px;
    }
  `,
})
export class CodeBoxesComponent {
  private readonly hostElement = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  readonly label = input('6-digit code');
  /** Whether to show an error while digits are missing. Set this once the user has tried to continue. */
  readonly reportsMissingDigits = input(false);
  readonly codeRefusalText = input('');
  readonly value = model('');
  protected readonly errorText = computed(() =>
    this.reportsMissingDigits() && !isCompleteCode(this.value())
      ? 'Enter all 6 digits'
      : this.codeRefusalText(),
  );
  protected readonly digits = computed(() =>
    Array.from({ length: 6 }, (_, index) => (this.value()[index] ?? '').trim()),
  );
  focusFirstBox() {
    this.focusBox(0);
  }
  focusFirstEmptyBox() {
    this.focusBox(this.digits().indexOf(''));
  }
  private focusBox(index: number) {
    this.hostElement.querySelectorAll('input')[index]?.focus();
  }
  /**
   * Writes the typed digits into `value`, where an empty box is a space. One box can receive all digits at once,
   * because phones can fill in the code from a text message.
   */
  protected enterDigitsAndMoveFocus(index: number, event: Event) {
    const input = event.target as HTMLInputElement;
    const typedDigits = input.value.replace(/\D/g, '');
    const newDigits = this.digits().map((digit) => digit || ' ');
    newDigits.splice(index, typedDigits.length || 1, ...(typedDigits || ' '));
    this.value.set(newDigits.join('').slice(0, 6).trimEnd());
    input.value = this.digits()[index];
    if (typedDigits) this.focusBox(index + typedDigits.length);
  }
  protected moveBackFromEmptyBox(index: number) {
    if (!this.digits()[index]) this.focusBox(index - 1);
  }
  /** Prevents the arrow key's default action, which would deselect the digit in the next box. */
  protected focusBoxByArrowKey(event: Event, index: number) {
    event.preventDefault();
    this.focusBox(index);
  }
  protected pasteCode(event: ClipboardEvent) {
    event.preventDefault();
    this.value.set((event.clipboardData?.getData('text') ?? '').replace(/\D/g, '').slice(0, 6));
    this.focusBox(5);
  }
}
