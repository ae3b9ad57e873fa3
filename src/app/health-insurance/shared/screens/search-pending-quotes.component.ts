import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { assignTo } from '../../../common/assign-to';
import { PendingQuotesSettings } from '../../../common/pending-quotes/pending-quotes-settings';
import { PendingQuotesComponent } from '../../../common/pending-quotes/pending-quotes.component';
import { BACK_END, PRODUCT, SALE } from '../health-sale';
import { HealthPolicyRecord } from '../health.model';

@Component({
  selector: 'app-search-pending-quotes',
  imports: [PendingQuotesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-pending-quotes [settings]="settings" />`,
})
export default class SearchPendingQuotesComponent {
  private readonly sale = inject(SALE);

  private readonly campaignCode = this.sale.campaignCode?.();

  protected readonly settings: PendingQuotesSettings<HealthPolicyRecord> = {
    product: inject(PRODUCT),
    backEnd: inject(BACK_END),
    campaignCode: this.campaignCode,
    address: (record, { quoteId, name, email }) => {
      record.quoteId = quoteId;
      assignTo(record.proposerDetailsData, { firstName: name, emailId: email });
    },
  };
}
