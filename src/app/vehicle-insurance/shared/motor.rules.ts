import { addDays, addYears, differenceInCalendarDays, format, subDays } from 'date-fns';
import { formatDate, isValidDate, parseDate } from '../../common/fields/dates';
import { isEntryMissing } from '../../common/saved-quote/missing-entries';
import { hasValidInspection } from './inspection.rules';
import { Accessory, MotorPrice, MotorRecord, Vehicle } from './motor.model';

/** "24/12/2026 09:30:00" → "24/12/2026" */
export function withoutTime(date = ''): string {
  return date.slice(0, 10);
}

/**
 * Returns the days from one date to the other. If a date is missing, returns NaN, so that every comparison is false.
 */
function countDaysBetween(from?: string, to?: string): number {
  return differenceInCalendarDays(parseDate(withoutTime(to)), parseDate(withoutTime(from)));
}

export function findStartDateProblem(start: string, today: Date): string {
  const daysUntilStart = countDaysBetween(formatDate(today), start);
  if (daysUntilStart < 0) return 'Back dated policies not allowed.';
  return daysUntilStart > 90 ? 'Inception date cannot be more than 90 days from present date' : '';
}

/** Returns the day after the previous policy ends, or today if that policy has already ended. */
export function getEarliestStartDate(expiry: string, today: Date): string {
  const isStillInsured = countDaysBetween(formatDate(today), expiry) >= 0;
  return formatDate(isStillInsured ? addDays(parseDate(expiry), 1) : today);
}

/**
 * Returns an error if the registration date isn't before the start of the policy. Don't call this for new vehicles,
 * which are registered on the day when the policy starts.
 */
export function findRegistrationDateProblem(
  registrationDate: string,
  start: string,
  today: Date,
): string {
  const daysUntilPolicyStart = countDaysBetween(registrationDate, start);
  if (countDaysBetween(formatDate(today), registrationDate) > 0) {
    return 'Registration date should be less than or equal to system date';
  }
  if (daysUntilPolicyStart < 0)
    return 'Registration date should not be greater than policy inception date';
  return daysUntilPolicyStart === 0
    ? 'Registration date should be less than policy inception date'
    : '';
}

export function findPolicyOverlapProblem(previousPolicyExpiry: string, start: string): string {
  return countDaysBetween(previousPolicyExpiry, start) <= 0
    ? 'Current policy is incepting before previous policy’s expiry. Dual Insurance is not allowed. ' +
        'Please change either Inception date or Previous Policy expiry date'
    : '';
}

/**
 * Whether the vehicle isn't insured on the day before the new policy starts. The insurer may then want to inspect it.
 */
export function isUninsuredBeforeStart(record: MotorRecord, start: string): boolean {
  const { previousPolicyExpiryDate: previousPolicyExpiry } = record.vehicleDetails;
  return !hadPreviousPolicy(record) || countDaysBetween(previousPolicyExpiry, start) > 1;
}

export function hasNoClaimBonusExpired(previousPolicyExpiry: string, start: string): boolean {
  return countDaysBetween(previousPolicyExpiry, start) > 90;
}

/**
 * Whether the no-claim bonus of the previous policy still applies. It is lost after a claim, a change of owner, or more
 * than 90 days without insurance, and doesn't apply to liability cover.
 */
export function isNoClaimBonusValid(answers: {
  cover: string;
  changedHands?: string;
  claims?: string;
  expiry?: string;
  start: string;
}): boolean {
  const { changedHands, claims, cover, expiry = '', start } = answers;
  const isBonusLost =
    changedHands === 'Yes' || claims === 'Yes' || hasNoClaimBonusExpired(expiry, start);
  return cover !== 'LiabilityOnly' && !isBonusLost;
}

