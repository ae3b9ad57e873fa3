import { inject } from '@angular/core';
import { ActivatedRouteSnapshot, LoadChildren, Route, Router, Routes } from '@angular/router';
import { map } from 'rxjs';
import { EntryAddress, environment } from '../../environments/environment';
import { acceptedOutcome } from '../common/backend/outcome';
import { isPageReloaded } from '../common/record/reloaded';
import { partnerSessionGuard } from '../common/session/auth.guard';
import { clearLastSaleStorage } from '../common/session/clear-last-sale';
import { PartnerSession } from '../common/session/seller.model';
import { EMPLOYEE_ENTRY_SETTINGS, EmployeeEntrySettings } from './employee-entry';

const DOMVELA_ADDRESS = '/home-insurance/domvela';
const INDIVIDUAL_PA_ADDRESS = '/personalaccident-insurance/Individual-Pa';
const REPAYO_ADDRESS = '/repayo/repayo-flow';

/** The session for employees of the bank Rozuvu, and for customers who come from the bank. */
const ROZUVU_SESSION: Omit<PartnerSession, 'entry'> = {
  agentId: environment.ROZUVU_AGENT_CODE,
  keyAgentId: environment.OWN_AGENT_CODE,
  flags: { enablerozuvuPolicy: true },
  opens: [DOMVELA_ADDRESS, INDIVIDUAL_PA_ADDRESS, REPAYO_ADDRESS],
};

/** Entries for users without a sign-in. */
export default [
  rozuvuRoute(
    '/rozuvu-dv',
    DOMVELA_ADDRESS,
    () => import('../home-insurance/domvela/domvela.routes'),
  ),
  rozuvuRoute(
    '/rozuvu-pa',
    INDIVIDUAL_PA_ADDRESS,
    () => import('../personalaccident-insurance/individual-pa/individual-pa.routes'),
  ),
  rozuvuRoute('/rozuvu-emi', REPAYO_ADDRESS, () => import('../repayo/landing.routes')),
  employeeRoute({
    bank: 'Rozuvu',
    numberLabel: 'Employee number',
    numberFormat: 'digits',
    findEmployee: (lookups, number) => lookups.tamrinLogin(number),
    termsDocument: 'Annexures_TAMRIN1.pdf',
    session: { ...ROZUVU_SESSION, entry: '/rozuvu' },
  }),
  employeeRoute({
    bank: 'Tamrin',
    numberLabel: 'Employee number',
    numberFormat: 'digits',
    findEmployee: (lookups, number) => lookups.tamrinLogin(number),
    termsDocument: 'Annexures_TAMRIN1.pdf',
    session: {
      entry: '/tamrintopup',
      agentId: environment.OWN_AGENT_CODE,
      flags: { enableTamrinTopUp: true },
      opens: ['/tamrin-topup', '/health'],
      isCustomer: true,
    },
  }),
  employeeRoute({
    bank: 'Ruvivo',
    numberLabel: 'Staff number (HRMS)',
    numberFormat: 'letters-digits',
    findEmployee: (lookups, number) =>
      lookups
        .ruvivoLogin(number)
        .pipe(
          map((outcome) => (outcome.ok ? acceptedOutcome(outcome.value.employeeName) : outcome)),
        ),
    termsDocument: 'Annexures_RUVIVO.pdf',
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
 * Opens a product in a session of the bank, if the link comes from the bank. Other users are sent to the product's
 * usual address.
 */
function rozuvuRoute(
  entryAddress: EntryAddress,
  productAddress: string,
  loadChildren: LoadChildren,
): Route {
  const startSession = partnerSessionGuard({
    ...ROZUVU_SESSION,
    entry: `${entryAddress}?from=Rozuvu`,
    isCustomer: true,
  });
  const isSentByBank = ({ queryParamMap }: ActivatedRouteSnapshot) =>
    queryParamMap.get('from') === 'Rozuvu';
  return {
    path: entryAddress.slice(1),
    pathMatch: 'full',
    canActivate: [
      (route, state) => {
        if (!isSentByBank(route))
          return inject(Router).createUrlTree([productAddress], { queryParams: route.queryParams });
        clearSaleOnFirstVisit();
        return startSession(route, state);
      },
    ],
    loadChildren,
  };
}

/**
 * Clears the last sale when a bank's link is opened again, because the next customer uses the same tablet. After a
 * reload, or a way back within the app, the sale goes on.
 */
function clearSaleOnFirstVisit(): void {
  const router = inject(Router);
  if (!router.navigated && !isPageReloaded(router)) clearLastSaleStorage();
}

function employeeRoute(entrySettings: EmployeeEntrySettings): Route {
  return {
    path: entrySettings.session.entry.slice(1),
    title: entrySettings.bank,
    providers: [{ provide: EMPLOYEE_ENTRY_SETTINGS, useValue: entrySettings }],
    loadComponent: () => import('./employee-entry.component'),
  };
}
