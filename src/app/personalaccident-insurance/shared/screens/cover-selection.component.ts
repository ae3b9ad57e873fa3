/*
 * Shows the page where the seller adjusts covers, insured people, renewal and, in bank sales, the
 * relationship manager, and sees the resulting price. One quote editor ties it together: it
 * receives the sale, the form and the functions that write entries into the record, request the
 * price and apply the reply. The child components for people and covers get the same editor, so
 * their changes act on the same record. The constructor fills the form from the record and the
 * draft before it requests a missing price.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { SectionComponent } from '../../../common/look/section.component';
import { getBankDetail, mergeBankDetails } from '../../../common/quote/bank-details';
import { CoversComponent } from '../../../common/quote/covers.component';
import { ManagerNameComponent } from '../../../common/quote/manager-name.component';
import {
  createManagerNameForm,
  listRequiredManagerFields,
} from '../../../common/quote/manager-name.form';
import { PricePageComponent } from '../../../common/quote/price-page.component';
import { QuoteEditor } from '../../../common/quote/quote-editor';
import {
  applyRenewalEntries,
  createRenewalForm,
  getRequiredAutoRenewalField,
  readRenewalEntries,
  RenewalComponent,
  RenewalEntries,
} from '../../../common/quote/renewal.component';
import { CurrentSale } from '../../../common/record/current-sale';
import { SellerService } from '../../../common/session/seller.service';
import { getTextForUser } from '../../../common/session/text-for-user';
import { ACCIDENT_PLAN } from '../accident-plan';
import { applyQuoteUpdate, applyRecipientToProposer } from '../accident.rules';
import { PersonalaccidentInsuranceService } from '../personalaccident-insurance.service';
import { BANK_CAMPAIGN_CODE } from '../plan.model';
import { PLAN_COVERS } from '../plan.rules';
import { describeSumsInsured } from '../summary-facts';
import { CoveredPeopleComponent } from './covered-people.component';

interface Entries {
  renewal: RenewalEntries;
  manager: { name: string; place: string };
}

@Component({
  selector: 'app-cover-selection',
  imports: [
    CoveredPeopleComponent,
    CoversComponent,
    ManagerNameComponent,
    MatButton,
    PricePageComponent,
    RenewalComponent,
    RouterLink,
    SectionComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-price-page title="Choose the covers" [quoteEditor]="quoteEditor">
      <ui-section heading="Sum insured">
        @if (canChangeSumInsured) {
          <a head matButton [routerLink]="sumInsuredFormAddress" aria-label="Change: Sum insured"
            >Change</a
          >
        }
        <strong class="num">{{ describeSumsInsured(currentSale.value()) }}</strong>
      </ui-section>
      <app-covered-people [quoteEditor]="quoteEditor" />
      <ui-covers [quoteEditor]="quoteEditor" [covers]="planCovers" />
      @if (isBankSale) {
        <ui-section heading="Relationship manager" [hint]="managerHint">
          <ui-manager-name [form]="renewalAndBankManagerForm.controls.manager" />
        </ui-section>
      }
      <ui-renewal [form]="renewalAndBankManagerForm.controls.renewal" />
    </ui-price-page>
  `,
})
export default class CoverSelectionComponent {
  private readonly accidentService = inject(PersonalaccidentInsuranceService);
  private readonly accidentPlan = inject(ACCIDENT_PLAN);

  protected readonly planCovers = PLAN_COVERS;
  protected readonly managerHint = getTextForUser(
    '',
    'The person who looks after the customer at the bank',
  );
  protected readonly describeSumsInsured = describeSumsInsured;
  /**
   * Serves both as the target of the "Change" link and as the address whose access is checked, so
   * the link appears only for sellers who can open that form.
   */
  protected readonly sumInsuredFormAddress = `${this.accidentPlan.product.root}/get-quote`;
  protected readonly canChangeSumInsured = inject(SellerService).canOpenAddress(
    this.sumInsuredFormAddress,
  );
  protected readonly currentSale = new CurrentSale(this.accidentPlan.product);
  /**
   * Read once when the page opens. The required fields, the manager section of the template and
   * the writing of the manager rows all depend on it, so it must be initialized before them.
   */
  protected readonly isBankSale = this.currentSale.value().campaignCode === BANK_CAMPAIGN_CODE;
  protected readonly renewalAndBankManagerForm = new FormGroup({
    renewal: createRenewalForm(),
    manager: createManagerNameForm(),
  });
  /**
   * The same list guards both sharing a link and continuing to the next page. Outside bank sales
   * the manager fields are left out, because their section isn't shown and the user couldn't fill
   * them in.
   */
  private readonly requiredFields = [
    ...(this.isBankSale
      ? listRequiredManagerFields(this.renewalAndBankManagerForm.controls.manager)
      : []),
    getRequiredAutoRenewalField(this.renewalAndBankManagerForm.controls.renewal),
  ];
  protected readonly quoteEditor = new QuoteEditor(this.currentSale, {
    priceStep: {
      busyText: 'Getting the price',
      applyEntries: (record, { manager, renewal }: Entries) => {
        applyRenewalEntries(record, renewal);
        if (!this.isBankSale) return;
        // The plan lists the row for the name first and the row for the place second. The
        // constructor relies on the same order when it reads the rows back.
        const [nameRow, placeRow] = this.accidentPlan.managerDetailNames;
        // Trimming makes an entry of mere spaces count as empty in the check below. For example,
        // the name " " and the place "" give two empty rows, and a record without bank details
        // then stays as it is.
        const managerRows = { [nameRow]: manager.name.trim(), [placeRow]: manager.place.trim() };
        // Saved quotes omit the manager, so the form may be empty. Empty rows would delete the manager at the back end.
        if (!record.bankinfo && !Object.values(managerRows).some(Boolean)) return;
        // If the record already has bank details, the merge runs even with two empty rows, so the
        // emptied fields are passed on too.
        record.bankinfo = mergeBankDetails(
          this.accidentPlan.managerDetailNames,
          record.bankinfo,
          managerRows,
        );
      },
      send: (record) => this.accidentService.calculatePremium(record),
      applyReply: applyQuoteUpdate,
    },
    form: this.renewalAndBankManagerForm,
    sharing: {
      applyRecipient: applyRecipientToProposer,
      document: { productName: 'spb', methods: ['email', 'download'] },
      link: {
        backEnd: this.accidentService,
        requiredFields: this.requiredFields,
        getProposalDetails: ({ referalReason }) => ({ referralStatus: referalReason }),
      },
    },
    fieldsRequiredToContinue: this.requiredFields,
    next: `${this.accidentPlan.product.root}/insurer-details`,
  });

  constructor() {
    const { quoteEditor, renewalAndBankManagerForm, currentSale } = this;
    const { bankinfo, price } = currentSale.value();
    const [name, place] = this.accidentPlan.managerDetailNames.map((row) =>
      getBankDetail(bankinfo, row),
    );
    // Has a value for both groups of the form, because setValue throws an error if the value of a
    // control is missing.
    const entries = { renewal: readRenewalEntries(currentSale.value()), manager: { name, place } };
    renewalAndBankManagerForm.setValue(
      currentSale.restoreAndTrackDraft(entries, renewalAndBankManagerForm),
    );
    // Also true if the record has no price at all or an empty list of people. A single person with
    // a base premium, such as 500, is enough to skip the request. The form is filled before this,
    // because the quote editor works with its entries.
    if (!price?.people.some((person) => person.baseCoverPremium)) quoteEditor.updatePrice(); // a saved quote may lack the price of each person
  }
}
