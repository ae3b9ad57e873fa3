/*
 * Shows a switchable cover whose content edits a list of accessories in a FormArray owned by the
 * parent. The switch has no state of its own: it is on while the array has rows, so switching on
 * pushes an empty row and switching off clears the array. Rows are added to and removed from that
 * same array, so the parent's form holds each edit without an output event.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { FormArray, FormGroup, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { createFormSignal } from '../../common/fields/control-state';
import { injectShowAndFocusField } from '../../common/fields/open-and-focus';
import { injectRemoveRowAndMoveFocus } from '../../common/fields/row-removal';
import { textControl } from '../../common/fields/text-control';
import { TextComponent } from '../../common/fields/text.component';
import { createValidator, required } from '../../common/fields/validators';
import { IconComponent } from '../../common/look/icon.component';
import { CoverComponent } from '../../common/quote/cover.component';
import { Accessory } from './motor.model';

export type AccessoriesForm = FormArray<ReturnType<typeof createAccessoryForm>>;

export function createAccessoryForm({
  NameOfElectronicAccessories = '',
  Value = '',
}: Partial<Accessory> = {}) {
  // Number('') is 0 and Number('abc') is NaN, so neither passes the check for more than 0. Both
  // validators share one text, so an empty value and '0' give the same message.
  const form = new FormGroup({
    NameOfElectronicAccessories: textControl(Validators.required),
    Value: textControl(
      required('Enter the value of the accessory'),
      createValidator((value) => Number(value) > 0, 'Enter the value of the accessory'),
    ),
  });
  // setValue throws if a control is missing from the object, so a control added above needs a
  // value here too. The parameter defaults turn absent fields into empty strings.
  form.setValue({ NameOfElectronicAccessories, Value });
  return form;
}

@Component({
  selector: 'app-accessories',
  imports: [CoverComponent, IconComponent, MatButton, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-cover
      [name]="coverName()"
      [coverHint]="coverHint()"
      [value]="hasAccessories()"
      (valueChange)="addFirstAccessoryOrClear($event)"
    >
      @if (hasAccessories()) {
        @for (one of form().controls; track one) {
          <div
            class="fields"
            role="group"
            tabindex="-1"
            [attr.aria-label]="'Accessory ' + ($index + 1)"
          >
            <ui-text label="Accessory" [control]="one.controls.NameOfElectronicAccessories" />
            <ui-text
              label="Accessory value in rupees"
              format="digits"
              [control]="one.controls.Value"
            />
            @if (form().length > 1) {
              <button
                matButton
                class="wide"
                type="button"
                [attr.aria-label]="'Remove accessory ' + ($index + 1)"
                (click)="removeRow(form(), $index)"
              >
                <ui-icon matButtonIcon name="trash" />Remove
              </button>
            }
          </div>
        }
        <button matButton type="button" (click)="showAndFocusField(addAccessory)">
          <ui-icon matButtonIcon name="plus" />Add another accessory
        </button>
      }
    </ui-cover>
  `,
  styles: `
    :host {
      display: block;
    }
    :host(:not(:last-child)) {
      border-block-end: 1px solid var(--line);
    }
    :host ui-cover {
      margin-block-start: 0;
    }
    .fields {
      margin-block-end: 12px;
    }
  `,
})
export class AccessoriesComponent {
  readonly form = input.required<AccessoriesForm>();
  readonly coverName = input.required<string>();
  readonly coverHint = input.required<string>();
  /**
   * Follows from the row count, so a form that arrives with two accessories opens switched on.
   */
  protected readonly hasAccessories = createFormSignal(this.form, ({ length }) => length > 0);

  protected readonly showAndFocusField = injectShowAndFocusField();
  /**
   * The template offers removal only from two rows upwards, so the last accessory goes away
   * through the switch.
   */
  protected readonly removeRow = injectRemoveRowAndMoveFocus();
  /**
   * An arrow function, because the template passes it to showAndFocusField as a callback and it
   * would otherwise lose this.
   */
  protected readonly addAccessory = () => this.form().push(createAccessoryForm());

  /**
   * Switching off discards what was entered, and switching on again starts with one empty row.
   */
  protected addFirstAccessoryOrClear(isOn: boolean): void {
    if (isOn) this.addAccessory();
    else this.form().clear();
  }
}
