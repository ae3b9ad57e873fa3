/** What a partner bank wants to know of a sale, under names that its back end gives. */
export interface BankInfo {
  bankDetails?: { propertyName: string; propertyValue: string }[];
}

export function getBankDetail(info: BankInfo | undefined, name: string): string {
  const row = info?.bankDetails?.find(({ propertyName }) => propertyName === name);
  return row?.propertyValue ?? '';
}

/**
 * All rows in their order, also those that a reply lacks, and then what other channels have told besides. `changedValues`: what
 * has changed.
 */
export function withBankDetails<N extends string>(
  propertyNames: readonly N[],
  info: BankInfo | undefined,
  changedValues: Partial<Record<N, string>>,
): BankInfo {
  const bankDetails = propertyNames.map((propertyName) => ({
    propertyName,
    propertyValue: changedValues[propertyName] ?? getBankDetail(info, propertyName),
  }));
  const isOtherDetail = ({ propertyName }: { propertyName: string }) =>
    !propertyNames.some((name) => name === propertyName);
  const otherDetails = info?.bankDetails?.filter(isOtherDetail) ?? [];
  return { ...info, bankDetails: [...bankDetails, ...otherDetails] };
}
