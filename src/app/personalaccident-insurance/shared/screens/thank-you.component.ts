/*
 * Configures the shared last screen of a sale with the accident product's texts and the fields it
 * sends with the customer's consent. The settings are built once, when the screen opens, but their
 * functions read the record they are given at each call.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { CurrentSale } from '../../../common/record/current-sale';
import { ModelDataService } from '../../../common/session/model-data.service';
import { SellerService } from '../../../common/session/seller.service';
import { SaleEndComponent } from '../../../common/thank-you/sale-end.component';
import { ThankYouSettings } from '../../../common/thank-you/thank-you-settings';
import { getCoveredPeopleText } from '../../../common/thank-you/thank-you.rules';
import { ACCIDENT_BACK_END, SALE_SETTINGS } from '../accident-sale-settings';
import { AccidentRecord } from '../accident.model';

@Component({
  selector: 'app-thank-you',
  imports: [SaleEndComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-sale-end [currentSale]="currentSale" [thankYouSettings]="thankYouSettings" />`,
})
export default class ThankYouComponent {
  private readonly sellerService = inject(SellerService);
  protected readonly currentSale = new CurrentSale(inject(SALE_SETTINGS).product);
  /**
   * True if the quote agreed to in this session is the one in the current record; an agreement to
   * another quote doesn't count. It decides below whether `offlineConsent` goes along with the
   * declarations after an offline payment.
   */
  private readonly hasCustomerJustAgreed =
    inject(ModelDataService).getPageModel('agreedQuoteId') === this.currentSale.value().quoteId;
  protected readonly thankYouSettings: ThankYouSettings<AccidentRecord> = {
    backEnd: inject(ACCIDENT_BACK_END),
    getCoveredText: ({ insuredDetails }) => getCoveredPeopleText(insuredDetails),
    // An empty string stands for a start date that isn't known because there is no price.
    getStartDate: ({ price }) => price?.startDate ?? '',
    consent: {
      getProposerAddress: ({ proposerDetails }) => proposerDetails.address1,
      // The login is checked at the time of the call: `isOTPVerified` is "Not" if there is auth
      // data and "Yes" if there is none.
      getProposalFields: () => ({
        isOTPVerified: this.sellerService.getAuthData() ? 'Not' : 'Yes',
        referralStatus: 'STP',
      }),
      sendsProposalDespiteSignedForm: true,
      declarationsUploadAfterProposal: {},
      declarationsUploadAfterOfflinePayment: this.hasCustomerJustAgreed
        ? { offlineConsent: 'Yes' }
        : undefined,
    },
  };
}
