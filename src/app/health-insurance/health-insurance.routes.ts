import { Routes } from '@angular/router';

export const HEALTH_INSURANCE_ROUTES: Routes = [
  { path: '', pathMatch: 'full', redirectTo: '/' }, // the home screen shows the products
  {
    path: 'devazu',
    loadChildren: async () => (await import('./devazu/devazu.routes')).DEVAZU_ROUTES,
  },
];
