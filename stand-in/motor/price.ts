/*
 * Calculates the price of a motor policy from the record in a request. `pricesOf` checks the
 * dates, term and sums, derives the vehicle's value from its model and age, and adds up damage,
 * liability and accident cover before tax. `priceData` puts the result into the reply's fields.
 * Nothing is stored, so the same record gives the same price, except that the start date is
 * checked against today.
 */
import {
  addYears,
  differenceInCalendarDays,
  differenceInYears,
  startOfToday,
  subDays,
} from 'date-fns';
import type { MotorPrice, MotorRecord } from '../../src/app/vehicle-insurance/shared/motor.model';
import { need, refuse } from '../core';
import { readDate, writeDate } from '../dates';
import { paise } from '../quotes/money';
import { modelOf } from './look-ups';
import type { Model } from './models';

/**
 * The record in a request, with the app's field names. Requests for cars have other names, which
 * are converted first.
 */
export type SentMotor = Pick<
  MotorRecord,
  'authenticationDetails' | 'existingTPPolicyDetails' | 'proposerDetails' | 'vehicleDetails'
> & { quoteId?: string; vehicleDetails: { policyTerm?: number } };

/**
 * The steps of the no-claim bonus in percent. Their order matters, because `pricesOf` moves one
 * position up for a year without a claim.
 */
const BONUSES = [0, 20, 25, 35, 45, 50];
/**
 * Drops anything after the first ten characters, such as a time.
 */
const day = (text?: string) => readDate(text?.slice(0, 10));

export function isNew({ vehicleDetails }: SentMotor): boolean {
  return !vehicleDetails.registrationNumber;
}

/**
 * Returns the number of days between the previous policy and this one, or Infinity if there was no
 * previous policy.
 */
export function daysUninsured({ vehicleDetails: vehicle }: SentMotor): number {
  const expiry = day(vehicle.previousPolicyExpiryDate);
  if (vehicle.isPreviousPolicyHolder !== 'true' || !expiry) return Infinity;
  // The old policy still covers its last day, hence the 1: expiry on 31 March and start on 1 April
  // give 0. A negative result means that the two overlap.
  return differenceInCalendarDays(day(vehicle.policyStartDate)!, expiry) - 1;
}

const ageOf = (registered: string, start: Date) => differenceInYears(start, day(registered)!);

/** Returns the vehicle's value. It is 5 % below the price at first, and falls by 10 % each year. */
export function worthOf({ price }: Model, registered: string, start: Date): number {
  // For a price of 84000 and an age of 2, 84000 × 0.95 × 0.81 is 64638, which is rounded to 64600.
  return Math.round((price! * 0.95 * 0.9 ** ageOf(registered, start)) / 100) * 100;
}

/**
 * Returns the price and the insured value. The user can choose an insured value between 80 % and
 * 120 % of the vehicle's value.
 */
