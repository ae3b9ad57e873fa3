/*
 * Translates between the flat record of a sale and the nested entries of its two forms, and
 * decides what a new price or a missing detail means for the sale. For each form, one function
 * reads the entries from the record and another writes them back. The writing functions change the
 * record in place and return nothing. A field mapped in one direction needs the same mapping in
 * the other, or the form loses it when the user returns.
 */
import { assignKnownFields } from '../common/assign-to';
import { getNamesToSend, Identity, normalizeIdentity } from '../common/people/identity';
import { formatRelation, toBackEndRelation } from '../common/people/relations';
import { OlvaneModel, OlvanePrice } from './olvane.model';
import { hasOnlyNoAnswers } from './questions';

export interface StudentEntries {
  student: Identity;
  contact: { mobileNumber: string; emailId: string };
  sumInsured: string;
}

export function readStudentEntries(record: OlvaneModel): StudentEntries {
  return {
    student: normalizeIdentity({
      firstName: record.strFirstName,
      lastName: record.strLastName,
      dateOfBirth: record.dateOfBirth,
      gender: record.adult_1Gender,
    }),
    contact: { mobileNumber: record.strMobileNo, emailId: record.strEmail },
    sumInsured: record.suminsured,
  };
}

export function applyStudentEntries(
  record: OlvaneModel,
  { student, contact, sumInsured }: StudentEntries,
): void {
  // The record holds the names in the form in which they are sent, which may differ from what was
  // typed.
  const { firstName, lastName } = getNamesToSend(student);
  // `satisfies` makes the compiler reject a field name that the model doesn't have.
  assignKnownFields(record, {
    strFirstName: firstName,
    strLastName: lastName,
    dateOfBirth: student.dateOfBirth,
    adult_1Gender: student.gender,
    strMobileNo: contact.mobileNumber,
    strEmail: contact.emailId,
    suminsured: sumInsured,
  } satisfies Partial<OlvaneModel>);
}

export interface ProposalEntries {
  address: Record<'address1' | 'address2' | 'pinCode' | 'city', string>;
  college: string;
  referenceNumber: string;
  nominee: Identity & { relation: string };
}

/**
 * The record keeps the relationship in the back end's spelling. It is formatted for the form here,
 * and `applyProposalEntries` converts it back.
 */
export function readProposalEntries(record: OlvaneModel): ProposalEntries {
  return {
    address: {
      address1: record.contactAddress1,
      address2: record.contactAddress2,
      pinCode: record.contactPincode,
      city: record.contactCity,
    },
    college: record.adult_1College_Name,
    referenceNumber: record.olvaneReferenceNumber,
    nominee: {
      relation: formatRelation(record.nomineeRelationship),
      ...normalizeIdentity({
        firstName: record.nomineeFirstName,
        lastName: record.nomineeLastName,
        dateOfBirth: record.nomineeDob,
        gender: record.nomineeGender,
      }),
    },
  };
}

/** `nomineeRelations`: the nominee's possible relationships, as the back end spells them. */
export function applyProposalEntries(
  record: OlvaneModel,
  { address, college, nominee, referenceNumber }: ProposalEntries,
  nomineeRelations: readonly string[],
): void {
  const { firstName, lastName } = getNamesToSend(nominee);
  assignKnownFields(record, {
    contactAddress1: address.address1,
    contactAddress2: address.address2,
    contactPincode: address.pinCode,
    contactCity: address.city,
    adult_1College_Name: college,
    olvaneReferenceNumber: referenceNumber,
    nomineeRelationship: toBackEndRelation(nominee.relation, nomineeRelations),
    nomineeFirstName: firstName,
    nomineeLastName: lastName,
    nomineeDob: nominee.dateOfBirth,
    nomineeGender: nominee.gender,
  } satisfies Partial<OlvaneModel>);
}

/** Writes a price into the record. The student's consent stays valid only if the quote number is the same. */
export function applyPriceAndUpdateConsent(record: OlvaneModel, price: OlvanePrice): void {
  // Has to run before the new price is assigned, because afterwards the two quote numbers would be
  // equal. A change from quote A to B turns true into false, and a consent that was false stays
  // false.
  record.otpVerified &&= price.quoteId === record.quoteId;
  assignKnownFields(record, price);
}

/** Returns '' if the proposal is complete. */
export function findFirstIncompleteScreen(record: OlvaneModel): string {
  // The health answers come first, so a record that lacks both them and the nominee leads to the
  // earlier screen.
  if (!hasOnlyNoAnswers(record)) return 'premium-details';
  // The nominee's first name alone shows whether the proposal form has been filled in.
  return record.nomineeFirstName ? '' : 'proposer-details';
}
