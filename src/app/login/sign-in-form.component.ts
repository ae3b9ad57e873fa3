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

/** The form on the sign-in and password pages. Place `app-sign-in-field` elements between its tags. */
@Component({
  selector: 'app-sign-in-form',
  imports: [MessageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (errorTexts().length) {
      <ui-message #line kind="error" tabindex="-1">
        @for (problem of errorTexts(); track problem) {
          <p>{{ problem }}</p>
        }
      </ui-message>
    }
    <form #form novalidate class="stack" (submit)="$event.preventDefault(); submit()">
      <ng-content />
      <button [disabled]="!!busyText()">{{ busyText() || buttonLabel() }}</button>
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
  readonly buttonLabel = input.required<string>();
  /** The button's label while a request is running, such as "Signing in". Otherwise ''. */
  readonly busyText = input('');
  readonly errorTexts = input<readonly string[]>([]);
  /** Emits the values by field name if all fields are filled in. */
  readonly submitted = output<Record<string, string>>();
  /** Emits the values by field name if some fields are empty. */
  readonly incompleteFormSubmitted = output<Record<string, string>>();

  private readonly formRef = viewChild.required<ElementRef<HTMLFormElement>>('form');
  private readonly errorElement = viewChild('line', { read: ElementRef<HTMLElement> });

  constructor() {
    effect(() => {
      if (this.errorTexts().length) this.errorElement()?.nativeElement.focus();
    });
  }

  resetFields(): void {
    this.formRef().nativeElement.reset();
  }

  /** Emits the fields' values. Reads the values from the page, because browsers fill in passwords without an event. */
  protected submit(): void {
    const formElement = this.formRef().nativeElement;
    const entries = Object.fromEntries(new FormData(formElement)) as Record<string, string>;
    if (formElement.checkValidity()) return this.submitted.emit(entries);
    formElement.querySelector<HTMLElement>('input:invalid')?.focus();
    this.incompleteFormSubmitted.emit(entries);
  }
}
