/*
 * Navigates to guarded addresses with a quote in session storage and checks which URL the router
 * ends up at.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { createPaidQuoteRedirectGuard } from './paid.guard';

const SUMMARY = '/health-insurance/varel-topup/policy-summary';
const PAID = { isPaymentDone: 'Yes' };
const AGREED = { otpVerified: true };

// The consent page is skipped only for a quote that is both paid and agreed, while payment alone
// is enough for the KYC check. Without a `productName`, no product matches and the screen opens.
it.each([
  ['/otp?productName=VTU', { ...PAID, ...AGREED }, SUMMARY],
  ['/otp?productName=VTU', PAID, '/otp?productName=VTU'],
  ['/otp?productName=VTU', AGREED, '/otp?productName=VTU'],
  ['/otp?productName=Devazu', { ...PAID, ...AGREED }, '/otp?productName=Devazu'], // another product
  ['/ekyc?productName=VTU1', PAID, SUMMARY],
  ['/ekyc', PAID, '/ekyc'],
])('%s, with %o, opens %s', async (address, record, opened) => {
  // Stored before the navigation, because the guard reads the record while the route is being
  // activated.
  sessionStorage.setItem('VarelTopUpPolicyModel', JSON.stringify(record));
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        { path: 'otp', canActivate: [createPaidQuoteRedirectGuard('consent')], children: [] },
        { path: 'ekyc', canActivate: [createPaidQuoteRedirectGuard('kyc')], children: [] },
        { path: '**', children: [] },
      ]),
    ],
  });
  await RouterTestingHarness.create(address);
  expect(TestBed.inject(Router).url).toBe(opened);
  sessionStorage.clear();
});
