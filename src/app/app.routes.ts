import { Routes } from '@angular/router';

export const routes: Routes = [
  {
    path: '',
    loadChildren: async () => (await import('./layout-Ravodod/layout.routes')).LAYOUT_ROUTES,
  },
];
