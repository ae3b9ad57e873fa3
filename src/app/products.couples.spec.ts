import { AdditionMedicalDetail } from './common/common.model';
import { forgetFormer, leadNominees, nomineeScreen } from './common/record/nominees';
import { Product } from './common/record/product';
import { DEVAZU_HEALTH } from './health-insurance/devazu/devazu-questions';
import { newDevazuInsured } from './health-insurance/devazu/devazu.model';
import { derive } from './health-insurance/shared/derive';
import { newMedicalDetails, newProposer } from './health-insurance/shared/health.model';
import { missingScreen } from './health-insurance/shared/missing-screen';
import { DEVAZU } from './products';
import { newTraveller, TravellerDetail } from './travel-insurance/devudud/devudud.model';
import { DEVUDUD } from './travel-insurance/devudud/devudud.product';
import {
  derive as deriveDevudud,
  missingScreen as missingInDevudud,
} from './travel-insurance/devudud/devudud.rules';
import { TravellerDetail as TravoraTraveller } from './travel-insurance/travora/travora.model';
import { TRAVORA } from './travel-insurance/travora/travora.product';
import {
  derive as deriveTravora,
  missingScreen as missingInTravora,
} from './travel-insurance/travora/travora.rules';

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

const TRAVORA_COUPLE = [ARVIND, SUNITA].map((who, at): TravoraTraveller => {
  const nominee = at ? ARVIND : SUNITA;
  return {
    ...{ ...who, gender: (at ? HERS : HIS).gender },
    ...{ relationshipWithProposer: at ? 'Spouse' : 'Self', nomineeRelationship: 'Spouse' },
    ...{ nomineeFirstName: nominee.firstName, nomineeLastName: nominee.lastName },
    nomineeDateOfBirth: nominee.dateOfBirth,
  };
});

const { gender, occupation, mobileNumber, emailId, aadharNumber } = HIS;
const TRAVORA_BUYER = { gender, occupation, mobileNumber, emailId, aadharNumber };

const HIS_TRIP = { gender, occupation, passportNo: 'N2044171' };
const HER_TRIP = { gender: HERS.gender, occupation: HERS.occupation, passportNo: 'N2044172' };
const DEVUDUD_COUPLE = [ARVIND, SUNITA].map((who, at): TravellerDetail => ({
  ...{ ...newTraveller(), ...(at ? HER_TRIP : HIS_TRIP), anyPreExistingDisease: 'Yes' },
  ...{ firstName: who.firstName, lastName: who.lastName, dateofBirth: who.dateOfBirth },
  relationshipWithProposer: at ? 'Spouse' : 'Self',
  nominee: { ...(at ? ARVIND : SUNITA), relationShip: 'Spouse' },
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
    'Travora',
    namedIn({
      product: TRAVORA,
      record: {
        product: { ...TRAVORA.newRecord().product, noofInsureds: 2 },
        TravellerDetails: TRAVORA_COUPLE,
        proposerDetails: { ...ARVIND, ...TRAVORA_BUYER, address1: '14 Lake View Road' },
      },
      type: ({ TravellerDetails: travellers }, ...couple) =>
        travellers.forEach((one, at) => Object.assign(one, couple[at])),
      derive: deriveTravora,
      missingScreen: missingInTravora,
      asks: 'travel-premium-form',
    }),
    TRAVORA_BUYER,
    { gender: HERS.gender },
  ],
  [
    'Devudud',
    namedIn({
      product: DEVUDUD,
      record: {
        product: { ...DEVUDUD.newRecord().product, noOfTraveller: 2 },
        travellerDetails: DEVUDUD_COUPLE,
        proposer: {
          ...{ ...DEVUDUD.newRecord().proposer, ...HIS_TRIP, mobileNumber, email: emailId },
          ...{ firstName: ARVIND.firstName, lastName: ARVIND.lastName },
          ...{ dateofBirth: ARVIND.dateOfBirth, addressLine1: '14 Lake View Road', city: 'Pune' },
        },
      },
      type: ({ travellerDetails: travellers }, ...couple) =>
        travellers.forEach((one, at) => {
          const { dateOfBirth: dateofBirth, ...names } = couple[at];
          Object.assign(one, names, { dateofBirth });
        }),
      derive: deriveDevudud,
      missingScreen: missingInDevudud,
      asks: 'wf-insured-details',
    }),
    { ...HIS_TRIP, mobileNumber, emailId },
    HER_TRIP,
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
