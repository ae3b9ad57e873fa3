import { without } from './common/backend/request-body';
import { AdditionMedicalDetail } from './common/common.model';
import { forgetFormer, leadNominees, nomineeScreen } from './common/record/nominees';
import { Product } from './common/record/product';
import { DEVAZU_HEALTH } from './health-insurance/devazu/devazu-questions';
import { newDevazuInsured } from './health-insurance/devazu/devazu.model';
import { newKinfoldInsured } from './health-insurance/kinfold/kinfold.model';
import {
  derive as deriveKinfold,
  enterFamily,
  familyEntries,
  missingScreen as missingKinfoldScreen,
} from './health-insurance/kinfold/kinfold.rules';
import { wellnessOf } from './health-insurance/kinfold/people';
import { newNirvasaInsured } from './health-insurance/nirvasa/nirvasa.model';
import { derive as deriveNirvasa } from './health-insurance/nirvasa/nirvasa.rules';
import { missingScreen as missingNirvasaScreen } from './health-insurance/nirvasa/questions';
import { derive } from './health-insurance/shared/derive';
import { newMedicalDetails, newProposer } from './health-insurance/shared/health.model';
import { missingScreen } from './health-insurance/shared/missing-screen';
import { DEVAZU, KINFOLD, NIRVASA } from './products';

/** In no record twice, so that each can be looked for. */
interface Named {
  firstName: string;
  lastName: string;
  dateOfBirth: string;
}
const ARVIND = { firstName: 'Arvind', lastName: 'Mehta', dateOfBirth: '14/03/1978' };
const SUNITA = { firstName: 'Sunita', lastName: 'Rao', dateOfBirth: '02/11/1981' };
const RAJU = { firstName: 'Raju', lastName: 'Das', dateOfBirth: '01/01/1980' };
const MINI = { firstName: 'Mini', lastName: 'Sen', dateOfBirth: '05/05/1983' };

/** What nobody else could tell of Arvind. */
const HIS = {
  ...{ gender: 'Male', occupation: 'Pilot', illness: 'Asthma', weight: 93 },
  ...{ mobileNumber: '9812044321', emailId: 'his@example.com', panNumber: 'ABCPM4321K' },
  ...{ aadharNumber: 'XXXXXXXX1111', cKYCNumber: '50010001' },
};
const HERS = { gender: 'Female', occupation: 'Teacher', illness: 'Gout', weight: 67 };

interface Sale<R> {
  product: Product<R>;
  /** A complete proposal: Arvind buys for himself and Sunita, who is his nominee, if the product has all of that. */
  record: Partial<R>;
  /** What the form enters that names both. */
  type(record: R, ...couple: Named[]): void;
  derive(record: R, before: R): void;
  missingScreen(record: R): string;
  /** Where he is asked for what belongs to him. */
  asks: string;
}

const namedIn =
  <R extends object>({ asks, derive, missingScreen, product, record, type }: Sale<R>) =>
  () => {
    const before: R = { ...product.newRecord(), ...structuredClone(record) };
    const screenOf = (one: R) => missingScreen(one) || nomineeScreen(product, one);
    const typed = (...couple: Named[]) => {
      const now = structuredClone(before);
      type(now, ...couple);
      derive(now, before);
      leadNominees(product, now, before);
      return now;
    };
    return {
      asks,
      complete: screenOf(before),
      before: JSON.stringify(before),
      corrected: (...couple: Named[]) => JSON.stringify(typed(...couple)),
      ofOthers: (...couple: Named[]) => {
        const now = typed(...couple);
        const entered = structuredClone(now);
        forgetFormer(product, now, before);
        derive(now, entered);
        // Back ends leave out what is empty.
        const drop = (_: string, one: unknown) => (one === '' ? undefined : one);
        const saved = JSON.parse(JSON.stringify(now, drop)) as R;
        return { text: JSON.stringify(now), asks: screenOf(now), asksLater: screenOf(saved) };
      },
    };
  };

/** With the places of a couple's names and birth dates in their stead. */
function nameless(text: string, couple: readonly Named[]): string {
  const names = couple.flatMap((one) => Object.values(one) as string[]);
  return names.reduce((all, name, at) => all.replaceAll(name, `#${at}`), text);
}

const told = (own: Partial<typeof HIS>, text: string) =>
  Object.values(own).filter((one) => text.includes(JSON.stringify(one)));

const HEALTH_COUPLE = [ARVIND, SUNITA].map((who, at) => {
  const { illness, ...own } = at ? HERS : HIS;
  return {
    ...newDevazuInsured(at ? 'Spouse' : 'Self'),
    ...{ ...who, gender: own.gender, occupation: own.occupation, weight: own.weight },
    ...{ heightInFeet: 5, heightInInch: 5, height: 165 },
    medicalDetails: { ...newMedicalDetails(), medicalQuestionOne: 'Yes' },
    additionMedicalDetails: [{ nameOfIllness: illness }] as AdditionMedicalDetail[],
  };
});

const HEALTH_PROPOSER = {
  ...{ ...newProposer(), ...ARVIND, gender: HIS.gender, occupation: HIS.occupation },
  ...{ mobileNumber: HIS.mobileNumber, emailId: HIS.emailId, panNumber: HIS.panNumber },
  ...{ proposerAadharNumber: HIS.aadharNumber, validatePan: 'Yes' as const },
  ...{ address1: '14 Lake View Road', pinCode: '411038' },
  ...{ nomineeFirstName: SUNITA.firstName, nomineeLastName: SUNITA.lastName },
  ...{ nomineeDateOfBirth: SUNITA.dateOfBirth, nomineeRelationship: 'Wife' },
};

