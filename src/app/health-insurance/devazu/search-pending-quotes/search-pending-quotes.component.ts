/*
 * Binds the shared pending-quotes screen to this product. The template passes one settings object
 * on, and the callbacks in it work on the product's record: one merges a saved quote, one names
 * the screen to go on with, one notes whose quote it is.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PendingQuotesSettings } from '../../../common/pending-quotes/pending-quotes-settings';
import { PendingQuotesComponent } from '../../../common/pending-quotes/pending-quotes.component';
import { SellerService } from '../../../common/session/seller.service';
import { SavedQuote, takeSavedQuote } from '../../shared/saved-quote';
import { DevazuPolicyModel } from '../devazu.model';
import { firstUnfinishedScreen } from '../devazu.rules';
import { BACK_END, EDITION, PRODUCT } from '../edition';

@Component({
  selector: 'app-search-pending-quotes',
  imports: [PendingQuotesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-pending-quotes [settings]="settings" />`,
})
export default class SearchPendingQuotesComponent {
  private readonly seller = inject(SellerService);
  private readonly edition = inject(EDITION);

  protected readonly settings: PendingQuotesSettings<
    DevazuPolicyModel,
    SavedQuote<DevazuPolicyModel>
  > = {
    product: inject(PRODUCT),
    backEnd: inject(BACK_END),
    // The seller is read on each call, not when the settings are built, so a later login still
    // counts.
    take: (record, quote) => takeSavedQuote(record, quote, this.seller.auth()),
    nextScreen: (record) =>
      firstUnfinishedScreen(
        record,
        this.edition.resumesAtStart && this.seller.flags().isothervisible,
        this.edition.health,
      ),
    // Writes into the existing `proposerDetailsData`, which must already be an object. The whole
    // name goes into `firstName`, and other proposer fields keep their values.
    address: (record, { quoteId, name, email }) => {
      record.quoteId = quoteId;
      Object.assign(record.proposerDetailsData, { firstName: name, emailId: email });
    },
  };
}
