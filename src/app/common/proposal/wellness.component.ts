/*
 * Offers one insured person the health and wellness cover as a checkbox, and asks for a mobile
 * number once it is chosen. A tick is tested against the birth date and the count of other
 * wellness covers; if that yields an error text, the tick is taken back and the text is shown.
 * Both form controls belong to the parent, so the choice and the number land in its form.
 */
import { ChangeDetectionStrategy, Component, computed, input, signal } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatCheckbox } from '@angular/material/checkbox';
import { createFormSignal } from '../fields/control-state';
import { TextComponent } from '../fields/text.component';
import { getWellnessCoverErrorText } from './insured.rules';

@Component({
  selector: 'ui-wellness',
  imports: [MatCheckbox, ReactiveFormsModule, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div class="wide">
      <mat-checkbox [formControl]="control()" (change)="updateWellnessChoice($event.checked)">
        Health and wellness cover for {{ personName() }}
        <small class="soft">Available for up to 2 adults. This changes the price</small>
      </mat-checkbox>
      @if (isWellnessChoiceRefused() && wellnessCoverErrorText()) {
        <p class="error" role="alert">{{ wellnessCoverErrorText() }}</p>
      }
    </div>
    @if (isWellnessChosen() && mobileNumber(); as mobile) {
      <ui-text
        label="Mobile number (optional)"
        hint="Needed to set up the health and wellness cover"
        type="tel"
        [maxLength]="10"
        [control]="mobile"
      />
    }
  `,
  host: { class: 'fields' },
  styles: `
    small {
      display: block;
    }
    .error {
      color: var(--error);
      font-size: 0.875rem;
      font-weight: 600;
    }
  `,
})
export class WellnessComponent {
  readonly control = input.required<FormControl<boolean>>();
  /** Set if the product asks for a mobile number to set up the cover. */
  readonly mobileNumber = input<FormControl<string>>();
  readonly personName = input.required<string>();
  readonly birthDate = input.required<string>();
  readonly otherWellnessCoverCount = input.required<number>();

  protected readonly isWellnessChosen = createFormSignal(this.control, ({ value }) => value);
  protected readonly isWellnessChoiceRefused = signal(false);
  /**
   * Shown only after a refused tick. If the inputs change so that the text becomes empty, the
   * message disappears without another click.
   */
  protected readonly wellnessCoverErrorText = computed(() =>
    getWellnessCoverErrorText(this.birthDate(), this.otherWellnessCoverCount(), new Date()),
  );

  protected updateWellnessChoice(isChecked: boolean): void {
    this.isWellnessChoiceRefused.set(isChecked && !!this.wellnessCoverErrorText());
    // The checkbox has already written true to the control when its change event arrives, so a
    // refusal must set it back.
    if (this.isWellnessChoiceRefused()) this.control().setValue(false);
    // Unticking returns the number to its default, so none is left over from a cover that isn't
    // taken.
    if (!isChecked) this.mobileNumber()?.reset();
  }
}
