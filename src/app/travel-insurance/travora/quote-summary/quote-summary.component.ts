import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FORM_ONLY } from '../../../common/summary/documents.rules';
import { openSummary } from '../../../common/summary/linked-quote';
import { saveChange } from '../../../common/summary/save-change';
import { Hold, ProposalCall, SummarySettings } from '../../../common/summary/summary-settings';
import { SummaryComponent } from '../../../common/summary/summary.component';
import { begunTripHold } from '../../shared/begun-trip-hold';
import { TravoraModel } from '../travora.model';
import { TRAVORA } from '../travora.product';
import { AGENT_PAYMENT_RULES, hasTripBegun, takePrice } from '../travora.rules';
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
  private readonly tripHold: Hold = {
    ...begunTripHold('travel-premium-form'),
    allowsEarlierPayment: true,
  };

  protected readonly record = openSummary(TRAVORA);
  protected readonly settings: SummarySettings<TravoraModel> = {
    backEnd: this.travora,
    save: (record) => saveChange(this.travora, { takePrice }, record),
    hold: (record) => (hasTripBegun(record) ? this.tripHold : undefined),
    sections: sectionsOf,
    documents: { ...FORM_ONLY, isAlwaysDigital: true },
    declaredStatuses: ['B'],
    proposal: extraProposalFields,
    submitsAfterConsent: () => true,
    offlinePaymentRules: () => AGENT_PAYMENT_RULES,
    canAskConsentByLink: () => false,
  };
}

function extraProposalFields(
  { proposerDetails, referralStatus }: TravoraModel,
  call: ProposalCall,
): Partial<TravoraProposal> {
  const { emailId } = proposerDetails;
  return {
    referralStatus,
    ...(call === 'sendProposalForm' && { emailId: undefined, strEmail: emailId }),
  };
}
