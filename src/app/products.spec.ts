import { TestBed } from '@angular/core/testing';
import { BENEFITS } from '../environments/insurer/benefits';
import { getPlanLockWarning } from './common/product/locked';
import { Product } from './common/product/product';
import { getSummaryAddress } from './common/product/screen-addresses';
import { SellerService } from './common/session/seller.service';
import { getAllowedTileGroups } from './home/tiles';
import * as PRODUCTS from './products';

const ALL: readonly Product<object>[] = Object.values(PRODUCTS);

// The local state of a sale is stored under '' until the quote has a number.
it.each(ALL)('a new $recordKey record has no quote number', (product) => {
  expect(product.quoteId(product.newRecord())).toBe('');
});

// Customers with a link can open only certain screens. Other addresses redirect them to the sellers' sign-in page.
it.each(ALL)('customers with a link can open the summary under $root', (product) => {
  expect(TestBed.inject(SellerService).canOpenAddress(getSummaryAddress(product))).toBe(true);
});

// The compiler can't find a mistyped screen, because the screens are plain strings.
it.each(ALL)('the product under $root names its own screens correctly', (product) => {
  const { priceScreen, root, searchScreens, steps, summaryScreen } = product;
  expect(Object.values(steps).flat()).toEqual(expect.arrayContaining([priceScreen, summaryScreen]));
  const all = new Proxy({}, { get: () => true });
  const tiles = getAllowedTileGroups(all, (address) => address.startsWith(`${root}/`)).flatMap(
    (line) => line.tiles,
  );
  const lists = tiles.flatMap(
    ({ quotesLink }) => quotesLink?.address?.slice(root.length + 1) ?? [],
  );
  expect(searchScreens).toEqual(expect.arrayContaining(lists));
});

// The price bar finds the benefits by the product's name.
it.each(ALL.filter(({ offers }) => offers))('$name says what it covers', ({ name }) => {
  expect(BENEFITS).toHaveProperty(name);
});

it.each([
  [PRODUCTS.DEVAZU, 'Plan and term can then no longer be changed.'],
  [PRODUCTS.VAREL_TOPUP, 'The term can then no longer be changed.'],
  [PRODUCTS.HEMAVARA, ''],
  [PRODUCTS.CAR, ''],
])('warns which choices the link of $name locks: "%s"', (product, text) => {
  expect(getPlanLockWarning(product)).toBe(text);
});

// These keys identify a product, so a product that was copied from another one needs its own.
it.each<[string, (product: Product<object>) => string | undefined]>([
  ['record', ({ recordKey }) => recordKey],
  ['consent', ({ consent }) => consent.key],
  ['KYC check', ({ kyc }) => kyc?.key],
])('no two products have the same key for the %s', (_, keyOf) => {
  const keys = ALL.map(keyOf).filter(Boolean);
  expect(keys).toEqual([...new Set(keys)]);
});
