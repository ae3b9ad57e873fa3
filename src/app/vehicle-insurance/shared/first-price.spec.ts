/*
 * These tests run the price functions against a fake back end that replies at once, and check both
 * the result and the requests that led to it. The helper notes the quote ID, the insurer's value
 * and the chosen value of each request. An empty quote ID therefore shows that a price was looked
 * up without touching the saved quote. The later tests load a missing valuation into a saved quote
 * and check when a valuation counts as complete.
 */
import { firstValueFrom, of } from 'rxjs';
import { acceptedOutcome, NO_REPLY, Outcome, refusedOutcome } from '../../common/backend/outcome';
import {
  applyMissingValueAndDiscount,
  hasRequiredValuation,
  loadValuation,
  PriceAndInsuredValue,
  requestPriceAndInsuredValue,
} from './first-price';
import { MotorPrice, MotorRecord, newMotorRecord } from './motor.model';

const FIRST_REPLY: MotorPrice = {
  IDV: 90000,
  MINIMUM_IDV: 72000,
  MAXIMUM_IDV: 108000,
  PREMIUM: 3000,
};
/** The reply to a request with a chosen value, which has replaced the insurer's value and moved its limits. */
const CHOSEN_VALUE_REPLY: MotorPrice = {
  IDV: 99000,
  MINIMUM_IDV: 79200,
  MAXIMUM_IDV: 118800,
  PREMIUM: 3300,
};

/** Requests the first price for a quote whose vehicle was valued at 100,000 before. */
async function requestFirstPrice(
  modifiedIdv?: number,
  more: object = {},
  then: Outcome<MotorPrice> = NO_REPLY,
) {
  // `more` replaces whole top-level fields: COMPLETE swaps the entire proposerDetails, not just
  // the address.
  const record: MotorRecord = { ...newMotorRecord(), quoteId: 'Q1', ...more };
  Object.assign(record.vehicleDetails, { typeOfCover: 'Comprehensive', idv: 100000, modifiedIdv });
  const asked: unknown[][] = [];
  const priced = await firstValueFrom(
    requestPriceAndInsuredValue(
      record,
      ({ quoteId, vehicleDetails: { idv, modifiedIdv: value } }) => {
        // The values are copied out at the time of the request, so later changes to the record
        // can't alter what was noted.
        asked.push([quoteId, idv, value]);
        // The request has been noted already, so the length is 1 during the first request. A
        // second one gets `then`.
        return of(asked.length === 1 ? acceptedOutcome(FIRST_REPLY) : then);
      },
    ),
  );
  return { priced, asked };
}

/**
 * The old value of 100,000 must not appear in the first request, because it would stand in for the
 * insurer's current value.
 */
const SAVED = ['Q1', undefined, undefined];
const LOOKED_UP = ['', undefined, undefined];
/**
 * A quote ID and an address together make a proposal complete, so none of its requests may carry
 * the quote ID.
 */
const COMPLETE = { proposerDetails: { permanentAddress1: '14 Lake View Road' } };

// The chosen 99,000 lies within 72,000 to 108,000, so a second request follows. 110,000 is above
// the limit, so the price stays at 3,000 and the quote remains unsaved.
it.each<[string, number | undefined, object, unknown[][], number, boolean]>([
  ['no value', undefined, {}, [SAVED], 3000, true],
  ['a value that is still allowed', 99000, {}, [LOOKED_UP, ['Q1', 90000, 99000]], 3300, true],
  ['a value that is too high now', 110000, {}, [LOOKED_UP], 3000, false],
  [
    'a value for a new vehicle in another channel',
    99000,
    { isNewUser: 'Yes' },
    [LOOKED_UP, ['Q1', 90000, 99000]],
    3300,
    true,
  ],
  ['no value, in a complete proposal', undefined, COMPLETE, [LOOKED_UP], 3000, false],
  [
    'a value, in a complete proposal',
    99000,
    COMPLETE,
    [LOOKED_UP, ['', 90000, 99000]],
    3300,
    false,
  ],
])(
  'requests the first price if %s was chosen',
  async (_, value, more, requests, premium, isQuoteSaved) => {
    const { priced, asked } = await requestFirstPrice(
      value,
      more,
      acceptedOutcome(CHOSEN_VALUE_REPLY),
    );
    expect(asked).toEqual(requests);
    // Value and limits must come from the first reply, although the second one has 99,000 and
    // 79,200 to 118,800. Only the premium is taken from the second.
    expect(priced).toMatchObject({
      value: {
        idv: 90000,
        price: { MINIMUM_IDV: 72000, MAXIMUM_IDV: 108000, PREMIUM: premium },
        isQuoteSaved,
      },
    });
  },
);

