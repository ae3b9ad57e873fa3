/*
 * Runs the screen where the seller chooses covers, answers the bank's questions and gets a price.
 * The shared plan component shows the covers, and this class adds one form for the bank and the
 * relationship manager. `quoteEditor` connects the form to the record: its settings say how
 * entries are written, checked and sent, and what is required to continue or to share a link. Many
 * fields read the ones declared above them, so their order matters. The constructor fills the form
 * last.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { assignKnownFields } from '../../../common/assign-to';
import { textControl } from '../../../common/fields/text-control';
import { SectionComponent } from '../../../common/look/section.component';
import { ManagerNameComponent } from '../../../common/quote/manager-name.component';
import { listRequiredManagerFields } from '../../../common/quote/manager-name.form';
import { RequiredField } from '../../../common/quote/required-fields';
import { QuoteEditor } from '../../../common/quote/quote-editor';
import { CurrentSale } from '../../../common/record/current-sale';
import { SellerService } from '../../../common/session/seller.service';
import { createAccidentCovers } from '../../shared/accident-covers';
import {
  BankDetailsComponent,
  createBankForm,
  getRequiredLoanFields,
} from '../../shared/bank-details.component';
import { ESCALATION_COVER, getEscalationCoverErrors } from '../../shared/covers';
import { getTermInYears } from '../../shared/home.model';
import { HomePlanComponent } from '../../shared/home-plan.component';
import { applyPrice } from '../../shared/home-replies';
import { getBankEntries, getBankQuestions, applyBankEntries } from '../bank.rules';
import { TERRORISM_COVER } from '../covers';
import { Domvela } from '../domvela.model';
import { DOMVELA } from '../domvela.product';
import { DomvelaService } from '../domvela.service';
import { getLowPremiumError, getBuildingEntryErrors } from '../quote.rules';

/**
 * Derived from the form itself, so the type follows any change to its controls. `getRawValue` also
 * includes disabled controls.
 */
type SelectPlanEntries = ReturnType<SelectPlanComponent['bankAndManagerForm']['getRawValue']>;

