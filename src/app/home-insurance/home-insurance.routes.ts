import { Routes } from '@angular/router';

export const HOME_INSURANCE_ROUTES: Routes = [
  {
    path: 'hemavara',
    loadChildren: async () => (await import('./hemavara/hemavara.routes')).HEMAVARA_ROUTES,
  },
  // Some links name the line twice.
  { path: 'home-insurance/hemavara/thank-you', redirectTo: 'hemavara/thank-you' },
];
