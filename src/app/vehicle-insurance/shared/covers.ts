import { COVERS } from '../../../environments/insurer/vehicles';
import { assignTo } from '../../common/assign-to';
import { YesNo } from '../../common/common.model';
import { withinSentence } from '../../common/fields/control-state';
import { PickOption } from '../../common/fields/pick.component';
import { rupees, rupeesInWords, sumsBetween } from '../../common/fields/money';
import { YES_NO } from '../../common/fields/yes-no';
import { Cover, PricedChoice } from '../../common/quote/priced-choice';
import { joined } from '../../common/summary/facts';
import { MotorEdition } from './motor-edition';
import { AddOn, MotorRecord, Vehicle } from './motor.model';
import { hadPolicy } from './motor.rules';

type CoverName = keyof typeof COVERS;

export interface MotorCover extends Cover<MotorRecord> {
  /** What was chosen of it: "Plan B", "₹35 lakh" */
  chosen?(record: MotorRecord): string;
  /** What is asked once it is on. A question without answers is left out. */
  asks?: readonly (PricedChoice<MotorRecord> & { label: string })[];
  /** How much of it */
  sum?: PricedChoice<MotorRecord, number> & { label: string };
  /** Asked while it is off. */
  whyNot?: PricedChoice<MotorRecord, PickOption> & { label: string };
}

export const coversDamage = ({ vehicleDetails }: MotorRecord) =>
  vehicleDetails.typeOfCover !== 'LiabilityOnly';
const coversLiability = ({ vehicleDetails }: MotorRecord) =>
  vehicleDetails.typeOfCover !== 'StandAlone';

/** A company neither drives nor dies. */
export const ownedByPerson = ({ vehicleDetails }: MotorRecord) =>
  vehicleDetails.vehicleRegisteredInTheNameOf !== 'company';

/** Whether the last policy had an add-on too. */
function heldBefore(name: string) {
  const isHeld = (record: MotorRecord) => heldIn(record).some((one) => isNamed(one, name));
  return {
    label: 'Was it in the previous policy?',
    options: (record: MotorRecord) => (hadPolicy(record) ? YES_NO : []),
    of: (record: MotorRecord) => (isHeld(record) ? 'Yes' : 'No'),
    choose: (record: MotorRecord, answer: string) => hold(record, name, answer === 'Yes'),
  };
}

function heldIn({ vehicleDetails }: MotorRecord): readonly string[] {
  return vehicleDetails.addOnsOptedInPreviousPolicy.split(',').filter(Boolean);
}

/** Some quotes tell "DepreciationWaiver" for "DepreciationWaiverforTW". */
function isNamed(told: string, name: string): boolean {
  return told.includes(name.replace(/forTW$/, ''));
}

function hold(record: MotorRecord, name: string, isHeld: boolean): void {
  const others = heldIn(record).filter((one) => !isNamed(one, name));
  record.vehicleDetails.addOnsOptedInPreviousPolicy = [...others, ...(isHeld ? [name] : [])].join();
}

function addOn(
  field: AddOn,
  nameBefore: string,
  own: Pick<MotorCover, 'chosen' | 'asks'> & { name: CoverName },
  start: (vehicle: Vehicle, on: boolean) => void = () => {},
): MotorCover {
  return {
    name: own.name,
    chosen: own.chosen,
    note: () => COVERS[own.name],
    isOffered: coversDamage,
    isOn: ({ vehicleDetails }) => !!vehicleDetails[field],
    turn: (record, on) => {
      record.vehicleDetails[field] = on;
      start(record.vehicleDetails, on);
      hold(record, nameBefore, false);
    },
    asks: [...(own.asks ?? []), heldBefore(nameBefore)],
  };
}

/** A cover that is only on or off */
function simple(
  field: 'fibreglass' | 'towingChargesCover' | 'geoExtension' | 'legalliabilityToPaidDriver',
  name: CoverName,
  isOffered?: MotorCover['isOffered'],
): MotorCover {
  return {
    name,
    note: () => COVERS[name],
    isOffered,
    isOn: ({ vehicleDetails }) => vehicleDetails[field] === 'Yes',
    turn: ({ vehicleDetails }, on) => {
      vehicleDetails[field] = on ? 'Yes' : 'No';
    },
  };
}

type Accident =
  | 'accidentCoverForPaidDriver'
  | 'personalAccidentCoverForUnnamedPassengers'
  | 'enhancedPACoverForCpa'
  | 'enhancedPACoverForPaidDriver'
  | 'enhancedPACoverForUnnamedPassengers';

/** Pays a sum after an accident, whatever else is insured. `least` is also the step from one sum to the next. */
function accident(
  field: Accident,
  [least, most]: [number, number],
  name: CoverName,
  isOffered?: MotorCover['isOffered'],
): MotorCover {
  const sums = sumsBetween(least, most, least);
  return {
    name,
    note: () => COVERS[name],
    isOffered,
    isOn: ({ vehicleDetails }) => !!vehicleDetails[field],
    turn: ({ vehicleDetails }, on) => {
      vehicleDetails[field] = on ? String(least) : undefined;
    },
    chosen: ({ vehicleDetails }) => rupeesInWords(vehicleDetails[field]!),
    sum: {
      label: `${name}: sum insured`,
      options: () => sums,
      of: ({ vehicleDetails }) => vehicleDetails[field] ?? '',
      choose: ({ vehicleDetails }, sum) => {
        vehicleDetails[field] = sum;
      },
    },
  };
}

