import { Validators } from '@angular/forms';
import { ExistingInsurerData } from '../common.model';
import { textControl } from '../fields/text-control';
import { realDate } from '../fields/validators';

export type PreviousInsurer = Record<'insurerName' | 'expiryDate' | 'portingReason', string> & {
  policyNumber?: string;
};

/** The name is enough. Where the number of the old policy is asked too, `policyNumber` stands beside them. */
export function previousInsurerFields() {
  return {
    insurerName: textControl(Validators.required),
    expiryDate: textControl(realDate),
    portingReason: textControl(),
  };
}

/** Records keep the previous insurer as the only entry of a list, and so its reason. */
export function previousInsurerIn([data]: readonly ExistingInsurerData[]) {
  const { insurerName = '', expiryDate = '', portingReason = [] } = data ?? {};
  return { insurerName, expiryDate, portingReason: portingReason[0] ?? '' };
}

/** `known`: what another channel may have told more of, as long as it is the same insurer. */
export function existingInsurerData(
  { expiryDate, portingReason, ...previous }: PreviousInsurer,
  [known]: readonly ExistingInsurerData[] = [],
): ExistingInsurerData[] {
  const isSame = known?.insurerName === previous.insurerName;
  return [
    {
      ...(isSame && known),
      ...previous,
      expiryDate: expiryDate || undefined,
      portingReason: portingReason ? [portingReason] : [],
    },
  ];
}
