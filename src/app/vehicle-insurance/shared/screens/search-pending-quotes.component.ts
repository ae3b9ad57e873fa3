/*
 * Shows the list of motor quotes that are still pending, including those of other sellers. The
 * work is done by PendingQuotesComponent, and this class only supplies the product, the back end
 * and the statuses to choose from.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PendingQuotesSettings } from '../../../common/pending-quotes/pending-quotes-settings';
import { PendingQuotesComponent } from '../../../common/pending-quotes/pending-quotes.component';
import { APPROVED_STATUS } from '../motor-replies';
import { MotorRecord } from '../motor.model';
import { MOTOR_EDITION, MotorService } from '../motor.service';

/**
 * The value is the status code and the label is what the user reads. The code for approved quotes
 * is imported, so that it stays the same as in the code for replies.
 */
const STATUS_OPTIONS = [
  { value: 'D', label: 'Draft' },
  { value: 'Q', label: 'Quote Created' },
  { value: 'A', label: 'Authorization-Required' },
  { value: APPROVED_STATUS, label: 'Approved' },
  { value: 'R', label: 'Rejected' },
  { value: 'B', label: 'Final' },
];

@Component({
  selector: 'app-search-pending-quotes',
  imports: [PendingQuotesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-pending-quotes [pendingQuotesSettings]="pendingQuotesSettings" />`,
})
export default class SearchPendingQuotesComponent {
  /**
   * The inject calls work here because field initialisers run in Angular's injection context.
   */
  protected readonly pendingQuotesSettings: PendingQuotesSettings<MotorRecord> = {
    product: inject(MOTOR_EDITION).product,
    backEnd: inject(MotorService),
    showsOtherSellersQuotes: true,
    allowedActions: [],
    quoteStatuses: STATUS_OPTIONS,
    applySentQuote: () => {}, // this list sends no links
  };
}
