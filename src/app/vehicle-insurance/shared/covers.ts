/*
 * Defines the optional motor covers as objects whose functions read and write fields of a
 * MotorRecord, so a cover keeps no state of its own. Small factories build the common kinds: an
 * add-on flag, a yes/no answer and a chosen sum. The owner's accident cover is written out by
 * hand. Switching the type of cover can leave covers in the record that no longer apply. The lists
 * of chosen covers therefore start from withoutInapplicableCovers, which cleans a copy, and then
 * keep what is still on.
 */
import { COVERS } from '../../../environments/insurer/vehicles';
import { assignKnownFields } from '../../common/assign-to';
import { YesNo } from '../../common/common.model';
import { formatLabelForSentence } from '../../common/fields/control-state';
import { ChoiceListOption } from '../../common/fields/choice-list.component';
import { formatRupees, formatRupeesShort, listAmountsBetween } from '../../common/fields/money';
import { YES_NO } from '../../common/fields/yes-no';
import { Cover, PricedChoice } from '../../common/quote/priced-choice';
import { joinTexts } from '../../common/summary/facts';
import { MotorEdition } from './motor-edition';
import { AddOn, MotorRecord, Vehicle } from './motor.model';
import { hadPreviousPolicy } from './motor.rules';

type CoverName = keyof typeof COVERS;

export interface MotorCover extends Cover<MotorRecord> {
  /** Returns the chosen option or sum insured, for example "Plan B" or "₹35 lakh". */
  choiceText?(record: MotorRecord): string;
  /** Questions that are asked while the cover is on. A question without options is hidden. */
  questions?: readonly (PricedChoice<MotorRecord> & { label: string })[];
  /**
   * Answered with a slider instead of a list. As with the questions, an empty list of options
   * hides it.
   */
  sumChoice?: PricedChoice<MotorRecord, number> & { label: string };
  /** Asks why the cover isn't needed. The question is shown while the cover is off. */
  declineReason?: PricedChoice<MotorRecord, ChoiceListOption> & { label: string };
}

/**
 * Only 'LiabilityOnly' excludes damage and only 'StandAlone' excludes liability, so for any other
 * type both this and coversLiability are true.
 */
export const coversDamage = ({ vehicleDetails }: MotorRecord) =>
  vehicleDetails.typeOfCover !== 'LiabilityOnly';
const coversLiability = ({ vehicleDetails }: MotorRecord) =>
  vehicleDetails.typeOfCover !== 'StandAlone';

/**
 * An owner type that isn't filled in yet counts as a person.
 */
export const isOwnedByPerson = ({ vehicleDetails }: MotorRecord) =>
  vehicleDetails.vehicleRegisteredInTheNameOf !== 'company';

/**
 * The answer isn't stored as a field. It is read from and written to the comma-separated list of
 * add-ons in the previous policy.
 */
function createPreviousAddOnQuestion(addOnName: string) {
  const wasIncluded = (record: MotorRecord) =>
    getPreviousPolicyAddOns(record).some((previousAddOn) => isSameAddOn(previousAddOn, addOnName));
  return {
    label: 'Was it in the previous policy?',
    // Without a previous policy there are no options, which hides the question.
    options: (record: MotorRecord) => (hadPreviousPolicy(record) ? YES_NO : []),
    selection: (record: MotorRecord) => (wasIncluded(record) ? 'Yes' : 'No'),
    choose: (record: MotorRecord, answer: string) =>
      setPreviousPolicyAddOn(record, addOnName, answer === 'Yes'),
  };
}

function getPreviousPolicyAddOns({ vehicleDetails }: MotorRecord): readonly string[] {
  // Splitting an empty string gives one empty name, so filter(Boolean) is needed to get an empty
  // list.
  return vehicleDetails.addOnsOptedInPreviousPolicy.split(',').filter(Boolean);
}

/**
 * Whether both names mean the same add-on. Some quotes have "DepreciationWaiver" instead of "DepreciationWaiverforTW".
 */
function isSameAddOn(listedName: string, addOnName: string): boolean {
  // Only the add-on's own name is shortened, and the listed name may be longer. Thus
  // "DepreciationWaiverforTW" is looked up as "DepreciationWaiver" and matches both spellings.
  return listedName.includes(addOnName.replace(/forTW$/, ''));
}

