/*
 * Draws a block of fields for each illness of one person, with buttons that add and remove rows.
 * The rows live in the `IllnessRows` form array that the parent passes in, so a click changes the
 * parent's form directly, and `illnessForms` then gives the template the new list. The limits on
 * the number of rows are applied in the template: "Remove" is hidden while there is a single row,
 * and the add button gives way to a note at `MAX_ILLNESSES`. `IllnessRows` itself checks neither.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { createFormSignal } from '../fields/control-state';
import { injectShowAndFocusField } from '../fields/open-and-focus';
import { injectRemoveRowAndMoveFocus } from '../fields/row-removal';
import { TextComponent } from '../fields/text.component';
import { IconComponent } from '../look/icon.component';
import { getDiagnosisMonthHint, IllnessRows } from './illness.form';
import { MAX_ILLNESSES } from './medical.rules';
import { MonthComponent } from './month.component';

@Component({
  selector: 'ui-illness-rows',
  imports: [IconComponent, MatButton, MonthComponent, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (illness of illnessForms(); track illness) {
      @let fields = illness.controls;
      @let called = personName() + ', illness ' + ($index + 1);
      <div
        class="thing stack"
        role="group"
        tabindex="-1"
        [attr.aria-label]="called"
        [attr.data-of]="called"
      >
        <div class="head">
          <h3>Illness {{ $index + 1 }}</h3>
          @if (illnessForms().length > 1) {
            <button
              matButton
              type="button"
              [attr.aria-label]="'Remove illness ' + ($index + 1) + ' of ' + personName()"
              (click)="removeRowAndMoveFocus(illnessRows(), $index)"
            >
              <ui-icon matButtonIcon name="trash" />Remove
            </button>
          }
        </div>
        <div class="fields">
          <ui-text class="wide" label="Name of the illness" [control]="fields.nameOfIllness" />
          <ui-month
            label="Diagnosed in"
            [hint]="diagnosisMonthHint()"
            [control]="fields.diagnosed"
          />
          <ui-text
            [label]="illnessRows().needsMedicine ? 'Medicine' : 'Medicine (optional)'"
            [control]="fields.medicationDetail"
          />
          <ui-text
            label="Current state of the illness"
            hint="For example, cured, under control or still being treated"
            [control]="fields.treatmentOutCome"
          />
        </div>
      </div>
    }
    @if (illnessForms().length < maxIllnesses) {
      <button matButton="outlined" type="button" (click)="addIllness()">
        <ui-icon matButtonIcon name="plus" />
        {{ illnessForms().length ? 'Add another illness' : 'Add an illness' }}
      </button>
    } @else {
      <p class="small soft">No more than {{ maxIllnesses }} illnesses per person</p>
    }
  `,
  host: { class: 'stack' },
  styles: `
    .head {
      display: flex;
      align-items: center;
      justify-content: space-between;
      margin-block: -8px;
    }
  `,
})
export class IllnessRowsComponent {
  /**
   * Becomes part of the label of each row: for "Sunita", the first row has the `aria-label` and
   * `data-of` "Sunita, illness 1".
   */
  readonly personName = input.required<string>();
  readonly illnessRows = input.required<IllnessRows>();

  private readonly showAndFocusField = injectShowAndFocusField();
  protected readonly removeRowAndMoveFocus = injectRemoveRowAndMoveFocus();
  /**
   * The spread returns a new array each time. A `FormArray` adds and removes rows in its
   * `controls` array in place, and a signal by default treats the same array as unchanged, so the
   * rows might not be drawn again without the copy.
   */
  protected readonly illnessForms = createFormSignal(this.illnessRows, ({ controls }) => [
    ...controls,
  ]);

  protected readonly maxIllnesses = MAX_ILLNESSES;
  /**
   * The date is not a signal, so the hint is worked out again when another `IllnessRows` is passed
   * in, not when the day changes.
   */
  protected readonly diagnosisMonthHint = computed(() =>
    getDiagnosisMonthHint(new Date(), this.illnessRows().acceptsAnyYear),
  );

  protected addIllness(): void {
    // The row is added inside the callback, so the helper decides when that happens. Without
    // arguments, `addIllness` appends an empty row.
    this.showAndFocusField(() => this.illnessRows().addIllness());
  }
}
