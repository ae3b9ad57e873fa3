import { inject } from '@angular/core';
import { CanActivateFn } from '@angular/router';
import { finalize, map } from 'rxjs';
import { GuardProgressService } from '../../common/navigation/form.guard';
import { OpenRecord } from '../../common/record/open-record';
import { applyMissingValuation, hasRequiredValuation, loadValuation } from './first-price';
import { MOTOR_EDITION, MotorService } from './motor.service';

/** Loads a missing insured value before the price screen opens. If the request fails, the screen opens without it. */
export const valuationGuard: CanActivateFn = () => {
  const motorService = inject(MotorService);
  const { busyText } = inject(GuardProgressService);
  const record = new OpenRecord(inject(MOTOR_EDITION).product);
  if (hasRequiredValuation(record.value())) return true;
  busyText.set('Getting the value');
  return loadValuation(record.value(), (request) => motorService.calculatePremium(request)).pipe(
    map((outcome) => {
      if (outcome.ok) {
        record.editRecord((copy) => applyMissingValuation(copy, outcome.value));
        record.store();
      }
      return true;
    }),
    finalize(() => busyText.set('')),
  );
};
