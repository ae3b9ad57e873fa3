import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { copyYesFlags } from '../../../common/backend/quote-flags';
import { QuoteFlags } from '../../../common/common.model';
import { CurrentSale } from '../../../common/record/current-sale';
import { ModelDataService } from '../../../common/session/model-data.service';
import { SellerService } from '../../../common/session/seller.service';
import { PropertyPageComponent, PropertySettings } from '../../shared/property-page.component';
import { readPaymentDoneFlag } from '../../shared/property.rules';
import { HomePolicyDetails } from '../hemavara.model';
import { HEMAVARA } from '../hemavara.product';
import { HemavaraService } from '../hemavara.service';

@Component({
  selector: 'app-building-details',
  imports: [PropertyPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<app-property-page [currentSale]="currentSale" [formSettings]="formSettings" />`,
})
export default class BuildingDetailsComponent {
  private readonly hemavaraService = inject(HemavaraService);
  protected readonly currentSale = new CurrentSale(HEMAVARA);
  protected readonly formSettings: PropertySettings<HomePolicyDetails, Partial<QuoteFlags>> = {
    asksForFloorAndOwner: true,
    prepareAndValidate: ({ homeProduct }) => {
      homeProduct.propertyDetails.commAddrSame = 'no'; // the next screen asks for the proposer's address
      return [];
    },
    send: (record) => this.hemavaraService.saveBuildingDetails(record),
    applyReply: copyYesFlags,
  };

  constructor() {
    const { localState, value } = this.currentSale;
    const isRetrievedQuote = inject(ModelDataService).getPageModel('retrieveQuoteDetails');
    // The price request below shows whether the quote is paid. It isn't sent for a shared quote, because it would
    // overwrite another user's changes. The route guard checks the payment of shared quotes.
    const isShared =
      !inject(SellerService).getAuthData() ||
      value().sendLinkToCustomer === 'Yes' ||
      !!localState.isPerhapsSent;
    if (isRetrievedQuote || isShared) return; // a retrieved quote already says whether it is paid
    this.hemavaraService
      .calculatePremium(this.currentSale.value())
      .pipe(takeUntilDestroyed())
      .subscribe((outcome) => {
        if (outcome.ok)
          this.currentSale.editRecord(
            (copy) => void (copy.isPaymentDone = readPaymentDoneFlag(outcome.value)),
          );
      });
  }
}
