/*
 * Tests who the user is for `SellerService`: a signed-in seller, a user of a partner session or a
 * customer with a link. The helpers prepare session storage, let the service read it, and imitate
 * a reload. The tests then check what survives a change of session, and under which agent a quote
 * continues.
 */
import { TestBed } from '@angular/core/testing';
import { environment } from '../../../environments/environment';
import { Globals } from './globals';
import { PartnerSession } from './seller.model';
import { SellerService } from './seller.service';

const SESSION: PartnerSession = {
  entry: '/rozuvu',
  agentId: 'ZQ166992',
  flags: { enableTravelPolicy: true },
  opens: ['/travel'],
  isCustomer: true,
  asked: { employeeName: 'Asha' },
};

/**
 * Looks the service up on each call, because `reload` discards the previous instance.
 */
const seller = () => TestBed.inject(SellerService);
/**
 * The entries have to be in session storage before the service restores the user from them.
 */
const signIn = () => {
  sessionStorage.setItem('currentVMUser', 'one');
  sessionStorage.setItem('currentVMUserDTO', '{"loginId":"one"}');
  sessionStorage.setItem('auth', '{"agentId":"VM1"}');
  seller().restoreUserFromStorage();
};
/**
 * Resetting the test module drops the services and their state in memory, while session storage
 * stays, as when a browser reloads the page.
 */
const reload = () => {
  TestBed.resetTestingModule();
  seller().restoreUserFromStorage();
};

describe('a session without a sign-in', () => {
  it('keeps only pending requests and the way back of an earlier session, also after a reload', () => {
    signIn();
    seller().replaceSellerFlags({ enableHealthPolicy: true });
    // 'openSale' stands for any data of a sale. Unlike 'owed' and 'ExternalReturnUrl', it isn't in
    // `KEYS_KEPT_FOR_NEXT_USER`, so a new session has to remove it.
    sessionStorage.setItem('openSale', '{}');
    sessionStorage.setItem('owed', '[{}]');
    sessionStorage.setItem('ExternalReturnUrl', '"https://caller.example"');
    seller().startPartnerSession(SESSION);
    reload();
    expect(sessionStorage.getItem('openSale')).toBeNull();
    expect(sessionStorage.getItem('owed')).toBe('[{}]');
    expect(sessionStorage.getItem('ExternalReturnUrl')).toBe('"https://caller.example"');
    expect(TestBed.inject(Globals).VMUSERDTO).toBeUndefined();
    // The key is expected under both spellings. `SESSION` has no `userName`, so the environment's
    // partner user is expected.
    expect(seller().getAuthData()).toEqual({
      agentId: 'ZQ166992',
      apiKey: environment.CLIENT_API_KEY,
      apikey: environment.CLIENT_API_KEY,
      userName: environment.PARTNER_USER,
    });
    expect(seller().getSellerFlags()).toMatchObject({
      enableTravelPolicy: true,
      enableHealthPolicy: false,
    });
  });

  // Each row changes some fields of `SESSION` for the second start. A different employee name or
  // agent ID is enough to end the open sale.
  it.each<[string, Partial<PartnerSession>, boolean]>([
    ['the same person', {}, true],
    ['another person', { asked: { employeeName: 'Ravi' } }, false],
    ['a person from another company', { agentId: 'AQQPK983' }, false],
  ])('started again by %s: the open sale continues: %s', (_, changes, goesOn) => {
    seller().startPartnerSession(SESSION);
    sessionStorage.setItem('openSale', '{}');
    reload();
    seller().startPartnerSession({ ...SESSION, ...changes });
    expect(!!sessionStorage.getItem('openSale')).toBe(goesOn);
    // The last row changes only the agent, so the name still comes from `SESSION`. The quotes in
    // the expected text are there because the name is stored as JSON.
    const { employeeName } = { ...SESSION, ...changes }.asked!;
    expect(sessionStorage.getItem('employeeName')).toBe(`"${employeeName}"`);
  });

  it('leaves nothing when it ends', () => {
    seller().startPartnerSession(SESSION);
    seller().endSession();
    expect(sessionStorage.length).toBe(0);
    expect(seller().getSellerFlags().enableTravelPolicy).toBe(false);
    expect(TestBed.inject(Globals).APIKEYDTO).toBeUndefined();
  });
});

it('recognizes customers by their link or their entry', () => {
  // Nobody has signed in and no partner session runs yet, which is the situation of a customer
  // with a link.
  expect(seller().isCustomer()).toBe(true);
  signIn();
  expect(seller().isCustomer()).toBe(false);
  sessionStorage.removeItem('auth'); // the agent's key hasn't arrived yet
  expect(seller().isCustomer()).toBe(false);
  seller().startPartnerSession(SESSION);
  expect(seller().isCustomer()).toBe(true);
  // The explicit undefined overrides the `isCustomer: true` that the spread copies from `SESSION`.
  seller().startPartnerSession({ ...SESSION, isCustomer: undefined });
  expect(seller().isCustomer()).toBe(false);
});

// Columns: who continues the quote, how they came in, the agent stored with the quote, and the
// agent expected to sell. A seller keeps their own ID, VM1, although the quote names VM9. A
// partner session gives way to VM9, but falls back to its own agent if the quote has none.
it.each<[string, (() => void) | undefined, object, object]>([
  [
    'a customer with a link',
    undefined,
    { agentId: 'VM9', apikey: 'k' },
    { agentId: 'VM9', apiKey: 'k', apikey: 'k' },
  ],
  ['a seller', signIn, { agentId: 'VM9', apikey: 'k' }, { agentId: 'VM1' }],
  [
    "a user of a partner session, if the quote is another agent's",
    () => seller().startPartnerSession(SESSION),
    { agentId: 'VM9', apiKey: 'k' },
    { agentId: 'VM9', apiKey: 'k', apikey: 'k' },
  ],
  [
    'a user of a partner session, if the quote is of the same agent',
    () => seller().startPartnerSession(SESSION),
    { agentId: SESSION.agentId },
    { agentId: SESSION.agentId, apiKey: environment.CLIENT_API_KEY },
  ],
  [
    'a user of a partner session, if the quote has no agent yet',
    () => seller().startPartnerSession(SESSION),
    {},
    { agentId: SESSION.agentId },
  ],
])('%s continues a quote in the name of the right agent', (_, comeIn, maker, agent) => {
  // A customer with a link has no step to come in. `toMatchObject` compares only the listed
  // fields, so the seller's row says nothing about a key.
  comeIn?.();
  expect(seller().getSellingAgent(maker)).toMatchObject(agent);
});
