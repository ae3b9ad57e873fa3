import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FORM_ONLY } from '../../../common/summary/documents.rules';
import { openSummary } from '../../../common/summary/linked-quote';
import { saveChange } from '../../../common/summary/save-change';
import { Hold, ProposalCall, SummarySettings } from '../../../common/summary/summary-settings';
import { SummaryComponent } from '../../../common/summary/summary.component';
import { pastTrip } from '../../shared/past-trip';
import { TravoraModel } from '../travora.model';
import { TRAVORA } from '../travora.product';
import { AGENTS_WAYS, hasBegun, takePrice } from '../travora.rules';
import { TravoraProposal, TravoraService } from '../travora.service';
import { sectionsOf } from './sections';

@Component({
  selector: 'app-quote-summary',
  imports: [SummaryComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-summary [record]="record" [settings]="settings" />`,
})
export default class QuoteSummaryComponent {
  private readonly travora = inject(TravoraService);
  private readonly past: Hold = {
    ...pastTrip('travel-premium-form'),
    takesEarlierPayment: true,
  };

  protected readonly record = openSummary(TRAVORA);
  protected readonly settings: SummarySettings<TravoraModel> = {
    backEnd: this.travora,
    save: (record) => saveChange(this.travora, { takePrice }, record),
    hold: (record) => (hasBegun(record) ? this.past : undefined),
    sections: sectionsOf,
    documents: { ...FORM_ONLY, staysDigital: true },
    declaredStatuses: ['B'],
    proposal: proposalOf,
    submitsAfterConsent: () => true,
    offlineWays: () => AGENTS_WAYS,
    asksByLink: () => false,
  };
}

function proposalOf(
  { proposerDetails, referralStatus }: TravoraModel,
  call: ProposalCall,
): Partial<TravoraProposal> {
  const { emailId } = proposerDetails;
  return {
    referralStatus,
    ...(call === 'sendProposalForm' && { emailId: undefined, strEmail: emailId }),
  };
}
