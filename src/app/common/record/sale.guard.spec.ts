import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { Product } from './product';
import { endedSaleGuard, saleGuard } from './sale.guard';

const PRODUCT = {
  recordKey: 'quote',
  root: '/sale',
  steps: { Family: ['family'], Price: ['price'], Pay: ['summary'] },
  summaryScreen: 'summary',
} as unknown as Product<object>;

const SCREENS = ['', 'family', 'price', 'summary', 'thank-you', 'search-pending-quotes'];

async function open(address: string, stored: Record<string, unknown>): Promise<string> {
  sessionStorage.clear();
  for (const key in stored) sessionStorage.setItem(key, JSON.stringify(stored[key]));
  const children = SCREENS.map((path) => ({ path, pathMatch: 'full' as const, children: [] }));
  const canActivateChild = [endedSaleGuard(PRODUCT), saleGuard(PRODUCT)];
  TestBed.configureTestingModule({
    providers: [provideRouter([{ path: 'sale', canActivateChild, children }])],
  });
  const harness = await RouterTestingHarness.create();
  await harness.navigateByUrl(address);
  return TestBed.inject(Router).url;
}

it.each([
  ['/sale/family', false, '/sale/family'],
  ['/sale/price', false, '/sale'],
  ['/sale/price', true, '/sale/price'],
  ['/sale/summary?quoteid=RFZa', false, '/sale/summary?quoteid=RFZa'],
  ['/sale/thank-you', false, '/sale/thank-you'],
])('%s, with a record: %s, opens %s', async (address, hasRecord, opened) => {
  expect(await open(address, hasRecord ? { quote: { quoteId: '' } } : {})).toBe(opened);
});

it.each([
  ['/sale/price', '/sale/thank-you?quoteId=Q-1&status=Success', true],
  ['/sale/summary?quoteid=RFZa', '/sale/summary?quoteid=RFZa', true],
  ['/sale/family', '/sale/family', false],
])('after the end of a sale, %s opens %s; the quote stays: %s', async (address, opened, stays) => {
  const thankyouModel = { quoteId: 'Q-1', status: 'Success' };
  expect(await open(address, { quote: { quoteId: 'Q-1' }, thankyouModel })).toBe(opened);
  expect('quote' in sessionStorage).toBe(stays);
});

it.each([
  ['/sale/price', '/sale/summary', true],
  ['/sale/summary', '/sale/summary', true],
  ['/sale/search-pending-quotes', '/sale/search-pending-quotes', true],
  ['/sale/family', '/sale/family', false],
  ['/sale', '/sale', false],
])('of a paid quote, %s opens %s; the quote stays: %s', async (address, opened, stays) => {
  expect(await open(address, { quote: { quoteId: 'Q-1', isPaymentDone: 'Yes' } })).toBe(opened);
  expect('quote' in sessionStorage).toBe(stays);
});
