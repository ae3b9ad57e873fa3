/*
 * Loads the routes of each home insurance product on demand, and redirects the bare path and
 * doubled links.
 */
import { Routes } from '@angular/router';

/**
 * The empty path needs `pathMatch: 'full'`, because as a prefix it would match every address and
 * redirect the products too.
 */
export default [
  { path: '', pathMatch: 'full', redirectTo: '/' },
  { path: 'hemavara', loadChildren: () => import('./hemavara/hemavara.routes') },
  { path: 'domvela', loadChildren: () => import('./domvela/domvela.routes') },
  // Some links contain `home-insurance` twice.
  { path: 'home-insurance/hemavara/thank-you', redirectTo: 'hemavara/thank-you' },
  { path: 'home-insurance/domvela/thank-you', redirectTo: 'domvela/thank-you' },
] satisfies Routes;
