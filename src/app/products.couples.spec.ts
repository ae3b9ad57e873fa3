import { AdditionMedicalDetail } from './common/common.model';
import { HealthPart } from './common/medical/medical.rules';
import { forgetFormer, leadNominees, nomineeScreen } from './common/record/nominees';
import { Product } from './common/record/product';
import { DEVAZU_HEALTH } from './health-insurance/devazu/devazu-questions';
import { newDevazuInsured } from './health-insurance/devazu/devazu.model';
import { derive } from './health-insurance/shared/derive';
import {
  HealthPolicyRecord,
  newMedicalDetails,
  newProposer,
} from './health-insurance/shared/health.model';
import { missingScreen } from './health-insurance/shared/missing-screen';
import { TESSEL_HEALTH } from './health-insurance/thp/questions';
import { newTesselInsured } from './health-insurance/thp/thp.model';
import { TOP_UP_HEALTH } from './health-insurance/varel-topup/questions';
import { newTopUpInsured } from './health-insurance/varel-topup/varel-topup.model';
import { HealthPolicyModel, newBankInsured, newBankPolicy } from './health/health.model';
import { BANK_HEALTH } from './health/questions';
import { DEVAZU, HEALTH, THP, VAREL_TOPUP } from './products';
import { enterInsured, stampEmployee } from './tamrin-topup/insured-details/insured.rules';
import { TAMRIN_TOPUP } from './tamrin-topup/tamrin-topup.product';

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

const healthCouple = <M>(newMember: (relation: string) => M) =>
  [ARVIND, SUNITA].map((who, at) => {
    const { illness, ...own } = at ? HERS : HIS;
    const told = { nameOfIllness: illness, yearOfDiagnosis: '2020' };
    return {
      ...newMember(at ? 'Spouse' : 'Self'),
      ...{ ...who, gender: own.gender, occupation: own.occupation, weight: own.weight },
      ...{ heightInFeet: 5, heightInInch: 5, height: 165 },
      medicalDetails: { ...newMedicalDetails(), medicalQuestionOne: 'Yes' },
      additionMedicalDetails: [told] as AdditionMedicalDetail[],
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

const healthSale = <R extends HealthPolicyRecord>(
  product: Product<R>,
  couple: R['insuredDetailsData'],
  health: HealthPart<R>,
) => ({
  product,
  record: {
    insuredDetailsData: couple,
    cKYCNumber: HIS.cKYCNumber,
    proposerDetailsData: HEALTH_PROPOSER,
  } as Partial<R>,
  type: ({ insuredDetailsData: members }: R, ...names: Named[]) =>
    members.forEach((one, at) => Object.assign(one, names[at])),
  derive,
  missingScreen: (record: R) => missingScreen(record, 'insurer-details', health),
  asks: 'insurer-details',
});

/** On one page with the names, employees of Tamrin also tell how they are. */
function enterEmployee(record: HealthPolicyModel, ...names: Named[]): void {
  const people = names.map(({ lastName, ...name }, at) => {
    const { gender, occupation, weight } = at ? HERS : HIS;
    const body = { weight: String(weight), heightInFeet: '5', heightInInch: '5' };
    const relationshipWithProposer = at ? 'Spouse' : 'Self';
    return { relationshipWithProposer, ...name, lastName, gender, occupation, ...body };
  });
  const ill = { answer: 'Yes' as const, who: ['Self', 'Spouse'], amounts: {} };
  enterInsured(record, {
    family: ['Self', 'Spouse'],
    people: { Self: people[0], Spouse: people[1] },
    answers: { medicalQuestionOne: ill },
    place: { city: 'Pune', state: 'Maharashtra' },
    panNumber: HIS.panNumber,
  });
}

function employeesRecord(): HealthPolicyModel {
  const record = newBankPolicy();
  stampEmployee(record);
  record.calculatePremiumData.city = 'Pune';
  record.cKYCNumber = HIS.cKYCNumber;
  record.proposerDetailsData = { ...HEALTH_PROPOSER };
  record.insuredDetailsData = healthCouple(newBankInsured);
  enterEmployee(record, ARVIND, SUNITA);
  return record;
}

it.each([
  ['Devazu', namedIn(healthSale(DEVAZU, healthCouple(newDevazuInsured), DEVAZU_HEALTH)), HIS, HERS],
  [
    'VarelTopUp',
    namedIn(healthSale(VAREL_TOPUP, healthCouple(newTopUpInsured), TOP_UP_HEALTH)),
    HIS,
    HERS,
  ],
  [
    'VarelTopUp of banks',
    namedIn(healthSale(HEALTH, healthCouple(newBankInsured), BANK_HEALTH)),
    HIS,
    HERS,
  ],
  [
    'VarelTopUp of Tamrin',
    namedIn({
      ...healthSale(TAMRIN_TOPUP, [], BANK_HEALTH),
      record: employeesRecord(),
      type: enterEmployee,
    }),
    HIS,
    HERS,
  ],
  ['Tessel', namedIn(healthSale(THP, healthCouple(newTesselInsured), TESSEL_HEALTH)), HIS, HERS],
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
