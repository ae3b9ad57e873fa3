/*
 * Shows the shared list of pending quotes for this product. The component only supplies settings:
 * the product, the service to call, the single allowed action and the way a sent quote is copied
 * into a record.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PendingQuotesSettings } from '../../../common/pending-quotes/pending-quotes-settings';
import { PendingQuotesComponent } from '../../../common/pending-quotes/pending-quotes.component';
import { TravoraModel } from '../travora.model';
import { TRAVORA } from '../travora.product';
import { TravoraService } from '../travora.service';

@Component({
  selector: 'app-search-pending-quotes',
  imports: [PendingQuotesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-pending-quotes [pendingQuotesSettings]="pendingQuotesSettings" />`,
})
export default class SearchPendingQuotesComponent {
  protected readonly pendingQuotesSettings: PendingQuotesSettings<TravoraModel> = {
    product: TRAVORA,
    allowedActions: ['link'],
    backEnd: inject(TravoraService),
    // Replaces `proposerDetails` as a whole, so after this the record holds only the name and
    // email address of the proposer.
    applySentQuote: (record, { quoteId, name, email }) => {
      record.quoteId = quoteId;
      record.proposerDetails = { firstName: name, emailId: email };
    },
  };
}
