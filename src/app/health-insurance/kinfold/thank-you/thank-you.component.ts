import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OpenRecord } from '../../../common/record/open-record';
import { SaleEndComponent } from '../../../common/thank-you/sale-end.component';
import { ThankYouSettings } from '../../../common/thank-you/thank-you-settings';
import { insuredInWords } from '../../../common/thank-you/thank-you.rules';
import { KinfoldModel } from '../kinfold.model';
import { KINFOLD } from '../kinfold.product';
import { DOCUMENTS } from '../kinfold.rules';
import { KinfoldService } from '../kinfold.service';
import { insuredPeople } from '../people';
import { chosenPrice } from '../price.rules';

@Component({
  selector: 'app-thank-you',
  imports: [SaleEndComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-sale-end [record]="record" [settings]="settings" />`,
})
export default class ThankYouComponent {
  protected readonly record = new OpenRecord(KINFOLD);
  protected readonly settings: ThankYouSettings<KinfoldModel> = {
    backEnd: inject(KinfoldService),
    documents: DOCUMENTS,
    coveredInWords: (record) => insuredInWords(insuredPeople(record)),
    startDate: (record) => chosenPrice(record)?.POLICYSTARTDATE ?? '',
    consent: {
      address: ({ contactDetails }) => contactDetails.addressOne,
      proposal: ({ referralStatus }) => ({ referralStatus, sendLinktoCustomer: 'No' }),
      uploadAfterProposal: {},
    },
  };
}
