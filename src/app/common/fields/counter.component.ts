/*
 * Lets the user change a number in steps of one, between 0 and a limit that the parent signals.
 * Buttons with `disabledInteractive` still receive clicks while they look disabled, so each click
 * handler checks its limit again before it sets `value`. Above 0 the host gets a border that is
 * 1px thicker and padding that is 1px smaller, which keeps the content in place.
 */
import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { IconComponent } from '../look/icon.component';

/** A number with a minus and a plus button. A button that is disabled at the limit keeps the focus. */
@Component({
  selector: 'ui-counter',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIconButton, IconComponent],
  template: `
    <span class="label">{{ label() }}</span>
    <button
      matIconButton
      type="button"
      [attr.aria-label]="'One less: ' + label()"
      disabledInteractive
      [disabled]="value() === 0"
      (click)="value() && value.set(value() - 1)"
    >
      <ui-icon name="minus" />
    </button>
    <output aria-live="polite">{{ value() }}</output>
    <button
      matIconButton
      type="button"
      [attr.aria-label]="'One more: ' + label()"
      disabledInteractive
      [disabled]="isAtMaximum()"
      (click)="isAtMaximum() || value.set(value() + 1)"
    >
      <ui-icon name="plus" />
    </button>
  `,
  host: { '[class.on]': 'value() > 0', role: 'group', '[attr.aria-label]': 'label()' },
  styles: `
    :host {
      display: flex;
      align-items: center;
      padding: 3px 2px 3px 14px;
      background: var(--panel);
      border: 1px solid var(--edge);
      border-radius: var(--round);
      min-block-size: 52px;
    }
    :host(.on) {
      border: 2px solid var(--accent);
      padding: 2px 1px 2px 13px;
      background: var(--tint);
    }
    .label {
      flex: 1;
      min-inline-size: 0;
    }
    :host(.on) .label {
      font-weight: 650;
    }
    output {
      inline-size: 16px;
      text-align: center;
      font-weight: 650;
      font-variant-numeric: tabular-nums;
    }
    ui-icon {
      --icon: 20px;
    }
    button {
      --mat-icon-button-icon-color: var(--accent);
    }
    button:focus-visible {
      outline-offset: -3px; /* otherwise the focus ring would cover the number */
    }
  `,
})
export class CounterComponent {
  readonly label = input.required<string>();
  /**
   * The component knows no maximum number. The parent has to set this to true once the limit is
   * reached, or the plus button goes on counting.
   */
  readonly isAtMaximum = input(false);
  /**
   * Each click is written back to a parent with a two-way binding. Parents should bind 0 or more,
   * because only exactly 0 stops the minus button.
   */
  readonly value = model(0);
}
