/*
 * Carries the details of the vehicle's owner and the nominee between the motor record and the
 * proposer form. The company name and proposal date live in the record's vehicle details, the rest
 * in its proposer details, so both functions handle the two parts together. `applyProposerEntries`
 * changes the record in place and treats companies and people differently.
 */
import { assignKnownFields } from '../../common/assign-to';
import { formatDate } from '../../common/fields/dates';
import { isMinor } from '../../common/people/relations';
import { withoutDotPlaceholder } from '../../common/product/describe';
import { PolicyPerson } from '../../common/product/product-people';
import { isOwnedByPerson } from './covers';
import { MotorRecord } from './motor.model';

/** The nominee's possible relationships to the proposer, as the back end spells them. */
export const NOMINEE_RELATIONS = [
  'Aunt',
  'Brother',
  'Brother in Law',
  'Cousin',
  'Daughter',
  'Daughter in Law',
  'Father',
  'Father in Law',
  'Friends',
  'Grand Daughter',
  'Grand Father',
  'Grand Mother',
  'Grand Son',
  'Husband',
  'Mother',
  'Mother in Law',
  'Nephew',
  'Niece',
  'Sister',
  'Sister in Law',
  'Son',
  'Son in Law',
  'Uncle',
  'Wife',
];

export interface ProposerEntries {
  companyName: string;
  person: Record<'firstName' | 'lastName' | 'dateOfBirth', string>;
  contact: Record<'mobileNumber' | 'emailId', string>;
  home: { sameAddress: boolean } & Record<
    'address1' | 'address2' | 'pinCode' | 'city' | 'state',
    string
  >;
  GSTIN: string;
  panNumber: string;
  proposalDate: string;
  nominee: Record<'relationshipWithNominee' | 'nomineeName' | 'nomineeDob' | 'guardianDob', string>;
}

/**
 * Prepares defaults for a new record: without a saved permanent address, `sameAddress` is true,
 * and without a saved proposal date, today's is used.
 */
export function toProposerEntries(record: MotorRecord): ProposerEntries {
  const { proposerDetails: proposer, vehicleDetails: vehicle } = record;
  // Turns missing fields into empty text for the form. `sameAdressReg` is excluded because it
  // holds 'Yes' or 'No' and becomes a boolean below.
  const getFieldText = (field: Exclude<keyof typeof proposer, 'sameAdressReg'>) =>
    proposer[field] ?? '';
  return {
    companyName: vehicle.companyNameForCar ?? '',
    person: {
      firstName: getFieldText('firstName'),
      lastName: withoutDotPlaceholder(proposer.lastName),
      dateOfBirth: getFieldText('dateOfBirth'),
    },
    contact: { mobileNumber: getFieldText('mobileNo'), emailId: getFieldText('emailId') },
    home: {
      sameAddress: proposer.sameAdressReg === 'Yes' || !proposer.permanentAddress1,
      address1: getFieldText('permanentAddress1'),
      address2: getFieldText('permanentAddress2'),
      pinCode: getFieldText('permanentPincode'),
      city: getFieldText('permanentCity'),
      state: getFieldText('permanentState'),
    },
    GSTIN: getFieldText('GSTIN'),
    panNumber: getFieldText('panNumber'),
    proposalDate: vehicle.proposalDate || formatDate(new Date()),
    nominee: {
      relationshipWithNominee: getFieldText('relationshipWithNominee'),
      nomineeName: getFieldText('nomineeName'),
      nomineeDob: getFieldText('nomineeDob'),
      guardianDob: getFieldText('guardianDob'),
    },
  };
}

/** Returns a list with only the vehicle's owner, a person or a company. Other products have several people. */
export function getVehicleOwnerAsList(record: MotorRecord): PolicyPerson[] {
  const { dateOfBirth, firstName, lastName } = record.proposerDetails;
  // A company's name takes the place of the first name, with no last name or date of birth.
  const owner = isOwnedByPerson(record)
    ? { dateOfBirth, firstName, lastName }
    : { firstName: record.vehicleDetails.companyNameForCar };
  return [{ ...owner, relationshipWithProposer: 'Self', isNotInsured: true }];
}

export function applyProposerEntries(record: MotorRecord, entries: ProposerEntries): void {
  const { proposerDetails: proposer, vehicleDetails: vehicle } = record;
  const { contact, home, nominee, person } = entries;
  // Any other value, even a missing one, counts as a person.
  const isCompany = vehicle.vehicleRegisteredInTheNameOf === 'company';
  // Drops a guardian's date that was entered before the nominee's date changed to that of an
  // adult.
  const guardianDob = isMinor(nominee.nomineeDob) ? nominee.guardianDob : undefined;
  vehicle.companyNameForCar = isCompany ? entries.companyName.trim() : undefined;
  vehicle.proposalDate = entries.proposalDate;
  // For a company, the personal names are emptied and the nominee's fields are left out of the
  // assignment altogether. For a person, `guardianDob` must come after the spread of `nominee`, or
  // the unfiltered date would win. The permanent address is written even if `sameAddress` is
  // ticked.
  assignKnownFields(proposer, {
    firstName: isCompany ? '' : person.firstName.trim(),
    lastName: isCompany ? '' : person.lastName.trim(),
    dateOfBirth: isCompany ? undefined : person.dateOfBirth,
    mobileNo: contact.mobileNumber,
    emailId: contact.emailId,
    GSTIN: entries.GSTIN.toUpperCase(),
    panNumber: entries.panNumber.toUpperCase(),
    ...(!isCompany && { ...nominee, guardianDob }),
    sameAdressReg: home.sameAddress ? 'Yes' : 'No',
    permanentAddress1: home.address1,
    permanentAddress2: home.address2,
    permanentPincode: home.pinCode,
    permanentCity: home.city,
    permanentState: home.state,
  });
}
