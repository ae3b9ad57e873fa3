import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PendingQuotesSettings } from '../../../common/pending-quotes/pending-quotes-settings';
import { PendingQuotesComponent } from '../../../common/pending-quotes/pending-quotes.component';
import { takeSaved } from '../../../common/record/saved-quote';
import { SellerService } from '../../../common/session/seller.service';
import { KinfoldModel } from '../kinfold.model';
import { KINFOLD } from '../kinfold.product';
import { missingScreen } from '../kinfold.rules';
import { KinfoldService } from '../kinfold.service';
import { SavedKinfold } from '../saved-quote-replies';

@Component({
  selector: 'app-search-pending-quotes',
  imports: [PendingQuotesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-pending-quotes [settings]="settings" />`,
})
export default class SearchPendingQuotesComponent {
  private readonly seller = inject(SellerService);

  protected readonly settings: PendingQuotesSettings<KinfoldModel, SavedKinfold> = {
    product: KINFOLD,
    backEnd: inject(KinfoldService),
    take: (record, quote) => takeSaved(KINFOLD, record, quote, this.seller),
    missingScreen,
    address: (record, { quoteId, name, email }) => {
      record.quoteId = quoteId;
      record.proposerInfo.firstName = name;
      record.proposer.email = email;
    },
  };
}
