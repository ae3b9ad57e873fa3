import { KEYS_KEPT_FOR_NEXT_SALE } from './page-models';

/** Removes the data of the last sale from session storage. The user stays signed in. */
export function clearLastSaleStorage(): void {
  for (const key of Object.keys(sessionStorage)) {
    if (!KEYS_KEPT_FOR_NEXT_SALE.includes(key)) sessionStorage.removeItem(key);
  }
}
