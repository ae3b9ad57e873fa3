import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { assignTo } from '../../../common/assign-to';
import { PendingQuotesSettings } from '../../../common/pending-quotes/pending-quotes-settings';
import { PendingQuotesComponent } from '../../../common/pending-quotes/pending-quotes.component';
import { DevududModel } from '../devudud.model';
import { DEVUDUD } from '../devudud.product';
import { DevududService } from '../devudud.service';

@Component({
  selector: 'app-wf-search-pending-quotes',
  imports: [PendingQuotesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-pending-quotes [settings]="settings" />`,
})
export default class WfSearchPendingQuotesComponent {
  protected readonly settings: PendingQuotesSettings<DevududModel> = {
    product: DEVUDUD,
    findsAllSellers: true,
    actions: ['link'],
    backEnd: inject(DevududService),
    enterSentQuote: (record, { quoteId, name, email }) => {
      record.quoteId = quoteId;
      assignTo(record.proposer, { firstName: name, email });
    },
  };
}
