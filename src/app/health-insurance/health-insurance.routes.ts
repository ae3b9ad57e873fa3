import { Routes } from '@angular/router';

export default [
  { path: 'devazu', loadChildren: () => import('./devazu/devazu.routes') },
] satisfies Routes;
