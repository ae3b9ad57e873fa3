/*
 * Ends a motor sale by showing its result through SaleEndComponent. This class passes on the
 * current sale and settings that tell how to find the quote, describe the cover and determine the
 * start date.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { CurrentSale } from '../../../common/record/current-sale';
import { SaleEndComponent } from '../../../common/thank-you/sale-end.component';
import { withSearchByQuoteId } from '../../../common/thank-you/saved-quote-search';
import { ThankYouSettings } from '../../../common/thank-you/thank-you-settings';
import { MotorRecord } from '../motor.model';
import { getPolicyPeriod } from '../motor.rules';
import { MOTOR_EDITION, MotorService } from '../motor.service';

@Component({
  selector: 'app-thank-you',
  imports: [SaleEndComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-sale-end [currentSale]="currentSale" [thankYouSettings]="thankYouSettings" />`,
})
export default class ThankYouComponent {
  /**
   * Must stay above the other fields, because currentSale is created from it.
   */
  private readonly product = inject(MOTOR_EDITION).product;
  protected readonly currentSale = new CurrentSale(this.product);
  protected readonly thankYouSettings: ThankYouSettings<MotorRecord> = {
    backEnd: withSearchByQuoteId(inject(MotorService)), // the search results omit payments
    // An arrow function, so that `this` still refers to the page when the other component calls
    // it.
    getCoveredText: (record) => this.product.coverText(record),
    // The period is a list whose first item is the start.
    getStartDate: (record) => getPolicyPeriod(record)[0],
    hidesMobileNumber: true,
    arePoliciesIssuedElsewhere: true,
  };
}
