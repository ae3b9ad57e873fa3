/*
 * Shows the pending quotes of this product by passing the shared list its back end and callbacks
 * for links, missing answers and sent quotes.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { assignKnownFields } from '../../../common/assign-to';
import { PendingQuotesSettings } from '../../../common/pending-quotes/pending-quotes-settings';
import { PendingQuotesComponent } from '../../../common/pending-quotes/pending-quotes.component';
import { ModelDataService } from '../../../common/session/model-data.service';
import { getMissingBankAnswersMessage } from '../bank.rules';
import { HomePolicyDetails } from '../hemavara.model';
import { HEMAVARA } from '../hemavara.product';
import { HemavaraService } from '../hemavara.service';

@Component({
  selector: 'app-search-pending-quotes',
  imports: [PendingQuotesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-pending-quotes [pendingQuotesSettings]="pendingQuotesSettings" />`,
})
export default class SearchPendingQuotesComponent {
  private readonly hemavaraService = inject(HemavaraService);

  protected readonly pendingQuotesSettings: PendingQuotesSettings<HomePolicyDetails> = {
    product: HEMAVARA,
    backEnd: this.hemavaraService,
    // The arrow function keeps the service as "this" when the list calls it.
    sendLink: (link) => this.hemavaraService.sendQuoteLink(link),
    getMissingAnswersMessage: getMissingBankAnswersMessage,
    // Brings the record in line with what was sent. The whole name goes into firstName, since it
    // arrives as one text.
    applySentQuote: (record, { quoteId, name, email }) => {
      record.quoteId = quoteId;
      assignKnownFields(record.proposer, { firstName: name, email });
    },
  };

  /**
   * The flag is set in the constructor, before Angular creates the list in the template.
   */
  constructor() {
    // The quotes on this page already say whether they are paid. Without this flag, the form for the insured home would
    // request a price to find out.
    inject(ModelDataService).setPageModel('retrieveQuoteDetails', true);
  }
}
