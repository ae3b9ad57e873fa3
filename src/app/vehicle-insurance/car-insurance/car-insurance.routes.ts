import { Routes } from '@angular/router';
import { motorRoutes } from '../shared/motor.routes';
import { CAR_EDITION } from './edition';

export default motorRoutes(CAR_EDITION, [
  {
    path: 'vehicle-details',
    loadComponent: () => import('./vehicle-details/vehicle-details.component'),
  },
]) satisfies Routes;
