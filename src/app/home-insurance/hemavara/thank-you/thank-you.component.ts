import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OpenRecord } from '../../../common/record/open-record';
import { SaleEndComponent } from '../../../common/thank-you/sale-end.component';
import { Declarations, ThankYouSettings } from '../../../common/thank-you/thank-you-settings';
import { policyPeriod } from '../../shared/home.model';
import { HomePolicyDetails } from '../hemavara.model';
import { HEMAVARA } from '../hemavara.product';
import { HemavaraProposal, HemavaraService } from '../hemavara.service';

const AGREES_OFFLINE: Declarations = { offlineConsent: 'Yes' };

function handedIn({ auth, quoteStatus: referralStatus = '' }: HomePolicyDetails) {
  return {
    referralStatus,
    authenticationData: undefined,
    authData: auth,
  } satisfies Partial<HemavaraProposal>;
}

@Component({
  selector: 'app-thank-you',
  imports: [SaleEndComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-sale-end [record]="record" [settings]="settings" />`,
})
export default class ThankYouComponent {
  protected readonly record = new OpenRecord(HEMAVARA);
  protected readonly settings: ThankYouSettings<HomePolicyDetails> = {
    backEnd: inject(HemavaraService),
    covered: ({ proposer: { firstName } }) => `${firstName}'s home`,
    startDate: (record) => policyPeriod(record)[0],
    consent: {
      address: ({ proposer }) => proposer.addressLine1,
      proposal: handedIn,
      approved: AGREES_OFFLINE,
      afterotp: AGREES_OFFLINE,
    },
  };
}
