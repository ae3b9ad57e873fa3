/** Details of a sale for a partner bank, with the bank's names for them. */
export interface BankInfo {
  bankDetails?: { propertyName: string; propertyValue: string }[];
}

export function getBankDetail(info: BankInfo | undefined, name: string): string {
  const row = info?.bankDetails?.find(({ propertyName }) => propertyName === name);
  return row?.propertyValue ?? '';
}

/**
 * Returns the bank's details with `changedValues`, which are keyed by name. Each of `propertyNames` gets a row, even if
 * the reply lacks it. Rows with other names, from other sales channels, are kept at the end.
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
