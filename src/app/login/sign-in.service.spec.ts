import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { SellerService } from '../common/seller/seller.service';
import { SignInService } from './sign-in.service';

it('keeps nothing that comes after the log-out', async () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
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
