import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PendingQuotesSettings } from '../../../common/pending-quotes/pending-quotes-settings';
import { PendingQuotesComponent } from '../../../common/pending-quotes/pending-quotes.component';
import { SellerService } from '../../../common/session/seller.service';
import { SavedAccident } from '../accident-replies';
import { BACK_END, SALE } from '../accident-sale';
import { AccidentRecord } from '../accident.model';
import { takeSavedQuote } from '../accident.rules';

@Component({
  selector: 'app-search-pending-quotes',
  imports: [PendingQuotesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-pending-quotes [settings]="settings" />`,
})
export default class SearchPendingQuotesComponent {
  private readonly seller = inject(SellerService);
  private readonly sale = inject(SALE);

  protected readonly settings: PendingQuotesSettings<
    AccidentRecord,
    SavedAccident<AccidentRecord>
  > = {
    product: this.sale.product,
    backEnd: inject(BACK_END),
    take: (record, quote) => takeSavedQuote(this.sale, record, quote, this.seller),
    missingScreen: (record) => this.sale.missingScreen(record, this.seller),
    address: (record, { quoteId, name, email }) => {
      record.quoteId = quoteId;
      Object.assign(record.proposerDetails, { firstName: name, emailId: email });
    },
  };
}
