import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Globals } from '../../../common/session/globals';
import { FORM_ONLY } from '../../../common/summary/documents.rules';
import { openSummary } from '../../../common/summary/linked-quote';
import { saveChange } from '../../../common/summary/save-change';
import { Hold, ProposalCall, SummarySettings } from '../../../common/summary/summary-settings';
import { SummaryComponent } from '../../../common/summary/summary.component';
import { begunTripHold } from '../../shared/begun-trip-hold';
import { DevududModel } from '../devudud.model';
import { DEVUDUD } from '../devudud.product';
import { hasTripBegun, takePrice } from '../devudud.rules';
import { DevududProposal, DevududService } from '../devudud.service';
import { sectionsOf } from './sections';

@Component({
  selector: 'app-wf-quote-summary',
  imports: [SummaryComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-summary [record]="record" [settings]="settings" />`,
})
export default class WfQuoteSummaryComponent {
  private readonly devudud = inject(DevududService);
  private readonly countries = inject(Globals).devudud_CountryGroups;
  private readonly tripHold = begunTripHold('wf-travel-premium-form');
  private readonly yearHold: Hold = {
    ...this.tripHold,
    reason: 'The first day has passed, so this cover would last less than a year',
    shortReason: 'The year has already started',
  };

  protected readonly record = openSummary(DEVUDUD);
  protected readonly settings: SummarySettings<DevududModel> = {
    backEnd: this.devudud,
    save: (record) => saveChange(this.devudud, { takePrice }, record),
    hold: (record) => {
      if (!hasTripBegun(record)) return undefined;
      return record.product.planName === 'Multi Trip' ? this.yearHold : this.tripHold;
    },
    sections: (record) => sectionsOf(record, this.countries),
    documents: { ...FORM_ONLY, isAlwaysDigital: true },
    declaredStatuses: ['B'],
    proposal: extraProposalFields,
    submitsAfterConsent: () => true,
    canAskConsentByLink: () => false,
  };
}

function extraProposalFields(
  { premiumDetails, proposer }: DevududModel,
  call: ProposalCall,
): Partial<DevududProposal> {
  return {
    referralStatus: 'STP',
    ...(call === 'sendProposalForm' && {
      premium: premiumDetails.premium,
      emailId: undefined,
      strEmail: proposer.email,
    }),
  };
}
