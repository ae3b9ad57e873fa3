import { inject } from '@angular/core';
import { ActivatedRouteSnapshot, LoadChildren, Route, Router, Routes } from '@angular/router';
import { map } from 'rxjs';
import { EntryAddress, environment } from '../../environments/environment';
import { acceptedOutcome } from '../common/backend/outcome';
import { wasPageJustReloaded } from '../common/record/reloaded';
import { createPartnerSessionStarter } from '../common/session/auth.guard';
import { clearLastSaleStorage } from '../common/session/clear-last-sale';
import { PartnerSession } from '../common/session/seller.model';
import { EMPLOYEE_ENTRY_SETTINGS, EmployeeEntrySettings } from './employee-entry';

const DOMVELA_ADDRESS = '/home-insurance/domvela';
const INDIVIDUAL_PA_ADDRESS = '/personalaccident-insurance/Individual-Pa';
const REPAYO_ADDRESS = '/repayo/repayo-flow';

/** Session settings for employees of the bank Rozuvu, and for customers whom the bank sends to the app. */
const ROZUVU_SESSION: Omit<PartnerSession, 'entry'> = {
  agentId: environment.ROZUVU_AGENT_CODE,
  keyAgentId: environment.OWN_AGENT_CODE,
  flags: { enablerozuvuPolicy: true },
  opens: [DOMVELA_ADDRESS, INDIVIDUAL_PA_ADDRESS, REPAYO_ADDRESS],
};

/** Routes of the start pages for users without a sign-in. */
export default [
  createRozuvuRoute(
    '/rozuvu-dv',
    DOMVELA_ADDRESS,
    () => import('../home-insurance/domvela/domvela.routes'),
  ),
  createRozuvuRoute(
    '/rozuvu-pa',
    INDIVIDUAL_PA_ADDRESS,
    () => import('../personalaccident-insurance/individual-pa/individual-pa.routes'),
  ),
  createRozuvuRoute('/rozuvu-emi', REPAYO_ADDRESS, () => import('../repayo/landing.routes')),
  createEmployeeStartRoute({
    bankName: 'Rozuvu',
    numberLabel: 'Employee number',
    numberFormat: 'digits',
    findEmployeeName: (lookups, number) => lookups.tamrinLogin(number),
    termsFileName: 'Annexures_TAMRIN1.pdf',
    session: { ...ROZUVU_SESSION, entry: '/rozuvu' },
  }),
  createEmployeeStartRoute({
    bankName: 'Tamrin',
    numberLabel: 'Employee number',
    numberFormat: 'digits',
    findEmployeeName: (lookups, number) => lookups.tamrinLogin(number),
    termsFileName: 'Annexures_TAMRIN1.pdf',
    session: {
      entry: '/tamrintopup',
      agentId: environment.OWN_AGENT_CODE,
      flags: { enableTamrinTopUp: true },
      opens: ['/tamrin-topup', '/health'],
      isCustomer: true,
    },
  }),
  createEmployeeStartRoute({
    bankName: 'Ruvivo',
    numberLabel: 'Staff number (HRMS)',
    numberFormat: 'letters-digits',
    findEmployeeName: (lookups, number) =>
      lookups
        .ruvivoLogin(number)
        .pipe(
          map((outcome) => (outcome.ok ? acceptedOutcome(outcome.value.employeeName) : outcome)),
        ),
    termsFileName: 'Annexures_RUVIVO.pdf',
    session: {
      entry: '/health-insurance/ruvivo/devazu',
      agentId: environment.RUVIVO_STAFF_AGENT_CODE,
      flags: { enableDevazuandhmv: true },
      opens: ['/health-insurance/devazu', '/home-insurance/hemavara'],
    },
  }),
  {
    path: 'group-partner',
    title: 'VarelTopUp',
    loadComponent: () => import('./group-partner.component'),
  },
  {
    path: 'thp-employee',
    title: 'Tessel',
    loadComponent: () => import('./thp-employee.component'),
  },
  {
    path: 'vantra-bank-login',
    title: 'Policy documents',
    loadComponent: () => import('../vantra-bank-login/vantra-bank-login.component'),
  },
] satisfies Routes;

/**
 * Returns a route that opens a product in a partner session of the bank Rozuvu, if the link comes from this bank. Other
 * users are redirected to the product's usual address.
 */
function createRozuvuRoute(
  startAddress: EntryAddress,
  productAddress: string,
  loadChildren: LoadChildren,
): Route {
  const startSessionGuard = createPartnerSessionStarter({
    ...ROZUVU_SESSION,
    entry: `${startAddress}?from=Rozuvu`,
    isCustomer: true,
  });
  const isSentByBank = ({ queryParamMap }: ActivatedRouteSnapshot) =>
    queryParamMap.get('from') === 'Rozuvu';
  return {
    path: startAddress.slice(1),
    pathMatch: 'full',
    canActivate: [
      (route, state) => {
        if (!isSentByBank(route))
          return inject(Router).createUrlTree([productAddress], { queryParams: route.queryParams });
        clearSaleOnNewVisit();
        return startSessionGuard(route, state);
      },
    ],
    loadChildren,
  };
}

/**
 * Clears the last sale when a customer opens the bank's link, because the bank's customers share a tablet. The sale is
 * kept if the user has only reloaded the page, or returns to it from another screen of the app.
 */
function clearSaleOnNewVisit(): void {
  const router = inject(Router);
  if (!router.navigated && !wasPageJustReloaded(router)) clearLastSaleStorage();
}

function createEmployeeStartRoute(startPageSettings: EmployeeEntrySettings): Route {
  return {
    path: startPageSettings.session.entry.slice(1),
    title: startPageSettings.bankName,
    providers: [{ provide: EMPLOYEE_ENTRY_SETTINGS, useValue: startPageSettings }],
    loadComponent: () => import('./employee-entry.component'),
  };
}
