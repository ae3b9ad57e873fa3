/*
 * Collects the family, city, sum insured and contact details, and requests the first price from
 * them. The constructor fills the form from the record and then from the draft, and only
 * afterwards starts reacting to changes in the members. From then on, each change can fill in
 * names and the spouse's gender or switch off wellness benefits, which changes the form again
 * until nothing differs. On submit, `firstPriceStep` writes the entries to the record, sends it
 * and applies the price.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { ChoiceComponent } from '../../../common/fields/choice.component';
import { createFormSignal } from '../../../common/fields/control-state';
import { formatRupeesShort } from '../../../common/fields/money';
import { SelectComponent } from '../../../common/fields/select.component';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { createValidator, required } from '../../../common/fields/validators';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { SectionComponent } from '../../../common/look/section.component';
import { BenefitsButtonComponent } from '../../../common/page/benefits-button.component';
import { CityComponent } from '../../../common/people/city.component';
import { createCityForm } from '../../../common/people/city.form';
import { ContactComponent, createContactForm } from '../../../common/people/contact.component';
import { createNameControls } from '../../../common/people/identity.form';
import { MembersComponent } from '../../../common/people/members.component';
import { MembersForm } from '../../../common/people/members.form';
import { getPreviousIndexes, PeopleDrafts } from '../../../common/people/people-drafts';
import { inferGenderFromRelation } from '../../../common/people/relations';
import { isPlanLocked } from '../../../common/product/locked';
import { SAME_NAME_RELATIONS } from '../../../common/proposal/insured-person.form';
import { canHaveWellnessCover } from '../../../common/proposal/insured.rules';
import { WellnessComponent } from '../../../common/proposal/wellness.component';
import { FirstFormPageComponent } from '../../../common/quote/first-form-page.component';
import { openSaleForFirstForm } from '../../../common/record/open-first-form';
import { Step } from '../../../common/record/step';
import { Globals } from '../../../common/session/globals';
import { FAMILY_RULES, getAgeLimits } from '../family';
import { KinfoldPrice } from '../kinfold-replies';
import { KinfoldModel } from '../kinfold.model';
import { KINFOLD } from '../kinfold.product';
import {
  applyFirstFormEntries,
  FamilyEntries,
  FamilyMember,
  getPrefilledMemberDetails,
  readFirstFormEntries,
} from '../kinfold.rules';
import { KinfoldService } from '../kinfold.service';
import { createWellnessBenefitFields, getInsuredPeople } from '../people';
import { applyPrice } from '../price.rules';

/**
 * In the template, the gender is asked only if the relation doesn't settle it. The wellness count
 * passed to a member leaves out that member's own choice: if two members have the benefit, each of
 * them gets 1, while a member without it gets 2.
 */
