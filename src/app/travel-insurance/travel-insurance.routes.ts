import { Routes } from '@angular/router';

export default [
  { path: 'travora', loadChildren: () => import('./travora/travora.routes') },
] satisfies Routes;
