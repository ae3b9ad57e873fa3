import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { SellerService } from '../common/session/seller.service';
import { LoginService } from './login.service';
import { SignInService } from './sign-in.service';

beforeEach(() =>
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] }),
);

it("asks for an agent's key, and takes nothing but JSON", () => {
  void TestBed.inject(LoginService).getAPIKey('a/b=c');
  const { request } = TestBed.inject(HttpTestingController).expectOne(({ url }) =>
    url.endsWith('/MasterData/getApiKey?agentcode=a%2Fb%3Dc'),
  );
  expect(request.headers.get('Accept')).toBe('application/json');
});

it('keeps nothing that comes after the log-out', async () => {
  TestBed.inject(SignInService).enter({
    loginId: 'one',
    user: { loginId: 'one' },
    motorUser: { username: 'm-one' },
  });
  TestBed.inject(SellerService).end();
  TestBed.inject(HttpTestingController)
    .expectOne(({ url }) => url.endsWith('/getUserBlockData'))
    .flush({ blocked: 'No' });
  await new Promise((done) => setTimeout(done));
  expect(sessionStorage.length).toBe(0);
});

describe('what a signed-in user lacks', () => {
  const KEY = { agentid: 'A1', apikey: 'k' };
  const user = { loginId: 'one', zividoCredentials: { username: 'm-one' } };
  const arrival = {
    loginId: 'one',
    user,
    motorUser: { username: 'm-one' },
    roles: [501],
    key: KEY,
  };
  const answer = async (path: string, reply: unknown) => {
    await new Promise((done) => setTimeout(done));
    const http = TestBed.inject(HttpTestingController);
    http.expectOne(({ url }) => url.includes(path)).flush(reply as object);
  };

  it.each([
    ['nothing', {}, ''],
    ['the key', { key: {} }, 'Your key as an agent could not be looked up'],
    ['the key, which was refused', { key: { errMsg: 'Unknown agent' } }, 'Unknown agent'],
    ['the rights', { roles: null }, 'What you may sell could not be looked up'],
  ])('is %s', (_, change, words) => {
    const service = TestBed.inject(SignInService);
    service.enter({ ...arrival, ...change });
    expect(service.missing()).toBe(words);
  });

  it('is asked for again, as far as that takes no password', async () => {
    const service = TestBed.inject(SignInService);
    service.enter({ ...arrival, roles: null, key: {} });
    const asked = service.complete();
    await answer('getApiKey', KEY);
    await answer('getModuleDetails', [501]);
    expect([await asked, service.missing()]).toEqual([true, '']);
    expect(TestBed.inject(SellerService).flags().enableHealthPolicy).toBe(true);

    service.enter({ ...arrival, roles: undefined, motorUser: undefined });
    expect(await service.complete()).toBe(false);
  });
});
