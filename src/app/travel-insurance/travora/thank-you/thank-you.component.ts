/*
 * Shows the shared page for the end of a sale. The component opens the current sale of this
 * product and passes it on, together with the service and the settings that adapt the page to a
 * trip.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { CurrentSale } from '../../../common/record/current-sale';
import { SaleEndComponent } from '../../../common/thank-you/sale-end.component';
import { ThankYouSettings } from '../../../common/thank-you/thank-you-settings';
import { TravoraModel } from '../travora.model';
import { TRAVORA } from '../travora.product';
import { TravoraService } from '../travora.service';

@Component({
  selector: 'app-thank-you',
  imports: [SaleEndComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-sale-end [currentSale]="currentSale" [thankYouSettings]="thankYouSettings" />`,
})
export default class ThankYouComponent {
  protected readonly currentSale = new CurrentSale(TRAVORA);
  protected readonly thankYouSettings: ThankYouSettings<TravoraModel> = {
    backEnd: inject(TravoraService),
    // Builds the text from the proposer's first name alone, even if others travel too. For the
    // first name Asha it is "Asha's trip".
    getCoveredText: ({ proposerDetails }) => `${proposerDetails.firstName}'s trip`,
    arePoliciesIssuedElsewhere: true,
  };
}
