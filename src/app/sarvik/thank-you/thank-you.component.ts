/*
 * Sets up the shared page that ends the sale for this product. The settings give it the service,
 * the text about the people covered and the start date, and the consent part supplies the
 * proposer's address and the fields sent with the proposal.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { CurrentSale } from '../../common/record/current-sale';
import { SaleEndComponent } from '../../common/thank-you/sale-end.component';
import { ThankYouSettings } from '../../common/thank-you/thank-you-settings';
import { getCoveredPeopleText } from '../../common/thank-you/thank-you.rules';
import { DevazuBrevola, getInsuredPeople } from '../brevola.model';
import { BREVOLA } from '../brevola.product';
import { BrevolaService } from '../brevola.service';

@Component({
  selector: 'app-thank-you',
  imports: [SaleEndComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-sale-end [currentSale]="currentSale" [thankYouSettings]="thankYouSettings" />`,
})
export default class ThankYouComponent {
  protected readonly currentSale = new CurrentSale(BREVOLA);
  protected readonly thankYouSettings: ThankYouSettings<DevazuBrevola> = {
    backEnd: inject(BrevolaService),
    getCoveredText: (record) => getCoveredPeopleText(getInsuredPeople(record)),
    // A record without a start date gives an empty text.
    getStartDate: ({ policyStartDate }) => policyStartDate ?? '',
    consent: {
      getProposerAddress: ({ proposerDetails }) => proposerDetails.address1,
      // Sends the referral status alone. The summary page sends the same field and, for one call,
      // a further one.
      getProposalFields: ({ referralStatus }) => ({ referralStatus }),
      declarationsUploadAfterProposal: {},
    },
  };
}
