/*
 * Shows options as radio buttons and keeps the chosen value either in a form control or in the
 * `value` model. `FieldDirective` takes the same `control` input on the host element and supplies
 * the control's value and error to the template. A choice is written to both places, but read from
 * the control if there is one.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, model } from '@angular/core';
import { FormControl } from '@angular/forms';
import { FieldDirective } from './field.directive';

export interface ChoiceListOption {
  /**
   * Must be unique in the list, because the template tracks the options by it and compares it with
   * the chosen value.
   */
  value: string;
  label: string;
  /**
   * Shown below the label, with its line breaks kept.
   */
  note: string;
}
/**
 * Shared by all lists on the page, so that each gets its own number.
 */
let lastId = 0;

/** Radio buttons for a few long answers, one below the other. */
@Component({
  selector: 'ui-choice-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <fieldset [attr.aria-describedby]="controlState.error() ? radioGroupName + 'e' : null">
      <legend class="unseen">{{ label() }}</legend>
      @for (o of options(); track o.value) {
        <label
          ><input
            type="radio"
            [name]="radioGroupName"
            [checked]="chosenValue() === o.value"
            (change)="chooseOption(o.value)"
          /><span
            ><i></i
            ><span
              ><strong>{{ o.label }}</strong
              ><small class="soft">{{ o.note }}</small></span
            ></span
          ></label
        >
      }
      @if (controlState.error()) {
        <p class="error" [id]="radioGroupName + 'e'">{{ controlState.error() }}</p>
      }
    </fieldset>
  `,
  hostDirectives: [{ directive: FieldDirective, inputs: ['control', 'label'] }],
  styleUrl: './options.css',
  styles: `
    fieldset {
      display: grid;
      gap: 10px;
    }
    label > span {
      display: flex;
      align-items: center;
      gap: 14px;
      min-block-size: 64px;
      padding: 10px 16px;
    }
    span > span {
      display: grid;
    }
    strong {
      font-weight: 600;
    }
    small {
      white-space: pre-line;
    }
    i {
      inline-size: 22px;
      block-size: 22px;
      flex: none;
      border: 2px solid var(--edge);
      border-radius: 50%;
    }
    input:checked + span i {
      border: 7px solid var(--accent);
      background: var(--panel);
    }
  `,
})
export class ChoiceListComponent {
  readonly label = input.required<string>();
  readonly options = input.required<readonly ChoiceListOption[]>();
  /** The form control with the answer. Outside a form, bind `value` instead. */
  readonly control = input<FormControl<string>>();
  readonly value = model<string>();
  protected readonly controlState = inject(FieldDirective<string>).controlState;
  protected readonly chosenValue = computed(() =>
    this.control() ? this.controlState.value() : this.value(),
  );
  /**
   * Browsers treat radio buttons with the same name as one group, so two lists with one name would
   * clear each other's choice. The error's id is derived from it too: "pick-1" gives "pick-1e".
   */
  protected readonly radioGroupName = `pick-${++lastId}`;

  protected chooseOption(chosenValue: string): void {
    this.control()?.setValue(chosenValue);
    this.value.set(chosenValue);
  }
}
