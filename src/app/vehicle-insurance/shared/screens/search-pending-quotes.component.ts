import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PendingQuotesSettings } from '../../../common/pending-quotes/pending-quotes-settings';
import { PendingQuotesComponent } from '../../../common/pending-quotes/pending-quotes.component';
import { APPROVED } from '../motor-replies';
import { MotorRecord } from '../motor.model';
import { MOTOR_EDITION, MotorService } from '../motor.service';

const QUOTE_STATES = [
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
  protected readonly settings: PendingQuotesSettings<MotorRecord> = {
    product: inject(MOTOR_EDITION).product,
    backEnd: inject(MotorService),
    findsAllSellers: true,
    actions: [],
    states: QUOTE_STATES,
    enterSentQuote: () => {}, // no links go out from here
  };
}
