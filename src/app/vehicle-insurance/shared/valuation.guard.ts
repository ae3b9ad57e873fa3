/*
 * Makes sure that the current sale has its insured value before the price screen appears. A sale
 * that has it passes synchronously; otherwise the guard shows a progress text, loads the valuation
 * and stores it in the sale.
 */
import { inject } from '@angular/core';
import { CanActivateFn } from '@angular/router';
import { finalize, map } from 'rxjs';
import { GuardProgressService } from '../../common/navigation/form.guard';
import { CurrentSale } from '../../common/record/current-sale';
import { applyMissingValueAndDiscount, hasRequiredValuation, loadValuation } from './first-price';
import { MOTOR_EDITION, MotorService } from './motor.service';

/** Loads a missing insured value before the price screen opens. If the request fails, the screen opens without it. */
export const valuationGuard: CanActivateFn = () => {
  const motorService = inject(MotorService);
  const { busyText } = inject(GuardProgressService);
  const currentSale = new CurrentSale(inject(MOTOR_EDITION).product);
  if (hasRequiredValuation(currentSale.value())) return true;
  busyText.set('Getting the value');
  return loadValuation(currentSale.value(), (request) =>
    motorService.calculatePremium(request),
  ).pipe(
    map((outcome) => {
      if (outcome.ok) {
        // The edit comes before storeRecord, so that what is stored includes the new values.
        currentSale.editRecord((copy) => applyMissingValueAndDiscount(copy, outcome.value));
        currentSale.storeRecord();
      }
      return true;
    }),
    finalize(() => busyText.set('')),
  );
};
