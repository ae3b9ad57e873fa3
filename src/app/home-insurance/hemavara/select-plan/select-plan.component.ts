/*
 * Shows the price screen: covers that can be switched on or off, and the bank's questions when the
 * sale has them. Field initializers read the current record to build the covers, the bank form and
 * the starting term, and each uses the ones above it, so their order matters. The constructor then
 * fills the bank form from the record or a draft. From there the quote editor is in charge: it
 * gets callbacks for pricing, for sharing the quote and for continuing to the building details.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { tap } from 'rxjs';
import { assignKnownFields } from '../../../common/assign-to';
import { QuoteEditor } from '../../../common/quote/quote-editor';
import { CurrentSale } from '../../../common/record/current-sale';
import { createAccidentCovers } from '../../shared/accident-covers';
import {
  BankDetailsComponent,
  createBankForm,
  getRequiredLoanFields,
  getRequiredBankDetailFields,
} from '../../shared/bank-details.component';
import { ESCALATION_COVER, getEscalationCoverErrors } from '../../shared/covers';
import { getTermInYears } from '../../shared/home.model';
import { HomePlanComponent } from '../../shared/home-plan.component';
import { applyPrice } from '../../shared/home-replies';
import { getBankEntries, getBankQuestions, applyBankEntries } from '../bank.rules';
import { HEMAVARA } from '../hemavara.product';
import { HemavaraService } from '../hemavara.service';
import { getLowPremiumError, getBuildingEntryErrors } from '../quote.rules';

@Component({
  selector: 'app-select-plan',
  imports: [BankDetailsComponent, HomePlanComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-home-plan [quoteEditor]="quoteEditor" [covers]="coverChoices">
      @if (bankForm) {
        <app-bank-details [bankQuestions]="bankQuestions!" [form]="bankForm" />
      }
    </app-home-plan>
  `,
})
export default class SelectPlanComponent {
  private readonly hemavaraService = inject(HemavaraService);

  protected readonly currentSale = new CurrentSale(HEMAVARA);
  private readonly initialHomeProduct = this.currentSale.value().homeProduct;
  /**
   * If the building is insured when the screen opens, a newly covered person goes to the building
   * section even if contents are insured too. With contents alone, the flag is false and the
   * person goes to the contents section.
   */
  protected readonly coverChoices = [
    ...createAccidentCovers(this.initialHomeProduct, {
      addsToBuildingSection: !!this.initialHomeProduct.homeShield,
    }), // this screen adds accident cover to the building
    ESCALATION_COVER,
  ];
  private readonly initialTermInYears = getTermInYears(this.currentSale.value());
  protected readonly bankQuestions = getBankQuestions(this.currentSale.value());
  /**
   * Unset if there are no bank questions. The template then leaves out the bank section, and no
   * bank field is required to continue.
   */
  protected readonly bankForm = this.bankQuestions && createBankForm(this.bankQuestions);
  private readonly requiredLoanFields =
    this.bankForm && getRequiredLoanFields(this.bankForm, this.bankQuestions!);
  /**
   * Becomes true after a successful price look-up and stays so while this screen exists. The
   * low-premium check takes it into account.
   */
  private readonly isRepriced = signal(false);
  protected readonly quoteEditor = new QuoteEditor(this.currentSale, {
    priceStep: {
      busyText: 'Getting the price',
      applyEntries: applyBankEntries,
      prepareAndValidate: getBuildingEntryErrors,
      send: (record) => this.hemavaraService.calculatePremium(record),
      applyReply: applyPrice,
    },
    lookUpPrice: (record) =>
      this.hemavaraService
        .calculatePremium(record)
        .pipe(tap(({ ok }) => ok && this.isRepriced.set(true))),
    getSaleBlockedMessage: (record) => getLowPremiumError(record, this.isRepriced()),
    form: this.bankForm,
    sharing: {
      // The mobile number and email are passed on each time, but the names only while the proposer
      // has no first address line. After that, the third argument is false, so a recipient's name
      // can't replace the proposer's.
      applyRecipient: ({ proposer }, { mobile: mobileNumber, email, ...names }) =>
        assignKnownFields(proposer, { mobileNumber, email }, !proposer.addressLine1 && names),
      document: { productName: 'HMV', methods: ['message', 'email', 'download'] },
      link: {
        backEnd: this.hemavaraService,
        requiredFields: this.requiredLoanFields,
        // The escalation cover is checked here only if the term differs from the one at opening.
        // For example, going from 5 to 10 years runs the check, while staying at 5 returns no
        // errors.
        prepareAndValidate: (record) =>
          getTermInYears(record) === this.initialTermInYears
            ? []
            : getEscalationCoverErrors(record),
        // The flag is set on a copy, so asking for this price doesn't itself mark the record as
        // sent to the customer. `hasFinishedPriceScreen` would take such a mark as a finished
        // price screen.
        lookUpPrice: (record) =>
          this.hemavaraService.calculatePremium({ ...record, sendLinkToCustomer: 'Yes' }),
        // The record spells the field `referalStatus`, but the proposal expects `referralStatus`.
        getProposalDetails: ({ isOfflinePaymentDone, referalStatus }) => ({
          isOfflinePaymentDone,
          referralStatus: referalStatus,
        }),
      },
    },
    fieldsRequiredToContinue: this.bankForm && [
      ...this.requiredLoanFields!,
      ...getRequiredBankDetailFields(this.bankForm, this.bankQuestions!),
    ],
    next: `${HEMAVARA.root}/buildingDetails`,
  });

  constructor() {
    // `setValue` throws unless it gets a value for each control, so the bank entries must have as
    // many rows as the form. Without a bank form, the optional call skips its arguments too, and
    // no draft is restored or tracked.
    const { bankForm: bank, currentSale } = this;
    bank?.setValue(currentSale.restoreAndTrackDraft(getBankEntries(currentSale.value()), bank));
  }
}
