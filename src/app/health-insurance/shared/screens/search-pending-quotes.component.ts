/*
 * Lets the user search for pending quotes and copies the chosen quote's basic details into the
 * record.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { assignKnownFields } from '../../../common/assign-to';
import { PendingQuotesSettings } from '../../../common/pending-quotes/pending-quotes-settings';
import { PendingQuotesComponent } from '../../../common/pending-quotes/pending-quotes.component';
import { BACK_END, PRODUCT, SALE_SETTINGS } from '../health-sale-settings';
import { HealthPolicyRecord } from '../health.model';

@Component({
  selector: 'app-search-pending-quotes',
  imports: [PendingQuotesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-pending-quotes [pendingQuotesSettings]="quoteSearchSettings" />`,
})
export default class SearchPendingQuotesComponent {
  private readonly saleSettings = inject(SALE_SETTINGS);

  /**
   * Stays undefined for products whose settings have no `getCampaignCode`.
   */
  private readonly campaignCode = this.saleSettings.getCampaignCode?.();

  protected readonly quoteSearchSettings: PendingQuotesSettings<HealthPolicyRecord> = {
    product: inject(PRODUCT),
    backEnd: inject(BACK_END),
    campaignCode: this.campaignCode,
    applySentQuote: (record, { quoteId, name, email }) => {
      record.quoteId = quoteId;
      // The whole name goes into `firstName`. No date of birth is set, so
      // `syncSelfAndProposerCopies` still treats the proposer's form as not submitted and doesn't
      // compare this recipient's details with the later entries.
      assignKnownFields(record.proposerDetailsData, { firstName: name, emailId: email });
    },
  };
}
