/*
 * Tests how the entries of the first form reach the record, and what survives when the customer
 * comes back and changes them. A table covers the sales channel that follows from the agent code.
 * The other tests start from `priced()`, a record with a family of three and stored prices, apply
 * the entries again with some of them changed, and check which dependent fields are kept or reset.
 */
import { PremiumFormEntries } from '../../../common/quote/premium-form.component';
import { readPremiumFormEntries } from '../../shared/first-price';
import { newDevazuRecord } from '../devazu.model';
import { applyPrice } from '../devazu.rules';
import { setSalesChannel } from '../seller.rules';
import { applyFirstFormEntries } from './first-price.rules';

const RUVIVO = { userType: 'ruvivoUser', campaignCode: 'ABZ1' };

// For a new quote, a code without a known prefix falls back to `ruvivoUser`; for a restored one,
// it sets no user type at all. `OSTREL` counts only in capitals and at the start, so `ostrel7` and
// `PO-OSTREL7` get the fallback.
it.each([
  ['VM204142', true, { userType: 'ravododUser', isdirectCustomer: 'Yes' }],
  ['RUVIVO7', true, { ...RUVIVO, isdirectCustomer: 'No' }],
  ['ruvivo7', true, { ...RUVIVO, isdirectCustomer: 'No' }],
  ['OSTREL7', true, { ...RUVIVO, userType: 'ostrelUser', isdirectCustomer: 'No' }],
  ['ostrel7', true, { ...RUVIVO, isdirectCustomer: 'No' }],
  ['PO-OSTREL7', true, { ...RUVIVO, isdirectCustomer: 'No' }],
  ['RUVIVO7', false, { ...RUVIVO, isdirectCustomer: 'Yes' }],
  ['OSTREL7', false, { ...RUVIVO, userType: 'ostrelUser', isdirectCustomer: 'Yes' }],
  ['ruvivo7', false, { isdirectCustomer: 'Yes' }],
  ['PO-RUVIVO7', false, { isdirectCustomer: 'Yes' }],
])('sets the sales channel for agent %s (new quote: %s)', (agentId, isNew, expectedFields) => {
  const record = newDevazuRecord();
  setSalesChannel(record, agentId, isNew);
  const { userType, campaignCode, isdirectCustomer } = record;
  // A row without `userType` or `campaignCode` expects these fields to stay unset.
  expect({ userType, campaignCode, isdirectCustomer }).toEqual({
    userType: undefined,
    campaignCode: undefined,
    ...expectedFields,
  });
});

