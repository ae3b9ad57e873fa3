/*
 * Collects the family, the city and the contact details for a quote, then requests the first
 * price. When the page opens, the insured people come from a restored record or from the rules of
 * the route, and are turned into form entries, over which the user's draft is laid. Submitting
 * hands the form to firstPriceStep, whose callbacks write the entries into the record, set the
 * seller flag, fetch the price and lead to the plans page. Form rows point to people by their
 * index in initialInsuredPeople, so that list must stay unchanged while the page is open. The
 * fields build on one another, so their order matters.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { ActivatedRoute, RouterLink } from '@angular/router';
import { createFormSignal } from '../../common/fields/control-state';
import { PolicyTermsComponent } from '../../common/files/policy-terms.component';
import { SectionComponent } from '../../common/look/section.component';
import { BenefitsButtonComponent } from '../../common/page/benefits-button.component';
import { CityComponent } from '../../common/people/city.component';
import { createCityForm } from '../../common/people/city.form';
import {
  ContactComponent,
  createContactForm,
  refuseStaffEmailUnlessRecorded,
} from '../../common/people/contact.component';
import { MembersComponent } from '../../common/people/members.component';
import { MembersForm } from '../../common/people/members.form';
import { getPreviousIndexes, PeopleDrafts } from '../../common/people/people-drafts';
import { FirstFormPageComponent } from '../../common/quote/first-form-page.component';
import { openSaleForFirstForm } from '../../common/record/open-first-form';
import { Step } from '../../common/record/step';
import { SellerService } from '../../common/session/seller.service';
import { BrevolaPrice } from '../brevola-replies';
import { createBrevolaInsuredPerson, DevazuBrevola, getInsuredPeople } from '../brevola.model';
import { BREVOLA } from '../brevola.product';
import {
  applyBrevolaPrice,
  applyFamilyFormEntries,
  FamilyEntries,
  readFamilyFormEntries,
  updateDirectCustomerFlag,
} from '../brevola.rules';
import { BrevolaService } from '../brevola.service';
import { FamilyRules, getAgeLimits } from '../family';

@Component({
  selector: 'app-get-quote',
  imports: [
    CityComponent,
    ContactComponent,
    BenefitsButtonComponent,
    FirstFormPageComponent,
    MatButton,
    MembersComponent,
    PolicyTermsComponent,
    RouterLink,
    SectionComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-first-form-page
      asksCity
      lockedChoicesText="Plan and term can no longer be changed"
      [currentSale]="currentSale"
      [family]="insuredRelations()"
      (nextClicked)="currentSale.submit(firstPriceStep, familyForm)"
    >
      <ui-section heading="Family" [hint]="familyRules.hint">
        <ui-members
          [form]="membersForm"
          [selectableRelations]="addableRelationOptions"
          [relationsWithCounter]="familyRules.relationsWithCounter"
          [maxChildren]="familyRules.maxChildren"
          [maxPeople]="familyRules.maxPeople"
          [previousMembers]="peopleDrafts.membersWithDraftNames"
          [stayingMembersControl]="familyForm.controls.staying"
        />
      </ui-section>

      <ui-section heading="Where does the proposer live?">
        <div class="fields"><ui-city [form]="familyForm.controls.place" /></div>
      </ui-section>

      <ui-section
        heading="Customer's contact details"
        hint="We will send the quote and the consent code here"
      >
        <ui-contact [form]="familyForm.controls.contact" />
      </ui-section>

      <div class="stack">
        <a matButton [routerLink]="currentSale.product.root + '/search-pending-quotes'"
          >Find a quote</a
        >
        <ui-benefits-button [product]="currentSale.product" />
        <ui-policy-terms [documentName]="currentSale.product.terms!" />
      </div>
    </ui-first-form-page>
  `,
})
export default class GetQuoteComponent {
  private readonly brevolaService = inject(BrevolaService);
  private readonly sellerService = inject(SellerService);
  private readonly routeSnapshot = inject(ActivatedRoute).snapshot;

  /**
   * The route decides between rules such as FAMILY_RULES and GROUP_RULES, so one page serves both.
   * The cast checks nothing at run time: a route without `family` data fails as soon as a rule is
   * read. FAMILY_RULES leaves "Self" out of addableRelations because the form starts with that
   * person, whereas GROUP_RULES starts empty and lists "Self" as addable.
   */
  protected readonly familyRules = this.routeSnapshot.data['family'] as FamilyRules;
  /**
   * Whether this sale was restored decides who is in the form at first. Without a restored record,
   * the family rules give one "Self" person and the group rules nobody.
   */
  protected readonly currentSale = openSaleForFirstForm(BREVOLA);
  /** The insured people when the form opened. The form refers to them by index. */
  protected readonly initialInsuredPeople = this.currentSale.wasRestoredFromStorage
    ? this.currentSale.value().insuredDetails
    : this.familyRules.initialRelations.map(createBrevolaInsuredPerson);
  /** Includes "Self" if a saved quote doesn't insure the proposer. */
  protected readonly addableRelationOptions = [
    ...this.familyRules.initialRelations.filter((relation) =>
      this.initialInsuredPeople.every(
        (person) => person.insuredRelationshipWithProposer !== relation,
      ),
    ),
    ...this.familyRules.addableRelations,
  ];
  /**
   * Gives each row a `known` index besides the usual member fields. Rows that the user adds keep
   * -1, which finds nobody in the initial list, so applyFamilyFormEntries creates a new person.
   * For example, rows with 0, 2 and -1 keep the first and third person, drop the second and add
   * one.
   */
  protected readonly membersForm = new MembersForm(getAgeLimits, () => ({
    known: new FormControl(-1, { nonNullable: true }),
  }));
  /**
   * The control names have to match the keys of FamilyEntries, because setValue on a form group
   * throws an error if a key is missing or unknown.
   */
  protected readonly familyForm = new FormGroup({
    members: this.membersForm,
    staying: new FormControl<string[]>([], { nonNullable: true }),
    place: createCityForm(),
    contact: createContactForm(),
  });
  /**
   * Gives the template the family as a signal, since the form itself holds it as a plain property.
   */
  protected readonly insuredRelations = createFormSignal(
    this.familyForm,
    () => this.membersForm.family,
  );
  protected readonly peopleDrafts = new PeopleDrafts(this.currentSale, getInsuredPeople);
  protected readonly firstPriceStep: Step<DevazuBrevola, BrevolaPrice> = {
    busyText: 'Getting the price',
    // Passes the people from the opening of the form, not record.insuredDetails, which this call
    // replaces. After the first of three people is removed, the record holds two, but the last row
    // still has index 2. A second submit therefore needs the old list to find the right person.
    applyEntries: (record, entries: FamilyEntries) =>
      applyFamilyFormEntries(record, entries, this.initialInsuredPeople),
    // Adds no checks of its own. The flag is set here so that the record has it before the price
    // request: 'Yes' if an agent sells the policy, 'No' for the other two sales channels.
    prepareAndValidate: (record) => {
      updateDirectCustomerFlag(record, this.sellerService);
      return [];
    },
    send: (record) => this.brevolaService.calculatePremium(record),
    applyReply: (record, price) => {
      applyBrevolaPrice(record, price);
      // Positions shift when members are removed, so drafts are matched through the earlier
      // indexes. With rows 0 and 2 left, the person who is now at index 1 was at index 2 before.
      this.peopleDrafts.updateDraftPersonIds(record, getPreviousIndexes(this.membersForm));
    },
    next: () => `${BREVOLA.root}/calculatepremium`,
  };

  constructor() {
    const { initialInsuredPeople, familyForm, currentSale } = this;
    const initialFamilyEntries = readFamilyFormEntries(currentSale.value(), initialInsuredPeople);
    // Under rules that don't accept staff addresses, the address already in the record is passed
    // along as the exception. This comes before the values are set, so that they are checked with
    // the restriction in place.
    if (!this.familyRules.acceptsStaffEmail)
      refuseStaffEmailUnlessRecorded(
        familyForm.controls.contact,
        initialFamilyEntries.contact.emailId,
      );
    familyForm.setValue(initialFamilyEntries); // creates rows for all saved members, so that members who were removed in the draft can be restored
    // Has to come second, because the draft would otherwise be overwritten by the saved entries.
    // The saved entries are also passed in as the state without a draft.
    familyForm.setValue(currentSale.restoreAndTrackDraft(initialFamilyEntries, familyForm));
  }
}
