import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PendingQuotesSettings } from '../../../common/pending-quotes/pending-quotes-settings';
import { PendingQuotesComponent } from '../../../common/pending-quotes/pending-quotes.component';
import { takeSaved } from '../../../common/record/saved-quote';
import { SellerService } from '../../../common/session/seller.service';
import { SavedDevudud } from '../devudud-replies';
import { DevududModel } from '../devudud.model';
import { DEVUDUD } from '../devudud.product';
import { missingScreen } from '../devudud.rules';
import { DevududService } from '../devudud.service';

@Component({
  selector: 'app-wf-search-pending-quotes',
  imports: [PendingQuotesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-pending-quotes [settings]="settings" />`,
})
export default class WfSearchPendingQuotesComponent {
  private readonly seller = inject(SellerService);

  protected readonly settings: PendingQuotesSettings<DevududModel, SavedDevudud> = {
    product: DEVUDUD,
    offers: ['open', 'link'],
    backEnd: inject(DevududService),
    take: (record, quote) => takeSaved(DEVUDUD, record, quote, this.seller),
    missingScreen,
    address: (record, { quoteId, name, email }) => {
      record.quoteId = quoteId;
      Object.assign(record.proposer, { firstName: name, email });
    },
  };
}
