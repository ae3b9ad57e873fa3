export type CoverKey =
  | 'compassionateAllowance'
  | 'missedFlightConnection'
  | 'lossofCheckedinBaggage'
  | 'tripDelay'
  | 'carrierCancellation'
  | 'tripcancellationandInterruption';

/** The extra covers that customers can add, each with its sum insured in rupees. */
export const COVERS: Readonly<Record<CoverKey, { name: string; sum: number }>> = {
  compassionateAllowance: { name: 'Compassionate allowance', sum: 10000 },
  missedFlightConnection: { name: 'Missed flight connection', sum: 2500 },
  lossofCheckedinBaggage: { name: 'Loss of checked-in baggage', sum: 2500 },
  tripDelay: { name: 'Trip delay', sum: 2000 },
  carrierCancellation: { name: 'Cancellation by the carrier', sum: 2500 },
  tripcancellationandInterruption: { name: 'Trip cancelled or cut short', sum: 2000 },
};

export const COVER_KEYS = Object.keys(COVERS) as CoverKey[];

/**
 * The record's fields for extra covers. `…Selected` says whether the customer has chosen the cover, and `…SI` is its
 * sum insured. A saved quote has only the sums, and perhaps not all of them.
 */
export type CoverFields = Partial<Record<`${CoverKey}Selected`, 'NO' | 'yes' | 'no' | ''>> &
  Partial<Record<`${CoverKey}Opted`, false>> &
  Partial<Record<`${CoverKey}SI`, number>>;

export function isCoverSelected(product: CoverFields, key: CoverKey): boolean {
  return product[`${key}Selected`] === 'yes';
}

/** Quotes from other sales channels may have other sums than `COVERS`. */
export function getCoverSum(product: CoverFields, key: CoverKey): number {
  return product[`${key}SI`] || COVERS[key].sum;
}

export function setCoverSelectionAndSum(
  product: CoverFields,
  key: CoverKey,
  isSelected: boolean,
): void {
  product[`${key}Selected`] = isSelected ? 'yes' : 'no';
  if (isSelected) product[`${key}SI`] = COVERS[key].sum;
  else delete product[`${key}SI`];
}

export function createUnselectedCovers(): CoverFields {
  return Object.fromEntries(
    COVER_KEYS.flatMap((key) => [
      [`${key}Selected`, 'NO'],
      [`${key}Opted`, false],
    ]),
  ) as CoverFields;
}
