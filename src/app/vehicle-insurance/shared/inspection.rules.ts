import { isAfter, isValid, parse } from 'date-fns';
import { isEntryMissing } from '../../common/saved-quote/missing-entries';
import { Vehicle } from './motor.model';

export interface Inspector {
  serviceProviderName: string;
  /** The beginnings of its report numbers, with commas between them */
  prefix?: string;
  /** How long they are at least */
  length?: number;
  /** Whether the numbers are checked, and when */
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
/** The insurer's own app for inspections */
export const INSURER_APP = 'RA ZAD Aro';
/** They are there for every vehicle, whoever else the insurer lists. */
export const DEFAULT_INSPECTORS = ['Employee', SELF_INSPECTION, INSURER_APP];

/** dd/MM/yyyy, perhaps with a time */
export function parseInspectionDate(text: string): Date {
  const dateFormat = text.length > 10 ? 'dd/MM/yyyy HH:mm:ss' : 'dd/MM/yyyy';
  return parse(text, dateFormat, new Date(0));
}

/** `policyStart`: of the policy */
export function inspectionDateProblem(date: string, policyStart: string, now: Date): string {
  const startsInFuture = isAfter(parseInspectionDate(policyStart), now);
  if (startsInFuture)
    return isAfter(parseInspectionDate(date), now)
      ? 'Inspection date should not be Future date'
      : '';
  return isAfter(parseInspectionDate(date), parseInspectionDate(policyStart))
    ? 'Inspection date should not be greater than Inception date. Choose a later start date for the policy'
    : '';
}

/**
 * Whether an inspection stands in the record that holds for the start of the policy. `isFinished`: a saved quote may keep to
 * itself who has inspected, and when.
 */
export function hasValidInspection(vehicle: Vehicle, now: Date, isFinished = false): boolean {
  const {
    policyStartDate: start,
    serviceProvider: inspector,
    vehicleInspectionDate: date,
    vIRStatus: status = '',
  } = vehicle;
  if (inspector === WAIVED_INSPECTION) return true;
  const isEntered = ![inspector, date].some((entry) => isEntryMissing(entry, isFinished));
  return isEntered && !inspectionReportProblem({ date: date ?? '', status }, start, now);
}

/** Whether a report that was looked up will do. One without a date needs it typed. */
export function inspectionReportProblem(
  { date, status }: Pick<InspectionReport, 'date' | 'status'>,
  policyStart: string,
  now: Date,
): string {
  if (status === 'No Records Exist') {
    return 'VIR status is not approved, please check with VIR service provider';
  }
  // Only a good report can be too late.
  return status === 'Not Recommended' ? '' : inspectionDateProblem(date, policyStart, now);
}

/** Of inspectors that are listed more than once, the last rules hold. */
export function reportNumberProblem(
  number: string,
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
  const [from, to] = [effectiveStartDate, effectiveEndDate].map(parseInspectionDate);
  if (isAfter(from, now) || (isValid(to) && isAfter(now, to))) return '';
  const hasValidPrefix = prefixes
    .split(',')
    .some((prefix) => number.toUpperCase().startsWith(prefix.trim().toUpperCase()));
  if (!hasValidPrefix) return 'Invalid VIR Number';
  return number.length < length ? `Invalid VIR Number length must be ${length}` : '';
}
