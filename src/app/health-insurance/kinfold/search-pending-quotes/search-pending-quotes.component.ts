import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PendingQuotesSettings } from '../../../common/pending-quotes/pending-quotes-settings';
import { PendingQuotesComponent } from '../../../common/pending-quotes/pending-quotes.component';
import { KinfoldModel } from '../kinfold.model';
import { KINFOLD } from '../kinfold.product';
import { enterContact } from '../kinfold.rules';
import { KinfoldService } from '../kinfold.service';

@Component({
  selector: 'app-search-pending-quotes',
  imports: [PendingQuotesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-pending-quotes [settings]="settings" />`,
})
export default class SearchPendingQuotesComponent {
  private readonly kinfold = inject(KinfoldService);

  protected readonly settings: PendingQuotesSettings<KinfoldModel> = {
    product: KINFOLD,
    backEnd: this.kinfold,
    sendLink: (link) => this.kinfold.sendListedLink(link),
    enterContact,
    enterSentQuote: (record, { quoteId, name, email }) => {
      record.quoteId = quoteId;
      record.proposerInfo.firstName = name;
      record.proposer.email = email;
    },
  };
}
