import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OpenRecord } from '../../../common/record/open-record';
import { SaleEndComponent } from '../../../common/thank-you/sale-end.component';
import { ThankYouSettings } from '../../../common/thank-you/thank-you-settings';
import { MotorRecord } from '../motor.model';
import { MOTOR, MotorService } from '../motor.service';

@Component({
  selector: 'app-thank-you',
  imports: [SaleEndComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-sale-end [record]="record" [settings]="settings" />`,
})
export default class ThankYouComponent {
  private readonly motor = inject(MotorService);
  private readonly product = inject(MOTOR).product;
  protected readonly record = new OpenRecord(this.product);
  protected readonly settings: ThankYouSettings<MotorRecord> = {
    backEnd: {
      // The list of quotes tells nothing of a payment.
      searchPendingQuotes: (search) => this.motor.findPaid(search),
      getDocumentDetails: (quoteId) => this.motor.getDocumentDetails(quoteId),
      saveGProposerDetails: (request) => this.motor.saveGProposerDetails(request),
      uploadDocument: (upload) => this.motor.uploadDocument(upload),
    },
    covered: (record) => this.product.cover(record),
    hidesMobile: true,
    policiesElsewhere: true,
  };
}
