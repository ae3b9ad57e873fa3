import { inject } from '@angular/core';
import { ActivatedRouteSnapshot, LoadChildren, Route, Router, Routes } from '@angular/router';
import { map } from 'rxjs';
import { EntryAddress, environment } from '../../environments/environment';
import { accepted } from '../common/backend/outcome';
import { isReloaded } from '../common/record/reloaded';
import { partnerSession } from '../common/session/auth.guard';
import { forgetJourneys } from '../common/session/journeys';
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
  sentByRozuvu('/rozuvu-dv', DOMVELA, () => import('../home-insurance/domvela/domvela.routes')),
  sentByRozuvu(
    '/rozuvu-pa',
    INDIVIDUAL_PA,
    () => import('../personalaccident-insurance/individual-pa/individual-pa.routes'),
  ),
  sentByRozuvu('/rozuvu-emi', REPAYO, () => import('../repayo/landing.routes')),
  forEmployees({
    bank: 'Rozuvu',
    number: 'Employee number',
    only: 'digits',
    check: (lookups, number) => lookups.tamrinLogin(number),
    terms: 'Annexures_TAMRIN1.pdf',
    session: { ...ROZUVU, entry: '/rozuvu' },
  }),
  forEmployees({
    bank: 'Tamrin',
    number: 'Employee number',
    only: 'digits',
    check: (lookups, number) => lookups.tamrinLogin(number),
    terms: 'Annexures_TAMRIN1.pdf',
    session: {
      entry: '/tamrintopup',
      agentId: environment.OWN_AGENT_CODE,
      flags: { enableTamrinTopUp: true },
      opens: ['/tamrin-topup', '/health'],
      isCustomer: true,
    },
  }),
  forEmployees({
    bank: 'Ruvivo',
    number: 'Staff number (HRMS)',
    only: 'letters-digits',
    check: (lookups, number) =>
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
function sentByRozuvu(entry: EntryAddress, start: string, loadChildren: LoadChildren): Route {
  const begin = partnerSession({ ...ROZUVU, entry: `${entry}?from=Rozuvu`, isCustomer: true });
  const isSent = ({ queryParamMap }: ActivatedRouteSnapshot) =>
    queryParamMap.get('from') === 'Rozuvu';
  return {
    path: entry.slice(1),
    pathMatch: 'full',
    canActivate: [
      (route, state) => {
        if (!isSent(route))
          return inject(Router).createUrlTree([start], { queryParams: route.queryParams });
        forgetLastCustomer();
        return begin(route, state);
      },
    ],
    loadChildren,
  };
}

/** The next one at a bank's tablet opens the same link. Whoever reloads or comes back in the app goes on. */
function forgetLastCustomer(): void {
  const router = inject(Router);
  if (!router.navigated && !isReloaded(router)) forgetJourneys();
}

function forEmployees(entry: EmployeeEntry): Route {
  return {
    path: entry.session.entry.slice(1),
    title: entry.bank,
    providers: [{ provide: EMPLOYEE_ENTRY, useValue: entry }],
    loadComponent: () => import('./employee-entry.component'),
  };
}
