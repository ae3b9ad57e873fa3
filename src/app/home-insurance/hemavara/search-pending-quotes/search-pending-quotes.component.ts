import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { assignTo } from '../../../common/assign-to';
import { PendingQuotesSettings } from '../../../common/pending-quotes/pending-quotes-settings';
import { PendingQuotesComponent } from '../../../common/pending-quotes/pending-quotes.component';
import { ModelDataService } from '../../../common/session/model-data.service';
import { missingForLink } from '../bank.rules';
import { HomePolicyDetails } from '../hemavara.model';
import { HEMAVARA } from '../hemavara.product';
import { HemavaraService } from '../hemavara.service';

@Component({
  selector: 'app-search-pending-quotes',
  imports: [PendingQuotesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-pending-quotes [settings]="settings" />`,
})
export default class SearchPendingQuotesComponent {
  private readonly hemavara = inject(HemavaraService);

  protected readonly settings: PendingQuotesSettings<HomePolicyDetails> = {
    product: HEMAVARA,
    backEnd: this.hemavara,
    sendLink: (link) => this.hemavara.sendListedLink(link),
    missingForLink,
    enterSentQuote: (record, { quoteId, name, email }) => {
      record.quoteId = quoteId;
      assignTo(record.proposer, { firstName: name, email });
    },
  };

  constructor() {
    // The property screen asks for no price then.
    inject(ModelDataService).setPageModel('retrieveQuoteDetails', true);
  }
}
