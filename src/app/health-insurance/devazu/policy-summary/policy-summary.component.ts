/*
 * Shows the summary of a Devazu sale and leads on to consent, submission or offline payment. The
 * shared summary component calls back into the settings here, which combine the edition's rules
 * with Devazu's own. A change made on the summary is priced again and saved through the same back
 * end.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { environment } from '../../../../environments/environment';
import { SellerService } from '../../../common/session/seller.service';
import { openSaleForSummary } from '../../../common/summary/linked-quote';
import { requestPriceAndSaveRecord } from '../../../common/summary/save-change';
import { SummarySettings } from '../../../common/summary/summary-settings';
import { SummaryComponent } from '../../../common/summary/summary.component';
import { setDefaultsAndDetectMissingPrices } from '../../shared/price-screen';
import { applyInstalmentLimits } from '../devazu-premium/premium.rules';
import { DevazuPolicyModel } from '../devazu.model';
import { BACK_END, EDITION, PRODUCT } from '../edition';
import { getDevazuProposalFields } from './proposal';

@Component({
  selector: 'app-policy-summary',
  imports: [SummaryComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-summary [currentSale]="currentSale" [summarySettings]="summarySettings" />`,
})
export default class PolicySummaryComponent {
  private readonly sellerService = inject(SellerService);
  /**
   * Read once, when the component is created, and used below to recognise Ruvivo's agent.
   */
  private readonly sellerAuthentication = this.sellerService.getAuthData();
  private readonly devazuBackEnd = inject(BACK_END);
  private readonly devazuEdition = inject(EDITION);

  protected readonly currentSale = openSaleForSummary(inject(PRODUCT));
  protected readonly summarySettings: SummarySettings<DevazuPolicyModel> = {
    backEnd: this.devazuBackEnd,
    saveChangedRecord: (record) =>
      requestPriceAndSaveRecord(this.devazuBackEnd, this.devazuEdition, record, (recordCopy) => {
        // Defaults are set before the instalment limits are applied, so that the limits work on a
        // completed record.
        setDefaultsAndDetectMissingPrices(recordCopy, this.devazuEdition.asksAutoRenewal);
        applyInstalmentLimits(recordCopy);
      }),
    summarySections: this.devazuEdition.summarySections,
    documentRules: this.devazuEdition.documentRules,
    statusesWithoutDeclarations: ['B', 'O'],
    getProposalFields: getDevazuProposalFields,
    // Consent leads straight to submission only if the proposer's address is known, no documents
    // have to be uploaded and the agent isn't Ruvivo's. Without authentication data, the agent
    // condition holds too.
    submitsAfterConsent: ({ proposerDetailsData, documentUpload }) =>
      !!proposerDetailsData.address1 &&
      documentUpload !== 'Yes' &&
      this.sellerAuthentication?.agentId !== environment.agentMarks.ruvivo,

    offlinePaymentRules: (record) =>
      this.devazuEdition.offlinePaymentRules(record, this.sellerService),
    // Asks the current sale at each call, so the answer follows the sale.
    canAskConsentByLink: () => this.currentSale.isBankUser(),
  };
}
