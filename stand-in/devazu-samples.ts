import { Json } from './core';
import { handIn, pageModel, price } from './devazu';
import { DevazuRecord } from './devazu-record';
import { pay } from './payments';
import { stateOf } from './places';
import { Quote } from './store';
import { agent } from './users';

/** How far a sale has come. Each state holds all that those above it hold. */
const ROAD = [
  'quoted', // family, plan and contact details
  'insured', // names, birth dates and measures of the family
  'illness', // a health question answered "Yes", the illness not yet described
  'medical', // all health questions answered
  'proposer', // complete: the summary opens next
  'link sent',
  'consented',
  'submitted', // accepted, and can be paid
  'paid',
] as const;

type Stage = (typeof ROAD)[number];

/** Two complete proposals stand beside that road: for an underwriter, and paid by receipt. */
export const DEVAZU_STATES = [...ROAD, 'referred', 'paid offline'] as const;
export type DevazuState = (typeof DEVAZU_STATES)[number];

interface Person {
  firstName: string;
  lastName: string;
  gender: 'Male' | 'Female';
  dateOfBirth: string;
  mobileNumber: string;
  city: string;
}

const ARVIND: Person = {
  firstName: 'Arvind',
  lastName: 'Mehta',
  gender: 'Male',
  dateOfBirth: '14/03/1978',
  mobileNumber: '9822014321',
  city: 'Pune',
};

/** A quote of this state. `changes` are laid over the record before it is priced. */
export function sampleDevazu(
  state: DevazuState,
  changes: Json = {},
  loginId = 'agent',
  person = ARVIND,
): Quote<DevazuRecord> {
  const beside = state === 'referred' || state === 'paid offline';
  const place = ROAD.indexOf(beside ? 'proposer' : state);
  const reached = (other: Stage) => ROAD.indexOf(other) <= place;
  const record = overlay(sampleRecord(person, loginId, reached), changes) as DevazuRecord;
  if (state === 'referred') {
    record.insuredDetailsData[0].additionMedicalDetails = [{ nameOfIllness: 'Heart disease' }];
  }
  const quote = price(record);
  const request = {
    authenticationData: record.authenticationData,
    quoteId: quote.id,
    premium: quote.due,
    emailId: record.proposerDetailsData.emailId!,
    isOTPVerified: 'Not',
    referralStatus: quote.referral,
  };
  if (reached('link sent')) handIn(quote, { ...request, sendLinktoCustomer: 'Yes' });
  if (reached('consented')) Object.assign(quote, { otpVerified: true, declared: true });
  if (reached('submitted')) handIn(quote, { ...request, sendLinktoCustomer: 'NO' });
  if (reached('paid')) pay(quote, 'online');
  if (state === 'paid offline') pay(quote, 'offline');
  return quote;
}

/** What a test needs to open a screen by itself. */
export function devazuForTest(quote: Quote<DevazuRecord>) {
  const { agentid, apikey, userName } = agent(quote.agentId)!;
  return {
    quoteId: quote.id,
    record: pageModel(quote),
    auth: { agentId: agentid, apiKey: apikey, apikey, userName },
  };
}

function sampleRecord(person: Person, loginId: string, reached: (stage: Stage) => boolean) {
  const { agentid, apikey, userName } = agent(loginId)!;
  const email = `${person.firstName}.${person.lastName}@example.com`.toLowerCase();
  const { city, mobileNumber, ...identity } = person;
  const family = [
    { ...identity, relationshipWithProposer: 'Self', measures: [5, 9, 74] },
    {
      relationshipWithProposer: 'Spouse',
      firstName: 'Sunita',
      lastName: person.lastName,
      gender: person.gender === 'Male' ? 'Female' : 'Male',
      dateOfBirth: '02/11/1981',
      measures: [5, 4, 61],
    },
    {
      relationshipWithProposer: 'Daughter',
      firstName: 'Isha',
      lastName: person.lastName,
      gender: 'Female',
      dateOfBirth: '21/06/2012',
      measures: [4, 8, 38],
    },
  ];
  return {
    isVTUOpted: 'No',
    isPortablePolicy: 'No',
    process: 'calculatePremium',
    otpVerified: false,
    referralStatus: 'STP',
    quoteId: '',
    isOfflinePaymentDone: 'No',
    isPaymentDone: 'No',
    sendLinkToCustomer: 'No',
    declarations: 'No',
    documentUpload: 'No',
    declarationsReject: 'No',
    rejectComment: '',
    referalReason: '',
    offlineConsent: 'No',
    offline: 'No',
    eKYCVerified: 'No',
    ...seller(agentid),
    authenticationData: { agentId: agentid, apiKey: apikey, apikey, userName },
    calculatePremiumData: {
      elderMemberDob: person.dateOfBirth,
      elitePlusCoverSelected: 'No',
      hospitalCashbenefitOpted: 'on',
      internationalTreatmentOpted: 'off',
      supremePlusCoverSelected: 'No',
      installmentTerm: '1',
      opttopupOpted: 'off',
      planType: 'Supreme',
      sumInsured: '1000000',
      periodOfInsurance: '1',
      consumableItemsCoverageOpted: 'Yes',
      isHealthNWellnessBenefitCoverageSelected: 'No',
      isVoluntaryCoPaymentSelected: 'No',
      voluntaryCoPaymentPercentage: 0,
      noOfPersons: 3,
      noOfAdults: 2,
      noOfChilds: 1,
      city,
    },
    existingInsurerData: [],
    insuredDetailsData: family.map(({ measures, ...member }) => ({
      relationshipWithProposer: member.relationshipWithProposer,
      gender: member.gender,
      firstName: '',
      lastName: '',
      dateOfBirth: member.relationshipWithProposer === 'Self' ? member.dateOfBirth : '',
      vtuMedicalQuestionOne: 'No',
      vtuMedicalQuestionTwo: 'No',
      vtuMedicalQuestionOneTem: false,
      vtuMedicalQuestionTwoTem: false,
      isInsuredOptingForPortability: 'No',
      visiblehealthCover: false,
      healthAndWellnessCover: false,
      isHealthNWellnessBenefitCoverageSelected: 'No',
      ...(reached('insured') && { ...member, ...measured(measures), occupation: 'OTHERS' }),
      ...(reached('illness') && healthAnswers(!reached('medical') && member.gender === 'Male')),
    })),
    proposerDetailsData: {
      nationality: 'Indian',
      addressCheck: false,
      validatePan: 'No',
      form60: 'No',
      form49: 'No',
      mobileNumber,
      emailId: email,
      city,
      state: stateOf(city),
      ...(reached('proposer') && {
        ...identity,
        panNumber: 'ABCPM4321K',
        validatePan: 'Yes',
        address1: '14 Lake View Road',
        address2: 'Near the post office',
        pinCode: '411038',
        nomineeRelationship: 'SPOUSE',
        nomineeFirstName: 'Sunita',
        nomineeLastName: person.lastName,
        nomineeDateOfBirth: '02/11/1981',
        nomineeGender: 'Female',
        nomineeAddress1: '14 Lake View Road',
        nomineeCity: city,
        nomineeState: stateOf(city),
        nomineePincode: '411038',
      }),
    },
    premiumQuoteDetails: [],
    agentdetails: {},
  };
}

