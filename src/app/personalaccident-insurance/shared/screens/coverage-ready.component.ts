/*
 * Connects the shared summary page to accident insurance. The component has hardly any logic of
 * its own: it opens the sale and hands over settings with the rules for referral, documents,
 * payment and the fields of each proposal call. Many of these rules come from the injected sale
 * settings, so plans can differ without a separate page. An effect also keeps the address in line
 * with the plan of the opened quote.
 */
import { ChangeDetectionStrategy, Component, effect, inject } from '@angular/core';
import { Router } from '@angular/router';
import { SEND_LINK_FIELDS } from '../../../common/record/proposal-request';
import { SellerService } from '../../../common/session/seller.service';
import { openSaleForSummary } from '../../../common/summary/linked-quote';
import { requestPriceAndSaveRecord } from '../../../common/summary/save-change';
import { SummarySettings } from '../../../common/summary/summary-settings';
import { SummaryComponent } from '../../../common/summary/summary.component';
import { AccidentProposal } from '../accident-replies';
import { ACCIDENT_BACK_END, SALE_SETTINGS } from '../accident-sale-settings';
import { AccidentRecord } from '../accident.model';
import { applyQuoteUpdate } from '../accident.rules';

@Component({
  selector: 'app-coverage-ready',
  imports: [SummaryComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-summary [currentSale]="currentSale" [summarySettings]="summarySettings" />`,
})
export default class CoverageReadyComponent {
  private readonly accidentBackEnd = inject(ACCIDENT_BACK_END);
  private readonly sellerService = inject(SellerService);
  private readonly saleSettings = inject(SALE_SETTINGS);

  protected readonly currentSale = openSaleForSummary(this.saleSettings.product);
  protected readonly summarySettings: SummarySettings<AccidentRecord> = {
    backEnd: this.accidentBackEnd,
    saveChangedRecord: (record) =>
      requestPriceAndSaveRecord(this.accidentBackEnd, { applyPrice: applyQuoteUpdate }, record),
    summarySections: (record) => this.saleSettings.summarySections(record),
    findSaleHold: (record, documentTypesOnFile) =>
      this.saleSettings.findSaleHold(record, documentTypesOnFile),
    documentRules: this.saleSettings.documentRules,
    // An empty reason, "No" and "STP" mean no referral. Any other text counts as a referral, and
    // the comparison is case-sensitive.
    isReferredToUnderwriter: ({ referalReason }) => !['', 'No', 'STP'].includes(referalReason),
    submitsSignedProposalSeparately: true,
    needsInsurerApproval: this.saleSettings.needsInsurerApproval,
    statusesWithoutDeclarations: ['B'],
    // Builds the fields that depend on the call; a condition that is false spreads nothing. For
    // example, "submitSummaryDetails" for a paid sale adds the offline payment fields and the
    // status "STP", while "getconsent" for an unpaid sale adds the link fields and keeps the
    // record's referral reason. The undefined isOfflinePaymentDone must come after
    // SEND_LINK_FIELDS to override a value from there.
    getProposalFields: (
      { isPaymentDone, referalReason },
      proposalCall,
    ): Partial<AccidentProposal> => ({
      ...(proposalCall === 'sendProposalForm' && { reportsSignedForm: true }),
      ...(proposalCall === 'getconsent' && {
        ...SEND_LINK_FIELDS,
        isOfflinePaymentDone: undefined,
      }),
      ...(proposalCall === 'submitSummaryDetails' &&
        isPaymentDone === 'Yes' &&
        this.saleSettings.offlinePaymentFields),
      // "STP" means that no underwriter has to review the proposal, for example after an offline payment.
      referralStatus:
        proposalCall === 'sendProposalForm' || isPaymentDone === 'Yes' ? 'STP' : referalReason,
    }),
    submitsAfterConsent: ({ proposerDetails }) => !!proposerDetails.address1,
    offlinePaymentRules: (record) =>
      this.saleSettings.getOfflinePaymentRules(record, this.sellerService),
    // Sellers who can't accept offline payments, such as the staff of the bank Rozuvu, can't send a consent link
    // either.
    canAskConsentByLink: (record) =>
      !!this.saleSettings.getOfflinePaymentRules(record, this.sellerService),
  };

  constructor() {
    const router = inject(Router);
    const { product } = this.saleSettings;
    // Redirects to the address of the quote's plan, because a customer's link may have the other plan's address.
    effect(() => {
      const root = this.saleSettings.getPlanRoot(this.currentSale.value());
      if (root !== product.root) {
        // Replaces only the plan's part of the address, so the rest, including query parameters,
        // survives. With replaceUrl, the browser's Back button doesn't return to the wrong address
        // and trigger the redirect again.
        void router.navigateByUrl(router.url.replace(product.root, root), { replaceUrl: true });
      }
    });
  }
}
