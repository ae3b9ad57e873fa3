import { CHAT } from './chat';
import { serve } from './core';
import { DEVAZU_ROUTES } from './devazu';
import { HEMAVARA_ROUTES } from './hemavara';
import { KYC } from './kyc';
import { LOOK_UPS } from './look-ups';
import { PAYMENT_GATEWAY } from './payment-gateway';
import { POLICY_SERVICES } from './policy-services';
import { PORTAL_PAGES } from './portal-pages';
import { SIGN_IN } from './sign-in';
import { addSampleQuotes, TEST_CALLS } from './test-calls';

const ROUTES = {
  ...SIGN_IN,
  ...LOOK_UPS,
  ...POLICY_SERVICES,
  ...CHAT,
  ...DEVAZU_ROUTES,
  ...HEMAVARA_ROUTES,
  ...KYC,
  ...PAYMENT_GATEWAY,
  ...PORTAL_PAGES,
  ...TEST_CALLS,
};

addSampleQuotes();
export const { server, url } = await serve(ROUTES, Number(process.env['PORT'] ?? 0));
console.log(`Stand-in back end on ${url}`);
