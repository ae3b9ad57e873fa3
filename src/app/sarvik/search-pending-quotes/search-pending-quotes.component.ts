import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PendingQuotesSettings } from '../../common/pending-quotes/pending-quotes-settings';
import { PendingQuotesComponent } from '../../common/pending-quotes/pending-quotes.component';
import { SellerService } from '../../common/session/seller.service';
import { SavedBrevola } from '../brevola-replies';
import { DevazuBrevola } from '../brevola.model';
import { BREVOLA } from '../brevola.product';
import { missingScreen, takeSavedQuote } from '../brevola.rules';
import { BrevolaService } from '../brevola.service';

@Component({
  selector: 'app-search-pending-quotes',
  imports: [PendingQuotesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-pending-quotes [settings]="settings" />`,
})
export default class SearchPendingQuotesComponent {
  private readonly seller = inject(SellerService);

  protected readonly settings: PendingQuotesSettings<DevazuBrevola, SavedBrevola> = {
    product: BREVOLA,
    backEnd: inject(BrevolaService),
    take: (record, quote) => takeSavedQuote(record, quote, this.seller),
    missingScreen,
    address: (record, { quoteId, name, email }) => {
      record.quoteId = quoteId;
      Object.assign(record.proposerDetails, { firstName: name, email });
    },
  };
}
