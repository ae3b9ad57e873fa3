/*
 * Tests a proposer's personal data, address and tax papers by handing `refuse` objects that pair
 * each message with the condition under which it applies. The tax papers are checked by a separate
 * call, so passing `checkDetails` says nothing about the PAN.
 */
import { refuse } from '../core';
import { ageOf, readDate } from '../dates';
import { Customer } from './quote';

export function isPan(text: string | undefined): boolean {
  // Undefined is tested as empty text and fails. ABCPM4321K passes, but the same PAN in small
  // letters doesn't.
  return /^[A-Z]{5}\d{4}[A-Z]$/.test(text ?? '');
}

export function nameOf({ firstName, lastName }: Customer): string {
  return [firstName, lastName].filter(Boolean).join(' ');
}

/** Refuses a proposer who is under 18 or whose details are incomplete. */
export function checkDetails(customer: Customer): void {
  checkProposer(customer);
  refuse({ 'The PIN code must have 6 digits': !/^\d{6}$/.test(String(customer.pinCode)) });
}

/**
 * Checks the same as `checkDetails`, except for the PIN code, which some products don't ask for.
 */
export function checkProposer(customer: Customer): void {
  const { firstName, gender, mobileNumber, emailId, address1, city } = customer;
  const birth = readDate(customer.dateOfBirth);
  refuse({
    "The proposer's name, birth date or gender is missing": !firstName || !gender || !birth,
    'The proposer must be 18 or older': birth && ageOf(birth) < 18,
    "The proposer's mobile number or e-mail address is missing":
      !/^\d{10}$/.test(String(mobileNumber)) || !emailId,
    "The proposer's address is incomplete": !address1 || !city,
    'The nominee is missing': !customer.nomineeFirstName,
  });
}

export function checkTaxPapers({ panNumber: pan, form60, uploadForm }: Customer): void {
  // One paper is enough, but a PAN that was entered must be valid even if a signed Form 60 was
  // uploaded.
  refuse({
    'The PAN is not valid': pan && !isPan(pan),
    'Give a PAN or a signed Form 60': !pan && !(form60 === 'Yes' && uploadForm),
  });
}
