import { inject } from '@angular/core';
import { ActivatedRouteSnapshot, LoadChildren, Route, Router, Routes } from '@angular/router';
import { map } from 'rxjs';
import { EntryAddress, environment } from '../../environments/environment';
import { accepted } from '../common/backend/outcome';
import { isReloaded } from '../common/record/reloaded';
import { partnerSessionGuard } from '../common/session/auth.guard';
import { clearLastSale } from '../common/session/clear-last-sale';
import { PartnerSession } from '../common/session/seller.model';
import { EMPLOYEE_ENTRY, EmployeeEntry } from './employee-entry';

const DOMVELA = '/home-insurance/domvela';
const INDIVIDUAL_PA = '/personalaccident-insurance/Individual-Pa';
const REPAYO = '/repayo/repayo-flow';

/** The bank's employees, and the customers whom it sends. */
const ROZUVU: Omit<PartnerSession, 'entry'> = {
  agentId: environment.ROZUVU_AGENT_CODE,
  keyAgentId: environment.OWN_AGENT_CODE,
  flags: { enablerozuvuPolicy: true },
  opens: [DOMVELA, INDIVIDUAL_PA, REPAYO],
};

/** Where people come in who have no sign-in. */
export default [
  rozuvuRoute('/rozuvu-dv', DOMVELA, () => import('../home-insurance/domvela/domvela.routes')),
  rozuvuRoute(
    '/rozuvu-pa',
    INDIVIDUAL_PA,
    () => import('../personalaccident-insurance/individual-pa/individual-pa.routes'),
  ),
  rozuvuRoute('/rozuvu-emi', REPAYO, () => import('../repayo/landing.routes')),
  employeeRoute({
    bank: 'Rozuvu',
    number: 'Employee number',
    only: 'digits',
    findEmployee: (lookups, number) => lookups.tamrinLogin(number),
    terms: 'Annexures_TAMRIN1.pdf',
    session: { ...ROZUVU, entry: '/rozuvu' },
  }),
  employeeRoute({
    bank: 'Tamrin',
    number: 'Employee number',
    only: 'digits',
    findEmployee: (lookups, number) => lookups.tamrinLogin(number),
    terms: 'Annexures_TAMRIN1.pdf',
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
    number: 'Staff number (HRMS)',
    only: 'letters-digits',
    findEmployee: (lookups, number) =>
      lookups
        .ruvivoLogin(number)
        .pipe(map((outcome) => (outcome.ok ? accepted(outcome.value.employeeName) : outcome))),
    terms: 'Annexures_RUVIVO.pdf',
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

/** The start of a product, in a session of the bank. Others find it where it always is. */
function rozuvuRoute(entry: EntryAddress, start: string, loadChildren: LoadChildren): Route {
  const startSession = partnerSessionGuard({
    ...ROZUVU,
    entry: `${entry}?from=Rozuvu`,
    isCustomer: true,
  });
  const isSent = ({ queryParamMap }: ActivatedRouteSnapshot) =>
    queryParamMap.get('from') === 'Rozuvu';
  return {
    path: entry.slice(1),
    pathMatch: 'full',
    canActivate: [
      (route, state) => {
        if (!isSent(route))
          return inject(Router).createUrlTree([start], { queryParams: route.queryParams });
        clearLastCustomer();
        return startSession(route, state);
      },
    ],
    loadChildren,
  };
}

/** The next one at a bank's tablet opens the same link. Whoever reloads or comes back in the app goes on. */
function clearLastCustomer(): void {
  const router = inject(Router);
  if (!router.navigated && !isReloaded(router)) clearLastSale();
}

function employeeRoute(entry: EmployeeEntry): Route {
  return {
    path: entry.session.entry.slice(1),
    title: entry.bank,
    providers: [{ provide: EMPLOYEE_ENTRY, useValue: entry }],
    loadComponent: () => import('./employee-entry.component'),
  };
}