/** Returns the no-claim bonus of the previous policy in percent, or '' if it no longer applies. */
export function getValidNoClaimBonus({ vehicleDetails: vehicle }: MotorRecord): string {
  const isValid = isNoClaimBonusValid({
    cover: vehicle.typeOfCover,
    changedHands: vehicle.vechileOwnerShipChanged,
    claims: vehicle.claimsMadeInPreviousPolicy,
    expiry: vehicle.previousPolicyExpiryDate,
    start: vehicle.policyStartDate,
  });
  return isValid ? (vehicle.ncbprevious ?? '') : '';
}

/**
 * Returns the start date with a time: the current time if the policy starts today, otherwise 00:00. If the date hasn't
 * changed, returns `previousStart`.
 */
export function getPolicyStartToSend(startDate: string, previousStart: string, now: Date): string {
  if (withoutTime(previousStart) === startDate) return previousStart;
  return `${startDate} ${startDate === formatDate(now) ? format(now, 'HH:mm:ss') : '00:00:00'}`;
}

export function formatStartOfTomorrow(now: Date): string {
  return `${formatDate(addDays(now, 1))} 00:00:00`;
}

export function needsNewStartDate(
  { isPaymentDone, vehicleDetails }: MotorRecord,
  today: Date,
): boolean {
  const start = vehicleDetails.policyStartDate;
  return isPaymentDone !== 'Yes' && countDaysBetween(start, formatDate(today)) > 0;
}

export function getPayTodayReason(record: MotorRecord, today: Date): string {
  const { vehicleDetails: vehicle } = record;
  if (withoutTime(vehicle.policyStartDate) !== formatDate(today)) return '';
  const recordStartingTomorrow = {
    ...record,
    vehicleDetails: { ...vehicle, policyStartDate: formatStartOfTomorrow(today) },
  };
  const canStartLater =
    vehicle.typeOfCover !== 'StandAlone' || hasValidLiabilityPolicy(recordStartingTomorrow, false);
  return `The policy starts today, so the customer has to pay today.${canStartLater ? ' Or choose a later start date.' : ''}`;
}

/**
 * Formats a number plate, for example "tn01ab1234" as "TN01 AB 1234", or returns '' if it is invalid. Unusual RTO codes
 * such as "DL1S" are recognised only if `rtoName` begins with the code.
 */
export function formatPlate(entry: string, rtoName = ''): string {
  const normalizedEntry = normalizePlate(entry);
  const plateParts = createUnusualPlatePattern(rtoName)?.exec(normalizedEntry) ??
    /^(\d\d)(BH)(\d{1,4}[A-Z]{1,2})$/.exec(normalizedEntry) ??
    /^([A-Z]{2}\d{1,2})([A-Z]{0,3})(\d{1,4})$/.exec(normalizedEntry) ?? [''];
  return plateParts.slice(1).filter(Boolean).join(' ');
}

function normalizePlate(text: string): string {
  return text.replace(/[^a-z\d]/gi, '').toUpperCase();
}

/**
 * Returns a pattern for the number plates of an RTO with an unusual code such as "DL1S", or undefined for codes such as
 * "DL01".
 */
function createUnusualPlatePattern(rtoName: string): RegExp | undefined {
  const rtoCode = normalizePlate(extractRtoCode(rtoName));
  const isRtoIncomplete = !rtoName.includes('-');
  if (isRtoIncomplete || !rtoCode || /^[A-Z]{2}\d{1,2}$/.test(rtoCode)) return undefined;
  const codeWithOptionalZero = rtoCode.replace(/^([A-Z]{2})0?(?=\d)/, '$1[0]?');
  return new RegExp(`^(${codeWithOptionalZero})([A-Z]{0,3})(\\d{1,4})$`);
}

export function findPlateProblem(entry: string, rtoName: string, registrationDate: string): string {
  const [rtoCodeOrYear, series] = formatPlate(entry, rtoName).split(' ');
  if (!rtoCodeOrYear)
    return 'Enter the number as shown on the number plate, for example TN01 AB 1234';
  if (series === 'BH') {
    const year = registrationDate.slice(-2);
    return year && year !== rtoCodeOrYear ? 'Invalid Registration Year.' : '';
  }
  const isRtoComplete = rtoName.includes('-'); // without a name, the RTO is still being typed
  return isRtoComplete && !isCodeOfRto(rtoCodeOrYear, rtoName)
    ? `Registration numbers of this RTO start with ${extractRtoCode(rtoName)}`
    : '';
}

