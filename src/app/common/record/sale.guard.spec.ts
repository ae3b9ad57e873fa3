import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { Product } from './product';
import { saleGuard } from './sale.guard';

const PRODUCT = {
  recordKey: 'quote',
  root: '/start',
  steps: { Family: ['family'], Price: ['price'], Pay: ['summary'] },
} as unknown as Product<object>;

it.each([
  ['/family', false, '/family'],
  ['/price', false, '/start'],
  ['/price', true, '/price'],
  ['/summary?quoteid=RFZa', false, '/summary?quoteid=RFZa'],
  ['/thank-you', false, '/thank-you'],
])('%s, with a record: %s, opens %s', async (address, stored, opened) => {
  sessionStorage.clear();
  if (stored) sessionStorage.setItem('quote', '{"quoteId":""}');
  const paths = ['family', 'price', 'summary', 'thank-you', 'start'];
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        {
          path: '',
          canActivateChild: [saleGuard(PRODUCT)],
          children: paths.map((path) => ({ path, children: [] })),
        },
      ]),
    ],
  });
  const harness = await RouterTestingHarness.create();
  await harness.navigateByUrl(address);
  expect(TestBed.inject(Router).url).toBe(opened);
});
