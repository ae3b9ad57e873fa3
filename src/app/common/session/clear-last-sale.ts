import { KEYS_KEPT_FOR_NEXT_SALE } from './page-models';

/** Removes everything about the last sale from the session storage. The seller stays signed in. */
export function clearLastSaleStorage(): void {
  for (const key of Object.keys(sessionStorage)) {
    if (!KEYS_KEPT_FOR_NEXT_SALE.includes(key)) sessionStorage.removeItem(key);
  }
}
