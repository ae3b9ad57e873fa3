/*
 * Connects the shared list of pending quotes to the top-up product. The settings object names the
 * product and its back end, and its callbacks move a quote into the record, find the screen to
 * resume at and fill in the contact details.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PendingQuotesSettings } from '../../../common/pending-quotes/pending-quotes-settings';
import { PendingQuotesComponent } from '../../../common/pending-quotes/pending-quotes.component';
import { SellerService } from '../../../common/session/seller.service';
import { SavedQuote, takeSavedQuote } from '../../shared/saved-quote';
import { resumeAt } from '../../shared/unfinished';
import { VAREL_TOPUP, VarelTopUpPolicyModel } from '../varel-topup.model';
import { missing, START } from '../varel-topup.rules';
import { VarelTopupService } from '../varel-topup.service';

@Component({
  selector: 'app-search-pending-quotes',
  imports: [PendingQuotesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-pending-quotes [settings]="settings" />`,
})
export default class SearchPendingQuotesComponent {
  private readonly seller = inject(SellerService);

  protected readonly settings: PendingQuotesSettings<
    VarelTopUpPolicyModel,
    SavedQuote<VarelTopUpPolicyModel>
  > = {
    product: VAREL_TOPUP,
    backEnd: inject(VarelTopupService),
    // The seller's authentication is read when a quote is taken, not when the page is created.
    take: (record, quote) => takeSavedQuote(record, quote, this.seller.auth()),
    nextScreen: (record) => resumeAt(record, START, missing),
    // Changes just these two fields of the proposer, and the others keep their values.
    address: (record, { quoteId, name, email }) => {
      record.quoteId = quoteId;
      Object.assign(record.proposerDetailsData, { firstName: name, emailId: email });
    },
  };
}
