/*
 * Checks sales in which the people involved are easily confused: a nominee who resembles an
 * insured person, and a buyer who insures his father but not himself. The first two tests compare
 * a record with its earlier copy through syncNomineesWithPeople. The last one builds the same
 * purchase for three products, each with its own field names, and expects none of them to ask for
 * more details.
 */
import { assignKnownFields } from '../common/assign-to';
import { syncNomineesWithPeople } from '../common/record-people/nominees';
import {
  createBrevolaInsuredPerson,
  createBrevolaRecord,
  DevazuBrevola,
} from '../sarvik/brevola.model';
import { findFirstIncompleteScreen as missingInBrevola } from '../sarvik/brevola.rules';
import { DEVAZU_HEALTH } from './devazu/devazu-questions';
import { DevazuPolicyModel, newDevazuInsured, newDevazuRecord } from './devazu/devazu.model';
import { KinfoldModel, newKinfoldInsured, newKinfoldRecord } from './kinfold/kinfold.model';
import { findFirstIncompleteScreen as missingInKinfold } from './kinfold/kinfold.rules';
import { newMedicalDetails } from './shared/health.model';
import { findFirstIncompleteScreen } from './shared/missing-screen';
import { newTopUpInsured, newVarelTopUpRecord } from './varel-topup/varel-topup.model';
import { VAREL_TOPUP } from './varel-topup/varel-topup.product';

it('keeps the wife as the nominee when a daughter replaces her as an insured person', () => {
  const before = newVarelTopUpRecord();
  const sunita = { firstName: 'Sunita', lastName: 'Rao', dateOfBirth: '02/11/1981' };
  const nominee = { nomineeFirstName: 'Sunita', nomineeLastName: 'Rao' };
  Object.assign(before.proposerDetailsData, nominee, { nomineeDateOfBirth: '02/11/1981' });
  before.insuredDetailsData = [
    newTopUpInsured('Self'),
    { ...newTopUpInsured('Spouse'), ...sunita },
  ];
  // A deep copy, so that replacing the spouse in the record leaves the earlier state intact for
  // the comparison.
  const record = structuredClone(before);
  const isha = { firstName: 'Isha', lastName: 'Rao', dateOfBirth: '21/06/2004' };
  record.insuredDetailsData[1] = { ...newTopUpInsured('Daughter'), ...isha };
  syncNomineesWithPeople(VAREL_TOPUP, record, before);
  // Checks the two name fields, which must still be Sunita's although the second insured person is
  // now Isha.
  expect(record.proposerDetailsData).toMatchObject(nominee);
});

// Before the correction, the spouse and the nominee share 02/06/1955 and neither the spouse nor
// the father has a name. Matching by date alone would pick the spouse, who comes first, and move
// the nominee's date to 02/11/1981.
it("keeps the nominee's date of birth when an unnamed wife with the same date is corrected", () => {
  const before = newVarelTopUpRecord();
  const nominee = { nomineeFirstName: 'Mohan', nomineeDateOfBirth: '02/06/1955' };
  assignKnownFields(before.proposerDetailsData, nominee);
  before.insuredDetailsData = ['Self', 'Spouse', 'Father'].map(newTopUpInsured);
  const [self, spouse] = before.insuredDetailsData;
  assignKnownFields(self, { firstName: 'Arvind', dateOfBirth: '14/03/1978' });
  spouse.dateOfBirth = '02/06/1955'; // the eldest member's date of birth
  const record = structuredClone(before);
  const [, sunita, mohan] = record.insuredDetailsData;
  assignKnownFields(sunita, { firstName: 'Sunita', dateOfBirth: '02/11/1981' });
  assignKnownFields(mohan, { firstName: 'Mohan', dateOfBirth: '02/06/1955' });
  syncNomineesWithPeople(VAREL_TOPUP, record, before);
  expect(record.proposerDetailsData).toMatchObject(nominee);
});

/** The proposer, who buys a policy for his father. */
const BUYER = { firstName: 'Arvind', gender: 'Male', occupation: 'Teacher', validatePan: 'Yes' };
const HIS = { mobileNumber: '9812044321', emailId: 'his@example.com', panNumber: 'ABCPM4321K' };
const FATHER = {
  firstName: 'Mohan',
  gender: 'Male',
  height: 170,
  weight: 70,
  occupation: 'Farmer',
};
const HOME = { address1: '14 Lake View Road', pinCode: '411038' };

/**
 * Builds one purchase three times, with the father as the sole insured person. Each call creates
 * new records, so a test may change them freely.
 */
function boughtForFather(): [DevazuPolicyModel, KinfoldModel, DevazuBrevola] {
  const [devazu, kinfold, brevola] = [newDevazuRecord(), newKinfoldRecord(), createBrevolaRecord()];
  const medicalDetails = newMedicalDetails();
  devazu.insuredDetailsData = [{ ...newDevazuInsured('Father'), ...FATHER, medicalDetails }];
  Object.assign(devazu.proposerDetailsData, { ...BUYER, ...HIS, ...HOME });
  const insured = newKinfoldInsured('Father');
  Object.assign(insured.insuredInformation, FATHER);
  // The medical details are the same object as in the Devazu record, so a change to them would
  // show in both.
  kinfold.insuredDetails = [{ ...insured, medicalQuestions: medicalDetails }];
  const { emailId, mobileNumber, panNumber } = HIS;
  Object.assign(kinfold.proposerInfo, { ...BUYER, panNumber });
  // Replaces the contact details as a whole, so the email address and mobile number have to be
  // added afterwards.
  kinfold.contactDetails = { addressOne: HOME.address1, pincode: HOME.pinCode };
  Object.assign(kinfold.contactDetails, { emailId, mobileNumber });
  kinfold.generalDetails.nomineeFirstname = 'Leela';
  brevola.insuredDetails = [{ ...createBrevolaInsuredPerson('Father'), ...FATHER }];
  // This record also gets the address under `email`, besides the emailId that comes with HIS.
  Object.assign(brevola.proposerDetails, { ...BUYER, ...HIS, ...HOME, email: emailId });
  return [devazu, kinfold, brevola];
}

/**
 * Gives the first incomplete screen for each product, in the order of the tuple; '' means that
 * nothing is missing.
 */
const missingIn = ([devazu, kinfold, brevola]: ReturnType<typeof boughtForFather>) => [
  findFirstIncompleteScreen(devazu, 'insurer-details', DEVAZU_HEALTH),
  missingInKinfold(kinfold),
  missingInBrevola(brevola),
];

it('treats a quote as complete if the saved quote only omits details of the insured person', () => {
  const [devazu, kinfold, brevola] = boughtForFather();
  // Takes details from the Devazu father and, on the next line, the occupation from the Brevola
  // one. The Kinfold record stays as it was built, and the father's height remains in all three.
  Object.assign(devazu.insuredDetailsData[0], { gender: '', occupation: '', weight: undefined });
  delete brevola.insuredDetails[0].occupation;
  expect(missingIn([devazu, kinfold, brevola])).toEqual(['', '', '']);
});
