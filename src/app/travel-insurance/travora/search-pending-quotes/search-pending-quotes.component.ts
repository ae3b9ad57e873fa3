import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PendingQuotesSettings } from '../../../common/pending-quotes/pending-quotes-settings';
import { PendingQuotesComponent } from '../../../common/pending-quotes/pending-quotes.component';
import { takeSaved } from '../../../common/record/saved-quote';
import { SellerService } from '../../../common/session/seller.service';
import { SavedTravora } from '../travora-replies';
import { TravoraModel } from '../travora.model';
import { TRAVORA } from '../travora.product';
import { enterProposer, missingScreen } from '../travora.rules';
import { TravoraService } from '../travora.service';

@Component({
  selector: 'app-search-pending-quotes',
  imports: [PendingQuotesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-pending-quotes [settings]="settings" />`,
})
export default class SearchPendingQuotesComponent {
  private readonly seller = inject(SellerService);

  protected readonly settings: PendingQuotesSettings<TravoraModel, SavedTravora> = {
    product: TRAVORA,
    offers: ['open', 'link'],
    backEnd: inject(TravoraService),
    take: (record, quote) => takeSaved(TRAVORA, record, quote, this.seller),
    missingScreen,
    address: (record, { quoteId, name, email }) => {
      record.quoteId = quoteId;
      enterProposer(record, { firstName: name, emailId: email });
    },
  };
}
