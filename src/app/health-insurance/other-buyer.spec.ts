import { forgetFormer, leadNominees } from '../common/record/nominees';
import { Product } from '../common/record/product';
import { DevazuBrevola, newBrevolaInsured, newBrevolaQuote } from '../sarvik/brevola.model';
import { BREVOLA } from '../sarvik/brevola.product';
import { missingScreen as missingInBrevola } from '../sarvik/brevola.rules';
import { DEVAZU_HEALTH } from './devazu/devazu-questions';
import { DevazuPolicyModel, newDevazuInsured, newDevazuPolicy } from './devazu/devazu.model';
import { DEVAZU } from './devazu/devazu.product';
import { KinfoldModel, newKinfoldInsured, newKinfoldPolicy } from './kinfold/kinfold.model';
import { KINFOLD } from './kinfold/kinfold.product';
import { missingScreen as missingInKinfold } from './kinfold/kinfold.rules';
import { HealthPolicyRecord, newMedicalDetails } from './shared/health.model';
import { missingScreen } from './shared/missing-screen';
import { newTesselInsured, newTesselPolicy } from './thp/thp.model';
import { THP } from './thp/thp.product';
import { newTopUpInsured, newTopUpPolicy } from './varel-topup/varel-topup.model';
import { VAREL_TOPUP } from './varel-topup/varel-topup.product';

const NUMBERS = [{ insurerName: '', policyNumber: 'P204417', employeeNumber: 'E204417' }];
const AT_BANK = { ruvivoAccountManagerCode: '1001', loanNumber: 'L204417' };
const TIES = { employeeCode: 'E204417', empGroupCompanyName: 'Vudedev Finance Limited' };

/** What is known of a buyer who was typed over another one. `record`: of a family in which that one comes first. */
function renewed<R extends HealthPolicyRecord>(
  product: Product<R>,
  record: R,
  newMember: (relation: string) => R['insuredDetailsData'][number],
): string {
  const otherInsurancePolicyDetails = NUMBERS;
  record.insuredDetailsData = [
    { ...newMember('Self'), firstName: 'Arvind', otherInsurancePolicyDetails },
    { ...newMember('Spouse'), firstName: 'Sunita' },
  ];
  const now = structuredClone(record);
  now.insuredDetailsData[0].firstName = 'Vijay';
  forgetFormer(product, now, record);
  return JSON.stringify(now);
}