export function pricesOf(record: SentMotor) {
  const { vehicleDetails: vehicle } = record;
  need(vehicle, 'typeOfCover', 'policyStartDate', 'vehicleRegDate', 'vehicleModelCode', 'rtoName');
  const start = day(vehicle.policyStartDate)!;
  const model = modelOf(vehicle.vehicleModelCode);
  const isLong = isNew(record) && vehicle.typeOfCover === 'LiabilityOnly';
  const years = Number(vehicle.policyTerm ?? (isLong ? 5 : 1));
  // The check of the price has to precede `worthOf`, which relies on it. A new vehicle with
  // liability cover alone must run for 5 years.
  refuse({
    'The policy cannot start in the past': start < startOfToday(),
    'The vehicle is insured already': !isNew(record) && daysUninsured(record) < 0,
    'List Price details not available for selected Model': !model.price,
    'The term is wrong': isLong ? years !== 5 : ![1, 2, 3].includes(years),
  });
  const age = ageOf(vehicle.vehicleRegDate!, start);
  const worth = worthOf(model, vehicle.vehicleRegDate!, start);
  const [least, most] = [worth * 0.8, worth * 1.2].map(Math.round);
  const value = Number(vehicle.modifiedIdv ?? worth);
  const ownerSum = vehicle.cpaCoverisRequired === 'Yes' ? Number(vehicle.cpaSumInsured) : 0;
  // A sum for the owner starts at 1500000, so liability cover allows up to 5000000 and other
  // covers exactly 1500000.
  const isSold =
    vehicle.typeOfCover === 'LiabilityOnly' ? ownerSum <= 5000000 : ownerSum <= 1500000;
  refuse({
    'The value is out of bounds': value < least || value > most,
    'The sum for the owner is out of bounds': !isSold || (ownerSum > 0 && ownerSum < 1500000),
  });

  const before = BONUSES.indexOf(Number(vehicle.ncbprevious || 0));
  const hasClaimed = vehicle.claimsMadeInPreviousPolicy === 'Yes';
  // A previous 20 becomes 25, and 50 stays 50. A claim, or no previous bonus, gives 0.
  const bonus = vehicle.ncbprevious && !hasClaimed ? BONUSES[Math.min(before + 1, 5)] : 0;
  const addOns = [
    vehicle.hdnDepreciation,
    vehicle.hdnEngineProtector,
    vehicle.hdnFullInvoice,
    vehicle.hdnRoadSideAssistance,
  ].filter(Boolean).length;
  const fitted = [
    ...(vehicle.electricalAccessories?.electronicAccessoriesDetails ?? []),
    ...(vehicle.nonElectricalAccesories?.nonelectronicAccessoriesDetails ?? []),
  ].reduce((sum, { Value }) => sum + Number(Value), 0);
  // Both are added, so a discount must be negative to lower the price.
  const change = 1 + Number(vehicle.loading ?? 0) + Number(vehicle.addlDiscount ?? 0);
  // A value of 79800 for one year without extras costs 79800 × 0.017 = 1356.60. Each add-on raises
  // the rate by 0.003.
  const damage =
    vehicle.typeOfCover === 'LiabilityOnly'
      ? 0
      : (years * (value + fitted) * (0.017 + addOns * 0.003) * change * (100 - bonus)) / 100;
  // Five years for 109 cc cost 714 × 5 = 3570, or 3320 with the lower limit.
  const liability =
    vehicle.typeOfCover === 'StandAlone'
      ? 0
      : (model.cc < 150 ? 714 : 2804) * years - (vehicle.tppdLimit === '6000' ? 50 : 0) * years;
  const accidents =
    Number(vehicle.accidentCoverForPaidDriver ?? 0) / 200 +
    Number(vehicle.personalAccidentCoverForUnnamedPassengers ?? 0) / 200;
  const net = paise(damage + liability + accidents + (ownerSum / 1500000) * 330);
  // The tax is rounded once and added twice, so that CGST and SGST add up exactly to the premium:
  // 1000 gives 90 + 90 and 1180 due.
  const tax = paise(net * 0.09);
  return { age, due: paise(net + 2 * tax), least, most, start, tax, value, years };
}

/** Returns all price fields. Each reply contains only some of them. */
export function priceData(record: SentMotor, quoteId: string): Required<MotorPrice> {
  const { age, due, least, most, start, tax, value, years } = pricesOf(record);
  const { addlDiscount = 0, loading = 0 } = record.vehicleDetails;
  return {
    QUOTE_ID: quoteId,
    PREMIUM: due,
    CGST: tax,
    SGST: tax,
    UTGST: 0,
    IGST: 0,
    IDV: value,
    MINIMUM_IDV: least,
    MAXIMUM_IDV: most,
    VEHICLE_AGE: age,
    TECHNICAL_DISCOUNT: -0.35,
    FINAL_DISCOUNT: -0.35 + Number(loading) + Number(addlDiscount),
    POLICY_TERM: years,
    POLICY_START_DATE: writeDate(start),
    POLICY_EXPIRY_DATE: writeDate(subDays(addYears(start, years), 1)),
  };
}
