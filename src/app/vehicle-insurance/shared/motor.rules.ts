import { addDays, addYears, differenceInCalendarDays, format, subDays } from 'date-fns';
import { formatDate, isDate, toDate } from '../../common/fields/dates';
import { isEntryMissing } from '../../common/saved-quote/missing-entries';
import { hasValidInspection } from './inspection.rules';
import { Accessory, MotorPrice, MotorRecord, Vehicle } from './motor.model';

/** The day of a date that may have a time. */
export function withoutTime(date = ''): string {
  return date.slice(0, 10);
}

/** How many days one date lies after the other; NaN while one is missing, for which no rule is broken. */
function daysBetween(from?: string, to?: string): number {
  return differenceInCalendarDays(toDate(withoutTime(to)), toDate(withoutTime(from)));
}

export function startProblem(start: string, today: Date): string {
  const days = daysBetween(formatDate(today), start);
  if (days < 0) return 'Back dated policies not allowed.';
  return days > 90 ? 'Inception date cannot be more than 90 days from present date' : '';
}

/** The day after the last policy ends, but none that has passed. */
export function startAfterExpiry(expiry: string, today: Date): string {
  const isStillInsured = daysBetween(formatDate(today), expiry) >= 0;
  return formatDate(isStillInsured ? addDays(toDate(expiry), 1) : today);
}

/** Of a registered vehicle: a new one is registered when its policy starts. */
export function registrationProblem(registered: string, start: string, today: Date): string {
  const days = daysBetween(registered, start);
  if (daysBetween(formatDate(today), registered) > 0) {
    return 'Registration date should be less than or equal to system date';
  }
  if (days < 0) return 'Registration date should not be greater than policy inception date';
  return days === 0 ? 'Registration date should be less than policy inception date' : '';
}

export function expiryProblem(expiry: string, start: string): string {
  return daysBetween(expiry, start) <= 0
    ? 'Current policy is incepting before previous policy’s expiry. Dual Insurance is not allowed. ' +
        'Please change either Inception date or Previous Policy expiry date'
    : '';
}

/** Whether there are days without cover before the `start`: nobody knows what has happened to the vehicle then. */
export function hasCoverGap(record: MotorRecord, start: string): boolean {
  const { previousPolicyExpiryDate: expiry } = record.vehicleDetails;
  return !hadPolicy(record) || daysBetween(expiry, start) > 1;
}

/** The bonus is lost with it. */
export function hasBonusExpired(expiry: string, start: string): boolean {
  return daysBetween(expiry, start) > 90;
}

/** A bonus is for damage without a claim, and stays with whoever has earned it. */
export function isBonusValid(answers: {
  cover: string;
  changedHands?: string;
  claims?: string;
  expiry?: string;
  start: string;
}): boolean {
  const { changedHands, claims, cover, expiry = '', start } = answers;
  const isLost = changedHands === 'Yes' || claims === 'Yes' || hasBonusExpired(expiry, start);
  return cover !== 'LiabilityOnly' && !isLost;
}

/** Of the last policy, in percent; '' where none counts. */
export function validBonus({ vehicleDetails: vehicle }: MotorRecord): string {
  const isValid = isBonusValid({
    cover: vehicle.typeOfCover,
    changedHands: vehicle.vechileOwnerShipChanged,
    claims: vehicle.claimsMadeInPreviousPolicy,
    expiry: vehicle.previousPolicyExpiryDate,
    start: vehicle.policyStartDate,
  });
  return isValid ? (vehicle.ncbprevious ?? '') : '';
}

/** A policy that starts today starts when that was chosen, any other with its day. */
export function startToSend(day: string, startBefore: string, now: Date): string {
  if (withoutTime(startBefore) === day) return startBefore;
  return `${day} ${day === formatDate(now) ? format(now, 'HH:mm:ss') : '00:00:00'}`;
}

export function tomorrow(now: Date): string {
  return `${formatDate(addDays(now, 1))} 00:00:00`;
}

export function hasStartPassed(
  { isPaymentDone, vehicleDetails }: MotorRecord,
  today: Date,
): boolean {
  const start = vehicleDetails.policyStartDate;
  return isPaymentDone !== 'Yes' && daysBetween(start, formatDate(today)) > 0;
}

