import { addDays, addYears, differenceInCalendarDays, format, subDays } from 'date-fns';
import { formatDate, isValidDate, parseDate } from '../../common/fields/dates';
import { isEntryMissing } from '../../common/saved-quote/missing-entries';
import { hasValidInspection } from './inspection.rules';
import { Accessory, MotorPrice, MotorRecord, Vehicle } from './motor.model';

/** The day of a date that may have a time. */
export function withoutTime(date = ''): string {
  return date.slice(0, 10);
}

/** How many days one date lies after the other; NaN while one is missing, for which no rule is broken. */
function daysBetween(from?: string, to?: string): number {
  return differenceInCalendarDays(parseDate(withoutTime(to)), parseDate(withoutTime(from)));
}

export function startDateProblem(start: string, today: Date): string {
  const days = daysBetween(formatDate(today), start);
  if (days < 0) return 'Back dated policies not allowed.';
  return days > 90 ? 'Inception date cannot be more than 90 days from present date' : '';
}

/** The day after the last policy ends, but none that has passed. */
export function startDateAfterExpiry(expiry: string, today: Date): string {
  const isStillInsured = daysBetween(formatDate(today), expiry) >= 0;
  return formatDate(isStillInsured ? addDays(parseDate(expiry), 1) : today);
}

/** Of a registered vehicle: a new one is registered when its policy starts. */
export function registrationDateProblem(
  registrationDate: string,
  start: string,
  today: Date,
): string {
  const days = daysBetween(registrationDate, start);
  if (daysBetween(formatDate(today), registrationDate) > 0) {
    return 'Registration date should be less than or equal to system date';
  }
  if (days < 0) return 'Registration date should not be greater than policy inception date';
  return days === 0 ? 'Registration date should be less than policy inception date' : '';
}

export function policyOverlapProblem(expiry: string, start: string): string {
  return daysBetween(expiry, start) <= 0
    ? 'Current policy is incepting before previous policy’s expiry. Dual Insurance is not allowed. ' +
        'Please change either Inception date or Previous Policy expiry date'
    : '';
}

/** Whether there are days without cover before the `start`: nobody knows what has happened to the vehicle then. */
export function hasCoverGap(record: MotorRecord, start: string): boolean {
  const { previousPolicyExpiryDate: expiry } = record.vehicleDetails;
  return !hadPreviousPolicy(record) || daysBetween(expiry, start) > 1;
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
export function policyStartToSend(startDate: string, startBefore: string, now: Date): string {
  if (withoutTime(startBefore) === startDate) return startBefore;
  return `${startDate} ${startDate === formatDate(now) ? format(now, 'HH:mm:ss') : '00:00:00'}`;
}

export function startOfTomorrow(now: Date): string {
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
    vehicleDetails: { ...vehicle, policyStartDate: startOfTomorrow(today) },
  };
  const canStartLater =
    vehicle.typeOfCover !== 'StandAlone' || hasValidLiabilityPolicy(laterRecord, false);
  return `The policy starts today, so the customer has to pay today.${canStartLater ? ' Or choose a later start date.' : ''}`;
}

/**
 * "tn01ab1234" → "TN01 AB 1234", "22BH1234AA" → "22 BH 1234AA"; '' for what is no number. Only the office can
 * tell where a longer code ends: of "DL1S-DELHI", "DL1SAB1234" is "DL1S AB 1234".
 */
export function formatPlate(entry: string, rtoName = ''): string {
  const text = normalizePlate(entry);
  const parts = longRtoCodePattern(rtoName)?.exec(text) ??
    /^(\d\d)(BH)(\d{1,4}[A-Z]{1,2})$/.exec(text) ??
    /^([A-Z]{2}\d{1,2})([A-Z]{0,3})(\d{1,4})$/.exec(text) ?? [''];
  return parts.slice(1).filter(Boolean).join(' ');
}

function normalizePlate(text: string): string {
  return text.replace(/[^a-z\d]/gi, '').toUpperCase();
}

/** Numbers of an office whose code isn't just two letters and a number. */
function longRtoCodePattern(rtoName: string): RegExp | undefined {
  const code = normalizePlate(rtoCode(rtoName));
  const isStillTyped = !rtoName.includes('-');
  if (isStillTyped || !code || /^[A-Z]{2}\d{1,2}$/.test(code)) return undefined;
  const codeWithOptionalZero = code.replace(/^([A-Z]{2})0?(?=\d)/, '$1[0]?');
  return new RegExp(`^(${codeWithOptionalZero})([A-Z]{0,3})(\\d{1,4})$`);
}

