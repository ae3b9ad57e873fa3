/*
 * Shows each name as a checkbox that looks like a rounded button, and keeps the chosen names in
 * `value`, which a parent can bind in both directions. A change of a checkbox runs `toggle`, and
 * the new value then sets the checked state and the icon. The input is transparent but still
 * covers the label, so it keeps receiving clicks and keyboard focus, and the styles draw its state
 * on the span that follows it.
 */
import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { IconComponent } from '../page/icon.component';

/**
 * Shared by all instances, so that each gets its own checkbox name: `who-1`, then `who-2`.
 */
let next = 0;
/** Which of the insured people an answer is about. */
@Component({
  selector: 'ui-who',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IconComponent],
  template: `
    <fieldset>
      <legend>{{ label() }}</legend>
      <div>
        @for (p of people(); track p) {
          <label
            ><input
              type="checkbox"
              [name]="name"
              [checked]="value().includes(p)"
              (change)="toggle(p)"
            /><span>
              @if (value().includes(p)) {
                <ui-icon name="check" />
              }
              {{ p }}</span
            ></label
          >
        }
      </div>
      @if (error()) {
        <p class="error" role="alert">{{ error() }}</p>
      }
    </fieldset>
  `,
  styles: `
    legend {
      padding: 0;
      margin-block-end: 8px;
      font-size: 0.9375rem;
      color: var(--text-soft);
    }
    div {
      display: flex;
      flex-wrap: wrap;
      gap: 8px;
    }
    label {
      position: relative;
      cursor: pointer;
    }
    input {
      position: absolute;
      inset: 0;
      opacity: 0;
      margin: 0;
      cursor: pointer;
    }
    span {
      display: flex;
      align-items: center;
      gap: 6px;
      min-block-size: 44px;
      padding-inline: 16px;
      border: 1px solid var(--edge);
      border-radius: 22px;
      background: var(--panel);
      --icon: 18px;
    }
    input:checked + span {
      border: 2px solid var(--accent);
      padding-inline: 12px 15px;
      background: var(--tint);
      font-weight: 650;
    }
    input:checked + span ui-icon {
      color: var(--accent);
    }
    input:focus-visible + span {
      outline: 3px solid var(--accent);
      outline-offset: 2px;
    }
    .error {
      color: var(--error);
      font-size: 0.875rem;
      font-weight: 600;
      margin-block-start: 6px;
    }
  `,
})
export class WhoComponent {
  readonly label = input('Who?');
  /**
   * The names must be unique, because a name is also the identity of its checkbox. Two equal names
   * would be checked and cleared together.
   */
  readonly people = input.required<string[]>();
  readonly error = input('');
  readonly value = model<string[]>([]);
  protected readonly name = `who-${++next}`;
  protected toggle(p: string) {
    // Creates a new array, because a signal doesn't notice a change inside the old one. A name
    // that is chosen again goes to the end: from ['A', 'B'], two clicks on A give ['B'] and then
    // ['B', 'A'].
    this.value.update((v) => (v.includes(p) ? v.filter((x) => x !== p) : [...v, p]));
  }
}
