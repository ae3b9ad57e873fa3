/** 1234567.5 → "12,34,567.5": Indian grouping, decimals unchanged. */
export function changesitoindainrupee(amount: number | string): string {
  const [whole, decimals] = String(amount).split('.');
  const grouped = whole.replace(/(\d)(?=(\d\d)+\d$)/g, '$1,');
  return decimals ? `${grouped}.${decimals}` : grouped;
}

/** ₹18,467, with paise only when there are any. */
export function rupees(amount: number | string | null | undefined): string {
  const paise = Math.round(Math.abs(Number(amount ?? 0)) * 100);
  const text = paise % 100 ? (paise / 100).toFixed(2) : String(paise / 100);
  return `${Number(amount) < 0 ? '−' : ''}₹${changesitoindainrupee(text)}`;
}

/** Sums insured: "₹10 lakh", "₹1.5 crore"; an odd one as "₹24,98,472" */
export function rupeesInWords(amount: number | string): string {
  const sum = Number(amount);
  const [unit, name] = sum >= 1e7 ? [1e7, 'crore'] : [1e5, 'lakh'];
  return sum < 1e5 || sum % (unit / 100) ? rupees(sum) : `₹${sum / unit} ${name}`;
}

export function toPaise(amount: number | string): number {
  return Math.round(Number(amount) * 100);
}
