import { inject, provideEnvironmentInitializer } from '@angular/core';
import { Router, Routes } from '@angular/router';
import { LISTS } from '../../environments/lists';
import { accountGuard } from '../common/session/auth.guard';
import { Globals } from '../common/session/globals';
import { LayoutComponent } from './layout.component';

/** Everything that is shown inside the shell, each part loaded when it is first opened. */
export const LAYOUT_ROUTES: Routes = [
  {
    path: '',
    component: LayoutComponent,
    providers: [provideEnvironmentInitializer(() => inject(Globals).takeLists(LISTS))],
    children: [
      {
        path: '',
        pathMatch: 'full',
        loadComponent: async () => (await import('../home/home.component')).HomeComponent,
      },
      {
        path: 'health-insurance',
        loadChildren: async () =>
          (await import('../health-insurance/health-insurance.routes')).HEALTH_INSURANCE_ROUTES,
      },
      {
        path: 'home-insurance',
        loadChildren: async () =>
          (await import('../home-insurance/home-insurance.routes')).HOME_INSURANCE_ROUTES,
      },
      {
        path: 'otp',
        title: 'Consent',
        loadComponent: async () => (await import('../otp/otp.component')).OtpComponent,
      },
      {
        path: 'update-password',
        canMatch: [accountGuard],
        loadComponent: async () =>
          (await import('../update-password/update-password.component')).UpdatePasswordComponent,
      },
      {
        path: 'ekyc',
        title: 'KYC check',
        loadComponent: async () => (await import('../ekyc/ekyc.component')).EkycComponent,
      },
      {
        path: 'form',
        title: 'Enquiry',
        loadChildren: async () => (await import('../form/form.routes')).FORM_ROUTES,
      },
      {
        // An old bookmark or a mistyped address. Within the app, home would forget the open sale.
        path: '**',
        canMatch: [() => !inject(Router).navigated && inject(Router).parseUrl('/')],
        children: [],
      },
    ],
  },
];
