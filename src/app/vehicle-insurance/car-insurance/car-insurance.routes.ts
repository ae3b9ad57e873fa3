/*
 * Combines the shared motor routes with the car's own vehicle details form, which loads on demand.
 */
import { Routes } from '@angular/router';
import { createMotorRoutes } from '../shared/motor.routes';
import { CAR_EDITION } from './edition';

export default createMotorRoutes(CAR_EDITION, [
  {
    path: 'vehicle-details',
    loadComponent: () => import('./vehicle-details/vehicle-details.component'),
  },
]) satisfies Routes;