/** "TN01-CHENNAI CENTRAL" → "TN01" */
export function extractRtoCode(rtoName = ''): string {
  return rtoName.split('-')[0].trim();
}

/** Whether `code` stands for this RTO. "DL1" and "DL01" mean the same, because number plates can omit the zero. */
export function isCodeOfRto(code: string, rtoName: string): boolean {
  const [enteredCode, rtoCode] = [code, extractRtoCode(rtoName)].map((rawCode) =>
    normalizePlate(rawCode).replace(/^([A-Z]{2})0/, '$1'),
  );
  return enteredCode === rtoCode;
}

/** Whether both RTOs are in the same state, which the first two letters of an RTO code stand for. */
export function areRtosInSameState(rtoName = '', otherRtoName = ''): boolean {
  return extractRtoCode(rtoName).slice(0, 2) === extractRtoCode(otherRtoName).slice(0, 2);
}

export function isPlateOfRto(rtoName: string, plate: string): boolean {
  return isCodeOfRto(formatPlate(plate, rtoName).split(' ')[0], rtoName);
}

/** Returns the RTO to which a number plate belongs. For "DL1SAB1234", prefers the RTO "DL1S" to "DL01". */
export function findRtoOfPlate(plate: string, rtos: readonly string[]): string | undefined {
  return (
    rtos.find((rto) => createUnusualPlatePattern(rto)?.test(normalizePlate(plate))) ??
    rtos.find((rto) => isPlateOfRto(rto, plate))
  );
}

/** Returns the number plate with the official RTO code, for example "DL01 CAB 1234" for the entry "DL1CAB1234". */
export function getPlateToSend(entry: string, rtoName: string): string {
  const [code, ...otherParts] = formatPlate(entry, rtoName).split(' ');
  return [isCodeOfRto(code, rtoName) ? extractRtoCode(rtoName) : code, ...otherParts].join(' ');
}

export function getAllAccessories(vehicle: Vehicle): readonly Accessory[] {
  return [
    ...(vehicle.electricalAccessories?.electronicAccessoriesDetails ?? []),
    ...(vehicle.nonElectricalAccesories?.nonelectronicAccessoriesDetails ?? []),
  ];
}

export function calculateTotalGst({ CGST = 0, SGST = 0, UTGST = 0, IGST = 0 }: MotorPrice): number {
  return Math.round((CGST + SGST + UTGST + IGST) * 100) / 100;
}

/** -0.4 → "-40" */
export function formatDiscountPercent(discountFraction: number): string {
  return String(Math.round(discountFraction * 10000) / 100);
}

/**
 * Converts a discount in percent into the fields that the back end expects. `technicalDiscount`: the insurer's own
 * discount as a fraction.
 */
export function getDiscountFieldsToSend(
  enteredPercent: number,
  technicalDiscount: number,
): Pick<Vehicle, 'loading' | 'addlDiscount'> {
  const toFraction = (percentValue: number) => Math.round(percentValue * 100) / 10000;
  const differenceInPercent = Math.abs(enteredPercent) - Math.abs(technicalDiscount * 100);
  if (technicalDiscount >= 0) {
    if (!enteredPercent) return {};
    return enteredPercent > 0
      ? { loading: toFraction(differenceInPercent), addlDiscount: 0 }
      : { loading: 0, addlDiscount: toFraction(-differenceInPercent) };
  }
  return differenceInPercent > 0
    ? { loading: 0, addlDiscount: toFraction(-differenceInPercent) }
    : { loading: toFraction(-differenceInPercent), addlDiscount: 0 };
}

/**
 * Returns an error for a discount above 100 %. Discounts are entered with a minus sign, which can be omitted if the
 * insurer itself gives a discount.
 */
