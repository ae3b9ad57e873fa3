import { ChangeDetectionStrategy, Component, computed, input, OnInit } from '@angular/core';
import { FormControl, FormGroup, ValidatorFn, Validators } from '@angular/forms';
import { QuoteFlags } from '../common.model';
import { ChoiceComponent } from '../fields/choice.component';
import { createFormSignal } from '../fields/control-state';
import { DateComponent } from '../fields/date.component';
import { ProductFields } from '../fields/form-for';
import { formatRupeesShort } from '../fields/money';
import { SelectComponent } from '../fields/select.component';
import { textControl } from '../fields/text-control';
import { dateValidator, required } from '../fields/validators';
import { SectionComponent } from '../look/section.component';
import { AgeLimits, createAgeValidator, getBirthDateRange } from '../people/ages';
import { CityComponent } from '../people/city.component';
import { createCityForm } from '../people/city.form';
import {
  ContactComponent,
  createContactForm,
  refuseStaffEmailUnlessRecorded,
} from '../people/contact.component';
import { FamilyComponent } from '../people/family.component';
import { createStayingMembersValidator, Family } from '../people/family.rules';
import { familyRequiredValidator } from '../people/members.form';
import { PeopleDrafts } from '../people/people-drafts';
import { FamilyMember } from '../people/relations';
import { StayingMembersComponent } from '../people/staying-members.component';
import { isPlanLocked } from '../product/locked';
import { CurrentSale } from '../record/current-sale';
import { Step } from '../record/step';
import { getTextForUser } from '../session/text-for-user';
import { FirstFormPageComponent } from './first-form-page.component';
import {
  createIsStillEldestControl,
  findEldestBirthDate,
  setUpStillEldestQuestion,
} from './still-eldest';

export interface PremiumFormEntries {
  family: Family;
  /**
   * The ids of the people who stay in the family. Empty unless the user had to choose, for example between two sons.
   */
  staying: string[];
  /** The eldest member's date of birth. */
  birthDate: string;
  place: { city: string; state: string };
  plan: string;
  sumInsured: string;
  contact: { mobileNumber: string; emailId: string };
}

export interface PremiumFormSettings<R, T, O = object> extends Step<R, T> {
  /** The relatives who can be insured, as the back end names them, such as "Father". */
  relations: readonly string[];
  maxChildren: number;
  /** By default, 18 or older. */
  eldestAgeLimits?: AgeLimits;
  /** Validator for products that don't insure every combination of relatives. */
  familyValidator?: ValidatorFn;
  /** The plans to choose from. Omitted if the product has only one plan. */
  plans?: readonly string[];
  /** The sums insured to choose from. With a single sum and no `plans`, the form doesn't ask for the sum. */
  sumsInsured: readonly number[];
  readEntries(record: R): PremiumFormEntries;
  productFields?: ProductFields<R, O>;
  getMembers(record: R): readonly FamilyMember[];
  applyEntries(record: R, entries: PremiumFormEntries & { own: O }): void;
}

const ELDEST_AGE_LIMITS: AgeLimits = {
  minAgeInYears: 18,
  hint: 'At least 18 years old',
  tooYoungText: 'The eldest member must be at least 18 years old',
};

/**
 * The first form of a sale, which asks only for what the price request needs. Products can put their own elements
 * between the tags of this component. The attribute `buyer` places an element above the contact fields, `links` at the
 * end.
 */
