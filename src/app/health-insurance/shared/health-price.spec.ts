/*
 * Tests two rules about a new price: when to warn that the new policy starts before the old one
 * ends, and whether an earlier referral zone survives a price without one.
 */
import {
  applyHealthPremium,
  getPolicyOverlapWarning,
  withReferralReasonReset,
} from './health-price';
import { newHealthRecordBase } from './health-product';
import { HealthPolicyRecord } from './health.model';

const TOLD = { finalPremium: 9000, policyStartDate: '26/12/2026' };
/**
 * A price with a quote ID and no start date, so the warning has to take the date from the record.
 */
const SAVED = { finalPremium: 9000, quoteId: 'Q1' };
const BEFORE = 'before the old policy ends';

// From 26/12/2026 to 15/01/2027 is 20 days. In the last case the price has neither a quote ID nor
// a date, and the record's own start date must not be used instead.
it.each([
  ['15/01/2027', 'Yes', TOLD, `The new policy starts on 26/12/2026, 20 days ${BEFORE}`],
  ['27/12/2026', 'Yes', SAVED, `The new policy starts on 26/12/2026, 1 day ${BEFORE}`],
  ['25/12/2026', 'Yes', TOLD, ''],
  ['15/01/2027', 'No', TOLD, ''],
  ['15/01/2027', 'Yes', { finalPremium: 9000 }, ''], // the start date is unknown
])(
  'with a policy until %s, a switch of insurer (%s) and the new price %j, warns: "%s"',
  (expiryDate, isMoving, quote, text) => {
    const record = {
      calculatePremiumData: { policyStartDate: '26/12/2026' },
      existingInsurerData: [{ expiryDate }],
      insuredDetailsData: [{ isInsuredOptingForPortability: isMoving }],
      premiumQuoteDetails: [quote],
    };
    expect(
      getPolicyOverlapWarning(record as unknown as Parameters<typeof getPolicyOverlapWarning>[0]),
    ).toBe(text);
  },
);

it.each([
  ['on the screen where the plan is chosen', withReferralReasonReset(applyHealthPremium), ''],
  ['on a later screen', applyHealthPremium, 'Zone 2'],
])('after a price without a zone, %s, has the zone "%s"', (_, applyPremium, zone) => {
  const record = {
    ...newHealthRecordBase(),
    calculatePremiumData: {},
    referalReason: 'Zone 2',
  } as unknown as HealthPolicyRecord;
  // Both functions change the record in place. The plain one keeps "Zone 2" when the price has no
  // zone, while the wrapped one then writes an empty text.
  applyPremium(record, { quoteId: 'Q1', prices: [{ finalPremium: 9000 }], flags: {} });
  expect(record.referalReason).toBe(zone);
});
