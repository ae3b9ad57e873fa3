/*
 * Shows the fields for one insured person. The form decides which fields are possible, since a
 * field without a control isn't rendered, and the relation and date of birth then hide those that
 * don't apply. Both are turned into signals, from which the date range, the need for an occupation
 * and the wellness cover follow. For children, an effect also keeps the occupation's validators in
 * step with the age, so that a hidden field can't block the form.
 */
import { ChangeDetectionStrategy, Component, computed, effect, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ChoiceComponent } from '../fields/choice.component';
import { createFormSignal } from '../fields/control-state';
import { DateComponent } from '../fields/date.component';
import { SearchSelectComponent } from '../fields/search-select.component';
import { TextComponent } from '../fields/text.component';
import { getBirthDateRange } from '../people/ages';
import { createOccupationControl } from '../people/occupation';
import { inferGenderFromRelation, isAtLeast18, isChild } from '../people/relations';
import { PersonForm } from './insured-person.form';
import { canHaveWellnessCover, InsuredFieldSettings } from './insured.rules';
import { WellnessComponent } from './wellness.component';

@Component({
  selector: 'ui-insured-person',
  imports: [
    ChoiceComponent,
    DateComponent,
    MatButton,
    SearchSelectComponent,
    TextComponent,
    WellnessComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form().controls;
    <ui-text label="First name" [control]="fields.firstName" />
    <ui-text label="Last name (optional)" [control]="fields.lastName" />
    @if (fields.dateOfBirth) {
      <div>
        <ui-date
          isBirthDate
          label="Date of birth"
          [control]="fields.dateOfBirth"
          [hint]="isEldest() ? 'The eldest member' : ''"
          [min]="birthDateRange().first"
          [max]="birthDateRange().last"
        />
        @if (suggestedBirthDate(); as date) {
          <!-- Keeps the focus in the date field, whose error would move this button. -->
          <button
            matButton
            type="button"
            (mousedown)="$event.preventDefault()"
            (click)="
              fields.dateOfBirth.setValue(date);
              focusOrClearScreenReaderNote(born, 'The date of birth is filled in')
            "
          >
            {{ date }}, the eldest member
          </button>
        }
        <!-- Gets the focus when the button disappears. -->
        <span #born tabindex="-1" (blur)="focusOrClearScreenReaderNote(born)"></span>
      </div>
    }
    @if (fields.gender && !inferGender(relation())) {
      <ui-choice label="Gender" [options]="['Male', 'Female']" [control]="fields.gender" />
    }
    @if (fields.occupation && needsOccupation()) {
      <ui-search-select
        label="Occupation"
        [options]="sortedOccupations()"
        [control]="fields.occupation"
      />
    }
    @if (fields.heightInFeet || fields.weight) {
      <div class="body wide">
        @if (fields.heightInFeet) {
          <ui-text
            label="Height, feet"
            format="digits"
            [maxLength]="1"
            [control]="fields.heightInFeet"
          />
          <ui-text
            label="Inches"
            format="digits"
            [maxLength]="2"
            [control]="fields.heightInInch!"
          />
        }
        @if (fields.weight) {
          <ui-text label="Weight, kg" format="amount" [control]="fields.weight" />
        }
      </div>
    }
    @if (fields.wellness && canHaveWellnessCover()) {
      <ui-wellness
        class="wide"
        [personName]="personName()"
        [birthDate]="birthDate()"
        [otherWellnessCoverCount]="otherWellnessCoverCount()"
        [control]="fields.wellness"
        [mobileNumber]="fields.mobileNumber!"
      />
    }
  `,
  host: { class: 'fields' },
  styles: `
    .body {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(100%, 6rem), 1fr));
      gap: 10px;
      align-items: start;
    }
  `,
})
export class InsuredPersonComponent {
  /**
   * The template checks only for the height in feet and for the wellness control. A form that has
   * them must also have the inches and the mobile number, which the template takes for granted.
   */
  readonly form = input.required<PersonForm>();
  readonly fieldSettings = input.required<InsuredFieldSettings>();
  readonly personName = input.required<string>();
  /** Whether this is the eldest member, whose date of birth was entered to get the price. */
  readonly isEldest = input.required<boolean>();
  /**
   * The eldest member's date of birth, which was entered to get the price. Set if this person may be the eldest member.
   */
  readonly suggestedBirthDate = input<string>();
  /**
   * Excludes this person's own cover, which the parent has already subtracted.
   */
  readonly otherWellnessCoverCount = input.required<number>();

  /**
   * Makes the imported function available to the template. The gender is asked only if it can't be
   * inferred from the relation.
   */
  protected readonly inferGender = inferGenderFromRelation;
  /**
   * A control's `value` isn't a signal, so this is recalculated only when the form is replaced. It
   * relies on the relation staying the same within a form.
   */
  protected readonly relation = computed(() => this.form().controls.relationshipWithProposer.value);
  /** Read with `getRawValue`, because `value` omits disabled fields. */
  protected readonly birthDate = createFormSignal(
    this.form,
    (form) => form.getRawValue().dateOfBirth ?? '',
  );
  /**
   * Today's date isn't tracked, so the range stays as it is until the relation or the settings
   * change.
   */
  protected readonly birthDateRange = computed(() =>
    getBirthDateRange(this.fieldSettings().getAgeLimits(this.relation()), new Date()),
  );
  /**
   * A son of 17 needs no occupation, but one of 18 does. Everyone who isn't a child needs one at
   * any age.
   */
  protected readonly needsOccupation = computed(
    () => !isChild(this.relation()) || isAtLeast18(this.birthDate(), new Date()),
  );
  /**
   * Sorts a copy, because `sort` changes the array in place and this one belongs to the settings.
   * Without occupations, the list is empty.
   */
  protected readonly sortedOccupations = computed(() =>
    [...(this.fieldSettings().occupations ?? [])].sort(),
  );
  /**
   * Inside the function, the bare name means the imported rule and not this field.
   */
  protected readonly canHaveWellnessCover = computed(() =>
    canHaveWellnessCover(this.relation(), this.birthDate(), new Date()),
  );

  constructor() {
    // `needsOccupation` passes on a new date of birth only if the answer changes, so the
    // validators aren't replaced with every edit of the date.
    effect(() => {
      const { occupation } = this.form().controls;
      if (!occupation || !isChild(this.relation())) return; // for others, the form has the validators already
      // This control is created only for its validator and never joins the form. It gets the
      // signal itself, not the current list.
      const requiredControl = createOccupationControl(this.sortedOccupations);
      // Null removes the validators while the field is hidden. Otherwise a child's empty
      // occupation would keep the form invalid, with no field to correct it in.
      occupation.setValidators(this.needsOccupation() ? requiredControl.validator : null);
      occupation.markAsUntouched(); // a submit with errors has touched it
      // New validators take effect only at the next validation. This one also updates the validity
      // of the person's form, on which the “Complete” mark depends.
      occupation.updateValueAndValidity();
    });
  }

  /** Focuses an element and gives it a text for screen readers. Without `text`, removes the previous text. */
  protected focusOrClearScreenReaderNote(element: HTMLElement, text?: string): void {
    // Role and label are set before the focus moves, so that a screen reader finds the text on
    // arrival. The element's blur handler calls this again without a text, and null then removes
    // both attributes.
    element.role = text ? 'note' : null;
    element.ariaLabel = text ?? null;
    if (text) element.focus();
  }
}
