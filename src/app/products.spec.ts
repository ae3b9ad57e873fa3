import { TestBed } from '@angular/core/testing';
import { BENEFITS } from '../environments/insurer/benefits';
import { lockWarning } from './common/product/locked';
import { Product } from './common/product/product';
import { summaryAddress } from './common/product/screen-addresses';
import { SellerService } from './common/session/seller.service';
import { tileGroupsFor } from './home/tiles';
import * as PRODUCTS from './products';

const ALL: readonly Product<object>[] = Object.values(PRODUCTS);

// What is typed before there is a quote is kept under '', and moves along to its first number.
it.each(ALL)('a new $recordKey has no number yet', (product) => {
  expect(product.quoteId(product.newRecord())).toBe('');
});

// Whoever has a link from the insurer comes no further than these screens; all others lead to the agents' sign-in.
it.each(ALL)('customers with a link open the summary under $root', (product) => {
  expect(TestBed.inject(SellerService).canOpen(summaryAddress(product))).toBe(true);
});

// Mere names: a mistyped one would lead nowhere, and a list of quotes to the start of a new sale.
it.each(ALL)('the screens under $root are called as they are', (product) => {
  const { priceScreen, root, searchScreens, steps, summaryScreen } = product;
  expect(Object.values(steps).flat()).toEqual(expect.arrayContaining([priceScreen, summaryScreen]));
  const all = new Proxy({}, { get: () => true });
  const tiles = tileGroupsFor(all, (address) => address.startsWith(`${root}/`)).flatMap(
    (line) => line.tiles,
  );
  const lists = tiles.flatMap(
    ({ quotesLink }) => quotesLink?.address?.slice(root.length + 1) ?? [],
  );
  expect(searchScreens).toEqual(expect.arrayContaining(lists));
});

// The price bar opens them by the product's name.
it.each(ALL.filter(({ offers }) => offers))('$name says what it covers', ({ name }) => {
  expect(BENEFITS).toHaveProperty(name);
});

it.each([
  [PRODUCTS.DEVAZU, 'Plan and term can then no longer be changed.'],
  [PRODUCTS.VAREL_TOPUP, 'The term can then no longer be changed.'],
  [PRODUCTS.HEMAVARA, ''],
  [PRODUCTS.CAR, ''],
])('says what the link of $name fixes, and no more: "%s"', (product, text) => {
  expect(lockWarning(product)).toBe(text);
});

// Consent, KYC check and store know a product by them. What is made from another one may have kept its keys.
it.each<[string, (product: Product<object>) => string | undefined]>([
  ['record', ({ recordKey }) => recordKey],
  ['consent', ({ consent }) => consent.key],
  ['KYC check', ({ kyc }) => kyc?.key],
])('no two products have the same key for the %s', (_, keyOf) => {
  const keys = ALL.map(keyOf).filter(Boolean);
  expect(keys).toEqual([...new Set(keys)]);
});
