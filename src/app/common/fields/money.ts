/** Formats a number with Indian digit grouping and all decimals: 1234567.5 becomes "12,34,567.5". */
export function changesitoindainrupee(amount: number | string, minimumFractionDigits = 0): string {
  const [whole, fraction = ''] = `${Number(amount)}`.split('.');
  // Groups the digits without `Intl.NumberFormat`, which would delay each page by a quarter of a second on a phone.
  const grouped = whole.replace(/\d(?=(\d\d)+\d$)/g, '$&,');
  const decimals = fraction.padEnd(minimumFractionDigits, '0');
  return decimals ? `${grouped}.${decimals}` : grouped;
}

/** Formats an amount as "₹18,467". Shows paise only if there are any. */
export function formatRupees(amount: number | string | null | undefined): string {
  const absoluteAmount = Math.round(Math.abs(Number(amount ?? 0)) * 100) / 100;
  const text = changesitoindainrupee(absoluteAmount, Number.isInteger(absoluteAmount) ? 0 : 2);
  return `${Number(amount) < 0 ? '−' : ''}₹${text}`;
}

/** Formats a sum insured: "₹10 lakh" or "₹1.5 crore" for round sums, but "₹24,98,472" for others. */
export function formatRupeesShort(amount: number | string): string {
  const sum = Number(amount);
  if (Number.isNaN(sum)) return ''; // the user is still typing
  const [unit, unitName] = sum >= 1e7 ? [1e7, 'crore'] : [1e5, 'lakh'];
  return sum < 1e5 || sum % (unit / 100) ? formatRupees(sum) : `₹${sum / unit} ${unitName}`;
}

/** Returns the sums that a slider offers, from `first` to `last`. The last step may be smaller than the others. */
export function listAmountsBetween(first: number, last: number, step: number): readonly number[] {
  const stepCount = Math.ceil((last - first) / step);
  return [...Array.from({ length: stepCount }, (_, index) => first + index * step), last];
}

export function toPaise(amount: number | string): number {
  return Math.round(Number(amount) * 100);
}
