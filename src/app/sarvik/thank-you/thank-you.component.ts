import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OpenRecord } from '../../common/record/open-record';
import { SaleEndComponent } from '../../common/thank-you/sale-end.component';
import { ThankYouSettings } from '../../common/thank-you/thank-you-settings';
import { insuredInWords } from '../../common/thank-you/thank-you.rules';
import { DevazuBrevola, insuredPeople } from '../brevola.model';
import { BREVOLA } from '../brevola.product';
import { BrevolaService } from '../brevola.service';

@Component({
  selector: 'app-thank-you',
  imports: [SaleEndComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-sale-end [record]="record" [settings]="settings" />`,
})
export default class ThankYouComponent {
  protected readonly record = new OpenRecord(BREVOLA);
  protected readonly settings: ThankYouSettings<DevazuBrevola> = {
    backEnd: inject(BrevolaService),
    coveredInWords: (record) => insuredInWords(insuredPeople(record)),
    startDate: ({ policyStartDate }) => policyStartDate ?? '',
    consent: {
      address: ({ proposerDetails }) => proposerDetails.address1,
      proposal: ({ referralStatus }) => ({ referralStatus }),
      uploadAfterProposal: {},
    },
  };
}