@Component({
  selector: 'app-select-plan',
  imports: [BankDetailsComponent, HomePlanComponent, ManagerNameComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-home-plan
      [quoteEditor]="quoteEditor"
      [covers]="coverChoices"
      [planName]="currentSale.value().homeProduct.homeContent?.homeContentPlanType ?? ''"
    >
      @if (hasBankQuestions) {
        <app-bank-details
          [bankQuestions]="bankQuestions"
          [form]="bankAndManagerForm.controls.bank"
        />
      }
      @if (isSoldByRozuvu) {
        <ui-section heading="Relationship manager">
          <ui-manager-name [form]="bankAndManagerForm.controls.manager" />
        </ui-section>
      }
    </app-home-plan>
  `,
})
export default class SelectPlanComponent {
  private readonly domvelaService = inject(DomvelaService);
  private readonly sellerService = inject(SellerService);

  protected readonly currentSale = new CurrentSale(DOMVELA);
  /**
   * Covers that the user can switch on and off on this screen. New accident cover is added to the policy's section for
   * the building. The section for the contents needs birth dates, which only the form for the contents asks for.
   */
  protected readonly coverChoices = [
    ...createAccidentCovers(this.currentSale.value().homeProduct, { addsToBuildingSection: true }),
    ESCALATION_COVER,
    TERRORISM_COVER,
  ];
  /**
   * Read once, before the user can change the term, so that the check for sending a link can tell
   * whether it has changed.
   */
  private readonly initialTermInYears = getTermInYears(this.currentSale.value());
  protected readonly bankQuestions = getBankQuestions(this.sellerService, this.currentSale.value());
  /**
   * A loan question or a single detail field is enough to show the bank's section.
   */
  protected readonly hasBankQuestions =
    !!this.bankQuestions.loanLabel || !!this.bankQuestions.detailFields.length;
  /**
   * Whether the bank Rozuvu sells the policy. Its managers have no codes, so this screen asks for a manager's name and
   * place.
   */
  protected readonly isSoldByRozuvu = this.sellerService.getSellerFlags().enablerozuvuPolicy;
  /**
   * Both groups exist for every seller, even if the template shows neither. The entries therefore
   * have the same shape everywhere, and code that reads them needs no checks for a missing group.
   */
  protected readonly bankAndManagerForm = new FormGroup({
    bank: createBankForm(this.bankQuestions),
    // These fields have no validators, because an invalid field would also prevent the seller from sending a link.
    // `getManagerFieldChecks` checks the entries when the seller continues to the next page.
    manager: new FormGroup({ name: textControl(), place: textControl() }),
  });
  /**
   * Required both to continue and to send a link, unlike the manager's fields, which are required
   * only to continue.
   */
  private readonly requiredLoanFields = getRequiredLoanFields(
    this.bankAndManagerForm.controls.bank,
    this.bankQuestions,
  );

  protected readonly quoteEditor = new QuoteEditor(this.currentSale, {
    priceStep: {
      busyText: 'Getting the price',
      // The bank's entries are written for every seller, the manager's only for Rozuvu. Other
      // sellers' records keep the `rmName` and `rmLocation` that they already have.
      applyEntries: (record: Domvela, { bank, manager: { name, place } }: SelectPlanEntries) => {
        applyBankEntries(this.bankQuestions, record, bank);
        if (this.isSoldByRozuvu) assignKnownFields(record, { rmName: name, rmLocation: place });
      },
      prepareAndValidate: (record) => getBuildingEntryErrors(record, this.sellerService),
      send: (record) => this.domvelaService.calculatePremium(record),
      applyReply: applyPrice,
    },
    getSaleBlockedMessage: getLowPremiumError,
    form: this.bankAndManagerForm,
    fieldsRequiredToContinue: [...this.requiredLoanFields, ...this.getManagerFieldChecks()],
    sharing: {
      // The names are passed on only while the proposer has no `addressLine1`. Once there is an
      // address, the third argument is `false`, and sharing the quote updates just the mobile
      // number and e-mail address.
      applyRecipient: ({ proposer }, { mobile: mobileNumber, email, ...names }) =>
        assignKnownFields(proposer, { mobileNumber, email }, !proposer.addressLine1 && names),
      document: { productName: 'DM', methods: ['email', 'download'] },
      link: {
        backEnd: this.domvelaService,
        requiredFields: this.requiredLoanFields,
        // Checks the escalation cover only if the term differs from the one at the start. A quote
        // opened with 3 years and still at 3 gives no errors, but one changed to 5 goes through
        // `getEscalationCoverErrors`.
        prepareAndValidate: (record) =>
          getTermInYears(record) === this.initialTermInYears
            ? []
            : getEscalationCoverErrors(record),
        // Adds the flag to a copy, so the record of the sale doesn't carry it into later requests.
        lookUpPrice: (record) =>
          this.domvelaService.getPriceBeforeSendingLink({ ...record, sendLinkToCustomer: 'Yes' }),
        getProposalDetails: ({ referalStatus }) => ({ referralStatus: referalStatus }),
      },
    },
    next: `${DOMVELA.root}/buildingDetails`,
  });

  /**
   * Other sellers get an empty list, because they don't see the manager's fields and couldn't fill
   * them in. For Rozuvu, name and place each get a further check besides the required ones: 'No.
   * 5' contains a full stop and has to be corrected, 'No 5' passes.
   */
  private getManagerFieldChecks(): readonly RequiredField[] {
    const { manager } = this.bankAndManagerForm.controls;
    if (!this.isSoldByRozuvu) return [];
    const hasFullStop = (text: string) => text.includes('.');
    const managerFields = Object.values(manager.controls);
    return [
      ...listRequiredManagerFields(manager),
      ...managerFields.map((field): RequiredField => [field, 'Remove the full stop', hasFullStop]),
    ];
  }

  /**
   * Runs after all field initialisers, so the form and the questions already exist. A missing name
   * or place becomes '', which gives each text field a value.
   */
  constructor() {
    const { bankAndManagerForm, bankQuestions: questions, currentSale } = this;
    const { rmName: name = '', rmLocation: place = '' } = currentSale.value();
    const entries = {
      bank: getBankEntries(questions, currentSale.value()),
      manager: { name, place },
    };
    // `setValue` throws if a control has no value or a value has no control, so `entries` must
    // match the form's groups exactly.
    bankAndManagerForm.setValue(currentSale.restoreAndTrackDraft(entries, bankAndManagerForm));
  }
}
