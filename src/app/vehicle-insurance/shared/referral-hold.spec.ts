import { TRY_AGAIN_LINK } from '../../common/summary/summary-settings';
import { newMotorRecord } from './motor.model';
import { findReferralHold } from './referral-hold';

const CARS = { reviewsCorrections: true } as const;
const TWO_WHEELERS = {};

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
  'a quote of status "%s" that the insurer calls "%s" is held: %s',
  (quoteStatus, answer, brief) => {
    const record = newMotorRecord();
    record.quoteStatus = quoteStatus;
    Object.assign(record.referral, { isNeeded: true, policyId: 'E1', answer });
    expect(findReferralHold(record, [], CARS)?.shortReason).toBe(brief);
  },
);

it.each(['A', 'R'])(
  'does not say that the insurer has, has not or rejects a quote of status "%s" where nobody knows',
  (quoteStatus) => {
    const record = { ...newMotorRecord(), quoteStatus };
    Object.assign(record.referral, { isNeeded: true, policyId: 'E1', isUnsent: true });
    expect(findReferralHold(record, [], CARS)).toMatchObject({
      shortReason: 'Not confirmed yet',
      changeLink: TRY_AGAIN_LINK,
    });
  },
);

it.each([
  ['an approved car', 'Approved', CARS, true],
  ['a car that was not reviewed', '', CARS, false],
  ['an approved two-wheeler', 'Approved', TWO_WHEELERS, false],
])(
  'says whether %s needs another approval once its start date has passed',
  (_, answer, edition, is) => {
    const record = newMotorRecord();
    record.vehicleDetails.policyStartDate = '01/02/2020 00:00:00';
    Object.assign(record.referral, { isNeeded: true, answer });
    const hold = findReferralHold(record, [], edition);
    expect(hold?.shortReason).toBe('Start date has passed');
    expect(hold?.reason.includes('approve the new start date')).toBe(is);
  },
);

it('holds an approved quote for no document', () => {
  const record = newMotorRecord();
  record.quoteStatus = 'Q';
  Object.assign(record.referral, { isNeeded: true, documents: ['Pan Card'] });
  expect(findReferralHold(record, [], CARS)?.shortReason).toBe('Documents missing');
  record.referral.answer = 'Approved';
  expect(findReferralHold(record, [], CARS)).toBeUndefined();
});
