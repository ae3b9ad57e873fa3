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