/** Why a customer who gets a link has to pay today; '' where the policy starts later. */
export function payTodayReason(record: MotorRecord, today: Date): string {
  const { vehicleDetails: vehicle } = record;
  if (withoutTime(vehicle.policyStartDate) !== formatDate(today)) return '';
  const laterRecord = {
    ...record,
    vehicleDetails: { ...vehicle, policyStartDate: tomorrow(today) },
  };
  const canWait = vehicle.typeOfCover !== 'StandAlone' || hasLiabilityPolicy(laterRecord, false);
  return `The policy starts today, so the customer has to pay today.${canWait ? ' Or choose a later start date.' : ''}`;
}

/**
 * "tn01ab1234" → "TN01 AB 1234", "22BH1234AA" → "22 BH 1234AA"; '' for what is no number. Only the office can
 * tell where a longer code ends: of "DL1S-DELHI", "DL1SAB1234" is "DL1S AB 1234".
 */
export function formatPlate(typed: string, rtoName = ''): string {
  const text = normalizePlate(typed);
  const parts = longCodePattern(rtoName)?.exec(text) ??
    /^(\d\d)(BH)(\d{1,4}[A-Z]{1,2})$/.exec(text) ??
    /^([A-Z]{2}\d{1,2})([A-Z]{0,3})(\d{1,4})$/.exec(text) ?? [''];
  return parts.slice(1).filter(Boolean).join(' ');
}

function normalizePlate(text: string): string {
  return text.replace(/[^a-z\d]/gi, '').toUpperCase();
}

/** Numbers of an office whose code isn't just two letters and a number. */
function longCodePattern(rtoName: string): RegExp | undefined {
  const code = normalizePlate(rtoCode(rtoName));
  const isTyped = !rtoName.includes('-');
  if (isTyped || !code || /^[A-Z]{2}\d{1,2}$/.test(code)) return undefined;
  const eitherWay = code.replace(/^([A-Z]{2})0?(?=\d)/, '$1[0]?');
  return new RegExp(`^(${eitherWay})([A-Z]{0,3})(\\d{1,4})$`);
}

export function plateProblem(typed: string, rtoName: string, registered: string): string {
  const [first, series] = formatPlate(typed, rtoName).split(' ');
  if (!first) return 'Enter the number as shown on the number plate, for example TN01 AB 1234';
  if (series === 'BH') {
    const year = registered.slice(-2);
    return year && year !== first ? 'Invalid Registration Year.' : '';
  }
  const isListed = rtoName.includes('-'); // without its name it is still being typed
  return isListed && !isCodeOfRto(first, rtoName)
    ? `Registration numbers of this RTO start with ${rtoCode(rtoName)}`
    : '';
}

/** "TN01-CHENNAI CENTRAL" → "TN01" */
export function rtoCode(rtoName = ''): string {
  return rtoName.split('-')[0].trim();
}

/** Plates of "DL01" begin with "DL1", too. */
export function isCodeOfRto(code: string, rtoName: string): boolean {
  const [typed, listed] = [code, rtoCode(rtoName)].map((one) =>
    normalizePlate(one).replace(/^([A-Z]{2})0/, '$1'),
  );
  return typed === listed;
}

/** Each state has letters of its own, with which the codes of its offices begin. */
export function isSameState(rtoName = '', other = ''): boolean {
  return rtoCode(rtoName).slice(0, 2) === rtoCode(other).slice(0, 2);
}

/** Whether a vehicle with this number is of the office. */
export function isPlateOfRto(rtoName: string, number: string): boolean {
  return isCodeOfRto(formatPlate(number, rtoName).split(' ')[0], rtoName);
}

/** Of several, the one whose code says the most. */
export function findRto(number: string, rtos: readonly string[]): string | undefined {
  return (
    rtos.find((one) => longCodePattern(one)?.test(normalizePlate(number))) ??
    rtos.find((one) => isPlateOfRto(one, number))
  );
}

/** A plate as it is sent: with the code that the list has for its office. */
export function plateToSend(typed: string, rtoName: string): string {
  const [first, ...others] = formatPlate(typed, rtoName).split(' ');
  return [isCodeOfRto(first, rtoName) ? rtoCode(rtoName) : first, ...others].join(' ');
}