function setPreviousPolicyAddOn(record: MotorRecord, addOnName: string, isIncluded: boolean): void {
  // Every spelling of the add-on is removed before it is added again, so answering "Yes" twice
  // leaves one entry. A listed "DepreciationWaiver" is replaced by "DepreciationWaiverforTW".
  const otherAddOns = getPreviousPolicyAddOns(record).filter(
    (previousAddOn) => !isSameAddOn(previousAddOn, addOnName),
  );
  record.vehicleDetails.addOnsOptedInPreviousPolicy = [
    ...otherAddOns,
    ...(isIncluded ? [addOnName] : []),
  ].join();
}

/**
 * Builds a damage cover that is stored as a boolean flag. The add-on has one name as a field and
 * another in the list of the previous policy, so both are passed. Its own questions come before
 * the one about the previous policy.
 */
function createAddOnCover(
  addOnField: AddOn,
  previousAddOnName: string,
  coverDetails: Pick<MotorCover, 'choiceText' | 'questions'> & { name: CoverName },
  updateRelatedFields: (vehicle: Vehicle, isOn: boolean) => void = () => {},
): MotorCover {
  return {
    name: coverDetails.name,
    choiceText: coverDetails.choiceText,
    getHint: () => COVERS[coverDetails.name],
    isOffered: coversDamage,
    isOn: ({ vehicleDetails }) => !!vehicleDetails[addOnField],
    setOn: (record, isOn) => {
      record.vehicleDetails[addOnField] = isOn;
      updateRelatedFields(record.vehicleDetails, isOn);
      // Switching in either direction resets the previous-policy answer to "No".
      // withPreviousAddOnsKept undoes this for editions that keep the answer.
      setPreviousPolicyAddOn(record, previousAddOnName, false);
    },
    questions: [...(coverDetails.questions ?? []), createPreviousAddOnQuestion(previousAddOnName)],
  };
}

/**
 * Builds a cover stored as 'Yes' or 'No'. Without isOffered it is available for every type of
 * cover.
 */
function createYesNoCover(
  answerField: 'fibreglass' | 'towingChargesCover' | 'geoExtension' | 'legalliabilityToPaidDriver',
  name: CoverName,
  isOffered?: MotorCover['isOffered'],
): MotorCover {
  return {
    name,
    getHint: () => COVERS[name],
    isOffered,
    isOn: ({ vehicleDetails }) => vehicleDetails[answerField] === 'Yes',
    setOn: ({ vehicleDetails }, isOn) => {
      vehicleDetails[answerField] = isOn ? 'Yes' : 'No';
    },
  };
}

type AccidentCoverField =
  | 'accidentCoverForPaidDriver'
  | 'personalAccidentCoverForUnnamedPassengers'
  | 'enhancedPACoverForCpa'
  | 'enhancedPACoverForPaidDriver'
  | 'enhancedPACoverForUnnamedPassengers';

/** The user can choose a sum insured from `min` to `max`, in steps of `min`. */
function createAccidentCover(
  sumField: AccidentCoverField,
  [min, max]: [number, number],
  name: CoverName,
  isOffered?: MotorCover['isOffered'],
): MotorCover {
  const sums = listAmountsBetween(min, max, min);
  return {
    name,
    getHint: () => COVERS[name],
    isOffered,
    // The sum also serves as the on/off flag, so there is no second field to keep in step.
    isOn: ({ vehicleDetails }) => !!vehicleDetails[sumField],
    setOn: ({ vehicleDetails }, isOn) => {
      // Switching off forgets the chosen sum. With a minimum of 10000, a cover set to 50000 is
      // back at "10000" after being switched off and on.
      vehicleDetails[sumField] = isOn ? String(min) : undefined;
    },
    // Call this only while the cover is on, because the sum is undefined otherwise.
    // formatChosenCovers filters the covers first.
    choiceText: ({ vehicleDetails }) => formatRupeesShort(vehicleDetails[sumField]!),
    sumChoice: {
      label: `${name}: sum insured`,
      options: () => sums,
      selection: ({ vehicleDetails }) => vehicleDetails[sumField] ?? '',
      choose: ({ vehicleDetails }, sum) => {
        vehicleDetails[sumField] = sum;
      },
    },
  };
}

/**
 * These texts are both the labels and the values that are compared, and 'Unknown' is also passed
 * literally when the engine protector is switched on. Change them together.
 */
const PARKING_PLACES = ['In a basement', 'Not in a basement', 'Unknown'];

