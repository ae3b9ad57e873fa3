/*
 * Configures the shared summary screen for Kinfold: what it shows, which documents it needs, what
 * holds up the sale and how a changed record is saved. A change leads to a new price and then to
 * two save requests, and the screen gets the updated copy back. Whether the user is a customer is
 * read once, on creation, and decides which document rules are shown.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { map, Observable, of, switchMap } from 'rxjs';
import { acceptedOutcome, Outcome } from '../../../common/backend/outcome';
import { SEND_LINK_FIELDS } from '../../../common/record/proposal-request';
import { SellerService } from '../../../common/session/seller.service';
import { openSaleForSummary } from '../../../common/summary/linked-quote';
import { ADD_DOCUMENTS_LINK, SummarySettings } from '../../../common/summary/summary-settings';
import { SummaryComponent } from '../../../common/summary/summary.component';
import {
  hasCustomerAgreed,
  isPaidWithoutDeclarations,
} from '../../../common/summary/summary.rules';
import { AGENT_PAYMENT_RULES } from '../../shared/offline-payment-rules';
import { normalizeCoverSwitches } from '../covers';
import { KinfoldModel } from '../kinfold.model';
import { KINFOLD } from '../kinfold.product';
import { DOCUMENT_RULES, SELLERS_DOCUMENT_RULES } from '../kinfold.rules';
import { KinfoldService } from '../kinfold.service';
import { applyPrice } from '../price.rules';
import { createSummarySections } from './sections';

@Component({
  selector: 'app-policy-summary',
  imports: [SummaryComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-summary [currentSale]="currentSale" [summarySettings]="summarySettings" />`,
})
export default class PolicySummaryComponent {
  private readonly kinfoldService = inject(KinfoldService);

  protected readonly currentSale = openSaleForSummary(KINFOLD);
  protected readonly summarySettings: SummarySettings<KinfoldModel> = {
    backEnd: this.kinfoldService,
    saveChangedRecord: (record) => this.requestPriceAndSaveRecord(record),
    summarySections: createSummarySections,
    documentRules: inject(SellerService).isCustomer() ? DOCUMENT_RULES : SELLERS_DOCUMENT_RULES,
    // Customers can agree only after their documents are uploaded. Those who have already agreed can still pay.
    findSaleHold: (record, documentTypesOnFile) => {
      // The hold uses the customer's document rules even if a seller is logged in, unlike
      // `documentRules` above. An empty message means that nothing is missing, so there is no
      // hold.
      const reason = hasCustomerAgreed(record)
        ? ''
        : DOCUMENT_RULES.getMissingDocumentsMessage(record, documentTypesOnFile, true);
      return reason
        ? { reason, shortReason: 'Document missing', changeLink: ADD_DOCUMENTS_LINK }
        : undefined;
    },
    statusesWithoutDeclarations: ['B'],
    // For calls other than 'getconsent', the condition is false, and spreading false adds no
    // fields.
    getProposalFields: ({ referralStatus }, call) => ({
      ...(call === 'getconsent' && SEND_LINK_FIELDS),
      referralStatus,
    }),
    shouldIgnoreReportedConsent: isPaidWithoutDeclarations,
    // The proposer form fills in the address, so without it the proposal isn't complete enough to
    // submit.
    submitsAfterConsent: ({ contactDetails }) => !!contactDetails.addressOne,
    offlinePaymentRules: () => AGENT_PAYMENT_RULES,
    canAskConsentByLink: () => true,
  };

  /**
   * Runs price, insured people and proposer strictly in this order. The first failure skips the
   * remaining requests and becomes the result, but requests that have already succeeded aren't
   * undone.
   */
  private requestPriceAndSaveRecord(
    changedRecord: KinfoldModel,
  ): Observable<Outcome<KinfoldModel>> {
    // The requests and the new price use this copy, so a failure leaves the caller's record
    // unchanged.
    const record = structuredClone(changedRecord);
    // Must come before the price request, which is built from the switches in this copy.
    normalizeCoverSwitches(record);
    return this.kinfoldService.proceedPremium(record).pipe(
      switchMap((priceOutcome) => {
        // This also covers a chosen term without a price, so nothing is saved for such a term.
        if (!priceOutcome.ok) return of(priceOutcome);
        // Both save requests are built from this copy, so it needs the new quote id and prices
        // first.
        applyPrice(record, priceOutcome.value);
        return this.kinfoldService.saveInsuredDetails(record);
      }),
      switchMap((saveOutcome) =>
        saveOutcome.ok ? this.kinfoldService.saveProposer(record) : of(saveOutcome),
      ),
      map((saveOutcome) => (saveOutcome.ok ? acceptedOutcome(record) : saveOutcome)),
    );
  }
}
