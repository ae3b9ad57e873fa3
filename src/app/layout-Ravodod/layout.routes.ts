/*
 * Puts the app's screens under one layout route, so that they share its header and chat. Some
 * groups of routes are imported directly and are part of this bundle, while others are fetched
 * when their address is first opened. The router takes the first child that matches, so the order
 * counts and the wildcard has to stay last. The spread groups add their paths at this same level,
 * where they compete with the ones written here.
 */
import { inject, provideEnvironmentInitializer } from '@angular/core';
import { Router, Routes } from '@angular/router';
import { LISTS } from '../../environments/lists';
import { accountGuard } from '../common/session/auth.guard';
import { Globals } from '../common/session/globals';
import DEVAZU_DIRECTCUSTOMER from '../devazu-directcustomer/devazu-directcustomer.routes';
import ENTRIES from '../entries/entries.routes';
import HEALTH_INSURANCE from '../health-insurance/health-insurance.routes';
import HOME_INSURANCE from '../home-insurance/home-insurance.routes';
import { leaveGuard } from '../home/leave.guard';
import { createPaidQuoteRedirectGuard } from '../paid.guard';
import PERSONALACCIDENT_INSURANCE from '../personalaccident-insurance/personalaccident-insurance.routes';
import TRAVEL_INSURANCE from '../travel-insurance/travel-insurance.routes';
import VEHICLE_INSURANCE from '../vehicle-insurance/vehicle-insurance.routes';
import { LayoutComponent } from './layout.component';

/**
 * The initializer runs when the router creates this route's injector, before it matches the
 * children, so their guards and screens find the form lists already set.
 */
export default [
  {
    path: '',
    component: LayoutComponent,
    providers: [provideEnvironmentInitializer(() => inject(Globals).setFormLists(LISTS))],
    children: [
      {
        path: '',
        pathMatch: 'full',
        canActivate: [leaveGuard],
        // The router unwraps the default export of the imported module, so the component needs no
        // name here.
        loadComponent: () => import('../home/home.component'),
      },
      ...ENTRIES,
      { path: 'health-insurance', children: HEALTH_INSURANCE },
      { path: 'home-insurance', children: HOME_INSURANCE },
      { path: 'olvane', loadChildren: () => import('../olvane/olvane.routes') },
      { path: 'vehicle-insurance', children: VEHICLE_INSURANCE },
      { path: 'personalaccident-insurance', children: PERSONALACCIDENT_INSURANCE },
      { path: 'travel-insurance', children: TRAVEL_INSURANCE },
      { path: 'repayo', loadChildren: () => import('../repayo/repayo.routes') },
      ...DEVAZU_DIRECTCUSTOMER,
      { path: 'health', loadChildren: () => import('../health/health.routes') },
      { path: 'tamrin-topup', loadChildren: () => import('../tamrin-topup/tamrin-topup.routes') },
      { path: 'bv', loadChildren: () => import('../sarvik/sarvik.routes') },
      ...['Ruvivo', 'tamrin', 'devazuruvivologin'].map((path) => ({
        path,
        // All three addresses share this component. The router's matching is case-sensitive, so
        // "Ruvivo" doesn't cover "ruvivo".
        loadComponent: () => import('../Ruvivo/ruvivo.component'),
      })),
      {
        path: 'rcdetails',
        canMatch: [() => !!inject(Globals).RC_BACKEND_URL_PREFIX], // few environments have this service
        title: 'Vehicle papers',
        // Without the URL prefix, the route doesn't match and the router tries the ones below,
        // down to the wildcard.
        loadComponent: () => import('../rcdetails/rcdetails.component'),
      },
      {
        path: 'otp',
        title: 'Consent',
        canActivate: [createPaidQuoteRedirectGuard('consent')],
        // The router runs the guard before it fetches this code, so a redirected user doesn't
        // download the screen.
        loadComponent: () => import('../otp/otp.component'),
      },
      {
        path: 'update-password',
        canMatch: [accountGuard],
        // A guard under canMatch takes part in the matching: if it returns false, the router goes
        // on to the later routes instead of cancelling the navigation.
        loadComponent: () => import('../update-password/update-password.component'),
      },
      {
        path: 'ekyc',
        title: 'KYC check',
        canActivate: [createPaidQuoteRedirectGuard('kyc')],
        loadComponent: () => import('../ekyc/ekyc.component'),
      },
      { path: 'form', title: 'Enquiry', loadChildren: () => import('../form/form.routes') },
      {
        // Redirects old bookmarks and mistyped addresses to the home screen. Broken links within the app aren't
        // redirected, because the home screen would clear the open sale.
        path: '**',
        canMatch: [() => !inject(Router).navigated && inject(Router).parseUrl('/')],
        children: [],
      },
    ],
  },
] satisfies Routes;