function getParkingPlace({ vehicleDetails: vehicle }: MotorRecord): string {
  if (vehicle.coveredParkingOrGroundParking === 'Yes') return PARKING_PLACES[0];
  // Unknown is also the result when none of the three parking fields has been filled in.
  return PARKING_PLACES[vehicle.coveredParkingNotBasement === 'Yes' ? 1 : 2];
}

/**
 * Keeps the three parking fields consistent, with exactly one 'Yes'. For 'Not in a basement' they
 * become 'No', 'Yes' and 'No'. Without a place all three are cleared, which happens when the
 * engine protector is switched off.
 */
function setParkingPlace(vehicle: Vehicle, place?: string): void {
  const toAnswer = (option: string): YesNo | undefined =>
    place ? (place === option ? 'Yes' : 'No') : undefined;
  vehicle.coveredParkingOrGroundParking = toAnswer(PARKING_PLACES[0]);
  vehicle.coveredParkingNotBasement = toAnswer(PARKING_PLACES[1]);
  vehicle.unknownParking = toAnswer(PARKING_PLACES[2]);
}

export function hasOwnerAccidentCover({ vehicleDetails }: MotorRecord): boolean {
  return vehicleDetails.cpaCoverisRequired === 'Yes';
}

/**
 * From ₹15 lakh to ₹50 lakh in steps of ₹1 lakh.
 */
const OWNER_COVER_SUMS = listAmountsBetween(1500000, 5000000, 100000);

function getOwnerAccidentCoverSum({ vehicleDetails }: MotorRecord): string {
  // An empty sum is shown as the lowest one, ₹15 lakh, but isn't written to the record here.
  return vehicleDetails.cpaSumInsured || '1500000';
}

