/*
 * Sets up the shared page of pending quotes for this product. The settings name the product and
 * its service, and say how a customer's contact and a quote that was sent are written to the
 * record.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { assignKnownFields } from '../../common/assign-to';
import { PendingQuotesSettings } from '../../common/pending-quotes/pending-quotes-settings';
import { PendingQuotesComponent } from '../../common/pending-quotes/pending-quotes.component';
import { DevazuBrevola } from '../brevola.model';
import { BREVOLA } from '../brevola.product';
import { applyCustomerContact } from '../brevola.rules';
import { BrevolaService } from '../brevola.service';

@Component({
  selector: 'app-search-pending-quotes',
  imports: [PendingQuotesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-pending-quotes [pendingQuotesSettings]="pendingQuotesSettings" />`,
})
export default class SearchPendingQuotesComponent {
  protected readonly pendingQuotesSettings: PendingQuotesSettings<DevazuBrevola> = {
    product: BREVOLA,
    backEnd: inject(BrevolaService),
    applyContact: applyCustomerContact,
    // The quote's single name goes into firstName undivided. The quote's number belongs to the
    // record itself, while name and email belong to the proposer.
    applySentQuote: (record, { quoteId, name, email }) => {
      record.quoteId = quoteId;
      assignKnownFields(record.proposerDetails, { firstName: name, email });
    },
  };
}
