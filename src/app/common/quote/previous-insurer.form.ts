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
export function previousInsurerFields() {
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
export function readPreviousInsurerEntries([data]: readonly ExistingInsurerData[]) {
  const { insurerName = '', expiryDate = '', portingReason = [] } = data ?? {};
  return { insurerName, expiryDate, portingReason: portingReason[0] ?? '' };
}

/**
 * Converts the form's entries into the list that a record has. If the insurer is still the same, keeps the other
 * details of `recordedInsurer`.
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
