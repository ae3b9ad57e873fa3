import { Routes } from '@angular/router';

export default [
  { path: 'hemavara', loadChildren: () => import('./hemavara/hemavara.routes') },
  // Some links name the line twice.
  { path: 'home-insurance/hemavara/thank-you', redirectTo: 'hemavara/thank-you' },
] satisfies Routes;
