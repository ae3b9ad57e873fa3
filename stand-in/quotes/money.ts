/** Rupees, with two places for paise. */
export function paise(amount: number): number {
  return Math.round(amount * 100) / 100;
}
