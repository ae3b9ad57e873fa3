import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PendingQuotesSettings } from '../../../common/pending-quotes/pending-quotes-settings';
import { PendingQuotesComponent } from '../../../common/pending-quotes/pending-quotes.component';
import { SellerService } from '../../../common/session/seller.service';
import { APPROVED, SavedMotor } from '../motor-replies';
import { MotorRecord } from '../motor.model';
import { hasStarted, missingScreen } from '../motor.rules';
import { MOTOR, MotorService } from '../motor.service';
import { takeSavedQuote } from '../saved-quote';

const STATES = [
  { value: 'D', label: 'Draft' },
  { value: 'Q', label: 'Quote Created' },
  { value: 'A', label: 'Authorization-Required' },
  { value: APPROVED, label: 'Approved' },
  { value: 'R', label: 'Rejected' },
  { value: 'B', label: 'Final' },
];

@Component({
  selector: 'app-search-pending-quotes',
  imports: [PendingQuotesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-pending-quotes [settings]="settings" />`,
})
export default class SearchPendingQuotesComponent {
  private readonly seller = inject(SellerService);
  protected readonly settings: PendingQuotesSettings<MotorRecord, SavedMotor> = {
    product: inject(MOTOR).product,
    backEnd: inject(MotorService),
    offers: ['open'],
    states: STATES,
    take: (record, saved) => takeSavedQuote(record, saved, this.seller),
    missingScreen: (record) => {
      const screen = missingScreen(record);
      // A start that has passed is asked for anew; the summary leads there by itself.
      return screen && hasStarted(record, new Date()) ? 'get-quote' : screen;
    },
    address: () => {}, // no links go out from here
  };
}
