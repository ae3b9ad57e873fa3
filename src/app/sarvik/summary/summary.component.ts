/*
 * Sets up the summary page for this product around the shared summary block. Inside the block, the
 * page adds the agent's code if the record has one, and the sales person's form for sellers
 * outside the 'agent' channel. Both settings objects use the same service and serve the one sale
 * that is opened for the page. Changes made here go through a new price request before the record
 * is saved.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { FactsComponent } from '../../common/look/facts.component';
import { LoadErrorComponent } from '../../common/look/load-error.component';
import { SectionComponent } from '../../common/look/section.component';
import { SellerService } from '../../common/session/seller.service';
import { FORM_ONLY_RULES } from '../../common/summary/documents.rules';
import { openSaleForSummary } from '../../common/summary/linked-quote';
import { SalesPersonSettings } from '../../common/summary/sales-person-settings';
import { SalesPersonComponent } from '../../common/summary/sales-person.component';
import { requestPriceAndSaveRecord } from '../../common/summary/save-change';
import { SummarySettings } from '../../common/summary/summary-settings';
import { SummaryComponent as SummaryBlock } from '../../common/summary/summary.component';
import { isPaidWithoutDeclarations } from '../../common/summary/summary.rules';
import { DevazuBrevola } from '../brevola.model';
import { BREVOLA } from '../brevola.product';
import { applyBrevolaPrice, createOfflinePaymentRules, getSalesChannel } from '../brevola.rules';
import { BrevolaService } from '../brevola.service';
import { createBrevolaSummarySections } from './sections';

@Component({
  selector: 'app-summary',
  imports: [
    FactsComponent,
    SalesPersonComponent,
    SectionComponent,
    SummaryBlock,
    LoadErrorComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-summary [currentSale]="currentSale" [summarySettings]="summarySettings">
      @if (currentSale.value().agentdetails?.agentId; as agent) {
        <ui-section heading="Agent"><ui-facts [facts]="[['Agent code', agent]]" /></ui-section>
      }
      @if (showsSalesPerson()) {
        @defer (on immediate) {
          <ui-sales-person
            [currentSale]="currentSale"
            [salesPersonSettings]="salesPersonSettings"
          />
        } @error {
          <ui-load-error />
        }
      }
    </ui-summary>
  `,
})
export default class SummaryComponent {
  private readonly sellerService = inject(SellerService);
  /**
   * Must be declared before the two settings objects, which read it while they are initialised.
   */
  private readonly brevolaService = inject(BrevolaService);

  protected readonly currentSale = openSaleForSummary(BREVOLA);
  /**
   * A computed value, so it is worked out again when a signal it reads changes. For a customer the
   * result is false, whatever the channel is.
   */
  protected readonly showsSalesPerson = computed(
    () =>
      !this.sellerService.isCustomer() &&
      getSalesChannel(this.currentSale.value(), this.sellerService) !== 'agent',
  );
  protected readonly summarySettings: SummarySettings<DevazuBrevola> = {
    backEnd: this.brevolaService,
    // The same request that the proposer page sends for an unsaved sale. Both must pass
    // applyBrevolaPrice, so that a new price is written to the record in the same way.
    saveChangedRecord: (record) =>
      requestPriceAndSaveRecord(this.brevolaService, { applyPrice: applyBrevolaPrice }, record),
    summarySections: createBrevolaSummarySections,
    documentRules: FORM_ONLY_RULES,
    statusesWithoutDeclarations: ['B'],
    shouldIgnoreReportedConsent: isPaidWithoutDeclarations,
    // Spreading false adds nothing, so sendLinktoCustomer is present only for the 'getconsent'
    // call. Any other call gets just the referral status.
    getProposalFields: ({ referralStatus }, call) => ({
      referralStatus,
      ...(call === 'getconsent' && { sendLinktoCustomer: 'YES' }),
    }),
    // Both conditions must hold. An empty or missing address1 gives false, while a missing
    // documentUpload counts as not 'Yes' and doesn't stand in the way.
    submitsAfterConsent: ({ documentUpload, proposerDetails }) =>
      !!proposerDetails.address1 && documentUpload !== 'Yes',
    // Creates the rules from the record passed at each call, so they follow later changes to it.
    // The offline payments page instead creates its rules once, when it opens.
    offlinePaymentRules: (record) => createOfflinePaymentRules(record, this.sellerService),
    canAskConsentByLink: () => true,
  };
  protected readonly salesPersonSettings: SalesPersonSettings<DevazuBrevola> = {
    backEnd: this.brevolaService,
    // Reads the places that applySalesPerson writes: the code is in the proposer's checkerId, but
    // the name is on the record itself. Change the two functions together, or an entered sales
    // person won't be read back.
    getSalesPerson: ({ proposerDetails, spName }) => ({
      code: proposerDetails.checkerId,
      name: spName,
    }),
    applySalesPerson: (record, { code, name }) => {
      record.spName = name;
      record.proposerDetails.checkerId = code;
    },
  };
}
