/*
 * Draws one required text or password input together with its label, its error text and, for
 * passwords, a button that shows or hides the characters. Typed text stays in the DOM and isn't
 * copied into a signal, so a surrounding form has to read it under `name`. That name is also the
 * element's id, so it must be unique on the page. When a form runs `checkValidity()`, the browser
 * fires `invalid` at an empty field, which turns the error display on; the next input event turns
 * it off.
 */
import { ChangeDetectionStrategy, Component, computed, input, signal } from '@angular/core';

/** An input field without Angular Material and Angular's forms package, so that the sign-in page loads quickly. */
@Component({
  selector: 'app-sign-in-field',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div class="box" [class.wrong]="isValueMissing()">
      <label [attr.for]="name()">{{ label() }}</label>
      <input
        required
        autocapitalize="off"
        spellcheck="false"
        [id]="name()"
        [name]="name()"
        [type]="isPasswordShown() ? 'text' : type()"
        [value]="initialValue()"
        [attr.autocomplete]="autocomplete()"
        [attr.inputmode]="autocomplete() === 'email' ? 'email' : null"
        [attr.aria-invalid]="isValueMissing()"
        [attr.aria-describedby]="isValueMissing() ? name() + '-error' : null"
        (invalid)="isValueMissing.set(true)"
        (input)="isValueMissing.set(false)"
      />
      @if (type() === 'password') {
        <button
          type="button"
          [attr.aria-label]="(isPasswordShown() ? 'Hide ' : 'Show ') + uncapitalizedLabel()"
          (click)="isPasswordShown.set(!isPasswordShown())"
        >
          <svg viewBox="0 0 32 32" aria-hidden="true">
            <path d="M2 16c2-4 6-9 14-9s12 5 14 9c-2 4-6 9-14 9S4 20 2 16z" />
            <circle cx="16" cy="16" r="5" />
            @if (isPasswordShown()) {
              <path d="M6 5l20 22" />
            }
          </svg>
        </button>
      }
    </div>
    @if (isValueMissing()) {
      <p [id]="name() + '-error'">Enter the {{ uncapitalizedLabel() }}</p>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .box {
      position: relative;
    }
    label {
      position: absolute;
      inset: 0.5rem 16px auto;
      font-size: 0.84375rem;
      line-height: 1.125rem;
      color: var(--text-soft);
      pointer-events: none;
    }
    input {
      inline-size: 100%;
      min-block-size: 3.75rem;
      padding: 1.6875rem 16px 0.5rem;
      border: 1px solid var(--edge);
      border-radius: var(--round);
      background: var(--panel);
      color: var(--text);
      font: inherit;
    }
    input[type='password'],
    button + input {
      padding-inline-end: 56px;
    }
    input:focus {
      outline: 2px solid var(--accent);
      outline-offset: -2px;
    }
    .wrong input {
      outline: 2px solid var(--error);
      outline-offset: -2px;
    }
    .wrong label,
    p {
      color: var(--error);
    }
    p {
      padding: 4px 2px 0;
      font-size: 0.875rem;
      line-height: 1.25rem;
      font-weight: 600;
    }
    button {
      position: absolute;
      inset: calc(1.875rem - 22px) 6px auto auto;
      display: grid;
      place-items: center;
      inline-size: 44px;
      block-size: 44px;
      padding: 0;
      border: 0;
      border-radius: 50%;
      background: none;
      color: var(--text-soft);
      cursor: pointer;
    }
    svg {
      inline-size: 24px;
      fill: none;
      stroke: currentColor;
      stroke-width: 2;
      stroke-linecap: round;
    }
  `,
})
export class SignInFieldComponent {
  readonly label = input.required<string>();
  /** The key of the field's value in the submitted form. */
  readonly name = input.required<string>();
  /**
   * Decides whether the show/hide button exists. Showing the password changes the DOM type to
   * "text" but not this input, so the button stays in place to hide it again.
   */
  readonly type = input<'text' | 'password'>('text');
  /**
   * The value "email" also requests the e-mail keyboard through `inputmode`; for other values that
   * attribute is left out.
   */
  readonly autocomplete = input('off');
  /**
   * Bound to the DOM property, not the `value` attribute. A reset of the form therefore empties
   * the field instead of bringing this text back.
   */
  readonly initialValue = input('');
  /**
   * Fits the label into a sentence: "Password" becomes "password" for "Show password" and "Enter
   * the password". The label needs at least one character, because `[0]` of an empty string is
   * undefined.
   */
  protected readonly uncapitalizedLabel = computed(
    () => this.label()[0].toLowerCase() + this.label().slice(1),
  );
  /**
   * Starts as false, so an untouched field shows no error before the first check. Typing clears it
   * without a new check, even if the field ends up empty again.
   */
  protected readonly isValueMissing = signal(false);
  protected readonly isPasswordShown = signal(false);
}
