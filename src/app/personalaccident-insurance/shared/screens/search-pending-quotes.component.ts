import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { assignTo } from '../../../common/assign-to';
import { PendingQuotesSettings } from '../../../common/pending-quotes/pending-quotes-settings';
import { PendingQuotesComponent } from '../../../common/pending-quotes/pending-quotes.component';
import { BACK_END, SALE } from '../accident-sale';
import { AccidentRecord } from '../accident.model';

@Component({
  selector: 'app-search-pending-quotes',
  imports: [PendingQuotesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-pending-quotes [settings]="settings" />`,
})
export default class SearchPendingQuotesComponent {
  private readonly sale = inject(SALE);

  protected readonly settings: PendingQuotesSettings<AccidentRecord> = {
    product: this.sale.product,
    backEnd: inject(BACK_END),
    address: (record, { quoteId, name, email }) => {
      record.quoteId = quoteId;
      assignTo(record.proposerDetails, { firstName: name, emailId: email });
    },
  };
}
