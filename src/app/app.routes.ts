/*
 * The router takes the first entry that matches, so the empty path, a prefix of every address, has
 * to stay last. Only the login screen is part of the initial code; the others load when needed. If
 * a `canMatch` guard returns false, the router goes on to the entries below.
 */
import { Routes } from '@angular/router';
import { accountGuard, authGuard } from './common/session/auth.guard';
import { logoutGuard } from './home/leave.guard';
import { LoginComponent } from './login/login.component';

const title = 'Ravodod';

export const routes: Routes = [
  { path: 'login', title, pathMatch: 'full', component: LoginComponent },
  {
    path: 'login/forgotPassword',
    title,
    loadComponent: () => import('./login/forgot-password.component'),
  },
  {
    path: 'resetPassword',
    title,
    canMatch: [accountGuard],
    loadComponent: () => import('./update-password/reset-password.component'),
  },
  {
    path: 'logout',
    canActivate: [logoutGuard],
    loadComponent: () => import('./logout/logout.component'),
  },
  {
    path: '',
    title,
    canMatch: [authGuard],
    loadChildren: () => import('./layout-Ravodod/layout.routes'),
  },
];