/** Electrical ones first */
export function allAccessories(vehicle: Vehicle): readonly Accessory[] {
  return [
    ...(vehicle.electricalAccessories?.electronicAccessoriesDetails ?? []),
    ...(vehicle.nonElectricalAccesories?.nonelectronicAccessoriesDetails ?? []),
  ];
}

export function totalGst({ CGST = 0, SGST = 0, UTGST = 0, IGST = 0 }: MotorPrice): number {
  return Math.round((CGST + SGST + UTGST + IGST) * 100) / 100;
}

/** A discount as the field has it: -0.4 is "-40" */
export function discountInPercent(discount: number): string {
  return String(Math.round(discount * 10000) / 100);
}

/** How a final discount in percent travels. `technicalDiscount`: the insurer's own, as a fraction. */
export function discountToSend(
  percent: number,
  technicalDiscount: number,
): Pick<Vehicle, 'loading' | 'addlDiscount'> {
  const fraction = (wanted: number) => Math.round(wanted * 100) / 10000;
  const difference = Math.abs(percent) - Math.abs(technicalDiscount * 100);
  if (technicalDiscount >= 0) {
    if (!percent) return {};
    return percent > 0
      ? { loading: fraction(difference), addlDiscount: 0 }
      : { loading: 0, addlDiscount: fraction(-difference) };
  }
  return difference > 0
    ? { loading: 0, addlDiscount: fraction(-difference) }
    : { loading: fraction(-difference), addlDiscount: 0 };
}

/** More than all can't be taken off. Where the insurer gives a discount, the sign counts for nothing. */
export function discountProblem(percent: number, technical: number): string {
  const off = technical < 0 ? Math.abs(percent) : -percent;
  return off > 100 ? 'Enter a discount of 100 % or less' : '';
}

/** A new vehicle is worth its price, and liability doesn't depend on it. */
export function canChooseValue({ isNewUser, vehicleDetails }: MotorRecord): boolean {
  return isNewUser === 'No' && vehicleDetails.typeOfCover !== 'LiabilityOnly';
}

/** What the vehicle is worth can be chosen within these bounds. */
export function valueProblem(record: MotorRecord): string {
  const { MINIMUM_IDV: min, MAXIMUM_IDV: max } = record.price;
  const value = canChooseValue(record) && record.vehicleDetails.modifiedIdv;
  const isWithin = !value || !min || !max || (value >= min && value <= max);
  return isWithin ? '' : `Please enter IDV value between ${min} and ${max}`;
}

/** Motorcycles under 150 cc are sold with the waiver, unless it was declined from the start. */
export function waiverProblem({ showhdnDepreciation, vehicleDetails: vehicle }: MotorRecord) {
  const { engineCapacityAmount, hdnDepreciation, typeOfBody = '', typeOfCover } = vehicle;
  const isSmall = !!engineCapacityAmount && Number(engineCapacityAmount) < 150;
  const wasSwitchedOff = typeOfCover !== 'LiabilityOnly' && showhdnDepreciation && !hdnDepreciation;
  return wasSwitchedOff && isSmall && !/scooter/i.test(typeOfBody)
    ? 'Please select Depreciation Waiver Cover'
    : '';
}

/**
 * In years. Other channels sell two-wheelers for two or three, too. A new vehicle has to be insured against
 * liability for five.
 */
export function termInYears({ isNewUser, price, vehicleDetails }: MotorRecord): number {
  const isLong = isNewUser === 'Yes' && vehicleDetails.typeOfCover === 'LiabilityOnly';
  return price.POLICY_TERM || (isLong ? 5 : 1);
}

/** From the first to the last day. Not every reply tells them, and what a customer has agreed to must not change. */
export function policyPeriod(record: MotorRecord): [string, string] {
  const { price, vehicleDetails } = record;
  const start = withoutTime(price.POLICY_START_DATE || vehicleDetails.policyStartDate);
  const lastDay = withoutTime(price.POLICY_EXPIRY_DATE);
  if (lastDay || !isDate(start)) return [start, lastDay];
  const next = addYears(toDate(start), termInYears(record));
  return [start, formatDate(subDays(next, 1))];
}

