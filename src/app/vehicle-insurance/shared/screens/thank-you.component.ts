import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OpenRecord } from '../../../common/record/open-record';
import { askingSavedQuote } from '../../../common/thank-you/asking-saved-quote';
import { SaleEndComponent } from '../../../common/thank-you/sale-end.component';
import { ThankYouSettings } from '../../../common/thank-you/thank-you-settings';
import { MotorRecord } from '../motor.model';
import { periodOf } from '../motor.rules';
import { MOTOR, MotorService } from '../motor.service';

@Component({
  selector: 'app-thank-you',
  imports: [SaleEndComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-sale-end [record]="record" [settings]="settings" />`,
})
export default class ThankYouComponent {
  private readonly product = inject(MOTOR).product;
  protected readonly record = new OpenRecord(this.product);
  protected readonly settings: ThankYouSettings<MotorRecord> = {
    backEnd: askingSavedQuote(inject(MotorService)), // the list of quotes tells nothing of a payment
    covered: (record) => this.product.cover(record),
    startDate: (record) => periodOf(record)[0],
    hidesMobile: true,
    policiesElsewhere: true,
  };
}
