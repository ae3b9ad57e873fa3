import { Routes } from '@angular/router';
import { createMotorRoutes } from '../shared/motor.routes';
import { TWO_WHEELER_EDITION } from './edition';

export default createMotorRoutes(TWO_WHEELER_EDITION, [
  { path: '', pathMatch: 'full', loadComponent: () => import('./two-wheeler-insurance.component') },
  // The thank-you page also handles failed payments, because it loads the state of the payment from the back end.
  { path: 'validation', redirectTo: 'thank-you' },
  { path: 'transaction-failed', redirectTo: 'thank-you' },
]) satisfies Routes;
