import {
  ChangeDetectionStrategy,
  Component,
  effect,
  ElementRef,
  input,
  output,
  viewChild,
} from '@angular/core';
import { MessageComponent } from '../common/look/message.component';

/** A form of app-sign-in-field fields, with its messages and its button. */
@Component({
  selector: 'app-sign-in-form',
  imports: [MessageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (problems().length) {
      <ui-message #line kind="error" tabindex="-1">
        @for (problem of problems(); track problem) {
          <p>{{ problem }}</p>
        }
      </ui-message>
    }
    <form #form novalidate class="stack" (submit)="$event.preventDefault(); submit()">
      <ng-content />
      <button [disabled]="!!busy()">{{ busy() || action() }}</button>
    </form>
  `,
  styles: `
    :host {
      display: grid;
      gap: 16px;
    }
    button {
      block-size: 56px;
      margin-block-start: 8px;
      border: 0;
      border-radius: var(--round);
      background: var(--accent);
      color: var(--on-accent);
      font: inherit;
      font-size: 1.0625rem;
      font-weight: 600;
      cursor: pointer;
    }
    button:disabled {
      background: var(--tint);
      color: var(--text);
      cursor: default;
    }
    ui-message:focus {
      outline: none;
    }
  `,
})
export class SignInFormComponent {
  /** What the button does: "Sign in" */
  readonly action = input.required<string>();
  /** What the user waits for: "Signing in" */
  readonly busy = input('');
  readonly problems = input<readonly string[]>([]);
  /** The entries by the names of their fields, once none is missing … */
  readonly entered = output<Record<string, string>>();
  /** … and before. */
  readonly refused = output<Record<string, string>>();

  private readonly form = viewChild.required<ElementRef<HTMLFormElement>>('form');
  private readonly message = viewChild('line', { read: ElementRef<HTMLElement> });

  constructor() {
    effect(() => {
      if (this.problems().length) this.message()?.nativeElement.focus();
    });
  }

  clear(): void {
    this.form().nativeElement.reset();
  }

  /** The entries are read from the page, since browsers fill in passwords without telling. */
  protected submit(): void {
    const form = this.form().nativeElement;
    const entries = Object.fromEntries(new FormData(form)) as Record<string, string>;
    if (form.checkValidity()) return this.entered.emit(entries);
    form.querySelector<HTMLElement>('input:invalid')?.focus();
    this.refused.emit(entries);
  }
}
