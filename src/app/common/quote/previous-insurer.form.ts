import { Validators } from '@angular/forms';
import { ExistingInsurerData } from '../common.model';
import { textControl } from '../fields/text-control';
import { dateValidator } from '../fields/validators';

export type PreviousInsurer = Record<'insurerName' | 'expiryDate' | 'portingReason', string> & {
  policyNumber?: string;
};

/**
 * Returns the form controls for the previous insurer. Only the insurer's name is required. Some forms add a control for
 * the policy number.
 */
export function createPreviousInsurerFields() {
  return {
    insurerName: textControl(Validators.required),
    expiryDate: textControl(dateValidator),
    portingReason: textControl(),
  };
}

/**
 * Reads the form's entries from a record, which has the previous insurer and the reason for switching as lists with one
 * item each.
 */
export function readPreviousInsurerEntries([insurerData]: readonly ExistingInsurerData[]) {
  const { insurerName = '', expiryDate = '', portingReason = [] } = insurerData ?? {};
  return { insurerName, expiryDate, portingReason: portingReason[0] ?? '' };
}

/**
 * Converts the form's entries into the list that a record has. If the insurer is still the same, keeps the other
 * details of `recordedInsurer`.
 */
export function toExistingInsurerData(
  { expiryDate, portingReason, ...insurerAndPolicy }: PreviousInsurer,
  [recordedInsurer]: readonly ExistingInsurerData[] = [],
): ExistingInsurerData[] {
  const isSameInsurer = recordedInsurer?.insurerName === insurerAndPolicy.insurerName;
  return [
    {
      ...(isSameInsurer && recordedInsurer),
      ...insurerAndPolicy,
      expiryDate: expiryDate || undefined,
      portingReason: portingReason ? [portingReason] : [],
    },
  ];
}
