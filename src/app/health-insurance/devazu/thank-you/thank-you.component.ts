import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OpenRecord } from '../../../common/record/open-record';
import { DOCUMENTS_BY_ZONE } from '../../../common/summary/documents.rules';
import { SaleEndComponent } from '../../../common/thank-you/sale-end.component';
import { ThankYouSettings } from '../../../common/thank-you/thank-you-settings';
import { DEVAZU, DevazuPolicyModel } from '../devazu.model';
import { DevazuService } from '../devazu.service';

@Component({
  selector: 'app-thank-you',
  imports: [SaleEndComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-sale-end [record]="record" [settings]="settings" />`,
})
export default class ThankYouComponent {
  protected readonly record = new OpenRecord(DEVAZU);
  protected readonly settings: ThankYouSettings<DevazuPolicyModel> = {
    backEnd: inject(DevazuService),
    agent: ({ authenticationData }) => authenticationData,
    covered: ({ insuredDetailsData, proposerDetailsData: { firstName } }) =>
      insuredDetailsData.length > 1 ? `${firstName}'s family` : `${firstName}`,
    documents: DOCUMENTS_BY_ZONE,
    consent: {
      address: ({ proposerDetailsData }) => proposerDetailsData.address1,
      proposal: ({ referralStatus }) => ({ referralStatus }),
      approved: {},
      afterotp: {},
    },
  };
}
