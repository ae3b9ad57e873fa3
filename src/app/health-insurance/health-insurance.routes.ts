import { Routes } from '@angular/router';

export const HEALTH_INSURANCE_ROUTES: Routes = [
  {
    path: 'devazu',
    loadChildren: async () => (await import('./devazu/devazu.routes')).DEVAZU_ROUTES,
  },
];
