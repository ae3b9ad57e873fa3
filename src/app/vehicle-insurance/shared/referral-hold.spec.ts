/*
 * Checks which reason, if any, keeps a customer from accepting a motor proposal. Each test sets
 * the quote status and the referral of a new record and passes it to findMotorSaleHold, which
 * returns the first hold that applies. The order of its checks therefore matters as much as the
 * checks themselves.
 */
import { TRY_AGAIN_LINK } from '../../common/summary/summary-settings';
import { newMotorRecord } from './motor.model';
import { findMotorSaleHold } from './referral-hold';

const CARS = { reviewsCorrections: true } as const;
const TWO_WHEELERS = {};

// The insurer's answer takes precedence over the status: "Rejected" holds a quote of status "Q",
// and "Approved" releases one of status "R". An empty answer with "Q" still means waiting.
it.each([
  ['Q', '', 'With the insurer'],
  ['A', 'Under review', 'With the insurer'],
  ['Q', 'Under review', undefined],
  ['Q', 'Approved', undefined],
  ['A', 'Approved with a loading', undefined],
  ['Q', 'Rejected', 'Rejected'],
  ['R', '', 'Rejected'],
  ['R', 'Approved', undefined],
])(
  'for status "%s" and the insurer\'s answer "%s", the reason for the hold is: %s',
  (quoteStatus, answer, brief) => {
    const record = newMotorRecord();
    record.quoteStatus = quoteStatus;
    Object.assign(record.referral, { isNeeded: true, policyId: 'E1', answer });
    expect(findMotorSaleHold(record, [], CARS)?.shortReason).toBe(brief);
  },
);

// Status "R" would normally give "Rejected", but isUnsent suspends an earlier rejection.
it.each(['A', 'R'])(
  'reports a quote of status "%s" as not confirmed if it is unknown whether the insurer has received it',
  (quoteStatus) => {
    const record = { ...newMotorRecord(), quoteStatus };
    Object.assign(record.referral, { isNeeded: true, policyId: 'E1', isUnsent: true });
    expect(findMotorSaleHold(record, [], CARS)).toMatchObject({
      shortReason: 'Not confirmed yet',
      changeLink: TRY_AGAIN_LINK,
    });
  },
);

// The passed date is checked before the approval, so even an approved proposal is held. The
// edition for two-wheelers doesn't set reviewsCorrections, so its message omits the approval.
it.each([
  ['an approved car', 'Approved', CARS, true],
  ['a car that was not reviewed', '', CARS, false],
  ['an approved two-wheeler', 'Approved', TWO_WHEELERS, false],
])(
  'says whether %s needs another approval once its start date has passed',
  (_, answer, edition, isMentioned) => {
    const record = newMotorRecord();
    record.vehicleDetails.policyStartDate = '01/02/2020 00:00:00';
    Object.assign(record.referral, { isNeeded: true, answer });
    const hold = findMotorSaleHold(record, [], edition);
    expect(hold?.shortReason).toBe('Start date has passed');
    expect(hold?.reason.includes('approve the new start date')).toBe(isMentioned);
  },
);

it('requires no documents for an approved quote', () => {
  const record = newMotorRecord();
  record.quoteStatus = 'Q';
  Object.assign(record.referral, { isNeeded: true, documents: ['Pan Card'] });
  expect(findMotorSaleHold(record, [], CARS)?.shortReason).toBe('Documents missing');
  record.referral.answer = 'Approved';
  expect(findMotorSaleHold(record, [], CARS)).toBeUndefined();
});
