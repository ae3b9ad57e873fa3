/*
 * Shows a question as a group of radio buttons and keeps the answer in a form control, in a
 * two-way bound value, or in both. A change event leads to `choose`, which writes the answer.
 * `chosen` then reads it back, and the template marks the radio button whose option has that
 * value. The native inputs are transparent and lie over their labels, so the visible circle and
 * border are drawn from the `:checked` and `:focus-visible` states.
 */
import { ChangeDetectionStrategy, Component, computed, input, model } from '@angular/core';
import { FormControl } from '@angular/forms';
import { controlState } from './control-state';

export interface PickOption {
  /**
   * Has to be unique within a list: it is the tracking key and decides which radio button is
   * marked.
   */
  value: string;
  label: string;
  note: string;
}
/**
 * Shared by all instances on the page, so that no two of them get the same group name.
 */
let next = 0;

/** One of a few longer answers, one below the other. */
@Component({
  selector: 'ui-pick',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <fieldset>
      <legend>{{ label() }}</legend>
      @for (o of options(); track o.value) {
        <label
          ><input
            type="radio"
            [name]="name"
            [checked]="chosen() === o.value"
            (change)="choose(o.value)"
          /><span
            ><i></i
            ><span
              ><strong>{{ o.label }}</strong
              ><small class="soft">{{ o.note }}</small></span
            ></span
          ></label
        >
      }
      @if (state.error()) {
        <p class="error">{{ state.error() }}</p>
      }
    </fieldset>
  `,
  host: { '[class.wrong]': '!!state.error()', '[attr.data-label]': 'label()' },
  styles: `
    .error {
      color: var(--error);
      font-size: 0.875rem;
      font-weight: 600;
    }
    fieldset {
      display: grid;
      gap: 10px;
    }
    legend {
      position: absolute;
      clip-path: inset(50%);
      inline-size: 1px;
      block-size: 1px;
      overflow: hidden;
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
    label > span {
      display: flex;
      align-items: center;
      gap: 14px;
      min-block-size: 64px;
      padding: 10px 16px;
      background: var(--panel);
      border: 1px solid var(--edge);
      border-radius: var(--round);
    }
    span > span {
      display: grid;
    }
    strong {
      font-weight: 600;
    }
    i {
      inline-size: 22px;
      block-size: 22px;
      flex: none;
      border: 2px solid var(--edge);
      border-radius: 50%;
    }
    input:checked + span {
      border: 2px solid var(--accent);
      padding: 9px 15px;
      background: var(--tint);
    }
    input:checked + span i {
      border: 7px solid var(--accent);
      background: var(--panel);
    }
    input:focus-visible + span {
      outline: 3px solid var(--accent);
      outline-offset: 2px;
    }
  `,
})
export class PickComponent {
  readonly label = input.required<string>();
  readonly options = input.required<readonly PickOption[]>();
  /** In a form, the control; elsewhere the value. */
  readonly control = input<FormControl<string>>();
  readonly value = model<string>();
  /**
   * Receives the input signals themselves, not their values: a required input can't be read yet
   * while the fields are being initialized.
   */
  protected readonly state = controlState<string>(this.control, this.label);
  /**
   * Reads the control's value through `state`, because `FormControl.value` is no signal and a
   * change to it wouldn't update a computed value.
   */
  protected readonly chosen = computed(() => (this.control() ? this.state.value() : this.value()));
  /**
   * The browser allows one checked radio button per name, so two questions with the same name
   * would clear each other's answer. The first instance gets "pick-1".
   */
  protected readonly name = `pick-${++next}`;

  protected choose(option: string): void {
    // Does nothing without a control. The model below is set in both cases, so a parent that binds
    // `value` hears of the choice even when a control is used.
    this.control()?.setValue(option);
    this.value.set(option);
  }
}
