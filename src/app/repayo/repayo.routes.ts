/*
 * Sends the empty path to the Repayo flow, whose child routes a shared function builds from the
 * sale settings, the service and the four screens that load their own component here.
 */
import { Routes } from '@angular/router';
import { createAccidentRoutes } from '../personalaccident-insurance/shared/accident.routes';
import { REPAYO_SALE_SETTINGS } from './repayo-sale';
import { RepayoService } from './repayo.service';

export default [
  { path: '', pathMatch: 'full', redirectTo: 'repayo-flow' },
  {
    path: 'repayo-flow',
    children: createAccidentRoutes(REPAYO_SALE_SETTINGS, RepayoService, [
      { path: 'get-quote', loadComponent: () => import('./get-quote/get-quote.component') },
      {
        path: 'policy-selection',
        // Angular takes the default export of the loaded module, so the component class has to
        // remain the default export.
        loadComponent: () => import('./policy-selection/policy-selection.component'),
      },
      {
        path: 'insurer-details',
        loadComponent: () => import('./insurer-details/insurer-details.component'),
      },
      {
        path: 'additional-medical',
        loadComponent: () => import('./additional-medical/additional-medical.component'),
      },
    ]),
  },
] satisfies Routes;
