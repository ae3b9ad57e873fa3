import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OpenRecord } from '../../../common/record/open-record';
import { ModelDataService } from '../../../common/session/model-data.service';
import { SaleEndComponent } from '../../../common/thank-you/sale-end.component';
import { ThankYouSettings } from '../../../common/thank-you/thank-you-settings';
import { insuredInWords } from '../../../common/thank-you/thank-you.rules';
import { RootObject } from '../nirvasa.model';
import { NIRVASA } from '../nirvasa.product';
import { NirvasaService } from '../nirvasa.service';

const CONSENT_GIVEN = { offlineConsent: 'Yes' } as const;

@Component({
  selector: 'app-thank-you',
  imports: [SaleEndComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-sale-end [record]="record" [settings]="settings" />`,
})
export default class ThankYouComponent {
  protected readonly record = new OpenRecord(NIRVASA);
  /** After a code, the consent screen leads here. But anybody can open the address. */
  private readonly hasJustAgreed =
    inject(ModelDataService).getPageModel('sendProposalForm') === this.record.value().quoteId;
  protected readonly settings: ThankYouSettings<RootObject> = {
    backEnd: inject(NirvasaService),
    coveredInWords: ({ insuredDetails }) => insuredInWords(insuredDetails),
    startDate: ({ policyStartDate }) => policyStartDate ?? '',
    consent: {
      address: ({ proposerDetails }) => proposerDetails.address1,
      proposal: ({ source }) => ({ referralStatus: source }),
      evenIfUploaded: true,
      uploadAfterProposal: CONSENT_GIVEN,
      offlinepayment: this.hasJustAgreed ? CONSENT_GIVEN : undefined,
    },
  };
}
