import { AdditionMedicalDetail } from './common/common.model';
import { forgetFormer, leadNominees, nomineeScreen } from './common/record/nominees';
import { Product } from './common/record/product';
import { DEVAZU_HEALTH } from './health-insurance/devazu/devazu-questions';
import { newDevazuInsured } from './health-insurance/devazu/devazu.model';
import { derive } from './health-insurance/shared/derive';
import { newMedicalDetails, newProposer } from './health-insurance/shared/health.model';
import { missingScreen } from './health-insurance/shared/missing-screen';
import {
  enterStudent,
  missingScreen as missingOfStudent,
  studentEntries,
} from './olvane/olvane.rules';
import { BREVOLA, DEVAZU, OLVANE } from './products';
import { insuredIn, newBrevolaInsured } from './sarvik/brevola.model';
import {
  derive as deriveBrevola,
  enterInsured,
  missingScreen as missingInBrevola,
} from './sarvik/brevola.rules';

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

/** Of her, nobody has told what isn't listed. The body isn't asked for there. */
const CASH_COUPLE = [
  {
    ...{ ...newBrevolaInsured('Self'), ...ARVIND, gender: HIS.gender, planType: 'Gold' as const },
    ...{ occupation: 'Other', otherDescP: HIS.occupation },
  },
  {
    ...{ ...newBrevolaInsured('Spouse'), ...SUNITA, gender: HERS.gender },
    ...{ occupation: HERS.occupation, otherDescP: '' },
  },
];
const { emailId, nomineeDateOfBirth, proposerAadharNumber, ...OF_BUYER } = HEALTH_PROPOSER;
const CASH_PROPOSER = {
  ...{ ...OF_BUYER, occupation: 'Other', otherDescP: HIS.occupation },
  ...{ email: emailId, nomineeDob: nomineeDateOfBirth, aadharNumber: proposerAadharNumber },
};

/** With a college, a number and a paper in place of what others have. */
const STUDENT = {
  ...{ strFirstName: ARVIND.firstName, strLastName: ARVIND.lastName },
  ...{ dateOfBirth: ARVIND.dateOfBirth, adult_1Gender: HIS.gender, suminsured: '300000' },
  ...{ strMobileNo: HIS.mobileNumber, strEmail: HIS.emailId },
  ...({ undergoneInvestigation1: 'No', isOMTreatment1: 'No', consultedDoctor1: 'No' } as const),
  ...{ contactAddress1: '14 Lake View Road', contactPincode: '411038', contactCity: 'Pune' },
  ...{ adult_1College_Name: HIS.occupation, olvaneReferenceNumber: HIS.cKYCNumber },
  ...{ fileName: HIS.illness, uploadForm: HIS.aadharNumber },
  ...{ nomineeFirstName: 'Leela', nomineeDob: '01/02/1955', nomineeRelationship: 'MOTHER' },
};

const but = (own: Partial<typeof HIS>, ...names: string[]) =>
  Object.fromEntries(Object.entries(own).filter(([name]) => !names.includes(name)));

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
    'Brevola',
    namedIn({
      product: BREVOLA,
      record: {
        insuredDetails: CASH_COUPLE,
        cKYCNumber: HIS.cKYCNumber,
        proposerDetails: CASH_PROPOSER,
      },
      type: (record, ...couple) =>
        enterInsured(
          record,
          insuredIn(record).map((one, at) => ({ ...one, ...couple[at] })),
        ),
      derive: deriveBrevola,
      missingScreen: missingInBrevola,
      asks: 'insureddetails',
    }),
    but(HIS, 'illness', 'weight'),
    but(HERS, 'illness', 'weight'),
  ],
  [
    'Olvane',
    namedIn({
      product: OLVANE,
      record: STUDENT,
      type: (record, student) => {
        const known = studentEntries(record);
        enterStudent(record, { ...known, student: { ...known.student, ...student } });
      },
      derive: () => undefined,
      missingScreen: missingOfStudent,
      asks: 'get-quote',
    }),
    but(HIS, 'panNumber', 'weight'),
    {},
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
