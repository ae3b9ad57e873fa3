import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Observable, of, switchMap } from 'rxjs';
import { Outcome, refused } from '../../../common/backend/outcome';
import { GProposal } from '../../../common/common.model';
import { PendingQuotesSettings } from '../../../common/pending-quotes/pending-quotes-settings';
import { PendingQuotesComponent } from '../../../common/pending-quotes/pending-quotes.component';
import { ModelDataService } from '../../../common/session/model-data.service';
import { SellerService } from '../../../common/session/seller.service';
import { lacksBank } from '../bank.rules';
import { HomePolicyDetails, newHomePolicy } from '../hemavara.model';
import { HEMAVARA } from '../hemavara.product';
import { takeSavedQuote } from '../hemavara.rules';
import { HemavaraService } from '../hemavara.service';

/** Of whoever has only completed it, the saved quote tells as much as before. */
const INCOMPLETE =
  'Open the quote and share it from “Plan and price”. The customer can’t complete that';

@Component({
  selector: 'app-search-pending-quotes',
  imports: [PendingQuotesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-pending-quotes [settings]="settings" />`,
})
export default class SearchPendingQuotesComponent {
  private readonly hemavara = inject(HemavaraService);
  private readonly seller = inject(SellerService);

  protected readonly settings: PendingQuotesSettings<HomePolicyDetails> = {
    product: HEMAVARA,
    backEnd: {
      searchPendingQuotes: (search) => this.hemavara.searchPendingQuotes(search),
      getexpireyDate: (policy) => this.hemavara.getexpireyDate(policy),
      consentState: (mobile, quoteId) => this.hemavara.consentState(mobile, quoteId),
      saveGProposerDetails: (link) => this.sendLink(link),
      getProposaldata: (proposal) => this.hemavara.getProposaldata(proposal),
    },
    address: (record, { quoteId, name, email }) => {
      record.quoteId = quoteId;
      Object.assign(record.proposer, { firstName: name, email });
    },
  };

  constructor() {
    // The property screen asks for no price then.
    inject(ModelDataService).setPageModel('retrieveQuoteDetails', true);
  }

  /** Customers are not asked for a loan on the home, so whoever sends the link has to tell of it before. */
  private sendLink(link: GProposal): Observable<Outcome<string>> {
    return this.hemavara.retrievequotedetails(link.quoteId).pipe(
      switchMap((saved) => {
        if (!saved.ok) return of(saved);
        const record = newHomePolicy();
        takeSavedQuote(record, saved.value, this.seller);
        return lacksBank(record)
          ? of(refused(INCOMPLETE))
          : this.hemavara.saveGProposerDetails(link);
      }),
    );
  }
}