it('continues after a refused value, which can be changed on the next page, but not without a reply', async () => {
  // The premium of the first reply survives the refusal, but that reply was a mere look-up, so the
  // quote isn't saved.
  const value = { price: { PREMIUM: 3000 }, isQuoteSaved: false };
  for (const [isNewUser, isChosenValueRefused] of [
    ['No', false],
    ['Yes', true], // the value of a new vehicle can't be changed
  ] as const) {
    const { priced } = await requestFirstPrice(
      99000,
      { isNewUser },
      refusedOutcome('Ask your branch'),
    );
    // Typed, so that a renamed field is noticed.
    const expected: Partial<PriceAndInsuredValue> = { ...value, isChosenValueRefused };
    expect(priced).toMatchObject({ value: expected });
  }
  // The outcome is handed on as it is, without falling back to the first price.
  expect((await requestFirstPrice(99000, {}, NO_REPLY)).priced).toBe(NO_REPLY);
});

it("loads the valuation of a saved quote without saving it, and keeps the quote's own values", async () => {
  const record = newMotorRecord();
  record.quoteId = 'Q1';
  record.proposerDetails = { firstName: 'Arvind', dateOfBirth: '14/03/1978' };
  // The upper limit is left out on purpose: it must be filled in with 108,000, while the lower
  // limit of 70,000 must not become 72,000.
  record.price = { PREMIUM: 3300, MINIMUM_IDV: 70000 };
  record.vehicleDetails.modifiedIdv = 99000;
  const asked: MotorRecord[] = [];
  const found = await firstValueFrom(
    loadValuation(record, (one) => {
      asked.push(one);
      return of(acceptedOutcome(FIRST_REPLY));
    }),
  );
  expect(asked).toMatchObject([
    { quoteId: '', proposerDetails: {}, vehicleDetails: { modifiedIdv: undefined } },
  ]);
  // The empty object in the match above accepts any proposer details, so this line proves that the
  // name was left out.
  expect(asked[0].proposerDetails).toEqual({ dateOfBirth: '14/03/1978' });
  if (found.ok) applyMissingValueAndDiscount(record, found.value);
  expect(record.price).toMatchObject({ PREMIUM: 3300, MINIMUM_IDV: 70000, MAXIMUM_IDV: 108000 });
  expect(record.vehicleDetails).toMatchObject({ idv: 90000, modifiedIdv: 99000 });
  expect(hasRequiredValuation(record)).toBe(true);
});

const BOUNDS: MotorPrice = { MINIMUM_IDV: 72000, MAXIMUM_IDV: 108000 };

it.each<[string, object, MotorPrice, object, boolean]>([
  ['a value and limits', { idv: 90000 }, BOUNDS, {}, true],
  ['limits only', {}, BOUNDS, {}, false],
  ['a value only', { idv: 90000 }, {}, {}, false],
  ['a value only, for a new vehicle', { idv: 90000 }, {}, { isNewUser: 'Yes' }, true],
  ['neither, for liability cover', { typeOfCover: 'LiabilityOnly' }, {}, {}, true],
])(
  'knows whether the valuation is complete for a quote with %s',
  (_, vehicle, price, more, isComplete) => {
    const record = { ...newMotorRecord(), price, ...more };
    // The row's own fields come last, so that it can replace the default kind of cover.
    Object.assign(record.vehicleDetails, { typeOfCover: 'Comprehensive', ...vehicle });
    expect(hasRequiredValuation(record)).toBe(isComplete);
  },
);
