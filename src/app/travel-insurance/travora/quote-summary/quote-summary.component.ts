/*
 * Connects the shared summary page to this product. The settings tell that page how to price and
 * save a changed record, when to hold the sale, and what to add to a proposal. Most of the work
 * happens in the shared component, which calls these functions with the current record.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FORM_ONLY_RULES } from '../../../common/summary/documents.rules';
import { openSaleForSummary } from '../../../common/summary/linked-quote';
import { requestPriceAndSaveRecord } from '../../../common/summary/save-change';
import { ProposalCall, SaleHold, SummarySettings } from '../../../common/summary/summary-settings';
import { SummaryComponent } from '../../../common/summary/summary.component';
import { createHoldAfterTripStart } from '../../shared/hold-after-trip-start';
import { TravoraModel } from '../travora.model';
import { TRAVORA } from '../travora.product';
import { AGENT_PAYMENT_RULES, applyPrice, isUnpaidTripTooLate } from '../travora.rules';
import { TravoraProposal, TravoraService } from '../travora.service';
import { createSummarySections } from './sections';

@Component({
  selector: 'app-quote-summary',
  imports: [SummaryComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-summary [currentSale]="currentSale" [summarySettings]="summarySettings" />`,
})
export default class QuoteSummaryComponent {
  private readonly travoraService = inject(TravoraService);
  /**
   * Must stay above `summarySettings`, whose `findSaleHold` returns this same object for each
   * unpaid trip that is too late.
   */
  private readonly holdAfterTripStart: SaleHold = {
    ...createHoldAfterTripStart('travel-premium-form'),
    allowsChequeGivenBeforeHold: true,
  };

  protected readonly currentSale = openSaleForSummary(TRAVORA);
  protected readonly summarySettings: SummarySettings<TravoraModel> = {
    backEnd: this.travoraService,
    // A change on the summary can alter the premium, so the record is priced as well as saved.
    saveChangedRecord: (record) =>
      requestPriceAndSaveRecord(this.travoraService, { applyPrice }, record),
    findSaleHold: (record) => (isUnpaidTripTooLate(record) ? this.holdAfterTripStart : undefined),
    summarySections: createSummarySections,
    documentRules: { ...FORM_ONLY_RULES, reportsDigitalConsent: true },
    statusesWithoutDeclarations: ['B'],
    getProposalFields: createTravoraProposalFields,
    submitsAfterConsent: () => true,
    offlinePaymentRules: () => AGENT_PAYMENT_RULES,
    canAskConsentByLink: () => false,
  };
}

/**
 * For "sendProposalForm", the address goes into `strEmail`, and `emailId` is explicitly undefined,
 * so that spreading these fields over others clears it. For other calls the condition is false,
 * and spreading false adds nothing, which leaves only the referral status.
 */
function createTravoraProposalFields(
  { proposerDetails, referralStatus }: TravoraModel,
  proposalCall: ProposalCall,
): Partial<TravoraProposal> {
  const { emailId } = proposerDetails;
  return {
    referralStatus,
    ...(proposalCall === 'sendProposalForm' && { emailId: undefined, strEmail: emailId }),
  };
}