const PARKING = ['In a basement', 'Not in a basement', 'Unknown'];

function parkingOf({ vehicleDetails: vehicle }: MotorRecord): string {
  if (vehicle.coveredParkingOrGroundParking === 'Yes') return PARKING[0];
  return PARKING[vehicle.coveredParkingNotBasement === 'Yes' ? 1 : 2];
}

function park(vehicle: Vehicle, place?: string): void {
  const answer = (option: string): YesNo | undefined =>
    place ? (place === option ? 'Yes' : 'No') : undefined;
  vehicle.coveredParkingOrGroundParking = answer(PARKING[0]);
  vehicle.coveredParkingNotBasement = answer(PARKING[1]);
  vehicle.unknownParking = answer(PARKING[2]);
}

export function hasOwnerCover({ vehicleDetails }: MotorRecord): boolean {
  return vehicleDetails.cpaCoverisRequired === 'Yes';
}

const OWNER_SUMS = sumsBetween(1500000, 5000000, 100000);

function ownerSum({ vehicleDetails }: MotorRecord): string {
  return vehicleDetails.cpaSumInsured || '1500000';
}

/** Why there can be no cover for the owner. */
const NO_OWNER_COVER = [
  {
    value: 'drivLicense',
    label: 'No driving licence',
    note: 'The registered owner-driver does not have a valid driving licence or learner’s licence',
  },
  {
    value: 'otherPolicy',
    label: 'Covered by another policy',
    note: 'The registered owner-driver has another vehicle policy with CPA cover',
  },
  {
    value: 'standPAPolicy',
    label: 'Covered by an accident policy',
    note: 'The registered owner-driver has a standalone PA policy',
  },
];

export const OWNER_DRIVER: MotorCover = {
  name: 'Accident cover for the owner',
  note: () => COVERS['Accident cover for the owner'],
  // A company that has it keeps it until somebody changes the quote: it is part of the price.
  isOffered: (record) => ownedByPerson(record) || hasOwnerCover(record),
  isOn: hasOwnerCover,
  turn: (record, on) => {
    coverOwner(record, on);
    if (!on && ownedByPerson(record)) record.cpaWaiwerReason = ''; // nobody has said why yet
  },
  chosen: (record) => (coversDamage(record) ? '' : rupeesInWords(ownerSum(record))),
  sum: {
    label: 'Accident cover for the owner: sum insured',
    options: (record) => (coversDamage(record) ? [] : OWNER_SUMS),
    of: ownerSum,
    choose: ({ vehicleDetails }, sum) => {
      vehicleDetails.cpaSumInsured = sum;
    },
  },
  whyNot: {
    label: 'Why is the owner not covered when driving?',
    options: (record) => (coversLiability(record) ? NO_OWNER_COVER : []),
    of: ({ cpaWaiwerReason }) => cpaWaiwerReason,
    choose: (record, reason) => {
      record.cpaWaiwerReason = reason;
    },
  },
};

/** Where liability is insured elsewhere, that cover mostly is, too. */
function lacksOwnerCover(record: MotorRecord): boolean {
  return coversLiability(record) && ownedByPerson(record) && !hasOwnerCover(record);
}

export function whyNoOwnerCover(record: MotorRecord): string {
  const reason = NO_OWNER_COVER.find(({ value }) => value === record.cpaWaiwerReason);
  return (lacksOwnerCover(record) && reason?.label) || '';
}

/** The insurer hears the reason, and a wrong one could cost a claim. So none is taken for granted. */
export function ownerProblem(record: MotorRecord): string {
  return lacksOwnerCover(record) && !record.cpaWaiwerReason
    ? 'Choose why the owner is not covered'
    : '';
}

export function coverOwner(record: MotorRecord, on: boolean): void {
  const { vehicleDetails: vehicle } = record;
  vehicle.cpaCoverisRequired = on ? 'Yes' : 'No';
  vehicle.cpaPolicyTerm = undefined;
  record.cpaWaiwerReason = on ? '' : record.cpaWaiwerReason || 'drivLicense';
}

/** '' until somebody has chosen one. */
function planOf({ vehicleDetails }: MotorRecord): string {
  const { fullInvoicePlan1: isFirst } = vehicleDetails;
  return isFirst ? `Plan ${isFirst === 'Yes' ? 'A' : 'B'}` : '';
}

export function planProblem(record: MotorRecord): string {
  return coversDamage(record) && record.vehicleDetails.hdnFullInvoice && !planOf(record)
    ? 'Choose a plan for “Full invoice”'
    : '';
}

/** In rupees. There is no other to choose. */
export const TOWING_SUM = 100;