export function findDiscountProblem(enteredPercent: number, technicalDiscount: number): string {
  const discountPercent = technicalDiscount < 0 ? Math.abs(enteredPercent) : -enteredPercent;
  return discountPercent > 100 ? 'Enter a discount of 100 % or less' : '';
}

/** Whether the user can choose the insured value. The value of a new vehicle is fixed, and liability cover has none. */
export function canChooseInsuredValue({ isNewUser, vehicleDetails }: MotorRecord): boolean {
  return isNewUser === 'No' && vehicleDetails.typeOfCover !== 'LiabilityOnly';
}

export function findInsuredValueProblem(record: MotorRecord): string {
  const { MINIMUM_IDV: min, MAXIMUM_IDV: max } = record.price;
  const chosenValue = canChooseInsuredValue(record) && record.vehicleDetails.modifiedIdv;
  const isWithinBounds = !chosenValue || !min || !max || (chosenValue >= min && chosenValue <= max);
  return isWithinBounds ? '' : `Please enter IDV value between ${min} and ${max}`;
}

/**
 * Returns an error if the depreciation waiver was chosen in the first form and then switched off for a motorcycle under
 * 150 cc, which has to keep it.
 */
export function findDepreciationWaiverProblem({
  showhdnDepreciation,
  vehicleDetails: vehicle,
}: MotorRecord) {
  const { engineCapacityAmount, hdnDepreciation, typeOfBody = '', typeOfCover } = vehicle;
  const isSmallEngine = !!engineCapacityAmount && Number(engineCapacityAmount) < 150;
  const wasWaiverSwitchedOff =
    typeOfCover !== 'LiabilityOnly' && showhdnDepreciation && !hdnDepreciation;
  return wasWaiverSwitchedOff && isSmallEngine && !/scooter/i.test(typeOfBody)
    ? 'Please select Depreciation Waiver Cover'
    : '';
}

/**
 * Returns the term of the policy. By default, liability cover for a new vehicle has five years, any other cover one.
 * Quotes from other sales channels may have other terms.
 */
export function getPolicyTermInYears({ isNewUser, price, vehicleDetails }: MotorRecord): number {
  const isLongTerm = isNewUser === 'Yes' && vehicleDetails.typeOfCover === 'LiabilityOnly';
  return price.POLICY_TERM || (isLongTerm ? 5 : 1);
}

/**
 * Returns the first and the last day of the policy. If a saved quote omits them, they are calculated, so that the
 * summary still shows the dates to which the customer has agreed.
 */
export function getPolicyPeriod(record: MotorRecord): [string, string] {
  const { price, vehicleDetails } = record;
  const start = withoutTime(price.POLICY_START_DATE || vehicleDetails.policyStartDate);
  const lastDay = withoutTime(price.POLICY_EXPIRY_DATE);
  if (lastDay || !isValidDate(start)) return [start, lastDay];
  const nextPolicyStart = addYears(parseDate(start), getPolicyTermInYears(record));
  return [start, formatDate(subDays(nextPolicyStart, 1))];
}

/** Whether the type of cover can no longer be changed. It is fixed once the seller continues from the price screen. */
export function isCoverTypeFixed({ isFinal, quoteId, wasFinal }: MotorRecord): boolean {
  return !!quoteId && (isFinal || !!wasFinal);
}

export function hadPreviousPolicy({ isNewUser, vehicleDetails }: MotorRecord): boolean {
  return isNewUser === 'No' && vehicleDetails.isPreviousPolicyHolder !== 'false';
}

/**
 * Returns the first screen with missing entries, or '' if the proposal is complete. `isQuoteChanged`: whether the user has
 * changed the quote. Entries that saved quotes may omit are only required after a change.
 */
export function findFirstIncompleteScreen(record: MotorRecord, isQuoteChanged = false): string {
  if (!record.isFinal || !record.price.PREMIUM) return 'premium-and-plans';
  const isFinishedAndUnchanged = !!record.proposerDetails.permanentAddress1 && !isQuoteChanged; // the address is entered last
  if (!areVehicleAndAddressDetailsComplete(record, isFinishedAndUnchanged))
    return 'vehicle-details';
  return areProposerDetailsComplete(record, isFinishedAndUnchanged) ? '' : 'proposer-details';
}

