/*
 * Configures the shared search for pending quotes with the accident product and its back end. The
 * only logic of its own is how a quote that was sent gets into the record.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { assignKnownFields } from '../../../common/assign-to';
import { PendingQuotesSettings } from '../../../common/pending-quotes/pending-quotes-settings';
import { PendingQuotesComponent } from '../../../common/pending-quotes/pending-quotes.component';
import { ACCIDENT_BACK_END, SALE_SETTINGS } from '../accident-sale-settings';
import { AccidentRecord } from '../accident.model';

@Component({
  selector: 'app-search-pending-quotes',
  imports: [PendingQuotesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-pending-quotes [pendingQuotesSettings]="pendingQuotesSettings" />`,
})
export default class SearchPendingQuotesComponent {
  private readonly saleSettings = inject(SALE_SETTINGS);

  protected readonly pendingQuotesSettings: PendingQuotesSettings<AccidentRecord> = {
    product: this.saleSettings.product,
    backEnd: inject(ACCIDENT_BACK_END),
    // Changes the record in place. The search gives one `name`, which goes into `firstName` as a
    // whole, and its `email` becomes `emailId`.
    applySentQuote: (record, { quoteId, name, email }) => {
      record.quoteId = quoteId;
      assignKnownFields(record.proposerDetails, { firstName: name, emailId: email });
    },
  };
}