export function plateProblem(entry: string, rtoName: string, registrationDate: string): string {
  const [firstPart, series] = formatPlate(entry, rtoName).split(' ');
  if (!firstPart) return 'Enter the number as shown on the number plate, for example TN01 AB 1234';
  if (series === 'BH') {
    const year = registrationDate.slice(-2);
    return year && year !== firstPart ? 'Invalid Registration Year.' : '';
  }
  const isListed = rtoName.includes('-'); // without its name it is still being typed
  return isListed && !isCodeOfRto(firstPart, rtoName)
    ? `Registration numbers of this RTO start with ${rtoCode(rtoName)}`
    : '';
}

/** "TN01-CHENNAI CENTRAL" → "TN01" */
export function rtoCode(rtoName = ''): string {
  return rtoName.split('-')[0].trim();
}

/** Plates of "DL01" begin with "DL1", too. */
export function isCodeOfRto(code: string, rtoName: string): boolean {
  const [enteredCode, listedCode] = [code, rtoCode(rtoName)].map((rawCode) =>
    normalizePlate(rawCode).replace(/^([A-Z]{2})0/, '$1'),
  );
  return enteredCode === listedCode;
}

/** Each state has letters of its own, with which the codes of its offices begin. */
export function areRtosInSameState(rtoName = '', otherRtoName = ''): boolean {
  return rtoCode(rtoName).slice(0, 2) === rtoCode(otherRtoName).slice(0, 2);
}

/** Whether a vehicle with this number is of the office. */
export function isPlateOfRto(rtoName: string, plate: string): boolean {
  return isCodeOfRto(formatPlate(plate, rtoName).split(' ')[0], rtoName);
}

/** Of several, the one whose code says the most. */
export function findRtoOfPlate(plate: string, rtos: readonly string[]): string | undefined {
  return (
    rtos.find((rto) => longRtoCodePattern(rto)?.test(normalizePlate(plate))) ??
    rtos.find((rto) => isPlateOfRto(rto, plate))
  );
}

