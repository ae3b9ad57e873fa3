/*
 * Starts the simulated back end by gathering the service routes and the routes of every product in
 * one table and serving it. Each product's routes pass through `written` with its own writing
 * rules, and its samples are added before `rememberQuotes` runs and the server starts.
 */
import '../tools/setup.mjs'; // sets the time zone, so this import must be the first
import { serve } from './core';
import * as products from './products';
import { addSamples } from './quotes/samples';
import { rememberQuotes } from './quotes/store';
import { written } from './quotes/writing';
import { CHAT } from './services/chat';
import { KYC } from './services/kyc';
import { LOOK_UPS } from './services/look-ups';
import { PAYMENT_GATEWAY } from './services/payment-gateway';
import { POLICY_SERVICES } from './services/policy-services';
import { PORTAL_PAGES } from './services/portal-pages';
import { SIGN_IN } from './services/sign-in';
import { TEST_CALLS } from './test-calls';

const ROUTES = {
  ...SIGN_IN,
  ...LOOK_UPS,
  ...POLICY_SERVICES,
  ...CHAT,
  ...KYC,
  ...PAYMENT_GATEWAY,
  ...PORTAL_PAGES,
  ...TEST_CALLS,
};
for (const sold of Object.values(products)) {
  Object.assign(ROUTES, written(sold.routes, sold.product.tells?.writing));
  addSamples(sold);
}
rememberQuotes();

/**
 * Without PORT the number is 0, which Node takes as any free port, hence the printed address.
 */
export const { server, url } = await serve(ROUTES, Number(process.env['PORT'] ?? 0));
console.log(`Stand-in back end on ${url}`);
