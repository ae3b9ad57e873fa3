import { inject } from '@angular/core';
import { SaleRules } from '../../common/record/sale-rules';
import { SellerService } from '../../common/session/seller.service';
import { SavedMotor } from './motor-replies';
import { MotorRecord } from './motor.model';
import { hasStarted, missingScreen } from './motor.rules';
import { MotorService } from './motor.service';
import { takeSavedQuote } from './saved-quote';
import { moveHome } from './vehicle.rules';

export function motorSale(): SaleRules<MotorRecord, SavedMotor> {
  const motor = inject(MotorService);
  const seller = inject(SellerService);
  return {
    saved: {
      retrieve: (quoteId) => motor.retrievequotedetails(quoteId),
      take: (record, saved) => takeSavedQuote(record, saved, seller),
    },
    missingScreen: (record) => {
      const screen = missingScreen(record);
      // A start that has passed is asked for anew.
      return screen && hasStarted(record, new Date()) ? 'get-quote' : screen;
    },
    derive: moveHome,
  };
}