it('leaves no new buyer the loan, the numbers and the discount of the one before', () => {
  const bank = { ruvivoDetails: AT_BANK, isLoanApplicable: true };
  const [devazu, topUp, tessel] = [newDevazuPolicy(), newTopUpPolicy(), newTesselPolicy()];
  devazu.calculatePremiumData.vtuIsKVEmployee = 'Yes';
  topUp.calculatePremiumData.isKVEmployee = 'Yes';
  Object.assign(tessel.calculatePremiumData, { isKVEmployee: 'Yes', isKVCustomer: 'Yes' });
  const records = [
    renewed(DEVAZU, { ...devazu, ...bank }, newDevazuInsured),
    renewed(VAREL_TOPUP, { ...topUp, ...bank }, newTopUpInsured),
    renewed(THP, { ...tessel, ...bank, ...TIES }, newTesselInsured),
  ];
  for (const record of records) {
    expect(record).not.toMatch(/204417|KV(Employee|Customer)":"Yes|isLoanApplicable":true/);
    expect(record).toContain('1001'); // who looks after them at the bank
  }
});

it('keeps what employees of the group tell on their way in', () => {
  const [topUp, tessel] = [newTopUpPolicy(), newTesselPolicy()];
  topUp.calculatePremiumData.isKVEmployee = 'Yes';
  tessel.calculatePremiumData.isKVEmployee = 'Yes';
  const records = [
    renewed(VAREL_TOPUP, { ...topUp, usertype: 'micrositeUser' }, newTopUpInsured),
    renewed(THP, { ...tessel, ...TIES, userType: 'MicroSiteUser' }, newTesselInsured),
  ];
  for (const record of records) expect(record).toContain('"isKVEmployee":"Yes"');
  expect(records[1]).toContain(JSON.stringify(TIES).slice(1, -1));
});

it('takes the policy at another insurer from whoever is insured in place of the only one', () => {
  const before = newTopUpPolicy();
  const moves = { isInsuredOptingForPortability: 'Yes' } as const;
  before.isPortablePolicy = 'Yes';
  before.existingInsurerData = [{ insurerName: 'Zindavo', policyNumber: 'Z204417' }];
  before.insuredDetailsData = [{ ...newTopUpInsured('Self'), ...moves, firstName: 'Arvind' }];
  const moved = (record: typeof before) => {
    const now = structuredClone(record);
    now.insuredDetailsData[0].firstName = 'Vijay';
    forgetFormer(VAREL_TOPUP, now, record);
    return JSON.stringify(now).match(/Z204417|Portab\w+":"Yes/g) ?? [];
  };
  expect(moved(before)).toEqual([]);
  before.insuredDetailsData.push({ ...newTopUpInsured('Spouse'), firstName: 'Sunita' });
  expect(moved(before)).toHaveLength(3); // the family moves still
});

it('keeps the wellness benefit, which was chosen with the price, for whoever comes next', () => {
  const before = newDevazuPolicy();
  const wellness = { isHealthNWellnessBenefitCoverageSelected: 'Yes' } as const;
  before.insuredDetailsData = [
    { ...newDevazuInsured('Self'), firstName: 'Arvind' },
    { ...newDevazuInsured('Spouse'), ...wellness, firstName: 'Sunita', weight: 60 },
  ];
  const record = structuredClone(before);
  record.insuredDetailsData[1].firstName = 'Rekha';
  forgetFormer(DEVAZU, record, before);
  expect(record.insuredDetailsData[1]).toMatchObject({ ...wellness, weight: undefined });
});

it('names no daughter as the nominee who joins in place of the wife', () => {
  const before = newTopUpPolicy();
  const sunita = { firstName: 'Sunita', lastName: 'Rao', dateOfBirth: '02/11/1981' };
  const nominee = { nomineeFirstName: 'Sunita', nomineeLastName: 'Rao' };
  Object.assign(before.proposerDetailsData, nominee, { nomineeDateOfBirth: '02/11/1981' });
  before.insuredDetailsData = [
    newTopUpInsured('Self'),
    { ...newTopUpInsured('Spouse'), ...sunita },
  ];
  const record = structuredClone(before);
  const isha = { firstName: 'Isha', lastName: 'Rao', dateOfBirth: '21/06/2004' };
  record.insuredDetailsData[1] = { ...newTopUpInsured('Daughter'), ...isha };
  leadNominees(VAREL_TOPUP, record, before);
  expect(record.proposerDetailsData).toMatchObject(nominee);
});

/** He buys for his father. Vijay is typed over him, with another contact, PAN and nominee: a man of the same trade. */
const BUYER = { firstName: 'Arvind', gender: 'Male', occupation: 'Teacher', validatePan: 'Yes' };
const HIS = { mobileNumber: '9812044321', emailId: 'his@example.com', panNumber: 'ABCPM4321K' };
const OTHERS = { mobileNumber: '9812044322', emailId: 'vi@example.com', panNumber: 'ABCPM4322K' };
const FATHER = {
  firstName: 'Mohan',
  gender: 'Male',
  height: 170,
  weight: 70,
  occupation: 'Farmer',
};
const HOME = { address1: '14 Lake View Road', pinCode: '411038' };

function boughtForFather(): [DevazuPolicyModel, KinfoldModel, DevazuBrevola] {
  const [devazu, kinfold, brevola] = [newDevazuPolicy(), newKinfoldPolicy(), newBrevolaQuote()];
  const medicalDetails = newMedicalDetails();
  devazu.insuredDetailsData = [{ ...newDevazuInsured('Father'), ...FATHER, medicalDetails }];
  Object.assign(devazu.proposerDetailsData, { ...BUYER, ...HIS, ...HOME });
  const insured = newKinfoldInsured('Father');
  Object.assign(insured.insuredInformation, FATHER);
  kinfold.insuredDetails = [{ ...insured, medicalQuestions: medicalDetails }];
  const { emailId, mobileNumber, panNumber } = HIS;
  Object.assign(kinfold.proposerInfo, { ...BUYER, panNumber });
  kinfold.contactDetails = { addressOne: HOME.address1, pincode: HOME.pinCode };
  Object.assign(kinfold.contactDetails, { emailId, mobileNumber });
  kinfold.generalDetails.nomineeFirstname = 'Leela';
  brevola.insuredDetails = [{ ...newBrevolaInsured('Father'), ...FATHER }];
  Object.assign(brevola.proposerDetails, { ...BUYER, ...HIS, ...HOME, email: emailId });
  return [devazu, kinfold, brevola];
}

const missingIn = ([devazu, kinfold, brevola]: ReturnType<typeof boughtForFather>) => [
  missingScreen(devazu, 'insurer-details', DEVAZU_HEALTH),
  missingInKinfold(kinfold),
  missingInBrevola(brevola),
];

it('asks anew what another buyer has in common with the one before, who was not insured', () => {
  const [before, now] = [boughtForFather(), boughtForFather()];
  const { emailId, mobileNumber, panNumber } = OTHERS;
  const [devazu, kinfold, brevola] = now;
  Object.assign(devazu.proposerDetailsData, { firstName: 'Vijay', ...OTHERS });
  Object.assign(kinfold.proposerInfo, { firstName: 'Vijay', panNumber });
  Object.assign(kinfold.contactDetails, { emailId, mobileNumber });
  kinfold.generalDetails.nomineeFirstname = 'Rekha';
  Object.assign(brevola.proposerDetails, { firstName: 'Vijay', ...OTHERS, email: emailId });
  expect([missingIn(before), missingIn(now)]).toEqual([Array(3).fill(''), Array(3).fill('')]);
  forgetFormer(DEVAZU, devazu, before[0]);
  forgetFormer(KINFOLD, kinfold, before[1]);
  forgetFormer(BREVOLA, brevola, before[2]);
  expect(missingIn(now)).toEqual(['proposer-details', 'proposer-details', 'proposerdetails']);
});

it('opens a complete quote at its summary that keeps to itself what the insured have told', () => {
  const [devazu, kinfold, brevola] = boughtForFather();
  Object.assign(devazu.insuredDetailsData[0], { gender: '', occupation: '', weight: undefined });
  delete brevola.insuredDetails[0].occupation;
  expect(missingIn([devazu, kinfold, brevola])).toEqual(['', '', '']);
});
