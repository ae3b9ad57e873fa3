/*
 * Loads the routes of each accident plan on demand and redirects the bare path to the root.
 */
import { Routes } from '@angular/router';

export default [
  { path: '', pathMatch: 'full', redirectTo: '/' },
  { path: 'sampara', loadChildren: () => import('./sampara/sampara.routes') },
  { path: 'Individual-Pa', loadChildren: () => import('./individual-pa/individual-pa.routes') },
] satisfies Routes;
