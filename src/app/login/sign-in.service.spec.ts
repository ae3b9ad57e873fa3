/*
 * Runs the sign-in services against Angular's HTTP test back end, from the password check to the
 * stored session and the rights that follow from it. Requests stay pending until a test answers
 * them, so the answers must come in the order in which the services ask. Results are read from the
 * outcome, from `Globals` and `SellerService`, and from `sessionStorage`, which outlives the
 * injector of `TestBed`.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Globals } from '../common/session/globals';
import { SellerFlags } from '../common/session/seller-flags';
import { SellerService } from '../common/session/seller.service';
import { LoginService } from './login.service';
import { SignInService } from './sign-in.service';

beforeEach(() =>
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] }),
);

it("requests an agent's key as JSON", () => {
  // The request is sent before `getAPIKey` first waits, so `expectOne` finds it at once. The
  // promise stays pending, hence `void`.
  void TestBed.inject(LoginService).getAPIKey('a/b=c');
  const { request } = TestBed.inject(HttpTestingController).expectOne(({ url }) =>
    url.endsWith('/MasterData/getApiKey?agentcode=a%2Fb%3Dc'),
  );
  expect(request.headers.get('Accept')).toBe('application/json');
});

// Starting a session with a motor user requests the block data without waiting for it. The reply
// may be stored only while the same user name is still in `USERDTO`.
it('ignores replies that come after the logout', async () => {
  TestBed.inject(SignInService).startSessionAndGetFirstAddress({
    loginId: 'one',
    user: { loginId: 'one' },
    motorUser: { username: 'm-one' },
  });
  TestBed.inject(SellerService).endSession();
  TestBed.inject(HttpTestingController)
    .expectOne(({ url }) => url.endsWith('/getUserBlockData'))
    .flush({ blocked: 'No' });
  // Lets the code that handles the reply finish. Without this wait, the check would run before a
  // late write could show up.
  await new Promise((done) => setTimeout(done));
  expect(sessionStorage.length).toBe(0);
});

it('removes the data of the last user, except pending requests and the way back', () => {
  for (const key of ['openSale', 'owed', 'ExternalReturnUrl']) sessionStorage.setItem(key, '[1]');
  TestBed.inject(SignInService).startSessionAndGetFirstAddress({
    loginId: 'one',
    user: { loginId: 'one' },
  });
  expect(sessionStorage).toMatchObject({ owed: '[1]', ExternalReturnUrl: '[1]' });
  expect(sessionStorage.getItem('openSale')).toBeNull();
});

const KEY = { agentid: 'A1', apikey: 'k' };
const user = { loginId: 'one', zividoCredentials: { username: 'm-one' } };
/**
 * A complete sign-in: with a key and roles, nothing is reported as missing. Tests replace single
 * fields to create a gap. Role 501 yields `enableHealthPolicy`, provided that the user belongs to
 * no partner.
 */
const arrival = {
  loginId: 'one',
  user,
  motorUser: { username: 'm-one' },
  roles: [501],
  apiKeyDetails: KEY,
};

async function answer(path: string, reply: unknown): Promise<void> {
  // Lets pending promises run, so that the service gets from the last reply to its next request.
  // `expectOne` fails if there isn't exactly one match.
  await new Promise((done) => setTimeout(done));
  const http = TestBed.inject(HttpTestingController);
  http.expectOne(({ url }) => url.includes(path)).flush(reply as object);
}

// The number 0 counts as a value, so `{ status: 0 }` is read as a refusal and not as an empty
// reply. Without motor credentials, the service skips the motor sign-in and the roles and goes
// straight to the API key.
it.each([
  ['without access', { status: 0 }, { ok: false, messages: [expect.stringMatching(/denied/)] }],
  [
    'whom the motor back end does not know',
    { userName: 'Asha', zividoCredentials: null },
    { ok: true, value: { user: { loginId: 'one' }, apiKeyDetails: KEY } },
  ],
])('reads the reply about a user %s', async (_, reply, outcome) => {
  const asked = TestBed.inject(SignInService).checkPasswordAndLoadUser('one', 'secret');
  await answer('authenticateUser', reply);
  if (outcome.ok) await answer('getApiKey', KEY);
  expect(await asked).toMatchObject(outcome);
});

