/*
 * Maps each health product to its own routes, loaded on first visit. The empty path needs
 * `pathMatch: 'full'`, since as a prefix it would match every address.
 */
import { Routes } from '@angular/router';

export default [
  { path: '', pathMatch: 'full', redirectTo: '/' },
  { path: 'devazu', loadChildren: () => import('./devazu/devazu.routes') },
  { path: 'kinfold', loadChildren: () => import('./kinfold/kinfold.routes') },
  { path: 'nirvasa', loadChildren: () => import('./nirvasa/nirvasa.routes') },
  { path: 'thp', loadChildren: () => import('./thp/thp.routes') },
  { path: 'varel-topup', loadChildren: () => import('./varel-topup/varel-topup.routes') },
] satisfies Routes;