const TOWING: MotorCover = {
  ...simple('towingChargesCover', 'Towing', coversDamage),
  note: () => joined([COVERS.Towing, `Sum insured: ${rupees(TOWING_SUM)}`], '\n'),
  chosen: () => rupees(TOWING_SUM),
};

export const MOTOR_COVERS: readonly MotorCover[] = [
  addOn('hdnDepreciation', 'DepreciationWaiverforTW', {
    name: 'Depreciation waiver',
  }),
  addOn(
    'hdnEngineProtector',
    'prevEngineProtector',
    {
      name: 'Engine protector',
      chosen: (record) => `parking: ${withinSentence(parkingOf(record))}`,
      asks: [
        {
          label: 'Where is the vehicle parked?',
          options: () => PARKING,
          of: parkingOf,
          choose: ({ vehicleDetails }, place) => park(vehicleDetails, place),
        },
      ],
    },
    (vehicle, on) => park(vehicle, on ? 'Unknown' : undefined),
  ),
  addOn(
    'hdnFullInvoice',
    'FullInvoice',
    {
      name: 'Full invoice',
      chosen: planOf,
      asks: [
        {
          label: 'Which plan?',
          options: () => ['Plan A', 'Plan B'],
          of: planOf,
          choose: ({ vehicleDetails }, plan) => {
            vehicleDetails.fullInvoicePlan1 = plan === 'Plan A' ? 'Yes' : 'No';
          },
        },
      ],
    },
    (vehicle) => {
      vehicle.fullInvoicePlan1 = undefined;
    },
  ),
  addOn('hdnRoadSideAssistance', 'RoadSideAssistance', {
    name: 'Roadside assistance',
  }),
  TOWING,
  simple('fibreglass', 'Fibreglass', coversDamage),
  simple('geoExtension', 'Other countries'),
  OWNER_DRIVER,
  accident(
    'enhancedPACoverForCpa',
    [100000, 3500000],
    'More accident cover for the owner',
    hasOwnerCover,
  ),
  accident('accidentCoverForPaidDriver', [10000, 100000], 'Accident cover for a paid driver'),
  accident(
    'enhancedPACoverForPaidDriver',
    [100000, 4900000],
    'More accident cover for a paid driver',
    ({ vehicleDetails }) => !!vehicleDetails.accidentCoverForPaidDriver,
  ),
  accident(
    'personalAccidentCoverForUnnamedPassengers',
    [10000, 100000],
    'Accident cover for passengers',
  ),
  accident(
    'enhancedPACoverForUnnamedPassengers',
    [100000, 4900000],
    'More accident cover for passengers',
    ({ vehicleDetails }) => !!vehicleDetails.personalAccidentCoverForUnnamedPassengers,
  ),
  simple('legalliabilityToPaidDriver', 'Liability to employees', coversLiability),
];

/** The two-wheelers' insurer has the last policy asked about anew after each change of an add-on. */
export function coversOf({ asksAnew }: MotorEdition): readonly MotorCover[] {
  return asksAnew ? MOTOR_COVERS : MOTOR_COVERS.map(keepingLastPolicy);
}

function keepingLastPolicy(cover: MotorCover): MotorCover {
  return {
    ...cover,
    turn: (record, on) => {
      const { addOnsOptedInPreviousPolicy } = record.vehicleDetails;
      cover.turn(record, on);
      assignTo(record.vehicleDetails, { addOnsOptedInPreviousPolicy });
    },
  };
}

/**
 * What was chosen for another kind of cover waits in the record, in case somebody only looks at this one. Here
 * it is left out.
 */
export function asInsured(record: MotorRecord): MotorRecord {
  const insured = structuredClone(record);
  const { vehicleDetails: vehicle } = insured;
  for (const cover of MOTOR_COVERS) {
    if (cover.isOn(insured) && cover.isOffered?.(insured) === false) cover.turn(insured, false);
  }
  if (planProblem(insured)) vehicle.hdnFullInvoice = false; // a discount may be looked up meanwhile
  if (!coversDamage(insured)) assignTo(vehicle, NO_DAMAGE);
  if (!coversLiability(insured)) vehicle.tppdLimit = '';
  return insured;
}

const NO_DAMAGE: Partial<Vehicle> = {
  idv: undefined,
  modifiedIdv: undefined,
  loading: undefined,
  addlDiscount: undefined,
  voluntaryDeductible: 0,
  electricalAccessories: undefined,
  nonElectricalAccesories: undefined,
};

/** By name, what is covered besides. */
export function coversOn(record: MotorRecord): readonly string[] {
  return coversIn(asInsured(record)).map(({ name }) => name);
}

/** The same with what was chosen of each: "Full invoice (Plan B), Accident cover for passengers (₹20,000)" */
export function coversInFull(record: MotorRecord): string {
  const insured = asInsured(record);
  const texts = coversIn(insured).map(({ chosen, name }) => {
    const choice = chosen?.(insured);
    return choice ? `${name} (${choice})` : name;
  });
  return texts.join(', ');
}

function coversIn(insured: MotorRecord): readonly MotorCover[] {
  return MOTOR_COVERS.filter((one) => one.isOn(insured));
}
