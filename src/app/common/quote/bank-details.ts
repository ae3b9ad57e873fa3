/** What a partner bank wants to know of a sale, under names that its back end gives. */
export interface BankInfo {
  bankDetails?: { propertyName: string; propertyValue: string }[];
}

export function bankDetail(info: BankInfo | undefined, name: string): string {
  const row = info?.bankDetails?.find(({ propertyName }) => propertyName === name);
  return row?.propertyValue ?? '';
}

/**
 * All rows in their order, also those that a reply lacks, and then what other channels have told besides. `values`: what
 * has changed.
 */
export function withBankDetails<N extends string>(
  names: readonly N[],
  info: BankInfo | undefined,
  values: Partial<Record<N, string>>,
): BankInfo {
  const bankDetails = names.map((propertyName) => ({
    propertyName,
    propertyValue: values[propertyName] ?? bankDetail(info, propertyName),
  }));
  const isOther = ({ propertyName }: { propertyName: string }) =>
    !names.some((name) => name === propertyName);
  const others = info?.bankDetails?.filter(isOther) ?? [];
  return { ...info, bankDetails: [...bankDetails, ...others] };
}
