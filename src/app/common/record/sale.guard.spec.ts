/*
 * Runs the sale guards in a real router and compares the address at which a navigation ends. Each
 * case fills the session storage before it navigates, because the guards look there for the record
 * and for the end of a sale. Some cases then check what is left in storage.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { Product } from './product';
import { endedSaleGuard, saleGuard } from './sale.guard';

const PRODUCT = {
  recordKey: 'quote',
  root: '/sale',
  summaryScreen: 'summary',
  steps: { Family: [''], Price: ['price'], Pay: ['summary'] },
} as unknown as Product<object>;

const SCREENS = ['', 'other-start', 'price', 'summary', 'thank-you'];

async function open(
  address: string,
  stored: Record<string, unknown>,
  canActivateChild = [endedSaleGuard(PRODUCT), saleGuard(PRODUCT)],
): Promise<string> {
  sessionStorage.clear();
  for (const key in stored) sessionStorage.setItem(key, JSON.stringify(stored[key]));
  // An empty `children` makes a route valid without a component.
  const children = SCREENS.map((path) => ({ path, pathMatch: 'full' as const, children: [] }));
  // `canActivateChild` runs for child routes only, so `/entry` needs a child of its own.
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        { path: 'sale', canActivateChild, children },
        { path: 'entry', canActivateChild, children: [{ path: '', children: [] }] },
      ]),
    ],
  });
  const harness = await RouterTestingHarness.create();
  await harness.navigateByUrl(address);
  return TestBed.inject(Router).url;
}

it.each([
  ['/sale', false, '/sale'],
  ['/sale/price', false, '/sale'],
  ['/sale/price', true, '/sale/price'],
  ['/sale/summary?quoteid=RFZa', false, '/sale/summary?quoteid=RFZa'],
  ['/sale/thank-you', false, '/sale/thank-you'],
])('%s, with a record: %s, opens %s', async (address, hasRecord, opened) => {
  expect(await open(address, hasRecord ? { quote: { quoteId: '' } } : {})).toBe(opened);
});

// Opening a first screen drops the paid quote, so `/sale` leaves just `auth`. `/sale/thank-you`
// keeps it, because `BESIDE_SALE` matches that address.
it.each([
  ['/sale', '/sale', false],
  ['/sale/other-start', '/sale/other-start', false],
  ['/sale/price', '/sale/summary', true],
  ['/sale/summary', '/sale/summary', true],
  ['/sale/thank-you', '/sale/thank-you', true],
  ['/entry', '/entry', false],
])('with a paid quote, %s opens %s', async (address, opened, isKept) => {
  expect(await open(address, { quote: { isPaymentDone: 'Yes' }, auth: {} })).toBe(opened);
  expect(Object.keys(sessionStorage)).toEqual(isKept ? ['quote', 'auth'] : ['auth']);
});

// For `/sale/price` both guards redirect, and the router follows the one that comes first in the
// array. The fields of `thankyouModel` become the query, and its `quoteId` then lets the
// redirected navigation pass both guards.
it.each([
  ['/sale/price', '/sale/thank-you?quoteId=Q-1&status=Success'],
  ['/sale', '/sale'],
  ['/sale/summary?quoteid=RFZa', '/sale/summary?quoteid=RFZa'],
])('after the end of a sale, %s opens %s', async (address, opened) => {
  const thankyouModel = { quoteId: 'Q-1', status: 'Success' };
  expect(await open(address, { quote: { quoteId: 'Q-1' }, thankyouModel })).toBe(opened);
});

// `saleRoutes` sets up this case for products without `endsAtThankYou`.
it('leads to the summary after the end of a sale, where no other guard leads to the end', async () => {
  const stored = { quote: { quoteId: 'Q-1' }, thankyouModel: { status: 'Success' } };
  expect(await open('/sale/price', stored, [saleGuard(PRODUCT)])).toBe('/sale/summary');
});