/** Another kind can't be chosen once the quote has gone on from its prices. */
export function isCoverFixed({ isFinal, quoteId, wasFinal }: MotorRecord): boolean {
  return !!quoteId && (isFinal || !!wasFinal);
}

export function hadPolicy({ isNewUser, vehicleDetails }: MotorRecord): boolean {
  return isNewUser === 'No' && vehicleDetails.isPreviousPolicyHolder !== 'false';
}

/**
 * The first screen that is not filled in yet; '' when the proposal is complete. Somebody may have changed the
 * first form and left: then the later ones lack what they would have asked. `isChanged`: see `SaleRules`.
 */
export function missingScreen(record: MotorRecord, isChanged = false): string {
  if (!record.isFinal || !record.price.PREMIUM) return 'premium-and-plans';
  const isFinished = !!record.proposerDetails.permanentAddress1 && !isChanged; // it is asked for last
  if (!hasVehicleDetails(record, isFinished)) return 'vehicle-details';
  return hasProposerDetails(record, isFinished) ? '' : 'proposer-details';
}

function hasVehicleDetails(record: MotorRecord, isFinished: boolean): boolean {
  const { proposerDetails: proposer, vehicleDetails: vehicle } = record;
  const { ResidenceAddressOne: address, ResidencePinCode: pinCode } = proposer;
  const { chassisNumber, engineNumber, previousInsurerName: insurer, previousPolicyNo } = vehicle;
  const lastPolicy = hadPolicy(record) ? [insurer, previousPolicyNo] : [];
  const isStandAlone = vehicle.typeOfCover === 'StandAlone';
  return (
    ![engineNumber, chassisNumber, address, pinCode, ...lastPolicy].some((one) =>
      isEntryMissing(one, isFinished),
    ) &&
    !(hadPolicy(record) && insurer === 'UNKNOWN') &&
    (!isStandAlone || hasLiabilityPolicy(record, isFinished)) &&
    (vehicle.vehicleInspectionReport !== 'true' ||
      hasValidInspection(vehicle, new Date(), isFinished))
  );
}

/** Own damage alone is insured only while the liability policy of another insurer goes on. */
function hasLiabilityPolicy(
  { existingTPPolicyDetails: liabilityPolicy, vehicleDetails }: MotorRecord,
  isFinished: boolean,
): boolean {
  const { policyStartDate: start } = vehicleDetails;
  const { tpExpiryDate: end, tpInceptionDate, tpInsurer } = liabilityPolicy;
  const isEntered = isFinished ? tpInsurer || end : tpInsurer && end;
  return (
    !!isEntered && !(daysBetween(start, tpInceptionDate) > 0) && !(daysBetween(start, end) <= 0)
  );
}

/** Somebody else may own it since: a person without a nominee, or a company without a name. */
function hasProposerDetails(
  { proposerDetails: proposer, vehicleDetails: vehicle }: MotorRecord,
  isFinished: boolean,
): boolean {
  const { companyNameForCar: company } = vehicle;
  const { firstName, mobileNo, nomineeName, permanentAddress1 } = proposer;
  const isOfCompany = vehicle.vehicleRegisteredInTheNameOf === 'company';
  const hadOtherOwner = !!(isOfCompany ? firstName : company);
  const names = isOfCompany ? [company] : [firstName, nomineeName];
  return (
    !!permanentAddress1 &&
    !isEntryMissing(mobileNo, isFinished) &&
    !names.some((one) => isEntryMissing(one, isFinished && !hadOtherOwner))
  );
}

/** A later price tells less, and the bounds of the value stay those of the first one. */
export function takePrice(record: MotorRecord, price: MotorPrice): void {
  const { MINIMUM_IDV = price.MINIMUM_IDV, MAXIMUM_IDV = price.MAXIMUM_IDV } = record.price;
  record.price = { ...record.price, ...price, MINIMUM_IDV, MAXIMUM_IDV };
  record.isJudged = false;
}

/** What the insurer answers to the details of a vehicle or its owner. */
export function takeJudgedPrice(record: MotorRecord, price: MotorPrice): void {
  takePrice(record, price);
  record.isJudged = true;
}
