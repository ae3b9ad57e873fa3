import { firstValueFrom, of } from 'rxjs';
import { accepted, NO_REPLY, Outcome, refused } from '../../common/backend/outcome';
import {
  applyValuation,
  calculateFirstPrice,
  FirstPrice,
  hasValuation,
  loadValuation,
} from './first-price';
import { MotorPrice, MotorRecord, newMotorRecord } from './motor.model';

const VALUED: MotorPrice = { IDV: 90000, MINIMUM_IDV: 72000, MAXIMUM_IDV: 108000, PREMIUM: 3000 };
/** Here the chosen value has become the insurer's, with bounds around it. */
const CHOSEN: MotorPrice = { IDV: 99000, MINIMUM_IDV: 79200, MAXIMUM_IDV: 118800, PREMIUM: 3300 };

/** For a quote that was valued at 100,000 before */
async function ask(modifiedIdv?: number, more: object = {}, then: Outcome<MotorPrice> = NO_REPLY) {
  const record: MotorRecord = { ...newMotorRecord(), quoteId: 'Q1', ...more };
  Object.assign(record.vehicleDetails, { typeOfCover: 'Comprehensive', idv: 100000, modifiedIdv });
  const asked: unknown[][] = [];
  const priced = await firstValueFrom(
    calculateFirstPrice(record, ({ quoteId, vehicleDetails: { idv, modifiedIdv: value } }) => {
      asked.push([quoteId, idv, value]);
      return of(asked.length === 1 ? accepted(VALUED) : then);
    }),
  );
  return { priced, asked };
}

const SAVED = ['Q1', undefined, undefined];
const ONLY_ASKED = ['', undefined, undefined];
const COMPLETE = { proposerDetails: { permanentAddress1: '14 Lake View Road' } };

it.each<[string, number | undefined, object, unknown[][], number, boolean]>([
  ['no value', undefined, {}, [SAVED], 3000, true],
  ['a value that is still allowed', 99000, {}, [ONLY_ASKED, ['Q1', 90000, 99000]], 3300, true],
  ['a value that is too high now', 110000, {}, [ONLY_ASKED], 3000, false],
  [
    'a value, elsewhere, for a new vehicle',
    99000,
    { isNewUser: 'Yes' },
    [ONLY_ASKED, ['Q1', 90000, 99000]],
    3300,
    true,
  ],
  ['no value, in a complete proposal', undefined, COMPLETE, [ONLY_ASKED], 3000, false],
  ['a value, in a complete one', 99000, COMPLETE, [ONLY_ASKED, ['', 90000, 99000]], 3300, false],
])('%s was chosen', async (_, value, more, requests, premium, isSaved) => {
  const { priced, asked } = await ask(value, more, accepted(CHOSEN));
  expect(asked).toEqual(requests);
  expect(priced).toMatchObject({
    value: {
      idv: 90000,
      price: { MINIMUM_IDV: 72000, MAXIMUM_IDV: 108000, PREMIUM: premium },
      isSaved,
    },
  });
});

it('leads on to where a refused value can be changed, but not without an answer', async () => {
  const value = { price: { PREMIUM: 3000 }, isSaved: false };
  for (const [isNewUser, isChosenValueRefused] of [
    ['No', false],
    ['Yes', true], // it can't be changed for a new vehicle
  ] as const) {
    const { priced } = await ask(99000, { isNewUser }, refused('Ask your branch'));
    // Typed, so that the name is the one that the page reads.
    const expected: Partial<FirstPrice> = { ...value, isChosenValueRefused };
    expect(priced).toMatchObject({ value: expected });
  }
  expect((await ask(99000, {}, NO_REPLY)).priced).toBe(NO_REPLY);
});

it('asks for the bounds of a saved quote without saving it, and keeps what that tells itself', async () => {
  const record = newMotorRecord();
  record.quoteId = 'Q1';
  record.proposerDetails = { firstName: 'Arvind', dateOfBirth: '14/03/1978' };
  record.price = { PREMIUM: 3300, MINIMUM_IDV: 70000 };
  record.vehicleDetails.modifiedIdv = 99000;
  const asked: MotorRecord[] = [];
  const found = await firstValueFrom(
    loadValuation(record, (one) => {
      asked.push(one);
      return of(accepted(VALUED));
    }),
  );
  expect(asked).toMatchObject([
    { quoteId: '', proposerDetails: {}, vehicleDetails: { modifiedIdv: undefined } },
  ]);
  expect(asked[0].proposerDetails).toEqual({ dateOfBirth: '14/03/1978' });
  if (found.ok) applyValuation(record, found.value);
  expect(record.price).toMatchObject({ PREMIUM: 3300, MINIMUM_IDV: 70000, MAXIMUM_IDV: 108000 });
  expect(record.vehicleDetails).toMatchObject({ idv: 90000, modifiedIdv: 99000 });
  expect(hasValuation(record)).toBe(true);
});

const BOUNDS: MotorPrice = { MINIMUM_IDV: 72000, MAXIMUM_IDV: 108000 };

it.each<[string, object, MotorPrice, object, boolean]>([
  ['its value and the bounds', { idv: 90000 }, BOUNDS, {}, true],
  ['no value', {}, BOUNDS, {}, false],
  ['no bounds', { idv: 90000 }, {}, {}, false],
  ['no bounds, but is new', { idv: 90000 }, {}, { isNewUser: 'Yes' }, true],
  ['neither, but is for liability', { typeOfCover: 'LiabilityOnly' }, {}, {}, true],
])('a saved quote that has %s', (_, vehicle, price, more, knows) => {
  const record = { ...newMotorRecord(), price, ...more };
  Object.assign(record.vehicleDetails, { typeOfCover: 'Comprehensive', ...vehicle });
  expect(hasValuation(record)).toBe(knows);
});
