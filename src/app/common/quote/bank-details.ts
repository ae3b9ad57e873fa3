/**
 * Details of a sale that a partner bank asks for, such as "Account No". The bank has chosen the names of these details.
 */
export interface BankInfo {
  bankDetails?: { propertyName: string; propertyValue: string }[];
}

export function getBankDetail(bankInfo: BankInfo | undefined, name: string): string {
  const row = bankInfo?.bankDetails?.find(({ propertyName }) => propertyName === name);
  return row?.propertyValue ?? '';
}

/**
 * Returns `bankInfo` with the `changedValues`. Its `bankDetails` then start with one row for each of the `propertyNames`.
 * Rows with other names come from other sales channels, and stay at the end.
 */
export function withBankDetails<N extends string>(
  propertyNames: readonly N[],
  bankInfo: BankInfo | undefined,
  changedValues: Partial<Record<N, string>>,
): BankInfo {
  const bankDetails = propertyNames.map((propertyName) => ({
    propertyName,
    propertyValue: changedValues[propertyName] ?? getBankDetail(bankInfo, propertyName),
  }));
  const isOtherDetail = ({ propertyName }: { propertyName: string }) =>
    !propertyNames.some((name) => name === propertyName);
  const otherDetails = bankInfo?.bankDetails?.filter(isOtherDetail) ?? [];
  return { ...bankInfo, bankDetails: [...bankDetails, ...otherDetails] };
}