const KINFOLD_COUPLE = [ARVIND, SUNITA].map((who, at) => {
  const { gender, illness, occupation, weight: weightInKgs } = at ? HERS : HIS;
  const { insuredInformation: none } = newKinfoldInsured(at ? 'Spouse' : 'Self');
  return {
    insuredInformation: {
      ...{ ...none, ...who, gender, occupation, weightInKgs },
      ...{ heightInFeet: 5, heightInInch: 5, height: 165 },
      ...wellnessOf(who.dateOfBirth, true),
    },
    medicalQuestions: { ...newMedicalDetails(), medicalQuestionOne: 'Yes' },
    additionalMedicalQuestions: [{ nameOfIllness: illness }] as AdditionMedicalDetail[],
  };
});

/** Nobody is weighed there. */
const HIS_IN_NIRVASA = without<typeof HIS>('weight')(HIS);
const NIRVASA_COUPLE = [ARVIND, SUNITA].map((who, at) => ({
  ...{ ...newNirvasaInsured(at ? 'Spouse' : 'Self'), ...who, gender: at ? 'Female' : 'Male' },
  ...{ heightInFeet: 5, heightInInch: 5, height: 165 },
  medicalDetailsData: { medicalQuestionOne: 'Yes' },
  additionMedicalDetails: {
    additionMedicalQuestionInfo: [
      { nameOfIllness: (at ? HERS : HIS).illness },
    ] as AdditionMedicalDetail[],
  },
}));

it.each([
  [
    'Devazu',
    namedIn({
      product: DEVAZU,
      record: {
        insuredDetailsData: HEALTH_COUPLE,
        cKYCNumber: HIS.cKYCNumber,
        proposerDetailsData: HEALTH_PROPOSER,
      },
      type: ({ insuredDetailsData: members }, ...couple) =>
        members.forEach((one, at) => Object.assign(one, couple[at])),
      derive,
      missingScreen: (record) => missingScreen(record, 'insurer-details', DEVAZU_HEALTH),
      asks: 'insurer-details',
    }),
    HIS,
    HERS,
  ],
  [
    'Kinfold',
    namedIn({
      product: KINFOLD,
      record: {
        insuredDetails: KINFOLD_COUPLE,
        cKYCNumber: HIS.cKYCNumber,
        proposer: { mobile: HIS.mobileNumber, email: HIS.emailId },
        proposerInfo: {
          ...{ ...KINFOLD.newRecord().proposerInfo, ...ARVIND, gender: HIS.gender },
          ...{ occupation: HIS.occupation, aadharNumber: HIS.aadharNumber },
          ...{ panNumber: HIS.panNumber, validatePan: 'Yes' },
        },
        contactDetails: {
          ...{ addressOne: '14 Lake View Road', pincode: '411038', city: '', state: '' },
          ...{ mobileNumber: HIS.mobileNumber, emailId: HIS.emailId },
        },
        generalDetails: {
          ...{ nomineeFirstname: SUNITA.firstName, nomineeLastname: SUNITA.lastName },
          ...{ nomineeDob: SUNITA.dateOfBirth, nomineeRelationship: 'SPOUSE' },
        },
      },
      type: (record, ...couple) => {
        const entries = familyEntries(record);
        const members = entries.members.map((one, at) => ({ ...one, ...couple[at] }));
        enterFamily(record, { ...entries, members }, record.insuredDetails);
      },
      derive: deriveKinfold,
      missingScreen: missingKinfoldScreen,
      asks: 'kinfold-premium-form',
    }),
    HIS,
    HERS,
  ],
  [
    'Nirvasa',
    namedIn({
      product: NIRVASA,
      record: {
        insuredDetails: NIRVASA_COUPLE,
        cKYCNumber: HIS.cKYCNumber,
        proposerDetails: HEALTH_PROPOSER,
      },
      type: ({ insuredDetails: members }, ...couple) =>
        members.forEach((one, at) => Object.assign(one, couple[at])),
      derive: deriveNirvasa,
      missingScreen: (record) => missingNirvasaScreen(record, true),
      asks: 'getquote',
    }),
    HIS_IN_NIRVASA,
    { illness: HERS.illness },
  ],
])('%s: whoever has another name keeps all, unless that is somebody else', (_, sale, his, hers) => {
  const { asks, before, complete, corrected, ofOthers } = sale();
  expect(complete).toBe('');
  expect([told(his, before), told(hers, before)]).toEqual([his, hers].map(Object.values));

  for (const couple of [
    [RAJU, MINI],
    [SUNITA, ARVIND],
  ]) {
    expect(nameless(corrected(...couple), couple)).toBe(nameless(before, [ARVIND, SUNITA]));
  }

  const renewed = ofOthers(RAJU, SUNITA);
  expect(told(his, renewed.text)).toEqual([]);
  expect(told(hers, renewed.text)).toEqual(Object.values(hers));
  expect([renewed.asks, renewed.asksLater]).toEqual([asks, asks]);

  const swapped = ofOthers(SUNITA, ARVIND);
  expect(told({ ...his, ...hers }, swapped.text)).toEqual([]);
});