const NO_OWNER_COVER_REASONS = [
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

export const OWNER_COVER: MotorCover = {
  name: 'Accident cover for the owner',
  getHint: () => COVERS['Accident cover for the owner'],
  // Companies can't choose this cover. If a company's saved quote has it anyway, it is shown, because the price
  // includes it.
  isOffered: (record) => isOwnedByPerson(record) || hasOwnerAccidentCover(record),
  isOn: hasOwnerAccidentCover,
  setOn: (record, isOn) => {
    // This has to come first. It fills an empty reason with 'drivLicense', so clearing the reason
    // beforehand would have no effect. For a company the filled-in reason stays.
    setOwnerAccidentCover(record, isOn);
    if (!isOn && isOwnedByPerson(record)) record.cpaWaiwerReason = ''; // the seller hasn't given a reason yet
  },
  // The sum can be chosen only for "LiabilityOnly". For other types the text is empty and
  // formatChosenCovers shows just the name.
  choiceText: (record) =>
    coversDamage(record) ? '' : formatRupeesShort(getOwnerAccidentCoverSum(record)),
  sumChoice: {
    label: 'Accident cover for the owner: sum insured',
    options: (record) => (coversDamage(record) ? [] : OWNER_COVER_SUMS),
    selection: getOwnerAccidentCoverSum,
    choose: ({ vehicleDetails }, sum) => {
      vehicleDetails.cpaSumInsured = sum;
    },
  },
  declineReason: {
    label: 'Why is the owner not covered when driving?',
    // Without liability cover no reason is asked for, in line with lacksOwnerAccidentCover.
    options: (record) => (coversLiability(record) ? NO_OWNER_COVER_REASONS : []),
    selection: ({ cpaWaiwerReason }) => cpaWaiwerReason,
    choose: (record, reason) => {
      record.cpaWaiwerReason = reason;
    },
  },
};

/** Always false for "Damage only", because the separate liability policy usually covers the owner. */
function lacksOwnerAccidentCover(record: MotorRecord): boolean {
  return coversLiability(record) && isOwnedByPerson(record) && !hasOwnerAccidentCover(record);
}

/**
 * Returns the label only while the owner really lacks the cover, so a reason left in the record
 * has no effect. An unknown reason gives an empty text.
 */
export function getOwnerCoverDeclineReason(record: MotorRecord): string {
  const reason = NO_OWNER_COVER_REASONS.find(({ value }) => value === record.cpaWaiwerReason);
  return (lacksOwnerAccidentCover(record) && reason?.label) || '';
}

/** The seller has to choose the reason, because a wrong default could cost the customer a claim. */
export function getOwnerCoverErrorText(record: MotorRecord): string {
  return lacksOwnerAccidentCover(record) && !record.cpaWaiwerReason
    ? 'Choose why the owner is not covered'
    : '';
}

/**
 * Switching off keeps a reason that was already given and otherwise falls back to 'drivLicense'.
 * OWNER_COVER.setOn clears it again for persons, so that the seller is asked.
 */
export function setOwnerAccidentCover(record: MotorRecord, isOn: boolean): void {
  const { vehicleDetails: vehicle } = record;
  vehicle.cpaCoverisRequired = isOn ? 'Yes' : 'No';
  vehicle.cpaPolicyTerm = undefined;
  record.cpaWaiwerReason = isOn ? '' : record.cpaWaiwerReason || 'drivLicense';
}

function getFullInvoicePlan({ vehicleDetails }: MotorRecord): string {
  const { fullInvoicePlan1: firstPlanAnswer } = vehicleDetails;
  // 'Yes' means Plan A and 'No' means Plan B. A missing answer gives an empty text, which marks
  // the plan as not chosen yet.
  return firstPlanAnswer ? `Plan ${firstPlanAnswer === 'Yes' ? 'A' : 'B'}` : '';
}

/**
 * The plan matters only while the cover is on and damage is covered, so a leftover flag in a
 * liability-only quote gives no error.
 */
export function getMissingInvoicePlanErrorText(record: MotorRecord): string {
  return coversDamage(record) && record.vehicleDetails.hdnFullInvoice && !getFullInvoicePlan(record)
    ? 'Choose a plan for “Full invoice”'
    : '';
}

/** The sum insured for towing in rupees, which can't be changed. */
export const TOWING_SUM = 100;

const TOWING: MotorCover = {
  ...createYesNoCover('towingChargesCover', 'Towing', coversDamage),
  // Has to stay below the spread, which would otherwise put back the plain hint without the sum.
  getHint: () => joinTexts([COVERS.Towing, `Sum insured: ${formatRupees(TOWING_SUM)}`], '\n'),
  choiceText: () => formatRupees(TOWING_SUM),
};

/**
 * The order is that of the list on the page and of the texts from formatChosenCovers. Each "More"
 * cover follows the one it depends on.
 */
export const MOTOR_COVERS: readonly MotorCover[] = [
  createAddOnCover('hdnDepreciation', 'DepreciationWaiverforTW', {
    name: 'Depreciation waiver',
  }),
  createAddOnCover(
    'hdnEngineProtector',
    'prevEngineProtector',
    {
      name: 'Engine protector',
      choiceText: (record) => `parking: ${formatLabelForSentence(getParkingPlace(record))}`,
      questions: [
        {
          label: 'Where is the vehicle parked?',
          options: () => PARKING_PLACES,
          selection: getParkingPlace,
          choose: ({ vehicleDetails }, place) => setParkingPlace(vehicleDetails, place),
        },
      ],
    },
    (vehicle, isOn) => setParkingPlace(vehicle, isOn ? 'Unknown' : undefined),
  ),
  createAddOnCover(
    'hdnFullInvoice',
    'FullInvoice',
    {
      name: 'Full invoice',
      choiceText: getFullInvoicePlan,
      questions: [
        {
          label: 'Which plan?',
          options: () => ['Plan A', 'Plan B'],
          selection: getFullInvoicePlan,
          choose: ({ vehicleDetails }, plan) => {
            vehicleDetails.fullInvoicePlan1 = plan === 'Plan A' ? 'Yes' : 'No';
          },
        },
      ],
    },
    (vehicle) => {
      // Switching in either direction clears the plan, so it has to be chosen again each time the
      // cover is switched on.
      vehicle.fullInvoicePlan1 = undefined;
    },
  ),
  createAddOnCover('hdnRoadSideAssistance', 'RoadSideAssistance', {
    name: 'Roadside assistance',
  }),
  TOWING,
  createYesNoCover('fibreglass', 'Fibreglass', coversDamage),
  createYesNoCover('geoExtension', 'Other countries'),
  OWNER_COVER,
  createAccidentCover(
    'enhancedPACoverForCpa',
    [100000, 3500000],
    'More accident cover for the owner',
    hasOwnerAccidentCover,
  ),
  createAccidentCover(
    'accidentCoverForPaidDriver',
    [10000, 100000],
    'Accident cover for a paid driver',
  ),
  createAccidentCover(
    'enhancedPACoverForPaidDriver',
    [100000, 4900000],
    'More accident cover for a paid driver',
    ({ vehicleDetails }) => !!vehicleDetails.accidentCoverForPaidDriver,
  ),
  createAccidentCover(
    'personalAccidentCoverForUnnamedPassengers',
    [10000, 100000],
    'Accident cover for passengers',
  ),
  createAccidentCover(
    'enhancedPACoverForUnnamedPassengers',
    [100000, 4900000],
    'More accident cover for passengers',
    ({ vehicleDetails }) => !!vehicleDetails.personalAccidentCoverForUnnamedPassengers,
  ),
  createYesNoCover('legalliabilityToPaidDriver', 'Liability to employees', coversLiability),
];

export function getMotorCovers({ resetsPreviousAddOnAnswer }: MotorEdition): readonly MotorCover[] {
  return resetsPreviousAddOnAnswer ? MOTOR_COVERS : MOTOR_COVERS.map(withPreviousAddOnsKept);
}

/**
 * Wraps setOn so that switching an add-on leaves the previous-policy answer alone. Covers that
 * don't touch that list behave as before.
 */
function withPreviousAddOnsKept(cover: MotorCover): MotorCover {
  return {
    ...cover,
    setOn: (record, isOn) => {
      // Read before setOn, which overwrites the list. Reading it afterwards would restore the
      // reset value.
      const { addOnsOptedInPreviousPolicy } = record.vehicleDetails;
      cover.setOn(record, isOn);
      assignKnownFields(record.vehicleDetails, { addOnsOptedInPreviousPolicy });
    },
  };
}

/**
 * Returns a copy of the record without the covers that the chosen type of cover doesn't allow. The record itself keeps
 * them, in case the user switches back.
 */
export function withoutInapplicableCovers(record: MotorRecord): MotorRecord {
  // setOn changes the record it gets, so a deep copy is needed to leave the caller's record
  // untouched.
  const applicableRecord = structuredClone(record);
  const { vehicleDetails: vehicle } = applicableRecord;
  for (const cover of MOTOR_COVERS) {
    // Only covers that are on are switched off, because setOn has side effects such as resetting
    // the previous-policy answer. Comparing with false spares covers without isOffered, where the
    // result is undefined. For example, "More accident cover for passengers" with a sum of
    // "300000" is removed if the basic passenger cover has no sum.
    if (cover.isOn(applicableRecord) && cover.isOffered?.(applicableRecord) === false)
      cover.setOn(applicableRecord, false);
  }
  if (getMissingInvoicePlanErrorText(applicableRecord)) vehicle.hdnFullInvoice = false; // a discount can be looked up before the plan is chosen
  if (!coversDamage(applicableRecord)) assignKnownFields(vehicle, NO_DAMAGE_COVER);
  if (!coversLiability(applicableRecord)) vehicle.tppdLimit = '';
  return applicableRecord;
}

/**
 * Amounts that belong to the damage part and aren't covers in MOTOR_COVERS, so the loop over the
 * covers doesn't reset them.
 */
const NO_DAMAGE_COVER: Partial<Vehicle> = {
  idv: undefined,
  modifiedIdv: undefined,
  loading: undefined,
  addlDiscount: undefined,
  voluntaryDeductible: 0,
  electricalAccessories: undefined,
  nonElectricalAccesories: undefined,
};

/**
 * Works on the cleaned copy, so a cover that is still on in the record but no longer offered isn't
 * named.
 */
export function getChosenCoverNames(record: MotorRecord): readonly string[] {
  return getChosenCovers(withoutInapplicableCovers(record)).map(({ name }) => name);
}

/** Returns for example "Full invoice (Plan B), Accident cover for passengers (₹20,000)". */
export function formatChosenCovers(record: MotorRecord): string {
  const applicableRecord = withoutInapplicableCovers(record);
  const texts = getChosenCovers(applicableRecord).map(({ choiceText, name }) => {
    const choice = choiceText?.(applicableRecord);
    return choice ? `${name} (${choice})` : name;
  });
  return texts.join(', ');
}

/**
 * Expects a record from withoutInapplicableCovers, because it checks only whether a cover is on
 * and not whether it is offered.
 */
function getChosenCovers(applicableRecord: MotorRecord): readonly MotorCover[] {
  return MOTOR_COVERS.filter((motorCover) => motorCover.isOn(applicableRecord));
}
