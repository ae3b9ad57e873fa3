import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { EntryAddress, environment } from '../../../environments/environment';
import { authGuard, createPartnerSessionStarter } from './auth.guard';
import { PartnerSession } from './seller.model';
import { SellerService } from './seller.service';

@Component({ selector: 'ui-any', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
class ScreenComponent {
  readonly agentId = inject(SellerService).getAuthData()?.agentId;
}

/** For entry addresses that exist only in these tests. */
const at = (entry: string) => entry as EntryAddress;
const STAFF: PartnerSession = {
  entry: at('/staff'),
  agentId: 'VM204142',
  flags: {},
  opens: ['/loans'],
};
const FAMILY: PartnerSession = {
  ...STAFF,
  entry: at('/family?from=bank'),
  opens: ['/family-plan'],
};
const ALL: PartnerSession = { ...STAFF, entry: '/login', opens: [''] };

const { entries } = environment;
beforeEach(() => {
  environment.entries = { '/staff': '/', '/family': '/family-plan/price', '/line/bank': '/' };
});
afterEach(() => {
  environment.entries = entries;
});

it.each<[string, string, PartnerSession | 'agent' | undefined, string]>([
  ['a new visitor', '/', undefined, '/login'],
  ['a new visitor', '/loans', undefined, '/login'],
  [
    'a new visitor',
    '/loans/policy-summary?quoteid=RFZa',
    undefined,
    '/loans/policy-summary?quoteid=RFZa',
  ],
  ['a new visitor', '/loans?from=policy-summary', undefined, '/login'],
  ['a new visitor', '/staff?from=bank', undefined, '/staff?from=bank'],
  ['a new visitor', '/line/bank', undefined, '/line/bank'],
  ['a new visitor', '/line', undefined, '/login'],
  ['a new visitor', '/staffing', undefined, '/login'],
  ['a new visitor', '/family-plan/price', undefined, '/family'],
  ['a new visitor', '/family-plan', undefined, '/family'],
  ['an agent', '/loans/price', 'agent', '/loans/price'],
  ['staff', '/', STAFF, '/'],
  ['staff', '/loans/price', STAFF, '/loans/price'],
  ['staff', '/loans-of-others', STAFF, '/'],
  ['staff', '/family-plan/price', STAFF, '/'],
  ['staff', '/family-plan/policy-summary', STAFF, '/family-plan/policy-summary'],
  ['staff', '/family', STAFF, '/family'],
  ['a family', '/', FAMILY, '/family-plan/price'],
  ['a family', '/family-plan/people', FAMILY, '/family-plan/people'],
  ['a test session', '/loans/price', ALL, '/loans/price'],
])('for %s, the address %s opens only what is allowed', async (_, address, session, opened) => {
  if (session === 'agent') sessionStorage.setItem('currentVMUser', 'one');
  else if (session) TestBed.inject(SellerService).startPartnerSession(session);
  TestBed.resetTestingModule();
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        { path: 'login', component: ScreenComponent },
        {
          path: '',
          canMatch: [authGuard],
          children: [{ path: '**', component: ScreenComponent }],
        },
      ]),
    ],
  });
  await RouterTestingHarness.create(address);
  expect(TestBed.inject(Router).url).toBe(opened);
});

it('starts a partner session before its first screen opens', async () => {
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        {
          path: 'staff',
          canActivate: [createPartnerSessionStarter(STAFF)],
          children: [{ path: '', component: ScreenComponent }],
        },
      ]),
    ],
  });
  const harness = await RouterTestingHarness.create();
  expect((await harness.navigateByUrl('/staff', ScreenComponent)).agentId).toBe('VM204142');
});
