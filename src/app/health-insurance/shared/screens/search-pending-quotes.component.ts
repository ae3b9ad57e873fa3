import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PendingQuotesSettings } from '../../../common/pending-quotes/pending-quotes-settings';
import { PendingQuotesComponent } from '../../../common/pending-quotes/pending-quotes.component';
import { SellerService } from '../../../common/session/seller.service';
import { BACK_END, PRODUCT, SALE } from '../health-sale';
import { HealthPolicyRecord } from '../health.model';
import { SavedQuote, takeSavedQuote } from '../saved-quote-replies';
import { isAddressed, missingScreen } from '../missing-screen';

@Component({
  selector: 'app-search-pending-quotes',
  imports: [PendingQuotesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-pending-quotes [settings]="settings" />`,
})
export default class SearchPendingQuotesComponent {
  private readonly seller = inject(SellerService);
  private readonly sale = inject(SALE);

  private readonly campaignCode = this.sale.campaignCode?.();

  protected readonly settings: PendingQuotesSettings<
    HealthPolicyRecord,
    SavedQuote<HealthPolicyRecord>
  > = {
    product: inject(PRODUCT),
    backEnd: inject(BACK_END),
    campaignCode: this.campaignCode,
    take: (record, quote) => {
      record.campaignCode = this.campaignCode ?? record.campaignCode; // not every reply tells it
      takeSavedQuote(record, quote, this.seller);
    },
    missingScreen: (record) =>
      isAddressed(record)
        ? ''
        : missingScreen(record, this.sale.start(this.seller), this.sale.health),
    address: (record, { quoteId, name, email }) => {
      record.quoteId = quoteId;
      Object.assign(record.proposerDetailsData, { firstName: name, emailId: email });
    },
  };
}