it.each([null, 318204])('signs in an agent whose code arrives as %j', async (agentid) => {
  const service = TestBed.inject(SignInService);
  const asked = service.checkPasswordAndLoadUser('one', 'secret');
  await answer('authenticateUser', { userName: 'Asha' });
  await answer('getApiKey', { ...KEY, agentid });
  const arrival = await asked;
  expect(arrival.ok && service.startSessionAndGetFirstAddress(arrival.value)).toBe('/');
});

// The field `role` can be an object, a list or null. The list with ADMIN, null and AGENT is
// flattened and loses its null, which leaves two names. The module replies `{}` and null aren't
// lists, so they count as roles that did not load, and the sign-in still succeeds.
it.each([
  ['one role', { role: 'ADMIN' }, {}, ['ADMIN']],
  [
    'several roles',
    [{ role: 'ADMIN' }, { role: null }, { role: 'AGENT' }],
    [501],
    ['ADMIN', 'AGENT'],
  ],
  ['no role', null, null, []],
])('signs in a user to whom the motor back end gives %s', async (_, role, modules, roles) => {
  const service = TestBed.inject(SignInService);
  const asked = service.checkPasswordAndLoadUser('one', 'secret');
  await answer('authenticateUser', { zividoCredentials: { username: 'm-one', password: '' } });
  // Without `wpwd` the motor sign-in counts as failed, and the roles would not be requested.
  await answer('loginUserDetails', { wpwd: 'x', username: 'm-one', authorites: [{ role }] });
  await answer('getModuleDetails', modules);
  await answer('getApiKey', KEY);
  const arrival = await asked;
  expect(arrival.ok && service.startSessionAndGetFirstAddress(arrival.value)).toBe('/');
  expect(TestBed.inject(Globals).USERDTO?.roles).toEqual(roles);
});

describe('the rights', () => {
  // Lists the names of the flags that are on, in the order of the keys of `SellerFlags`. The
  // expected lists must keep that order.
  const given = () => {
    const flags = TestBed.inject(SellerService).getSellerFlags();
    const names = Object.keys(new SellerFlags()) as (keyof SellerFlags)[];
    return names.filter((name) => flags[name] && name !== 'isothervisible');
  };

  // PLM1 and MF1 share a party code but get different flags, so the agent ID matters too. The call
  // centre gets partner flags without `partnerAccess`. VM1 matches no partner, so its flag comes
  // from role 501.
  it.each([
    ['RUVIVO1', '', 'true', ['enableDevazuandhmv', 'enableruvivoProducts']],
    ['ostrel1', '', 'true', ['enableostrelProducts']],
    ['PLM1', 'MF261276', 'true', ['enablerozuvuPolicy']],
    ['UA1', 'UA487909', 'true', ['enableZOZEZAProducts']],
    ['MF1', 'MF261276', null, ['enableCallcenterProducts']],
    ['VM1', '', null, ['enableHealthPolicy']],
  ])('of agent %s are the same after a reload', (agentid, partyCode, partnerAccess, flags) => {
    const motorUser = { username: 'm-one', partyCode };
    TestBed.inject(SignInService).startSessionAndGetFirstAddress({
      ...arrival,
      motorUser,
      apiKeyDetails: { ...KEY, agentid },
    });
    expect(given()).toEqual(flags);
    expect(sessionStorage.getItem('partnerAccess')).toBe(partnerAccess);

    // Drops the services and their memory but leaves `sessionStorage`, as a page reload does.
    TestBed.resetTestingModule();
    TestBed.inject(SellerService).restoreUserFromStorage();
    expect(given()).toEqual(flags);
    expect(TestBed.inject(SellerService).getAuthData()?.agentId).toBe(agentid);
  });

  it('of a partner need no roles, and follow an API key that arrives late', async () => {
    const service = TestBed.inject(SignInService);
    service.startSessionAndGetFirstAddress({
      ...arrival,
      roles: null,
      apiKeyDetails: { ...KEY, agentid: 'PLM1' },
    });
    expect(given()).toEqual(['enablerozuvuPolicy']);

    // Without a key there is no agent ID to find the partner by, so role 501 decides. The reload
    // then requests just the key, because the roles are already stored.
    service.startSessionAndGetFirstAddress({ ...arrival, apiKeyDetails: {} });
    expect(given()).toEqual(['enableHealthPolicy']);
    const asked = service.tryReloadingMissingRights();
    await answer('getApiKey', { ...KEY, agentid: 'PLM1' });
    await asked;
    expect(given()).toEqual(['enablerozuvuPolicy']);
  });
});