describe('the entries of the first form', () => {
  const entries: PremiumFormEntries = {
    family: ['Self', 'Spouse', 'Son'],
    staying: [],
    birthDate: '14/03/1978',
    place: { city: 'Pune', state: 'Maharashtra' },
    plan: 'Elite',
    sumInsured: '1000000',
    contact: { mobileNumber: '9812044321', emailId: 'arvind@example.com' },
  };
  const priced = () => {
    const record = newDevazuRecord();
    applyFirstFormEntries(record, entries);
    // Used three times below, as prices for one, two and three years.
    const quote = { finalPremium: 100, vtuSumInsuredPremiums: { 2000000: 10 } };
    applyPrice(record, { quoteId: 'Q1', prices: [quote, quote, quote], flags: {} });
    return record;
  };

  it('are read back unchanged from the record', () => {
    const record = priced();
    expect(readPremiumFormEntries(record)).toEqual(entries);
    expect(record.calculatePremiumData).toMatchObject({ noOfPersons: 3, noOfAdults: 2 });
    // A son's gender follows from the relationship, while that of Self and Spouse stays open.
    expect(record.insuredDetailsData.map(({ gender }) => gender)).toEqual(['', '', 'Male']);
  });

  // The form asks for one date, that of the eldest member. If Self is the only adult, it must be
  // Self's, so 14/03/1978 replaces 02/02/1985. With the father in the family it may be his, and
  // Self keeps the old date.
  it.each([
    ['the only adult', ['Self', 'Son'], '14/03/1978'],
    ['one of two adults', ['Self', 'Father', 'Son'], '02/02/1985'],
  ])(
    "apply the eldest member's date of birth to Self only if Self is %s",
    (_, family, dateOfBirth) => {
      const record = priced();
      Object.assign(record.insuredDetailsData[0], { dateOfBirth: '02/02/1985' });
      applyFirstFormEntries(record, { ...entries, family });
      expect(record.insuredDetailsData[0].dateOfBirth).toBe(dateOfBirth);
    },
  );

  // The last row leaves the sum insured at 1000000, so there the family alone causes the loss of
  // the top-up.
  it.each<[string, Partial<PremiumFormEntries>, object]>([
    ['the same cover', {}, { isVTUOpted: 'Yes', vtuQuoteId: 'V1' }],
    ['another sum insured', { sumInsured: '500000' }, { isVTUOpted: 'No', vtuQuoteId: '' }],
    ['a family that cannot buy the top-up', { family: ['Self', 'Uncle'] }, { isVTUOpted: 'No' }],
  ])('keep or drop the top-up with %s', (_, changes, topUpFields) => {
    const record = priced();
    Object.assign(record, { isVTUOpted: 'Yes', vtuQuoteId: 'V1' });
    applyFirstFormEntries(record, { ...entries, ...changes });
    expect(record).toMatchObject(topUpFields);
  });

  it('keep hospital cash when the plan changes, but not the covers of the old plan', () => {
    const record = priced();
    const covers = { hospitalCashbenefitOpted: 'on', elitePlusCoverSelected: 'Yes' };
    Object.assign(record.calculatePremiumData, covers);
    applyFirstFormEntries(record, { ...entries, plan: 'Classic' });
    const left = { planType: 'Classic', sumInsured: '1000000', hospitalCashbenefitOpted: 'on' };
    expect(record.calculatePremiumData).toMatchObject({ ...left, elitePlusCoverSelected: 'No' });
  });

  it('keep the address until the city changes, also if the new city has no state', () => {
    const record = priced();
    const home = { city: 'Mumbai', state: 'Maharashtra', pinCode: '400001' };
    Object.assign(record.proposerDetailsData, home);
    // The entered city is still Pune, for which the price was requested, so the address in Mumbai
    // is not overwritten.
    applyFirstFormEntries(record, entries);
    expect(record.proposerDetailsData).toMatchObject(home);
    expect(record.calculatePremiumData.city).toBe('Pune');
    const homeWithoutState = { ...home, state: '' }; // the state is unknown
    Object.assign(record.proposerDetailsData, homeWithoutState);
    applyFirstFormEntries(record, entries);
    expect(record.proposerDetailsData).toMatchObject(homeWithoutState);
    // Fills in the missing state and keeps the pin code 400001, since the address is already in
    // this city.
    applyFirstFormEntries(record, { ...entries, place: { city: 'Mumbai', state: 'Maharashtra' } }); // the proposer's own city
    expect(record.proposerDetailsData).toMatchObject(home);
    expect(record.calculatePremiumData.city).toBe('Mumbai');
    // Differs from both the priced city and the address, so the old pin code no longer fits and is
    // emptied.
    applyFirstFormEntries(record, { ...entries, place: { city: 'Daman', state: '' } });
    expect(record.calculatePremiumData.city).toBe('Daman');
    expect(record.proposerDetailsData).toMatchObject({ city: 'Daman', state: '', pinCode: '' });
  });

  it("move the customer's other policies to the new first person", () => {
    const record = priced();
    // These answers concern the customer but are stored with the first insured person, so they
    // have to move when that person changes.
    const otherPolicies = {
      isInsuredOptingForPortability: 'Yes',
      otherInsurancePolicyDetails: [{ policyNumber: '', employeeNumber: 'E-1' }],
    };
    const [self, spouse] = record.insuredDetailsData;
    Object.assign(self, otherPolicies);
    // Spouse is now first and also the only adult, and so gets the eldest member's date as well.
    applyFirstFormEntries(record, { ...entries, family: ['Spouse'] });
    expect(record.insuredDetailsData).toEqual([
      { ...spouse, ...otherPolicies, dateOfBirth: '14/03/1978' },
    ]);

    // Self returns to the first place and takes the policies back, which resets Spouse to "No" and
    // an empty list.
    applyFirstFormEntries(record, { ...entries, family: ['Self', 'Spouse'] });
    expect(record.insuredDetailsData).toMatchObject([
      { relationshipWithProposer: 'Self', ...otherPolicies },
      { isInsuredOptingForPortability: 'No', otherInsurancePolicyDetails: [] },
    ]);
  });
});