/** A plate as it is sent: with the code that the list has for its office. */
export function plateToSend(entry: string, rtoName: string): string {
  const [code, ...otherParts] = formatPlate(entry, rtoName).split(' ');
  return [isCodeOfRto(code, rtoName) ? rtoCode(rtoName) : code, ...otherParts].join(' ');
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
export function formatDiscountPercent(discount: number): string {
  return String(Math.round(discount * 10000) / 100);
}

/** How a final discount in percent travels. `technicalDiscount`: the insurer's own, as a fraction. */
export function discountToSend(
  percent: number,
  technicalDiscount: number,
): Pick<Vehicle, 'loading' | 'addlDiscount'> {
  const toFraction = (percentValue: number) => Math.round(percentValue * 100) / 10000;
  const difference = Math.abs(percent) - Math.abs(technicalDiscount * 100);
  if (technicalDiscount >= 0) {
    if (!percent) return {};
    return percent > 0
      ? { loading: toFraction(difference), addlDiscount: 0 }
      : { loading: 0, addlDiscount: toFraction(-difference) };
  }
  return difference > 0
    ? { loading: 0, addlDiscount: toFraction(-difference) }
    : { loading: toFraction(-difference), addlDiscount: 0 };
}

/** More than all can't be taken off. Where the insurer gives a discount, the sign counts for nothing. */
export function discountProblem(percent: number, technicalDiscount: number): string {
  const percentOff = technicalDiscount < 0 ? Math.abs(percent) : -percent;
  return percentOff > 100 ? 'Enter a discount of 100 % or less' : '';
}

/** A new vehicle is worth its price, and liability doesn't depend on it. */
export function canChooseInsuredValue({ isNewUser, vehicleDetails }: MotorRecord): boolean {
  return isNewUser === 'No' && vehicleDetails.typeOfCover !== 'LiabilityOnly';
}

/** What the vehicle is worth can be chosen within these bounds. */
export function insuredValueProblem(record: MotorRecord): string {
  const { MINIMUM_IDV: min, MAXIMUM_IDV: max } = record.price;
  const value = canChooseInsuredValue(record) && record.vehicleDetails.modifiedIdv;
  const isWithinBounds = !value || !min || !max || (value >= min && value <= max);
  return isWithinBounds ? '' : `Please enter IDV value between ${min} and ${max}`;
}

/** Motorcycles under 150 cc are sold with the waiver, unless it was declined from the start. */
export function depreciationWaiverProblem({
  showhdnDepreciation,
  vehicleDetails: vehicle,
}: MotorRecord) {
  const { engineCapacityAmount, hdnDepreciation, typeOfBody = '', typeOfCover } = vehicle;
  const isSmallEngine = !!engineCapacityAmount && Number(engineCapacityAmount) < 150;
  const wasSwitchedOff = typeOfCover !== 'LiabilityOnly' && showhdnDepreciation && !hdnDepreciation;
  return wasSwitchedOff && isSmallEngine && !/scooter/i.test(typeOfBody)
    ? 'Please select Depreciation Waiver Cover'
    : '';
}

/**
 * In years. Other channels sell two-wheelers for two or three, too. A new vehicle has to be insured against
 * liability for five.
 */
export function policyTermInYears({ isNewUser, price, vehicleDetails }: MotorRecord): number {
  const isLongTerm = isNewUser === 'Yes' && vehicleDetails.typeOfCover === 'LiabilityOnly';
  return price.POLICY_TERM || (isLongTerm ? 5 : 1);
}

/** From the first to the last day. Not every reply tells them, and what a customer has agreed to must not change. */
export function policyPeriod(record: MotorRecord): [string, string] {
  const { price, vehicleDetails } = record;
  const start = withoutTime(price.POLICY_START_DATE || vehicleDetails.policyStartDate);
  const lastDay = withoutTime(price.POLICY_EXPIRY_DATE);
  if (lastDay || !isValidDate(start)) return [start, lastDay];
  const nextPolicyStart = addYears(parseDate(start), policyTermInYears(record));
  return [start, formatDate(subDays(nextPolicyStart, 1))];
}

/** Another kind can't be chosen once the quote has gone on from its prices. */
export function isCoverTypeFixed({ isFinal, quoteId, wasFinal }: MotorRecord): boolean {
  return !!quoteId && (isFinal || !!wasFinal);
}

export function hadPreviousPolicy({ isNewUser, vehicleDetails }: MotorRecord): boolean {
  return isNewUser === 'No' && vehicleDetails.isPreviousPolicyHolder !== 'false';
}

/**
 * The first screen that is not filled in yet; '' when the proposal is complete. Somebody may have changed the
 * first form and left: then the later ones lack what they would have asked. `isChanged`: see `SaleRules`.
 */
export function firstIncompleteScreen(record: MotorRecord, isChanged = false): string {
  if (!record.isFinal || !record.price.PREMIUM) return 'premium-and-plans';
  const isFinished = !!record.proposerDetails.permanentAddress1 && !isChanged; // it is asked for last
  if (!areVehicleDetailsComplete(record, isFinished)) return 'vehicle-details';
  return areProposerDetailsComplete(record, isFinished) ? '' : 'proposer-details';
}

function areVehicleDetailsComplete(record: MotorRecord, isFinished: boolean): boolean {
  const { proposerDetails: proposer, vehicleDetails: vehicle } = record;
  const { ResidenceAddressOne: address, ResidencePinCode: pinCode } = proposer;
  const { chassisNumber, engineNumber, previousInsurerName: insurer, previousPolicyNo } = vehicle;
  const previousPolicyFields = hadPreviousPolicy(record) ? [insurer, previousPolicyNo] : [];
  const isStandAlone = vehicle.typeOfCover === 'StandAlone';
  return (
    ![engineNumber, chassisNumber, address, pinCode, ...previousPolicyFields].some((entry) =>
      isEntryMissing(entry, isFinished),
    ) &&
    !(hadPreviousPolicy(record) && insurer === 'UNKNOWN') &&
    (!isStandAlone || hasValidLiabilityPolicy(record, isFinished)) &&
    (vehicle.vehicleInspectionReport !== 'true' ||
      hasValidInspection(vehicle, new Date(), isFinished))
  );
}

/** Own damage alone is insured only while the liability policy of another insurer goes on. */
function hasValidLiabilityPolicy(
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
function areProposerDetailsComplete(
  { proposerDetails: proposer, vehicleDetails: vehicle }: MotorRecord,
  isFinished: boolean,
): boolean {
  const { companyNameForCar: company } = vehicle;
  const { firstName, mobileNo, nomineeName, permanentAddress1 } = proposer;
  const isOwnedByCompany = vehicle.vehicleRegisteredInTheNameOf === 'company';
  const hasOwnerTypeChanged = !!(isOwnedByCompany ? firstName : company);
  const names = isOwnedByCompany ? [company] : [firstName, nomineeName];
  return (
    !!permanentAddress1 &&
    !isEntryMissing(mobileNo, isFinished) &&
    !names.some((name) => isEntryMissing(name, isFinished && !hasOwnerTypeChanged))
  );
}

/** A later price tells less, and the bounds of the value stay those of the first one. */
export function applyPrice(record: MotorRecord, price: MotorPrice): void {
  const { MINIMUM_IDV = price.MINIMUM_IDV, MAXIMUM_IDV = price.MAXIMUM_IDV } = record.price;
  record.price = { ...record.price, ...price, MINIMUM_IDV, MAXIMUM_IDV };
  record.isJudged = false;
}

/** What the insurer answers to the details of a vehicle or its owner. */
export function applyPriceAndMarkJudged(record: MotorRecord, price: MotorPrice): void {
  applyPrice(record, price);
  record.isJudged = true;
}
