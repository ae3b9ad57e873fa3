/*
 * Shows the shared end-of-sale screen for the current Kinfold sale. The settings tell it how to
 * read the insured people, the start date and the consent data from the record.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { CurrentSale } from '../../../common/record/current-sale';
import { SaleEndComponent } from '../../../common/thank-you/sale-end.component';
import { ThankYouSettings } from '../../../common/thank-you/thank-you-settings';
import { getCoveredPeopleText } from '../../../common/thank-you/thank-you.rules';
import { KinfoldModel } from '../kinfold.model';
import { KINFOLD } from '../kinfold.product';
import { DOCUMENT_RULES } from '../kinfold.rules';
import { KinfoldService } from '../kinfold.service';
import { getInsuredPeople } from '../people';
import { getChosenPrice } from '../price.rules';

@Component({
  selector: 'app-thank-you',
  imports: [SaleEndComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-sale-end [currentSale]="currentSale" [thankYouSettings]="thankYouSettings" />`,
})
export default class ThankYouComponent {
  protected readonly currentSale = new CurrentSale(KINFOLD);
  protected readonly thankYouSettings: ThankYouSettings<KinfoldModel> = {
    backEnd: inject(KinfoldService),
    documentRules: DOCUMENT_RULES,
    getCoveredText: (record) => getCoveredPeopleText(getInsuredPeople(record)),
    // Without a price for the chosen term there is no date, and the screen gets an empty text.
    getStartDate: (record) => getChosenPrice(record)?.POLICYSTARTDATE ?? '',
    consent: {
      getProposerAddress: ({ contactDetails }) => contactDetails.addressOne,
      // The record's own choice about the link is ignored: a proposal from this screen has 'No',
      // and only the referral status is taken from the record.
      getProposalFields: ({ referralStatus }) => ({ referralStatus, sendLinktoCustomer: 'No' }),
      declarationsUploadAfterProposal: {},
    },
  };
}
