/*
 * Lets the price page open at once if the record already has its terms, and otherwise requests
 * them first. A good answer is put into the record and saved before the navigation goes on.
 */
import { inject } from '@angular/core';
import { CanActivateFn } from '@angular/router';
import { finalize, map } from 'rxjs';
import { DoorService } from '../../common/record/door';
import { OpenRecord } from '../../common/record/open-record';
import { knowsTerms, ownTerms, takeTerms } from './first-price';
import { MOTOR, MotorService } from './motor.service';

/** For the page with the price. Without an answer it opens all the same. */
export const termsGuard: CanActivateFn = () => {
  const motor = inject(MotorService);
  const { busy } = inject(DoorService);
  const record = new OpenRecord(inject(MOTOR).product);
  if (knowsTerms(record.value())) return true;
  busy.set('Getting the value');
  return ownTerms(record.value(), (one) => motor.calculatePremium(one)).pipe(
    map((found) => {
      if (found.ok) {
        record.change((copy) => takeTerms(copy, found.value));
        record.save();
      }
      // A result that isn't ok leaves the record untouched and still allows the navigation.
      return true;
    }),
    finalize(() => busy.set('')),
  );
};
