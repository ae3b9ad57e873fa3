/*
 * Sets up the shared list of pending quotes for this product, with quotes of other sellers
 * included and "link" as the allowed action. The component itself only supplies these settings.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { assignKnownFields } from '../../../common/assign-to';
import { PendingQuotesSettings } from '../../../common/pending-quotes/pending-quotes-settings';
import { PendingQuotesComponent } from '../../../common/pending-quotes/pending-quotes.component';
import { DevududModel } from '../devudud.model';
import { DEVUDUD } from '../devudud.product';
import { DevududService } from '../devudud.service';

@Component({
  selector: 'app-wf-search-pending-quotes',
  imports: [PendingQuotesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-pending-quotes [pendingQuotesSettings]="pendingQuotesSettings" />`,
})
export default class WfSearchPendingQuotesComponent {
  protected readonly pendingQuotesSettings: PendingQuotesSettings<DevududModel> = {
    product: DEVUDUD,
    showsOtherSellersQuotes: true,
    allowedActions: ['link'],
    backEnd: inject(DevududService),
    // Changes the record in place: the quote's ID goes to the record, and the name and email go to
    // the proposer. The quote has a single name, which is stored as the first name.
    applySentQuote: (record, { quoteId, name, email }) => {
      record.quoteId = quoteId;
      assignKnownFields(record.proposer, { firstName: name, email });
    },
  };
}