@Component({
  selector: 'app-kinfold-premium-form',
  imports: [
    ChoiceComponent,
    CityComponent,
    ContactComponent,
    BenefitsButtonComponent,
    FirstFormPageComponent,
    MatButton,
    MembersComponent,
    PolicyTermsComponent,
    RouterLink,
    SectionComponent,
    SelectComponent,
    TextComponent,
    WellnessComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-first-form-page
      asksCity
      [currentSale]="currentSale"
      [family]="memberRelations()"
      (nextClicked)="currentSale.submit(firstPriceStep, familyForm)"
    >
      <ui-section heading="Family" [hint]="familyRules.hint">
        <ui-members
          [form]="membersForm"
          [selectableRelations]="familyRules.relations"
          [maxChildren]="familyRules.maxChildren"
          [stayingMembersControl]="familyForm.controls.staying"
        >
          <ng-template let-person>
            @let fields = person.form.controls;
            @let one = person.form.getRawValue();
            <ui-text label="First name" [control]="fields.firstName" />
            <ui-text label="Last name (optional)" [control]="fields.lastName" />
            @if (!inferGender(one.relation)) {
              <ui-choice label="Gender" [options]="['Male', 'Female']" [control]="fields.gender" />
            }
            @if (canHaveWellnessBenefit(one)) {
              <ui-wellness
                class="wide"
                [personName]="one.firstName || person.label"
                [birthDate]="one.dateOfBirth"
                [otherWellnessCoverCount]="wellnessCoverCount() - (one.wellness ? 1 : 0)"
                [control]="fields.wellness"
              />
            }
          </ng-template>
        </ui-members>
        <ui-policy-terms
          label="About the health and wellness cover"
          documentName="health and wellness.pdf"
        />
      </ui-section>

      <ui-section heading="Place and cover" hint="You can change the cover when you see the prices">
        <div class="fields">
          <ui-city [form]="familyForm.controls.place" />
          <ui-select
            label="Sum insured"
            [options]="sumInsuredOptions"
            [control]="familyForm.controls.sumInsured"
          />
        </div>
      </ui-section>

      <ui-section
        heading="Customer's contact details"
        hint="We will send the quote and the consent code here"
      >
        <ui-contact [form]="familyForm.controls.contact" />
      </ui-section>

      <div class="stack">
        <a matButton routerLink="../search-pending-quotes">Find a quote</a>
        <ui-benefits-button [product]="currentSale.product" />
        <ui-policy-terms [documentName]="currentSale.product.terms!" />
      </div>
    </ui-first-form-page>
  `,
})
export default class KinfoldPremiumFormComponent {
  private readonly kinfoldService = inject(KinfoldService);

  protected readonly familyRules = FAMILY_RULES;
  protected readonly inferGender = inferGenderFromRelation;
  /**
   * The values are strings because the record keeps the sum insured as a string. For example, the
   * sum 1000000 gets the value "1000000", which matches the default of a new record.
   */
  protected readonly sumInsuredOptions = inject(Globals).Kinfold_SumsInsured.map((sum) => ({
    value: String(sum),
    label: formatRupeesShort(sum),
  }));
  protected readonly currentSale = openSaleForFirstForm(KINFOLD);
  /** The insured people when the screen opened. The form refers to people by index, so this list must not change. */
  private readonly initialInsuredPeople = this.currentSale.value().insuredDetails;

  /**
   * The second argument creates the extra controls for each member. `known` is the member's index
   * in `initialInsuredPeople`, and its default of -1 marks a person who isn't in that list. The
   * gender is required only where the relation alone doesn't determine it, which are the same
   * members for whom the template shows the choice.
   */
  protected readonly membersForm = new MembersForm(
    getAgeLimits,
    (relation) => ({
      known: new FormControl(-1, { nonNullable: true }),
      ...createNameControls(),
      gender: inferGenderFromRelation(relation)
        ? textControl()
        : textControl(required('Choose the gender')),
      wellness: new FormControl(false, { nonNullable: true }),
    }),
    (relation) => getPrefilledMemberDetails(relation, this.currentSale.value()),
  );
  /**
   * The keys must match those of the entries from `readFirstFormEntries`, because `setValue` on a
   * form group throws if a key is missing or unknown.
   */
  protected readonly familyForm = new FormGroup({
    members: this.membersForm,
    staying: new FormControl<string[]>([], { nonNullable: true }),
    place: createCityForm(),
    sumInsured: textControl(required('Choose the sum insured')),
    contact: createContactForm(),
  });
  protected readonly memberRelations = createFormSignal(
    this.familyForm,
    () => this.membersForm.family,
  );
  protected readonly wellnessCoverCount = createFormSignal(
    this.familyForm,
    () => this.readMemberEntries().filter(({ wellness }) => wellness).length,
  );

  private readonly peopleDrafts = new PeopleDrafts(this.currentSale, getInsuredPeople);
  protected readonly firstPriceStep: Step<KinfoldModel, KinfoldPrice> = {
    busyText: 'Getting the prices',
    // Passes the list from when the screen opened instead of the record's current one, because the
    // `known` indexes of the members refer to positions in that list.
    applyEntries: (record, entries: FamilyEntries) =>
      applyFirstFormEntries(record, entries, this.initialInsuredPeople),
    send: (record) => this.kinfoldService.calculateFirstPrice(record),
    applyReply: (record, price) => {
      applyPrice(record, price);
      this.peopleDrafts.updateDraftPersonIds(record, getPreviousIndexes(this.membersForm));
    },
    next: () => `${KINFOLD.root}/kinfold-premium`,
  };
  /**
   * The proposer's last name at the latest change of the members. A relative whose last name still
   * equals it is taken to have a filled-in name, which may follow the proposer's.
   */
  private proposerLastName = '';

  constructor() {
    const { familyForm, membersForm, currentSale } = this;
    // Adding a validator doesn't check the current value. The `setValue` calls below do that, so
    // they must come after this.
    membersForm.addValidators(
      createValidator<readonly unknown[]>(
        (getMemberEntries) => getMemberEntries.length >= FAMILY_RULES.minPeople,
        FAMILY_RULES.tooFew,
      ),
    );
    const entries = readFirstFormEntries(currentSale.value());
    // This is `false` if the plan isn't locked, and spreading `false` adds nothing. If it is
    // locked, the saved sum insured is spread last below and so replaces the one from the draft.
    const lockedEntries = isPlanLocked(currentSale) && { sumInsured: entries.sumInsured };
    familyForm.setValue(entries); // first all saved members, so that those removed in the draft can be added again
    familyForm.setValue({
      ...currentSale.restoreAndTrackDraft(entries, familyForm),
      ...lockedEntries,
    }); // a locked sum insured ignores the draft
    // Subscribed only after the form is filled, so that saved and restored entries are taken over
    // as they are, without any names being filled in or benefits switched off.
    membersForm.valueChanges.subscribe(() => this.updateNamesGenderAndWellness());
    // A disabled control is left out of the group's `value` and of its validity. Only
    // `getRawValue()` still contains the sum insured.
    if (isPlanLocked(currentSale)) familyForm.controls.sumInsured.disable();
  }

  /**
   * The age counts as of today, so the same birth date can give a different answer on a later day.
   */
  protected canHaveWellnessBenefit({ dateOfBirth, relation }: FamilyMember): boolean {
    return canHaveWellnessCover(relation, dateOfBirth, new Date());
  }

  /**
   * Uses the raw value so that members with disabled controls are complete too. The cast adds the
   * product's own controls, such as `known` and `wellness`, to the type.
   */
  private readMemberEntries(): readonly FamilyMember[] {
    return this.membersForm.getRawValue() as FamilyMember[];
  }

  /**
   * Fills in the proposer's last name for new relatives, and the gender of the spouse. Switches off the wellness
   * benefit for children.
   */
  private updateNamesGenderAndWellness(): void {
    // Setting a control below emits `valueChanges`, which calls this method again before the loop
    // continues. The loop therefore works with this snapshot and a local copy of the previous
    // name. Say the proposer changes from "Rao" to "Rai" and two relatives have "Rao". Filling in
    // the first one starts a nested call that already sees "Rai" as the previous name and skips
    // the second. Back in the outer loop, the second still matches "Rao" and is changed too.
    const familyMembers = this.readMemberEntries();
    const previousProposerLastName = this.proposerLastName;
    const self = familyMembers.find(({ relation }) => relation === 'Self');
    // Without a proposer among the members the name becomes empty, so last names that were filled
    // in from the proposer are cleared again.
    this.proposerLastName = self?.lastName.trim() ?? '';
    familyMembers.forEach(({ dateOfBirth, known: previousIndex, lastName, relation }, index) => {
      const memberControls = this.membersForm.controls[index].controls as unknown as Record<
        string,
        FormControl
      >;
      // Members of the saved quote keep their last name, even if it is empty.
      const canGuessLastName =
        memberControls['lastName'].pristine &&
        previousIndex < 0 &&
        (!lastName || lastName === previousProposerLastName);
      // `setValue` leaves a control pristine, so a filled-in name keeps following the proposer's
      // while it is being typed. Once the user edits the relative's last name, the control is
      // dirty and is left alone.
      if (canGuessLastName && SAME_NAME_RELATIONS.includes(relation))
        setValueIfDifferent(memberControls['lastName'], this.proposerLastName);
      // Filled in only while empty, so a later change of the proposer's gender doesn't replace it.
      // The check reads the control rather than the snapshot, because a nested call may have set
      // it already.
      if (relation === 'Spouse' && !memberControls['gender'].value) {
        setValueIfDifferent(
          memberControls['gender'],
          inferGenderFromRelation(relation, self?.gender),
        );
      }
      // Asks which fields the benefit would give at this birth date. If there is no
      // `visiblehealthCover` among them, the choice is cleared, so that it no longer counts in
      // `wellnessCoverCount`. Without a birth date the choice is kept for now.
      if (dateOfBirth && !createWellnessBenefitFields(dateOfBirth, true).visiblehealthCover) {
        setValueIfDifferent(memberControls['wellness'], false);
      }
    });
  }
}

/** Sets the value only if it differs. Otherwise, the form's `valueChanges` would emit endlessly. */
function setValueIfDifferent<T>(control: FormControl<T>, value: T): void {
  if (control.value !== value) control.setValue(value);
}
