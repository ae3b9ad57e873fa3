import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PendingQuotesSettings } from '../../../common/pending-quotes/pending-quotes-settings';
import { PendingQuotesComponent } from '../../../common/pending-quotes/pending-quotes.component';
import { SellerService } from '../../../common/session/seller.service';
import { SavedNirvasa } from '../nirvasa-replies';
import { RootObject } from '../nirvasa.model';
import { NIRVASA } from '../nirvasa.product';
import { takeSavedQuote } from '../nirvasa.rules';
import { NirvasaService } from '../nirvasa.service';
import { missingScreen } from '../questions';

@Component({
  selector: 'app-search-pending-quotes',
  imports: [PendingQuotesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-pending-quotes [settings]="settings" />`,
})
export default class SearchPendingQuotesComponent {
  private readonly seller = inject(SellerService);

  protected readonly settings: PendingQuotesSettings<RootObject, SavedNirvasa> = {
    product: NIRVASA,
    backEnd: inject(NirvasaService),
    take: (record, quote) => takeSavedQuote(record, quote, this.seller),
    missingScreen: (record) => missingScreen(record, true),
    address: (record, { quoteId, name, email }) => {
      record.quoteId = quoteId;
      Object.assign(record.proposerDetails, { firstName: name, emailId: email });
    },
  };
}
