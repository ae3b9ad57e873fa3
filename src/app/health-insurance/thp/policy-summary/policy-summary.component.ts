/*
 * Shows the summary of a quote and supplies the rules that are particular to this product. The
 * shared summary component does the work and calls back into these settings when it saves a
 * change, sends a proposal or deals with consent and payment. Sections, document rules and payment
 * rules come from TESSEL_SALE_SETTINGS.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { SectionComponent } from '../../../common/look/section.component';
import { SellerService } from '../../../common/session/seller.service';
import { openSaleForSummary } from '../../../common/summary/linked-quote';
import { requestPriceAndSaveRecord } from '../../../common/summary/save-change';
import { SummarySettings } from '../../../common/summary/summary-settings';
import { SummaryComponent } from '../../../common/summary/summary.component';
import { ThpPolicyModel } from '../thp.model';
import { THP } from '../thp.product';
import { setTermAndInstalmentFields, TESSEL_SALE_SETTINGS } from '../thp.rules';
import { ThpserviceService } from '../thp.service';

@Component({
  selector: 'app-policy-summary',
  imports: [PolicyTermsComponent, SectionComponent, SummaryComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-summary [currentSale]="currentSale" [summarySettings]="summarySettings">
      <ui-section heading="What it covers">
        <ui-policy-terms label="Key benefits" documentName="THP Key benefits.pdf" />
      </ui-section>
    </ui-summary>
  `,
})
export default class PolicySummaryComponent {
  private readonly sellerService = inject(SellerService);
  private readonly thpService = inject(ThpserviceService);

  protected readonly currentSale = openSaleForSummary(THP);
  protected readonly summarySettings: SummarySettings<ThpPolicyModel> = {
    backEnd: this.thpService,
    // A change on the summary can affect the price, so the record is priced again as well as
    // saved. `setTermAndInstalmentFields` is handed over as a function, the same one that prepares
    // the record on the screen for additional covers.
    saveChangedRecord: (record) =>
      requestPriceAndSaveRecord(
        this.thpService,
        TESSEL_SALE_SETTINGS,
        record,
        setTermAndInstalmentFields,
      ),
    summarySections: TESSEL_SALE_SETTINGS.summarySections,
    documentRules: TESSEL_SALE_SETTINGS.documentRules,
    statusesWithoutDeclarations: ['B', 'O'],
    // The request for consent goes out with 'STP', whatever status the record has. Other calls
    // send the record's own status.
    getProposalFields: ({ referralStatus }, call) => ({
      referralStatus: call === 'getconsent' ? 'STP' : referralStatus,
    }),
    // True only if the proposer's address is filled in and `documentUpload` isn't 'Yes'. A missing
    // `documentUpload` therefore doesn't hold the proposal back.
    submitsAfterConsent: ({ documentUpload, proposerDetailsData }) =>
      !!proposerDetailsData.address1 && documentUpload !== 'Yes',
    // The shared rules also need the seller service, which the summary component doesn't pass, so
    // this function adds it.
    offlinePaymentRules: (record) =>
      TESSEL_SALE_SETTINGS.offlinePaymentRules(record, this.sellerService),
    canAskConsentByLink: () => true,
  };
}
