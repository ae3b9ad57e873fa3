import { isAfter, isValid, parse } from 'date-fns';
import { isEntryMissing } from '../../common/saved-quote/missing-entries';
import { Vehicle } from './motor.model';

export interface Inspector {
  serviceProviderName: string;
  /** The allowed beginnings of this inspector's report numbers, separated by commas. */
  prefix?: string;
  /** The minimum length of this inspector's report numbers. */
  length?: number;
  /**
   * Whether report numbers must match `prefix` and `length`. This applies only from `effectiveStartDate` to
   * `effectiveEndDate`.
   */
  validationFlag: boolean;
  effectiveStartDate?: string;
  effectiveEndDate?: string;
}

export interface InspectionReport {
  number: string;
  status: string;
  date: string;
}

export const NO_REPORT: Partial<Vehicle> = {
  serviceProvider: '',
  VIRNumber: '',
  vIRStatus: '',
  vehicleInspectionDate: '',
};

export const WAIVED_INSPECTION = 'VIR Waived Off';
export const SELF_INSPECTION = 'Self Inspection';
/** The insurer's own inspection app, which users can select like an inspector. */
export const INSURER_APP = 'RA ZAD Aro';
/** Inspectors that users can always select, even if the insurer's list doesn't contain them. */
export const DEFAULT_INSPECTORS = ['Employee', SELF_INSPECTION, INSURER_APP];

export function parseDateWithOptionalTime(text: string): Date {
  const dateFormat = text.length > 10 ? 'dd/MM/yyyy HH:mm:ss' : 'dd/MM/yyyy';
  return parse(text, dateFormat, new Date(0));
}

export function getInspectionDateErrorText(date: string, policyStart: string, now: Date): string {
  const startsInFuture = isAfter(parseDateWithOptionalTime(policyStart), now);
  if (startsInFuture)
    return isAfter(parseDateWithOptionalTime(date), now)
      ? 'Inspection date should not be Future date'
      : '';
  return isAfter(parseDateWithOptionalTime(date), parseDateWithOptionalTime(policyStart))
    ? 'Inspection date should not be greater than Inception date. Choose a later start date for the policy'
    : '';
}

/**
 * Whether the vehicle has an inspection that is valid when the policy starts. The saved quote of a finished proposal
 * may omit the inspector and the date.
 */
export function hasValidInspection(
  vehicle: Vehicle,
  now: Date,
  maySavedQuoteOmitEntries = false,
): boolean {
  const {
    policyStartDate: start,
    serviceProvider: inspector,
    vehicleInspectionDate: date,
    vIRStatus: status = '',
  } = vehicle;
  if (inspector === WAIVED_INSPECTION) return true;
  const isEntered = ![inspector, date].some((entry) =>
    isEntryMissing(entry, maySavedQuoteOmitEntries),
  );
  return isEntered && !getInspectionReportErrorText({ date: date ?? '', status }, start, now);
}

/** A report without a date is accepted, because the form then asks for the date. */
export function getInspectionReportErrorText(
  { date, status }: Pick<InspectionReport, 'date' | 'status'>,
  policyStart: string,
  now: Date,
): string {
  if (status === 'No Records Exist') {
    return 'VIR status is not approved, please check with VIR service provider';
  }
  // The date of a "Not Recommended" report isn't checked, because the back end decides whether the sale can continue.
  return status === 'Not Recommended' ? '' : getInspectionDateErrorText(date, policyStart, now);
}

/** If `inspectors` contains an inspector more than once, the last entry has the rules that apply. */
export function getReportNumberErrorText(
  reportNumber: string,
  inspectorName: string,
  inspectors: readonly Inspector[],
  now: Date,
): string {
  const inspector = inspectors
    .filter((inspector) => inspector.serviceProviderName === inspectorName)
    .at(-1);
  if (!inspector?.validationFlag || !inspector.effectiveStartDate) return '';
  const {
    effectiveEndDate = '',
    effectiveStartDate,
    length = 0,
    prefix: prefixes = '',
  } = inspector;
  const [rulesStart, rulesEnd] = [effectiveStartDate, effectiveEndDate].map(
    parseDateWithOptionalTime,
  );
  if (isAfter(rulesStart, now) || (isValid(rulesEnd) && isAfter(now, rulesEnd))) return '';
  const hasValidPrefix = prefixes
    .split(',')
    .some((prefix) => reportNumber.toUpperCase().startsWith(prefix.trim().toUpperCase()));
  if (!hasValidPrefix) return 'Invalid VIR Number';
  return reportNumber.length < length ? `Invalid VIR Number length must be ${length}` : '';
}
