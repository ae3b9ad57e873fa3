/** Rounds an amount in rupees to whole paise. */
export function paise(amount: number): number {
  return Math.round(amount * 100) / 100;
}
