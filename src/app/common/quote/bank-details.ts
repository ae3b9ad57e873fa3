/** Details that a partner bank needs for a sale, such as the "Account No". The bank has defined their names. */
export interface BankInfo {
  bankDetails?: { propertyName: string; propertyValue: string }[];
}

export function getBankDetail(bankInfo: BankInfo | undefined, name: string): string {
  const detail = bankInfo?.bankDetails?.find(({ propertyName }) => propertyName === name);
  return detail?.propertyValue ?? '';
}

/**
 * Returns a copy of `bankInfo` with the `changedValues`. The details in `propertyNames` come first, then those from
 * other sales channels.
 */
export function mergeBankDetails<N extends string>(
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
