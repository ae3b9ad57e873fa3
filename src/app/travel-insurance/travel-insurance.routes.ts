/*
 * Redirects the bare path to the root and loads each product's routes lazily.
 */
import { Routes } from '@angular/router';

export default [
  { path: '', pathMatch: 'full', redirectTo: '/' },
  { path: 'travora', loadChildren: () => import('./travora/travora.routes') },
  { path: 'devudud', loadChildren: () => import('./devudud/devudud.routes') },
] satisfies Routes;
