/*
 * Redirects the bare address to the home page, and loads each product's routes only when they are
 * needed.
 */
import { Routes } from '@angular/router';

export default [
  { path: '', pathMatch: 'full', redirectTo: '/' },
  {
    path: 'two-wheeler-insurance',
    loadChildren: () => import('./two-wheeler-insurance/two-wheeler-insurance.routes'),
  },
  {
    path: 'car-insurance',
    loadChildren: () => import('./car-insurance/car-insurance.routes'),
  },
] satisfies Routes;
