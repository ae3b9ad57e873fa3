import { Validators } from '@angular/forms';
import { ExistingInsurerData } from '../common.model';
import { textControl } from '../fields/text-control';
import { dateValidator } from '../fields/validators';

export type PreviousInsurer = Record<'insurerName' | 'expiryDate' | 'portingReason', string> & {
  policyNumber?: string;
};

/** Some forms add a control for the policy number. */
export function createPreviousInsurerControls() {
  return {
    insurerName: textControl(Validators.required),
    expiryDate: textControl(dateValidator),
    portingReason: textControl(),
  };
}

/**
 * Converts a record's list of previous insurers to the form's entries. The app stores only one previous insurer, with
 * one reason for switching.
 */
export function readPreviousInsurerEntries([insurerData]: readonly ExistingInsurerData[]) {
  const { insurerName = '', expiryDate = '', portingReason = [] } = insurerData ?? {};
  return { insurerName, expiryDate, portingReason: portingReason[0] ?? '' };
}

/** If the insurer's name is unchanged, keeps the recorded details that the form doesn't ask for. */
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