@Component({
  selector: 'ui-premium-form',
  imports: [
    ChoiceComponent,
    CityComponent,
    ContactComponent,
    DateComponent,
    FamilyComponent,
    FirstFormPageComponent,
    SectionComponent,
    SelectComponent,
    StayingMembersComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let set = formSettings();
    @let fields = form.controls;
    <ui-first-form-page
      asksCity
      [currentSale]="currentSale()"
      [family]="family()"
      (nextClicked)="currentSale().submit(createPriceStep(), form)"
    >
      <ui-section heading="Family" [hint]="'Up to ' + set.maxChildren + ' children'">
        <ui-family
          [control]="fields.family"
          [selectableRelations]="set.relations"
          [maxChildren]="set.maxChildren"
        />
        <ui-staying-members
          [family]="family()"
          [members]="recordedMembers()"
          [control]="fields.staying"
        />
      </ui-section>

      <ui-section heading="Age and place">
        <div class="fields">
          <ui-date
            isBirthDate
            label="Eldest member's date of birth"
            [hint]="'Day, month, year. ' + eldestAgeLimits().hint"
            [min]="eldestBirthDateRange().first"
            [max]="eldestBirthDateRange().last"
            [control]="fields.birthDate"
          />
          @if (asksIfStillEldest()) {
            <ui-choice
              label="Is this still the eldest member's date of birth?"
              [control]="fields.isStillEldest"
            />
          }
          <ui-city requiresLoadedCityList [form]="fields.place" />
        </div>
      </ui-section>

      @if (set.plans || sumInsuredOptions().length > 1) {
        <ui-section heading="Cover" hint="You can change this when you see the prices">
          @if (set.plans; as plans) {
            <ui-choice
              label="Plan"
              [options]="plans"
              [control]="fields.plan"
              (valueChange)="fields.sumInsured.reset()"
            />
          }
          <ui-select
            label="Sum insured"
            [options]="sumInsuredOptions()"
            [control]="fields.sumInsured"
          />
        </ui-section>
      }

      <ng-content />

      <ui-section
        [heading]="contactHeading"
        hint="We will send the quote and the consent code here"
      >
        <ng-content select="[buyer]" />
        <ui-contact [form]="fields.contact" />
      </ui-section>

      <ng-content select="[links]" />
    </ui-first-form-page>
  `,
})
export class PremiumFormComponent<R extends QuoteFlags, T, O> implements OnInit {
  readonly currentSale = input.required<CurrentSale<R>>();
  readonly formSettings = input.required<PremiumFormSettings<R, T, O>>();
  protected readonly contactHeading = getTextForUser(
    'Your contact details',
    "Customer's contact details",
  );

  protected readonly form = new FormGroup({
    family: new FormControl<Family>([], { nonNullable: true, validators: familyRequiredValidator }),
    staying: new FormControl<string[]>([], { nonNullable: true }),
    birthDate: textControl(
      Validators.required,
      dateValidator,
      createAgeValidator(() => this.eldestAgeLimits()),
    ),
    toldFor: new FormControl<Family>([], { nonNullable: true }),
    isStillEldest: createIsStillEldestControl(),
    place: createCityForm(),
    plan: textControl(required('Choose a plan')),
    sumInsured: textControl(required('Choose the sum insured')),
    contact: createContactForm(),
    own: new FormGroup({}),
  });
  protected readonly asksIfStillEldest = createFormSignal(
    this.form,
    ({ controls }) => controls.isStillEldest.enabled,
  );
  protected readonly eldestAgeLimits = computed(
    () => this.formSettings().eldestAgeLimits ?? ELDEST_AGE_LIMITS,
  );
  protected readonly eldestBirthDateRange = computed(() =>
    getBirthDateRange(this.eldestAgeLimits(), new Date()),
  );

  /**
   * The record's family when the form opened. The form compares it with the user's entries, to find out who has joined
   * or left.
   */
  private recordedFamily!: Parameters<typeof findEldestBirthDate>[0];
  private peopleDrafts!: PeopleDrafts<R, FamilyMember>;

  readonly family = createFormSignal(this.form, ({ controls }) => controls.family.value);
  protected readonly recordedMembers = computed(() =>
    this.formSettings().getMembers(this.currentSale().value()),
  );
  protected readonly sumInsuredOptions = computed(() =>
    this.formSettings().sumsInsured.map((sum) => ({
      value: String(sum),
      label: formatRupeesShort(sum),
    })),
  );

  ngOnInit(): void {
    const { contact: contactControls, family, plan, staying } = this.form.controls;
    const { readEntries, familyValidator, getMembers, productFields, plans } = this.formSettings();
    const currentSale = this.currentSale();
    staying.addValidators(
      createStayingMembersValidator(() => [family.value, this.recordedMembers()]),
    );
    family.valueChanges.subscribe(() => staying.updateValueAndValidity());
    if (!plans) plan.clearValidators();
    if (familyValidator) family.addValidators(familyValidator);
    if (productFields) {
      this.form.setControl('own', productFields.form);
      productFields.form.valueChanges.subscribe(() => family.updateValueAndValidity()); // the validator of `family` may depend on these fields
    }
    const recordEntries = readEntries(currentSale.value());
    refuseStaffEmailUnlessRecorded(contactControls, recordEntries.contact.emailId);
    const initialEntries = {
      ...recordEntries,
      toldFor: recordEntries.family,
      isStillEldest: '',
      own: productFields?.getRecordedEntries(currentSale.value()) ?? {},
    };
    const draftEntries = currentSale.restoreAndTrackDraft(initialEntries, this.form);
    // Once the customer has the link, the family and the plan can't be changed. If the draft has another family or
    // plan, use only its contact details and city.
    const hasOtherFamilyOrPlan =
      draftEntries.plan !== initialEntries.plan ||
      String(draftEntries.family) !== String(initialEntries.family);
    const { contact, place } = draftEntries;
    this.form.setValue(
      isPlanLocked(currentSale) && hasOtherFamilyOrPlan
        ? { ...initialEntries, contact, place }
        : draftEntries,
    );
    this.recordedFamily = { ...initialEntries, people: getMembers(currentSale.value()) };
    this.peopleDrafts = new PeopleDrafts(currentSale, getMembers);
    setUpStillEldestQuestion(this.form, this.recordedFamily);
    if (isPlanLocked(currentSale)) {
      family.disable();
      plan.disable();
    }
  }

  protected createPriceStep(): Step<R, T> {
    const { applyEntries, getMembers, ...step } = this.formSettings();
    const joinFirstNames = (people: readonly FamilyMember[]) =>
      String(people.map(({ firstName }) => firstName));
    return {
      ...step,
      applyEntries: (record, entries: PremiumFormEntries & { own: O }) => {
        const birthDate = findEldestBirthDate(this.recordedFamily, entries) || entries.birthDate;
        applyEntries(record, { ...entries, birthDate });
      },
      applyReply: (record, reply) => {
        step.applyReply?.(record, reply);
        // Update the ids in the drafts only if the family still has the same people. Otherwise, a new person could get
        // the draft of somebody who has left.
        if (joinFirstNames(getMembers(record)) === joinFirstNames(this.recordedFamily.people))
          this.peopleDrafts.updateIdsIfFamilyUnchanged(record);
      },
    };
  }
}
