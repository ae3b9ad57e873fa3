/*
 * Connects the shared screen for pending quotes to the Kinfold product, its service and its rules.
 * The component has no logic of its own beyond these settings.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PendingQuotesSettings } from '../../../common/pending-quotes/pending-quotes-settings';
import { PendingQuotesComponent } from '../../../common/pending-quotes/pending-quotes.component';
import { KinfoldModel } from '../kinfold.model';
import { KINFOLD } from '../kinfold.product';
import { applyContact } from '../kinfold.rules';
import { KinfoldService } from '../kinfold.service';

@Component({
  selector: 'app-search-pending-quotes',
  imports: [PendingQuotesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-pending-quotes [pendingQuotesSettings]="pendingQuotesSettings" />`,
})
export default class SearchPendingQuotesComponent {
  /**
   * Must stay above the settings, whose initializer reads it.
   */
  private readonly kinfoldService = inject(KinfoldService);

  protected readonly pendingQuotesSettings: PendingQuotesSettings<KinfoldModel> = {
    product: KINFOLD,
    backEnd: this.kinfoldService,
    sendLink: (link) => this.kinfoldService.sendQuoteLink(link),
    applyContact,
    // Changes the record in place. The whole name goes into `firstName`, because the sent quote
    // has it as one value.
    applySentQuote: (record, { quoteId, name, email }) => {
      record.quoteId = quoteId;
      record.proposerInfo.firstName = name;
      record.proposer.email = email;
    },
  };
}
