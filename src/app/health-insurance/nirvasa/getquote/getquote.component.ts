/*
 * Shows the first form of a Nirvasa sale, where the family, the sum insured and the contact
 * details are entered, and asks for the first prices. The constructor fills the form from the
 * record and then from the draft. When the user continues, `firstPriceStep` writes the entries to
 * the record, requests the price, stores it and opens the premium details. The form, the record
 * and the drafts of people's details refer to the same people, so their indexes and ids have to
 * stay in step.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { ChoiceComponent } from '../../../common/fields/choice.component';
import { createFormSignal } from '../../../common/fields/control-state';
import { listAmountsBetween } from '../../../common/fields/money';
import { textControl } from '../../../common/fields/text-control';
import { required } from '../../../common/fields/validators';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { SectionComponent } from '../../../common/look/section.component';
import { BenefitsButtonComponent } from '../../../common/page/benefits-button.component';
import {
  ContactComponent,
  createContactForm,
  makeContactOptional,
} from '../../../common/people/contact.component';
import { MembersComponent } from '../../../common/people/members.component';
import { MembersForm } from '../../../common/people/members.form';
import { getPreviousIndexes, PeopleDrafts } from '../../../common/people/people-drafts';
import { FirstFormPageComponent } from '../../../common/quote/first-form-page.component';
import { SumSliderComponent } from '../../../common/quote/sum-slider.component';
import { openSaleForFirstForm } from '../../../common/record/open-first-form';
import { Step } from '../../../common/record/step';
import { SellerService } from '../../../common/session/seller.service';
import { FAMILY_RULES, getAgeLimits } from '../family';
import { NirvasaPrice } from '../nirvasa-replies';
import { RootObject } from '../nirvasa.model';
import { NIRVASA } from '../nirvasa.product';
import {
  applyFirstFormEntries,
  applyPrice,
  FamilyEntries,
  readFirstFormEntries,
} from '../nirvasa.rules';
import { NirvasaService } from '../nirvasa.service';

/**
 * The amounts go up in steps of 50,000: 50,000, then 100,000, and so on up to 1,000,000.
 */
export const SUMS_INSURED = listAmountsBetween(50000, 1000000, 50000);

@Component({
  selector: 'app-getquote',
  imports: [
    ChoiceComponent,
    ContactComponent,
    BenefitsButtonComponent,
    FirstFormPageComponent,
    MatButton,
    MembersComponent,
    PolicyTermsComponent,
    RouterLink,
    SectionComponent,
    SumSliderComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-first-form-page
      [currentSale]="currentSale"
      [family]="memberRelations()"
      (nextClicked)="currentSale.submit(firstPriceStep, familyForm)"
    >
      <ui-section heading="Family" [hint]="familyRules.hint">
        <ui-members
          [form]="membersForm"
          [selectableRelations]="familyRules.relations"
          [maxChildren]="familyRules.maxChildren"
          [previousMembers]="peopleDrafts.membersWithDraftNames"
          [stayingMembersControl]="familyForm.controls.staying"
        />
        <ui-choice
          label="Gender of the proposer"
          [options]="['Male', 'Female']"
          [control]="familyForm.controls.genderOfSelf"
        />
      </ui-section>

      <ui-section heading="Sum insured" hint="You can change this when you see the prices">
        <ui-sum-slider [sums]="sumsInsured" [control]="familyForm.controls.sumInsured" />
      </ui-section>

      <ui-section
        heading="Customer's contact details"
        [hint]="needsContactDetails ? '' : 'Needed now only if you send a link or e-mail the quote'"
      >
        <ui-contact [form]="familyForm.controls.contact" />
      </ui-section>

      <div class="stack">
        <a matButton [routerLink]="currentSale.product.root + '/search-pending-quotes'"
          >Find a quote</a
        >
        <a matButton [routerLink]="currentSale.product.root + '/retrieveQuote'">
          Open a quote by its number
        </a>
        <ui-benefits-button [product]="currentSale.product" />
        <ui-policy-terms [documentName]="currentSale.product.terms!" />
      </div>
    </ui-first-form-page>
  `,
})
export default class GetquoteComponent {
  private readonly nirvasaService = inject(NirvasaService);

  protected readonly familyRules = FAMILY_RULES;
  protected readonly sumsInsured = SUMS_INSURED;
  /**
   * If the seller has the flag `isothervisible`, the contact details can wait. This changes the
   * hint in the template and the validators in the constructor, so both read this one field.
   */
  protected readonly needsContactDetails = !inject(SellerService).getSellerFlags().isothervisible;
  /**
   * The fields below read this sale while they are initialized, so it has to come before them.
   */
  protected readonly currentSale = openSaleForFirstForm(NIRVASA);
  /** The insured people when the screen opened. The form refers to people by index, so this list must not change. */
  protected readonly initialInsuredPeople = this.currentSale.value().insuredDetails;
  /**
   * `known` links a row of the form to a person by index. It starts at -1, which can't be the
   * index of anyone.
   */
  protected readonly membersForm = new MembersForm(getAgeLimits, () => ({
    known: new FormControl(-1, { nonNullable: true }),
  }));
  /**
   * `setValue` of a form group needs a value for each control. A control added here therefore also
   * needs an entry in the result of `readFirstFormEntries`.
   */
  protected readonly familyForm = new FormGroup({
    members: this.membersForm,
    staying: new FormControl<string[]>([], { nonNullable: true }),
    genderOfSelf: textControl(required('Choose the gender')),
    sumInsured: textControl(required('Choose the sum insured')),
    contact: createContactForm(),
  });
  /**
   * The page gets the selected family as a signal, so that it follows changes in the form although
   * the component uses `OnPush`.
   */
  protected readonly memberRelations = createFormSignal(
    this.familyForm,
    () => this.membersForm.family,
  );
  protected readonly peopleDrafts = new PeopleDrafts(
    this.currentSale,
    ({ insuredDetails }) => insuredDetails,
  );
  protected readonly firstPriceStep: Step<RootObject, NirvasaPrice> = {
    busyText: 'Getting the prices',
    // Passes the people from when the screen opened, not those now in the record. After a first
    // submission the record can have a different list, and the form's indexes would then point to
    // the wrong people.
    applyEntries: (record, entries: FamilyEntries) =>
      applyFirstFormEntries(record, entries, this.initialInsuredPeople),
    send: (record) => this.nirvasaService.calculatePremium(record),
    // The ids in the drafts are updated only when a price has arrived. `getPreviousIndexes` tells
    // which earlier person each member of the form was, so that a draft stays with its person when
    // others are added or removed.
    applyReply: (record, price) => {
      applyPrice(record, price);
      this.peopleDrafts.updateDraftPersonIds(record, getPreviousIndexes(this.membersForm));
    },
    next: () => `${NIRVASA.root}/premium-details`,
  };

  constructor() {
    const { familyForm, currentSale } = this;
    // Comes before the form is filled, so that the values are checked with the right validators
    // from the start.
    if (!this.needsContactDetails) makeContactOptional(familyForm.controls.contact);
    const entries = readFirstFormEntries(currentSale.value());
    familyForm.setValue(entries); // first all saved members, so that those removed in the draft can be added again
    // The saved entries are also the starting point for the draft, whose values replace them in
    // the form.
    familyForm.setValue(currentSale.restoreAndTrackDraft(entries, familyForm));
  }
}