function seller(agentId: string) {
  const bank = /RUVIVO|OSTREL/.exec(agentId)?.[0].toLowerCase();
  if (!bank) return { isdirectCustomer: 'Yes', userType: 'ravododUser' };
  return {
    isdirectCustomer: 'No',
    userType: `${bank}User`,
    campaignCode: 'ABZ1',
    ruvivoDetails: { ruvivoAccountManagerCode: '1001', lgName: 'Sunil Patwardhan' },
  };
}

function measured([feet, inches, weight]: number[]) {
  const height = Math.round(feet * 30.48 + inches * 2.54);
  return {
    heightInFeet: String(feet),
    heightInInch: String(inches),
    height,
    weight: String(weight),
    bmi: String(Math.round(weight / (height / 100) ** 2)),
    insuredType: feet === 4 ? 'Child' : 'Adult',
  };
}

function healthAnswers(ill: boolean) {
  const questions = ['One', 'Two', 'Three', 'Four', 'Five', 'Six', 'Seven'];
  const answers = questions.flatMap((number) => [
    [`medicalQuestion${number}`, ill && number === 'Two' ? 'Yes' : 'No'],
    [`medicalQuestion${number}Tem`, ill && number === 'Two'],
  ]);
  return {
    medicalDetails: Object.fromEntries(answers),
    lifestyleDetails: {
      alcohol: 'No',
      smoking: 'No',
      narcotics: 'No',
      anyOtherSubstance: 'No',
      otherHabits: 'No',
    },
    additionMedicalDetails: ill ? [{}] : [],
  };
}

/** Lists are replaced, objects are filled up. */
function overlay(under: unknown, over: unknown): unknown {
  if (!isObject(under) || !isObject(over)) return over;
  const changed = Object.entries(over).map(([key, value]) => [
    key,
    key in under ? overlay(under[key], value) : value,
  ]);
  return { ...under, ...Object.fromEntries(changed) };
}

function isObject(value: unknown): value is Json {
  return !!value && typeof value === 'object' && !Array.isArray(value);
}

const PEOPLE = `
Ramesh Iyer, Farida Khan, Joseph Mathew, Lakshmi Narayanan, Harpreet Singh, Anjali Deshpande, Vikram Rathore,
Meenakshi Pillai, Suresh Reddy, Pooja Agarwal, Imran Shaikh, Kavitha Menon, Rajesh Gupta, Sneha Kulkarni,
Thomas Kurian, Nandini Rao, Amit Banerjee, Shabana Ansari, Prakash Joshi, Divya Nair, Manoj Tiwari, Ritu Malhotra,
Ganesh Patil, Sarita Yadav, Karthik Subramaniam, Neha Saxena, Dinesh Chauhan, Geeta Bhatt, Abdul Rahman,
Swati Jadhav, Mohan Das, Rekha Sharma, Nikhil Bose`
  .split(',')
  .map((name) => name.trim().split(' '));
const WOMEN = /^(Farida|.*[ai])$/;
const CITIES = [
  'Mumbai',
  'New Delhi',
  'Nashik',
  'Kochi',
  'Jaipur',
  'Bengaluru',
  'Kolkata',
  'Surat',
];

/** 34 quotes of the last weeks, Arvind Mehta's the latest. */
export function addSampleQuotes(): void {
  const people = PEOPLE.map(([firstName, lastName], index): Person => {
    return {
      firstName,
      lastName,
      gender: WOMEN.test(firstName) ? 'Female' : 'Male',
      dateOfBirth: `${10 + (index % 18)}/0${1 + (index % 9)}/${1964 + ((index * 7) % 17)}`,
      mobileNumber: String(9820110000 + index * 13577),
      city: CITIES[index % CITIES.length],
    };
  });
  [...people, ARVIND].forEach((person, index, all) => {
    const state = ROAD[(index * 5) % ROAD.length];
    const quote = sampleDevazu(person === ARVIND ? 'proposer' : state, {}, 'agent', person);
    quote.createdOn = new Date(Date.now() - (all.length - index) * 11 * 3600 * 1000);
  });
}
