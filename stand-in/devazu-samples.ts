/*
 * Builds sample quotes for tests and for a filled list of quotes. A state is turned into a set of
 * passed stages, and the record gets the data that belongs to those stages. The caller's changes
 * are laid over it, and `price` checks and saves it like one sent by the app, so a sample that
 * breaks a rule throws a `Refusal`. Only then do `finish` and `pay` act on the quote.
 */
import { Json } from './core';
import { pageModel, price } from './devazu';
import { DevazuRecord } from './devazu-record';
import { pay } from './payments';
import { stateOf } from './places';
import {
  ARVIND,
  authOf,
  emailOf,
  ENDING,
  finish,
  overlay,
  passedOn,
  PEOPLE,
  Person,
} from './samples';
import { Quote } from './store';

/** How far a sale has come. Each state holds all that those above it hold. */
const ROAD = [
  'quoted', // family, plan and contact details
  'insured', // names, birth dates and measures of the family
  'illness', // a health question answered "Yes", the illness not yet described
  'medical', // all health questions answered
  'proposer', // complete: the summary opens next
  ...ENDING,
] as const;

type Stage = (typeof ROAD)[number];

/** Two complete proposals stand beside that road: for an underwriter, and paid by receipt. */
export const DEVAZU_STATES = [...ROAD, 'referred', 'paid offline'] as const;
export type DevazuState = (typeof DEVAZU_STATES)[number];

/** A quote of this state. `changes` are laid over the record before it is priced. */
export function sampleDevazu(
  state: DevazuState,
  changes: Json = {},
  loginId = 'agent',
  person = ARVIND,
): Quote<DevazuRecord> {
  const beside = state === 'referred' || state === 'paid offline';
  // Both states beside the road need a complete proposal, so their record is built as for
  // 'proposer'.
  const passed = passedOn<Stage>(ROAD, beside ? 'proposer' : state);
  const record = overlay(sampleRecord(person, loginId, passed), changes) as DevazuRecord;
  // The illness has to be in the record before `price`, because the referral is decided and stored
  // there.
  if (state === 'referred') {
    record.insuredDetailsData[0].additionMedicalDetails = [{ nameOfIllness: 'Heart disease' }];
  }
  const quote = price(record);
  finish(quote, authOf(loginId), state);
  if (state === 'paid offline') pay(quote, 'offline');
  return quote;
}

/** What a test needs to open a screen by itself. */
export function devazuForTest(quote: Quote<DevazuRecord>) {
  return { quoteId: quote.id, record: pageModel(quote), auth: authOf(quote.agentId) };
}

function sampleRecord(person: Person, loginId: string, passed: (stage: Stage) => boolean) {
  const auth = authOf(loginId);
  const { city, mobileNumber, ...identity } = person;
  // Feet, inches and weight wait in `measures` until the 'insured' stage. From then on the person
  // must not be younger than the spouse, born on 02/11/1981: `elderMemberDob` is the person's
  // birth date, and `checkFamily` compares it with the earliest birth.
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
  // The counts of three persons, two adults and one child have to follow `family`, or
  // `checkFamily` refuses the record. At the 'illness' stage only a male member answers "Yes"; as
  // the spouse's gender differs from the person's, that is one member.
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
    ...seller(auth.agentId),
    authenticationData: auth,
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
      ...(passed('insured') && { ...member, ...measured(measures), occupation: 'Teacher' }),
      ...(passed('illness') && healthAnswers(!passed('medical') && member.gender === 'Male')),
    })),
    proposerDetailsData: {
      nationality: 'Indian',
      addressCheck: false,
      validatePan: 'No',
      form60: 'No',
      form49: 'No',
      mobileNumber,
      emailId: emailOf(person),
      city,
      state: stateOf(city),
      ...(passed('proposer') && {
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

/**
 * An agent id that contains one of the two names in capitals is a bank sale, and that name in
 * lower case starts `userType`. Without a match the sale counts as direct.
 */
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

/**
 * 5 feet 9 inches are 152.4 + 22.86 = 175.26 cm, rounded to 175; with a weight of 74 the `bmi` is
 * 74 / 1.75² = 24.16, stored as '24'. The type depends on the feet alone: only 4 gives 'Child',
 * which fits the daughter here.
 */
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

/**
 * Each question gives a text answer and a boolean under the same name with 'Tem' added. For an ill
 * member, question Two is answered "Yes" and the list gets one empty entry, an illness without a
 * name, which `referral` does not count as serious.
 */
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

/** 34 quotes, in turn from every stage. */
export function addDevazuQuotes(): void {
  PEOPLE.forEach((person, index) => {
    // The default person of `sampleDevazu` always stands at 'proposer'. The others take every
    // fifth entry of `ROAD`, and the remainder wraps round at its end.
    const state = person === ARVIND ? 'proposer' : ROAD[(index * 5) % ROAD.length];
    const quote = sampleDevazu(state, {}, 'agent', person);
    // The quotes are 11 hours apart: the last is dated 11 hours ago, the one before it 22.
    quote.createdOn = new Date(Date.now() - (PEOPLE.length - index) * 11 * 3600 * 1000);
  });
}
