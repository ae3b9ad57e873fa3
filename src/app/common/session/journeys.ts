import { OUTLIVES_SALE } from './page-models';

/** The next customer's journey starts with nothing of the last one. The seller stays signed in. */
export function forgetJourneys(): void {
  for (const key of Object.keys(sessionStorage)) {
    if (!OUTLIVES_SALE.includes(key)) sessionStorage.removeItem(key);
  }
}
