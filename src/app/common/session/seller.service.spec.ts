import { TestBed } from '@angular/core/testing';
import { Flags } from './flags';
import { Globals } from './globals';
import { SellerService } from './seller.service';

const on = (flags: Readonly<Flags>) =>
  Object.keys(new Flags()).filter((flag) => flags[flag as keyof Flags]);

describe('after a reload', () => {
  const seller = () => TestBed.inject(SellerService);
  const store = (models: object) =>
    Object.entries(models).forEach(([key, model]) =>
      sessionStorage.setItem(key, JSON.stringify(model)),
    );
  const user = { loginId: 'one', zividoCredentials: { username: 'm-one' } };
  const key = (agentid?: string) => ({ agentid, apikey: 'KEY' });

  beforeEach(() => sessionStorage.clear());

  it.each([
    ['RUVIVO1', '', 'true', ['enableDevazuandhmv', 'enableruvivoProducts']],
    ['ostrel1', '', 'true', ['enableostrelProducts']],
    ['PLM1', '', 'true', ['enablerozuvuPolicy']],
    ['UA1', 'UA487909', 'true', ['enableZOZEZAProducts']],
    ['MF1', 'MF261276', null, ['enableCallcenterProducts']],
  ])('%s works for the partner again', (agentid, partyCode, partnerAccess, flags) => {
    store({
      currentVMUserDTO: user,
      apiKeyDTO: key(agentid),
      currentUser: { partyCode },
      globals: { enableHealthPolicy: true },
      enableRozuvu: 'true',
    });
    seller().restore();
    expect(seller().auth()).toEqual({
      agentId: agentid,
      apiKey: 'KEY',
      apikey: 'KEY',
      userName: 'm-one',
    });
    expect(on(seller().flags())).toEqual([...flags, 'isothervisible']);
    expect(sessionStorage.getItem('partnerAccess')).toBe(partnerAccess);
  });

  it('an agent keeps the rights that the sign-in gave', () => {
    const globals = { enableHealthPolicy: true };
    store({ currentVMUserDTO: user, apiKeyDTO: key('VM1'), auth: { agentId: 'other' }, globals });
    seller().restore();
    expect(seller().auth()?.agentId).toBe('VM1');
    expect(seller().flags()).toEqual(globals);
    expect(sessionStorage.getItem('partnerAccess')).toBeNull();
  });

  it.each([
    ['nobody', {}],
    [
      'a user without a motor name',
      { currentVMUserDTO: { loginId: 'one' }, apiKeyDTO: key('PLM1') },
    ],
    ['a user without a key', { currentVMUserDTO: user }],
  ])('%s changes nothing', (_, models) => {
    store({ ...models, auth: { agentId: 'PLM7' }, globals: { enableHealthPolicy: true } });
    const before = { ...sessionStorage };
    seller().restore();
    expect({ ...sessionStorage }).toEqual(before);
  });

  it('nothing of a user is left once the session has ended', () => {
    seller().startPartnerSession({ agentId: 'LL1', flags: { enablerozuvuPolicy: true } });
    expect(seller().isPartner()).toBe(true);
    expect(on(seller().flags())).toEqual(['enablerozuvuPolicy', 'isothervisible']);
    seller().end();
    expect(sessionStorage.length).toBe(0);
    expect(on(seller().flags())).toEqual(['isothervisible']);
    expect(TestBed.inject(Globals).APIKEYDTO).toBeUndefined();
  });

  it('a flag that a screen sets stays beside the others', () => {
    store({ globals: { enableHealthPolicy: true, AB_PATH: '/ab' } });
    seller().setFlags({ enableDevazuandhmv: true });
    expect(seller().flags()).toEqual({
      enableHealthPolicy: true,
      AB_PATH: '/ab',
      enableDevazuandhmv: true,
    });
  });
});
