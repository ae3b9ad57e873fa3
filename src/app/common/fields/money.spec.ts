/*
 * Checks the rupee texts against tables of inputs and expected results, including missing,
 * negative, rounded and unreadable amounts.
 */
import { formatRupees, formatRupeesShort } from './money';

it.each([
  [undefined, '₹0'],
  ['18467', '₹18,467'],
  [1234567.5, '₹12,34,567.50'],
  [999.999, '₹1,000'],
  [-40, '−₹40'],
])('shows %s as %s', (amount, text) => {
  expect(formatRupees(amount)).toBe(text);
});

// 2498472 is written out in full because it leaves 472 when divided by 1,000, a hundredth of a
// lakh.
it.each([
  [1000000, '₹10 lakh'],
  [15000000, '₹1.5 crore'],
  [2498472, '₹24,98,472'],
  [50000, '₹50,000'],
  ['1lakh', ''],
])('shows a sum insured of %s as "%s"', (sum, text) => {
  expect(formatRupeesShort(sum)).toBe(text);
});
