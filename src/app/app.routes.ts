import { Routes } from '@angular/router';
import { accountGuard, authGuard } from './common/session/auth.guard';
import { LoginComponent } from './login/login.component';

const title = 'Ravodod';

export const routes: Routes = [
  { path: 'login', title, pathMatch: 'full', component: LoginComponent },
  {
    path: 'login/forgotPassword',
    title,
    loadComponent: async () =>
      (await import('./login/forgot-password.component')).ForgotPasswordComponent,
  },
  {
    path: 'resetPassword',
    title,
    canMatch: [accountGuard],
    loadComponent: async () =>
      (await import('./update-password/reset-password.component')).ResetPasswordComponent,
  },
  {
    path: 'logout',
    loadComponent: async () => (await import('./logout/logout.component')).LogoutComponent,
  },
  {
    path: '',
    title,
    canMatch: [authGuard],
    loadChildren: async () => (await import('./layout-Ravodod/layout.routes')).LAYOUT_ROUTES,
  },
];
