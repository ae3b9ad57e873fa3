import { Product } from './common/record/product';
import * as PRODUCTS from './products';

const ALL: readonly Product<object>[] = Object.values(PRODUCTS);

// What is typed before there is a quote is kept under '', and moves along to its first number.
it.each(ALL)('a new $recordKey has no number yet', (product) => {
  expect(product.quoteId(product.newRecord())).toBe('');
});
