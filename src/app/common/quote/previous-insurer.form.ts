import { Validators } from '@angular/forms';
import { ExistingInsurerData } from '../common.model';
import { textControl } from '../fields/text-control';
import { dateValidator } from '../fields/validators';

export type PreviousInsurer = Record<'insurerName' | 'expiryDate' | 'portingReason', string> & {
  policyNumber?: string;
};

/** Only the insurer's name is required. Some forms add the control `policyNumber`. */
export function previousInsurerFields() {
  return {
    insurerName: textControl(Validators.required),
    expiryDate: textControl(dateValidator),
    portingReason: textControl(),
  };
}

/**
 * Returns the form's entries. A record holds the previous insurer and the reason for switching as lists with one entry.
 */
export function readPreviousInsurerEntries([data]: readonly ExistingInsurerData[]) {
  const { insurerName = '', expiryDate = '', portingReason = [] } = data ?? {};
  return { insurerName, expiryDate, portingReason: portingReason[0] ?? '' };
}

/**
 * Returns the entries as a record holds them. If the insurer is still the same, keeps the details that
 * `recordedInsurer` has from other sales channels.
 */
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
