/*
 * Shows the end of a sale. The template passes the current sale and this product's settings to the
 * shared sale-end component and places the policy terms inside it. The settings supply the service
 * that loads the quote and the few texts and switches that the shared component takes from the
 * product.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { CurrentSale } from '../../../common/record/current-sale';
import { SaleEndComponent } from '../../../common/thank-you/sale-end.component';
import { withSearchByQuoteId } from '../../../common/thank-you/saved-quote-search';
import { ThankYouSettings } from '../../../common/thank-you/thank-you-settings';
import { DevududModel } from '../devudud.model';
import { DEVUDUD } from '../devudud.product';
import { DevududService } from '../devudud.service';

@Component({
  selector: 'app-thank-you',
  imports: [PolicyTermsComponent, SaleEndComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-sale-end [currentSale]="currentSale" [thankYouSettings]="thankYouSettings">
      <ui-policy-terms [documentName]="currentSale.product.terms!" />
    </ui-sale-end>
  `,
})
export default class ThankYouComponent {
  protected readonly currentSale = new CurrentSale(DEVUDUD);
  protected readonly thankYouSettings: ThankYouSettings<DevududModel> = {
    // Loads the quote by its number, because the usual search uses another agent's ID and may not find this quote.
    backEnd: withSearchByQuoteId(inject(DevududService)),
    // Uses the first name only: a proposer called Arvind gets “Arvind's trip”, even if other
    // people travel, too.
    getCoveredText: ({ proposer }) => `${proposer.firstName}'s trip`,
    arePoliciesIssuedElsewhere: true,
    hidesMobileNumber: true,
  };
}
