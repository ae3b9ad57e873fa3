/*
 * Checks records of trip insurance at different points. `checkRecord` compares dates, covers and
 * travellers with the plan before a price is calculated, and `checkComplete` looks for the details
 * that a proposal needs. `checkRecord` accepts a trip that has begun, so a caller that must refuse
 * one has to call `checkNotBegun` as well.
 */
import { addDays, addMonths, differenceInCalendarDays, startOfYesterday } from 'date-fns';
import { COVER_KEYS, COVERS, isCoverSelected } from '../../src/app/travel-insurance/travora/covers';
import { PLANS } from '../../src/app/travel-insurance/travora/plans';
import type { TravoraModel } from '../../src/app/travel-insurance/travora/travora.model';
import { need, refuse, refuseAll } from '../core';
import { ageOf, readDate } from '../dates';

export function datesOf({ product }: TravoraModel): { start: Date; end: Date } {
  const start = readDate(product.travelstartdate);
  const end = readDate(product.travelenddate);
  refuse({ 'The dates of the trip are missing': !start || !end });
  return { start: start!, end: end! };
}

/** Throws a `Refusal` if no price can be calculated for the record. */
export function checkRecord(record: TravoraModel): void {
  need(record, 'product', 'proposerDetails', 'TravellerDetails', 'authenticationDetails');
  const { product, proposerDetails: proposer, TravellerDetails: travellers } = record;
  const { planType = 'A', distance = 0 } = need(product, 'planType', 'noofInsureds');
  const plan = PLANS[planType];
  const { start, end } = datesOf(record);
  // Plans with `fixedEnd` must end on the day after the start. Others can last up to a calendar
  // month, so a trip from 31 January can end on the last day of February at the latest.
  const isOneDay = 'fixedEnd' in plan.endRule;
  const birth = readDate(proposer.dateOfBirth);
  // The callback returns a truthy value for a wrong cover: a selected one whose sum differs from
  // the listed sum, or an unselected one with a sum other than 0.
  const wrongCovers = COVER_KEYS.filter((key) => {
    const sum = Number(product[`${key}SI`] ?? 0);
    return isCoverSelected(product, key) ? sum !== COVERS[key].sum : sum;
  });
  const extra = COVER_KEYS.filter(
    (key) => isCoverSelected(product, key) && !plan.covers.includes(key),
  );
  // Faults are kept by field, so the reply to a price request can list them together. The
  // conditions are all evaluated first and must cope with bad data: without travellers, the number
  // of "Self" is 0 and `travellers[0]` isn't read.
  refuseAll({
    travelenddate: [
      isOneDay
        ? differenceInCalendarDays(end, start) !== 1
        : end < addDays(start, 1) || end > addMonths(start, 1),
      'The trip is too long or too short for this plan',
    ],
    distance: [
      plan.distanceRule && !plan.distanceRule.isAllowed(distance),
      'The distance does not fit the plan',
    ],
    noofInsureds: [
      travellers.length !== product.noofInsureds || travellers.length > 10,
      'One to ten people can travel',
    ],
    covers: [extra.length, `Plan ${planType} does not have: ${extra.join(', ')}`],
    sums: [wrongCovers.length, `Flag and sum disagree: ${wrongCovers.join(', ')}`],
    proposer: [
      !proposer.firstName || !proposer.mobileNumber || !proposer.city,
      "The proposer's name, mobile number or city is missing",
    ],
    dateOfBirth: [!birth || ageOf(birth) < 18, 'The proposer must be 18 or older'],
    self: [
      travellers.filter((one) => one.relationshipWithProposer === 'Self').length !== 1 ||
        travellers[0].firstName !== proposer.firstName,
      'The first traveller must be the proposer',
    ],
  });
}

/**
 * A start yesterday still passes: on 12 May, 11 May is accepted and 10 May refused.
 */
export function checkNotBegun(record: TravoraModel): void {
  refuse({ 'The trip has begun already': datesOf(record).start < startOfYesterday() });
}

/**
 * Throws a `Refusal` if the proposal is incomplete or the trip began before yesterday. An offline
 * payment can still be recorded later, because the customer may have paid before the trip.
 */
export function checkComplete(record: TravoraModel, paid?: 'online' | 'offline'): void {
  if (paid !== 'offline') checkNotBegun(record);
  for (const one of record.TravellerDetails) {
    const who = one.firstName || one.relationshipWithProposer || 'a traveller';
    refuse({
      [`Name, relation, gender or birth date is missing: ${who}`]:
        !one.firstName || !one.relationshipWithProposer || !one.gender || !one.dateOfBirth,
      [`The nominee is missing: ${who}`]:
        !one.nomineeFirstName || !one.nomineeRelationship || !one.nomineeDateOfBirth,
    });
  }
  const { address1, annualIncome, emailId, occupation } = record.proposerDetails;
  // Without this cover the sum is 0 and no income limit applies. An income of 700,000 allows
  // 3,500,000 at 5 times, but also 5,500,000, because above 5,000,000 the factor is 8 and the
  // limit 5,600,000.
  const sum = record.product.personalAccidentSI ?? 0;
  refuse({
    "The proposer's address, e-mail or occupation is missing": !address1 || !emailId || !occupation,
    'The accident cover is too high for the income':
      annualIncome && sum >= 600000 && sum > annualIncome * (sum > 5000000 ? 8 : 5),
  });
}
