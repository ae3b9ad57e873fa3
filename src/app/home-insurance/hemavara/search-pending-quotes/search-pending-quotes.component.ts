import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PendingQuotesSettings } from '../../../common/pending-quotes/pending-quotes-settings';
import { PendingQuotesComponent } from '../../../common/pending-quotes/pending-quotes.component';
import { ModelDataService } from '../../../common/session/model-data.service';
import { SellerService } from '../../../common/session/seller.service';
import { HomePolicyDetails } from '../hemavara.model';
import { HEMAVARA } from '../hemavara.product';
import { missingScreen, takeSavedQuote } from '../hemavara.rules';
import { HemavaraService } from '../hemavara.service';

@Component({
  selector: 'app-search-pending-quotes',
  imports: [PendingQuotesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-pending-quotes [settings]="settings" />`,
})
export default class SearchPendingQuotesComponent {
  private readonly seller = inject(SellerService);
  private readonly pages = inject(ModelDataService);

  protected readonly settings: PendingQuotesSettings<HomePolicyDetails, HomePolicyDetails> = {
    product: HEMAVARA,
    backEnd: inject(HemavaraService),
    take: (record, saved) => {
      takeSavedQuote(record, saved, this.seller);
      this.pages.setPageModel('retrieveQuoteDetails', true); // the property screen asks for no price
    },
    missingScreen: (record) => missingScreen(record, this.seller),
    address: (record, { quoteId, name, email }) => {
      record.quoteId = quoteId;
      Object.assign(record.proposer, { firstName: name, email });
    },
  };
}
