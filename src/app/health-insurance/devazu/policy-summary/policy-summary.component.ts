import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { environment } from '../../../../environments/environment';
import { SellerService } from '../../../common/session/seller.service';
import { openSummaryRecord } from '../../../common/summary/linked-quote';
import { priceAndSaveRecord } from '../../../common/summary/save-change';
import { SummarySettings } from '../../../common/summary/summary-settings';
import { SummaryComponent } from '../../../common/summary/summary.component';
import { setDefaultsAndCheckPrices } from '../../shared/price-screen';
import { applyInstalmentLimits } from '../devazu-premium/premium.rules';
import { DevazuPolicyModel } from '../devazu.model';
import { BACK_END, EDITION, PRODUCT } from '../edition';
import { proposalFieldsOf } from './proposal';

@Component({
  selector: 'app-policy-summary',
  imports: [SummaryComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-summary [record]="record" [summarySettings]="summarySettings" />`,
})
export default class PolicySummaryComponent {
  private readonly sellerService = inject(SellerService);
  private readonly sellerAuthentication = this.sellerService.auth();
  private readonly backEnd = inject(BACK_END);
  private readonly edition = inject(EDITION);

  protected readonly record = openSummaryRecord(inject(PRODUCT));
  protected readonly summarySettings: SummarySettings<DevazuPolicyModel> = {
    backEnd: this.backEnd,
    saveChangedRecord: (record) =>
      priceAndSaveRecord(this.backEnd, this.edition, record, (recordCopy) => {
        setDefaultsAndCheckPrices(recordCopy, this.edition.asksAutoRenewal);
        applyInstalmentLimits(recordCopy);
      }),
    summarySections: this.edition.summarySections,
    documentRules: this.edition.documents,
    declaredStatuses: ['B', 'O'],
    proposalFields: proposalFieldsOf,
    submitsAfterConsent: ({ proposerDetailsData, documentUpload }) =>
      !!proposerDetailsData.address1 &&
      documentUpload !== 'Yes' &&
      this.sellerAuthentication?.agentId !== environment.agentMarks.ruvivo,

    offlinePaymentRules: (record) => this.edition.offlinePaymentRules(record, this.sellerService),
    canAskConsentByLink: () => this.record.isBankUser(),
  };
}
