/*
 * Lists pending quotes through the shared component, with this product's service as the back end
 * for the list and for sending a quote's link to the customer.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { assignKnownFields } from '../../../common/assign-to';
import { PendingQuotesSettings } from '../../../common/pending-quotes/pending-quotes-settings';
import { PendingQuotesComponent } from '../../../common/pending-quotes/pending-quotes.component';
import { RootObject } from '../nirvasa.model';
import { NIRVASA } from '../nirvasa.product';
import { NirvasaService } from '../nirvasa.service';

@Component({
  selector: 'app-search-pending-quotes',
  imports: [PendingQuotesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-pending-quotes [pendingQuotesSettings]="pendingQuotesSettings" />`,
})
export default class SearchPendingQuotesComponent {
  private readonly nirvasaService = inject(NirvasaService);

  protected readonly pendingQuotesSettings: PendingQuotesSettings<RootObject> = {
    product: NIRVASA,
    backEnd: this.nirvasaService,
    sendLink: (link) => this.nirvasaService.sendQuoteLink(link),
    // Changes the given record in place. The whole name goes into firstName and is not split, so
    // lastName gets nothing from here.
    applySentQuote: (record, { quoteId, name, email }) => {
      record.quoteId = quoteId;
      assignKnownFields(record.proposerDetails, { firstName: name, emailId: email });
    },
  };
}