// The agency code must match as a whole: ME0001511 gets nothing, although it begins with ME000151.
// The upload doesn't depend on roles, so it is offered even when they are null.
it.each([
  ['ME000151', '/rc', null, ['enableRCupload']],
  ['ME000151', '/rc', [501], ['enableHealthPolicy', 'enableRCupload']],
  ['ME000151', '', [501], ['enableHealthPolicy']], // this environment has no service for vehicle papers
  ['ME0001511', '/rc', null, []],
])('offers agency %s at “%s” with the roles %j: %j', (agencyCode, papers, roles, offered) => {
  Object.assign(TestBed.inject(Globals), { RC_BACKEND_URL_PREFIX: papers });
  const service = TestBed.inject(SignInService);
  service.startSessionAndGetFirstAddress({ ...arrival, user: { ...user, agencyCode }, roles });
  const rights = Object.entries(service.getHomeScreenFlags()).filter(([, isOn]) => isOn === true);
  expect(rights.map(([name]) => name).filter((name) => name !== 'isothervisible')).toEqual(offered);
});

describe('what a signed-in user lacks', () => {
  // A missing key is reported before missing products, and the server's own refusal text takes
  // precedence over the general one. In the last row no flags are stored, although RUVIVO1 gets
  // partner flags above: here both the motor user and the roles are absent.
  it.each([
    ['nothing', {}, ''],
    ['the key', { apiKeyDetails: {} }, 'We could not load your agent details'],
    ['the key, which was refused', { apiKeyDetails: { errMsg: 'Unknown agent' } }, 'Unknown agent'],
    ['the rights', { roles: null }, 'We could not load the products that you can sell'],
    [
      'the rights of a bank',
      {
        user: {},
        motorUser: undefined,
        roles: undefined,
        apiKeyDetails: { ...KEY, agentid: 'RUVIVO1' },
      },
      'We could not load the products that you can sell',
    ],
  ])('is %s', (_, change, words) => {
    const service = TestBed.inject(SignInService);
    service.startSessionAndGetFirstAddress({ ...arrival, ...change });
    expect(service.getMissingRightsText()).toBe(words);
  });

  it('is loaded again, as far as that needs no password', async () => {
    const service = TestBed.inject(SignInService);
    service.startSessionAndGetFirstAddress({ ...arrival, roles: null, apiKeyDetails: {} });
    const asked = service.tryReloadingMissingRights();
    // Unlike at sign-in, the key and the roles are requested one after the other, so the order of
    // these answers matters.
    await answer('getApiKey', KEY);
    await answer('getModuleDetails', [501]);
    expect([await asked, service.getMissingRightsText()]).toEqual([true, '']);
    expect(TestBed.inject(SellerService).getSellerFlags().enableHealthPolicy).toBe(true);

    // Without a stored motor user name the roles can't be requested, so the result is false and no
    // request needs an answer.
    service.startSessionAndGetFirstAddress({ ...arrival, roles: undefined, motorUser: undefined });
    expect(await service.tryReloadingMissingRights()).toBe(false);
  });
});