function areVehicleAndAddressDetailsComplete(
  record: MotorRecord,
  maySavedQuoteOmitEntries: boolean,
): boolean {
  const { proposerDetails: proposer, vehicleDetails: vehicle } = record;
  const { ResidenceAddressOne: address, ResidencePinCode: pinCode } = proposer;
  const { chassisNumber, engineNumber, previousInsurerName: insurer, previousPolicyNo } = vehicle;
  const previousPolicyFields = hadPreviousPolicy(record) ? [insurer, previousPolicyNo] : [];
  const isStandAlone = vehicle.typeOfCover === 'StandAlone';
  return (
    ![engineNumber, chassisNumber, address, pinCode, ...previousPolicyFields].some((entry) =>
      isEntryMissing(entry, maySavedQuoteOmitEntries),
    ) &&
    !(hadPreviousPolicy(record) && insurer === 'UNKNOWN') &&
    (!isStandAlone || hasValidLiabilityPolicy(record, maySavedQuoteOmitEntries)) &&
    (vehicle.vehicleInspectionReport !== 'true' ||
      hasValidInspection(vehicle, new Date(), maySavedQuoteOmitEntries))
  );
}

/**
 * Whether the customer has a separate liability policy that is valid when the new policy starts. "Damage only" requires
 * one.
 */
function hasValidLiabilityPolicy(
  { existingTPPolicyDetails: liabilityPolicy, vehicleDetails }: MotorRecord,
  maySavedQuoteOmitEntries: boolean,
): boolean {
  const { policyStartDate: start } = vehicleDetails;
  const { tpExpiryDate: end, tpInceptionDate, tpInsurer } = liabilityPolicy;
  const isEntered = maySavedQuoteOmitEntries ? tpInsurer || end : tpInsurer && end;
  return (
    !!isEntered &&
    !(countDaysBetween(start, tpInceptionDate) > 0) &&
    !(countDaysBetween(start, end) <= 0)
  );
}

/**
 * Whether the proposer's details are complete. Saved proposals may omit names, but names are required if the owner has
 * changed from a person to a company, or vice versa.
 */
function areProposerDetailsComplete(
  { proposerDetails: proposer, vehicleDetails: vehicle }: MotorRecord,
  maySavedQuoteOmitEntries: boolean,
): boolean {
  const { companyNameForCar: company } = vehicle;
  const { firstName, mobileNo, nomineeName, permanentAddress1 } = proposer;
  const isOwnedByCompany = vehicle.vehicleRegisteredInTheNameOf === 'company';
  const hasOwnerTypeChanged = !!(isOwnedByCompany ? firstName : company);
  const requiredNames = isOwnedByCompany ? [company] : [firstName, nomineeName];
  return (
    !!permanentAddress1 &&
    !isEntryMissing(mobileNo, maySavedQuoteOmitEntries) &&
    !requiredNames.some((name) =>
      isEntryMissing(name, maySavedQuoteOmitEntries && !hasOwnerTypeChanged),
    )
  );
}

/**
 * Writes a new price into the record. Keeps the limits for the insured value from the first price, because the limits
 * in later replies depend on the chosen value.
 */
export function applyPrice(record: MotorRecord, price: MotorPrice): void {
  const { MINIMUM_IDV = price.MINIMUM_IDV, MAXIMUM_IDV = price.MAXIMUM_IDV } = record.price;
  record.price = { ...record.price, ...price, MINIMUM_IDV, MAXIMUM_IDV };
  record.isJudged = false;
}

/** Applies the price that the back end returns after the insurer has checked and saved the vehicle's details. */
export function applyPriceOfCheckedVehicle(record: MotorRecord, price: MotorPrice): void {
  applyPrice(record, price);
  record.isJudged = true;
}
