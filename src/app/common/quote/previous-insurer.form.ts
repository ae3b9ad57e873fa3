import { Validators } from '@angular/forms';
import { ExistingInsurerData } from '../common.model';
import { textControl } from '../fields/text-control';
import { dateValidator } from '../fields/validators';

export type PreviousInsurer = Record<'insurerName' | 'expiryDate' | 'portingReason', string> & {
  policyNumber?: string;
};

/** The name is enough. Where the number of the old policy is asked too, `policyNumber` stands beside them. */
export function previousInsurerFields() {
  return {
    insurerName: textControl(Validators.required),
    expiryDate: textControl(dateValidator),
    portingReason: textControl(),
  };
}

/** Records keep the previous insurer as the only entry of a list, and so its reason. */
export function previousInsurerEntries([data]: readonly ExistingInsurerData[]) {
  const { insurerName = '', expiryDate = '', portingReason = [] } = data ?? {};
  return { insurerName, expiryDate, portingReason: portingReason[0] ?? '' };
}

/** `recordedInsurer`: what another channel may have told more of, as long as it is the same insurer. */
export function toExistingInsurerData(
  { expiryDate, portingReason, ...previous }: PreviousInsurer,
  [recordedInsurer]: readonly ExistingInsurerData[] = [],
): ExistingInsurerData[] {
  const isSame = recordedInsurer?.insurerName === previous.insurerName;
  return [
    {
      ...(isSame && recordedInsurer),
      ...previous,
      expiryDate: expiryDate || undefined,
      portingReason: portingReason ? [portingReason] : [],
    },
  ];
}
