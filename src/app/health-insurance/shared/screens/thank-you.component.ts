import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { CoveredComponent } from '../../../common/page/covered.component';
import { OpenRecord } from '../../../common/record/open-record';
import { SaleEndComponent } from '../../../common/thank-you/sale-end.component';
import { ThankYouSettings } from '../../../common/thank-you/thank-you-settings';
import { coveredIn } from '../../../common/thank-you/thank-you.rules';
import { BACK_END, campaignOf, PRODUCT, SALE } from '../health-sale';
import { HealthPolicyRecord } from '../health.model';

@Component({
  selector: 'app-thank-you',
  imports: [CoveredComponent, SaleEndComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-sale-end [record]="record" [settings]="settings">
      @if (sale.endsWithBenefits) {
        <ui-covered [product]="record.product" />
      }
    </ui-sale-end>
  `,
})
export default class ThankYouComponent {
  protected readonly sale = inject(SALE);

  protected readonly record = new OpenRecord(inject(PRODUCT));
  protected readonly settings: ThankYouSettings<HealthPolicyRecord> = {
    backEnd: inject(BACK_END),
    campaignCode: campaignOf(this.sale, this.record),
    documents: this.sale.documents,
    covered: ({ insuredDetailsData }) => coveredIn(insuredDetailsData),
    startDate: ({ calculatePremiumData }) => calculatePremiumData.policyStartDate ?? '',
    consent: {
      address: ({ proposerDetailsData }) => proposerDetailsData.address1,
      proposal: ({ referralStatus }) => ({ referralStatus }),
      approved: {},
      afterotp: {},
      ...this.sale.uploads,
    },
  };
}
