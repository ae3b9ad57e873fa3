/*
 * Shows plain strings as radio buttons in one row, or below each other where the space is narrow.
 * The chosen string lives in a form control or, without one, in the `value` model.
 * `FieldDirective` on the host element receives the same `control` input and supplies its value,
 * error and disabled state. A choice goes to the control first and then to the model, while the
 * checked button follows the control whenever there is one.
 */
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  model,
} from '@angular/core';
import { FormControl } from '@angular/forms';
import { FieldDirective } from './field.directive';
import { YES_NO } from './yes-no';

/**
 * Counts the instances of this component, whatever form or page section they are in.
 */
let lastId = 0;

/** Radio buttons for a question with a few short answers, such as yes/no or a gender. */
@Component({
  selector: 'ui-choice',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <fieldset [attr.aria-describedby]="controlState.error() ? radioGroupName + 'e' : null">
      <legend [class.unseen]="hidesLabel()">
        {{ label() }}
        @if (hint()) {
          <small class="soft">{{ hint() }}</small>
        }
      </legend>
      <div class="options">
        @for (o of options(); track o) {
          <label
            ><input
              type="radio"
              [name]="radioGroupName"
              [value]="o"
              [checked]="chosenValue() === o"
              [disabled]="disabled() || controlState.disabled()"
              (change)="chooseOption(o)"
            /><span>{{ o }}</span></label
          >
        }
      </div>
      @if (controlState.error()) {
        <p class="error" [id]="radioGroupName + 'e'">{{ controlState.error() }}</p>
      }
    </fieldset>
  `,
  hostDirectives: [{ directive: FieldDirective, inputs: ['control', 'label'] }],
  styleUrl: './options.css',
  styles: `
    :host {
      display: block;
      min-inline-size: 0;
      container-type: inline-size;
    }
    fieldset {
      min-inline-size: 0;
    }
    legend {
      padding: 0;
      margin-block-end: 8px;
      font-weight: 600;
      overflow-wrap: anywhere;
    }
    legend small {
      display: block;
      font-weight: 400;
    }
    .options {
      display: grid;
      grid-auto-flow: column;
      grid-auto-columns: 1fr;
      background: var(--panel);
      border: 1px solid var(--edge);
      border-radius: var(--round);
    }
    label + label {
      border-inline-start: 1px solid var(--line);
    }
    input + span {
      display: grid;
      place-items: center;
      min-block-size: 50px;
      margin: -1px;
      padding: 4px 8px;
      border-color: transparent;
      border-radius: 0;
      background: none;
      text-align: center;
      line-height: 1.25rem;
    }
    input:checked + span {
      border-color: var(--accent);
      background: var(--tint);
      font-weight: 650;
    }
    label:first-child span {
      border-radius: 12px 0 0 12px;
    }
    label:last-child span {
      border-radius: 0 12px 12px 0;
    }
    input:focus-visible + span {
      outline: 3px solid var(--accent);
      outline-offset: -6px;
      border-radius: 10px;
    }
    input:disabled + span {
      color: var(--text-soft);
      cursor: default;
    }
    .options:has(:disabled) {
      border-style: dashed;
      background: color-mix(in srgb, var(--text) 4%, transparent);
    }
    .error {
      margin-block-start: 4px;
    }
    /* With a large font, the answers are below each other */
    @container (width < 12rem) {
      .options {
        grid-auto-flow: row;
      }
      label + label {
        border-inline-start: 0;
        border-block-start: 1px solid var(--line);
      }
      label:first-child span {
        border-radius: 12px 12px 0 0;
      }
      label:last-child span {
        border-radius: 0 0 12px 12px;
      }
    }
    @media (min-width: 720px) {
      :host(.line) fieldset {
        display: grid;
        grid-template-columns: 1fr 200px;
        gap: 4px 24px;
        align-items: center;
      }
      :host(.line) legend {
        float: left;
        margin: 0;
      }
      :host(.line) .error {
        grid-column: 1 / -1;
      }
    }
  `,
})
export class ChoiceComponent {
  readonly label = input.required<string>();
  /**
   * Shown in small type inside the legend, so `hidesLabel` hides it along with the question.
   */
  readonly hint = input('');
  /**
   * Each string is both the text on the button and the stored answer. The strings must differ from
   * each other, because the template tracks the options by them.
   */
  readonly options = input<readonly string[]>(YES_NO);
  /** Whether to hide the question, except from screen readers. Set this if the section's heading already asks it. */
  readonly hidesLabel = input(false, { transform: booleanAttribute });
  /**
   * Blocks the buttons without disabling the form control, so the control still counts in the
   * form's validation. The buttons are also blocked if the control itself is disabled.
   */
  readonly disabled = input(false, { transform: booleanAttribute });
  /** The form control with the answer. Outside a form, bind `value` instead. */
  readonly control = input<FormControl<string>>();
  /**
   * Also set when there is a control, so a parent can listen to `valueChange` in both cases.
   * Changes that code makes to the control don't reach it.
   */
  readonly value = model<string>();
  protected readonly controlState = inject(FieldDirective<string>).controlState;
  /**
   * Must equal an option exactly for a button to be checked: with the option "Male", a stored
   * "male" checks none, and neither does undefined.
   */
  protected readonly chosenValue = computed(() =>
    this.control() ? this.controlState.value() : this.value(),
  );
  /**
   * Must be unique on the page, or the browser would join two questions into one group. The prefix
   * matters as well: `ChoiceListComponent` has its own counter that also starts at 1, and its
   * "pick-1" stays apart from "choice-1" here.
   */
  protected readonly radioGroupName = `choice-${++lastId}`;

  /**
   * Runs only when the user picks another button. The control is updated before the model, so a
   * listener to `valueChange` already finds the new answer in the control.
   */
  protected chooseOption(chosenValue: string): void {
    this.control()?.setValue(chosenValue);
    this.value.set(chosenValue);
  }
}
