/*
 * Tests the rules behind the price screen: how plan, covers, top-up, term and payments affect each
 * other, and how the screen's entries get into the record, back out of it and into the request.
 * The tests build their records with `quoted()` and pass them to the rules, which change them in
 * place. Where the screen takes two steps, such as choosing the payments and then applying the
 * instalment limits, the tests call both in the same order.
 */
import { TERM_CHOICE } from '../../shared/price-choices';
import {
  setDefaultsAndDetectMissingPrices,
  switchOnPartnerHospitalCash,
} from '../../shared/price-screen';
import { canBuyTopUp } from '../../shared/top-up-offer';
import { WELLNESS } from '../../shared/wellness';
import { DevazuPolicyModel, newDevazuInsured, newDevazuRecord } from '../devazu.model';
import { toDevazuRequest } from '../devazu.product';
import { createPaymentsChoiceRestoringTopUp, PLAN_CHOICE } from './choices';
import { getPremiumWithoutTopUp } from '../devazu.model';
import {
  applyPriceScreenEntries,
  getPriceScreenEntries,
  needsManagerCode,
  applyInstalmentLimits,
} from './premium.rules';
import { addTopUpAndClearDefaultAnswers, removeTopUp } from './top-up.rules';

/**
 * Leaves out the price data, because the shallow `Object.assign` in `quoted()` would replace that
 * object as a whole. Its fields go into the `data` parameter.
 */
type Changes = Partial<Omit<DevazuPolicyModel, 'calculatePremiumData'>>;

/**
 * Returns a new record with prices of 100, 190 and 270 for one, two and three years. `changes` is
 * applied last, so it can also replace these prices.
 */
function quoted(
  data: Partial<DevazuPolicyModel['calculatePremiumData']> = {},
  changes: Changes = {},
  people = ['Self', 'Spouse', 'Daughter'],
): DevazuPolicyModel {
  const record = newDevazuRecord();
  Object.assign(record.calculatePremiumData, { elderMemberDob: '14/03/1978' }, data);
  record.insuredDetailsData = people.map(newDevazuInsured);
  record.premiumQuoteDetails = [100, 190, 270].map((finalPremium) => ({ finalPremium }));
  return Object.assign(record, changes);
}

describe("Devazu's choices", () => {
  // A cover accepts either "on" or "Yes" as switched on, not both. Hospital cash recorded as "Yes"
  // is therefore sent as "off", and consumables recorded as "on" are sent as "No". A missing value
  // counts as switched off.
  it.each([
    ['hospitalCashbenefitOpted', 'on', 'on'],
    ['hospitalCashbenefitOpted', 'Yes', 'off'],
    ['consumableItemsCoverageOpted', 'Yes', 'Yes'],
    ['consumableItemsCoverageOpted', 'on', 'No'],
    ['consumableItemsCoverageOpted', 'off', 'No'],
    ['opttopupOpted', undefined, 'off'],
  ])('are sent as the back end expects them: %s changes from %s to %s', (cover, recorded, sent) => {
    const { calculatePremiumData } = toDevazuRequest(quoted({ [cover]: recorded }));
    expect(calculatePremiumData).toMatchObject({ [cover]: sent });
  });

  // The upgrade that belongs to the new plan stays: Supreme keeps Supreme Plus, Elite keeps Elite
  // Plus, and Classic keeps neither. Hospital cash is dropped here, whereas a change of plan on
  // the first form keeps it.
  it.each([
    ['Classic', 'Supreme Plus, Elite Plus, Hospital cash', 'No', 'No'],
    ['Supreme', 'Elite Plus, Hospital cash', 'Yes', 'No'],
    ['Elite', 'Supreme Plus, Hospital cash', 'No', 'Yes'],
  ])('clear the sum insured for the new plan %s, and report that %s are switched off', (...row) => {
    const [plan, dropped, supremePlusCoverSelected, elitePlusCoverSelected] = row;
    const record = quoted({
      sumInsured: '1000000',
      hospitalCashbenefitOpted: 'on',
      supremePlusCoverSelected: 'Yes',
      elitePlusCoverSelected: 'Yes',
    });
    expect(PLAN_CHOICE.choose(record, plan)).toEqual([
      `Switched off because of the new plan: ${dropped}`,
    ]);
    expect(record.calculatePremiumData).toMatchObject({
      supremePlusCoverSelected,
      elitePlusCoverSelected,
      planType: plan,
      sumInsured: '',
      hospitalCashbenefitOpted: 'off',
    });
  });

  // Instalments remove the top-up for both kinds of customer, but shorten 3 years to 1 only for
  // the direct one. With one payment a year, nothing changes.
  it.each([
    ['Yes', '4', '1', 'No'],
    ['No', '4', '3', 'No'],
    ['Yes', '1', '3', 'Yes'],
  ] as const)(
    'for a direct customer (%s) with %s payments a year: %s years, top-up %s',
    (isdirectCustomer, installmentTerm, years, topUp) => {
      const record = quoted({ installmentTerm, periodOfInsurance: '3' }, { isdirectCustomer });
      addTopUpAndClearDefaultAnswers(record, '1000000');
      applyInstalmentLimits(record);
      expect(record.calculatePremiumData.periodOfInsurance).toBe(years);
      expect(record.isVTUOpted).toBe(topUp);
      expect(record.calculatePremiumData.vtuSumInsured).toBe(topUp === 'Yes' ? '1000000' : '');
    },
  );

  // The direct customer falls from 3 years to 1 and gets the 3 back. The other one is never
  // shortened, so the 2 years chosen in the meantime have to survive.
  it.each([
    ['Yes', '3'], // with instalments, direct customers can only buy one year
    ['No', '2'],
  ] as const)(
    'are restored with one payment a year (direct customer: %s)',
    (isdirectCustomer, years) => {
      const record = quoted({ periodOfInsurance: '3' }, { isdirectCustomer });
      addTopUpAndClearDefaultAnswers(record, '1500000');
      const { choose } = createPaymentsChoiceRestoringTopUp();
      // The second instalment option checks that the remembered top-up is not overwritten, as the
      // record no longer has one by then.
      for (const option of ['4', '12']) {
        choose(record, option);
        applyInstalmentLimits(record);
      }
      expect(record.isVTUOpted).toBe('No');
      // Stands for a change of term while paying in instalments.
      if (isdirectCustomer === 'No') record.calculatePremiumData.periodOfInsurance = '2';

      choose(record, '1');
      applyInstalmentLimits(record);
      expect(record).toMatchObject({
        isVTUOpted: 'Yes',
        calculatePremiumData: { periodOfInsurance: years, vtuSumInsured: '1500000' },
      });
    },
  );

  it('give the wellness benefit to two people', () => {
    const record = quoted();
    WELLNESS.setOn(record, true);
    const benefits = record.insuredDetailsData.map(
      (person) => person.isHealthNWellnessBenefitCoverageSelected,
    );
    // The daughter stays without the benefit, yet the quote as a whole is marked "Yes".
    expect(benefits).toEqual(['Yes', 'Yes', 'No']);
    expect(record.calculatePremiumData.isHealthNWellnessBenefitCoverageSelected).toBe('Yes');
  });

  // The place that a second adult would take is not passed on to the son. This test reads the
  // boolean that is stored for each person beside the "Yes" or "No".
  it('give the wellness benefit to adults only', () => {
    const record = quoted({}, {}, ['Self', 'Son']);
    WELLNESS.setOn(record, true);
    const [self, son] = record.insuredDetailsData;
    expect([self, son].map((one) => one.healthAndWellnessCover)).toEqual([true, false]);
  });
});

describe('a Devazu quote', () => {
  // Hospital cash is switched on only if both conditions hold: the customer is not direct, and the
  // session is a partner's.
  it.each([
    ['a direct customer in a partner session', 'Yes', true, 'off'],
    ["a partner's customer", 'No', true, 'on'],
    ["a bank's customer in a session of the insurer", 'No', false, 'off'],
  ] as const)(
    'starts for %s (direct: %s, partner session: %s) with hospital cash %s',
    (_, isdirectCustomer, isPartner, cash) => {
      const record = quoted({}, { isdirectCustomer });
      switchOnPartnerHospitalCash(record, isPartner);
      expect(record.calculatePremiumData.hospitalCashbenefitOpted).toBe(cash);
    },
  );

  it('needs new prices if the saved quote has only one', () => {
    expect(setDefaultsAndDetectMissingPrices(quoted())).toBe(false);
    // The screen offers three terms, so a single price is not enough.
    expect(
      setDefaultsAndDetectMissingPrices(quoted({}, { premiumQuoteDetails: [{ finalPremium: 9 }] })),
    ).toBe(true);
  });

  // The default fills in a missing answer but never replaces a given one. It also needs the right
  // user type and the flag that the question is asked.
  it('renews automatically for Ruvivo, unless the answer was "No"', () => {
    const renewal = (changes: Changes, asksRenewal = true) => {
      const record = quoted({}, changes);
      setDefaultsAndDetectMissingPrices(record, asksRenewal);
      return record.autoRenewal;
    };
    expect(renewal({ userType: 'ruvivoUser' })).toBe('Yes');
    expect(renewal({ userType: 'ruvivoUser', autoRenewal: 'No' })).toBe('No');
    expect(renewal({ userType: 'ravododUser' })).toBeUndefined();
    expect(renewal({ userType: 'ruvivoUser' }, false)).toBeUndefined();
  });
});

describe("the customer's other policies", () => {
  // Takes one record through three saves: with other policies, with customer details that are
  // already known, and with no policies.
  it('are written to the record and read back, and a "No" removes them', () => {
    const record = quoted({}, { isdirectCustomer: 'No' });
    const entries = {
      others: {
        isMoving: 'Yes',
        previous: {
          insurerName: 'Sagar Assurance',
          policyNumber: 'S-1',
          expiryDate: '31/01/2027',
          portingReason: 'Better cover',
        },
        hasPolicy: 'Yes',
        policyNumber: 'P-1',
        isEmployee: 'Yes',
        employeeNumber: 'E-1',
      },
      manager: { code: '1001', name: 'Sunil Patwardhan' },
    };
    const known = { insurerName: 'Sagar Assurance', sumInsured: '500000' }; // entered in another channel
    record.existingInsurerData = [known];
    applyPriceScreenEntries(record, entries);
    // The screen has no field for the sum insured of 500000, so it survives only if the entries
    // are merged into the known policy. The reason is one text on the screen but a list in the
    // record.
    expect(record.existingInsurerData).toMatchObject([
      { ...known, portingReason: ['Better cover'] },
    ]);
    expect(getPriceScreenEntries(record)).toEqual(entries);

    // The manager's name has to be added to these details without losing the customer ID.
    record.ruvivoDetails = { ruvivoCustomerId: 'C204' };
    applyPriceScreenEntries(record, entries);
    expect(record.ruvivoDetails).toMatchObject({
      ruvivoCustomerId: 'C204',
      lgName: 'Sunil Patwardhan',
    });

    // A fresh quote supplies the entries of a customer without other policies.
    const none = getPriceScreenEntries(quoted()).others;
    applyPriceScreenEntries(record, { ...entries, others: none });
    expect(record.existingInsurerData).toEqual([]);
    expect(getPriceScreenEntries(record).others).toEqual(none);
  });

  // `undefined` means that nothing is known about a previous insurer, and an untouched "No" must
  // not turn this into a statement that there is none. A known insurer, by contrast, is removed,
  // which leaves an empty list.
  it.each([
    [undefined, 'No', undefined], // perhaps only the back end has a previous insurer
    [[{ insurerName: 'Sagar Assurance' }], 'Yes', []],
  ])(
    'with %j known, start with “%s”, and are %j after a “No”',
    (known, firstAnswer, remainingPolicies) => {
      const record = quoted();
      record.existingInsurerData = known;
      // Makes the record look as if the question had never been answered.
      delete record.insuredDetailsData[0].isInsuredOptingForPortability;
      const entries = getPriceScreenEntries(record);
      expect(entries.others.isMoving).toBe(firstAnswer);
      applyPriceScreenEntries(record, {
        ...entries,
        others: { ...entries.others, isMoving: 'No' },
      });
      expect(record.existingInsurerData).toEqual(remainingPolicies);
      // An empty array is truthy, so the second row expects "No", while the first expects the
      // field to stay unset.
      expect(record.insuredDetailsData[0].isInsuredOptingForPortability).toBe(
        remainingPolicies && 'No',
      );
    },
  );

  // With the discount but no number in the record, the screen cannot tell the answer and leaves it
  // empty. Saving this empty answer must not cost the customer the discount; only an explicit "No"
  // does.
  it('keep the discount of an employee whose number the saved quote omits, until the question is answered', () => {
    const record = quoted({ vtuIsKVEmployee: 'Yes' }, { isVTUOpted: 'Yes' });
    // A function, because the request has to be built again after each change to the record.
    const discount = () => toDevazuRequest(record).calculatePremiumData.vtuIsKVEmployee;
    const entries = getPriceScreenEntries(record);
    applyPriceScreenEntries(record, entries);
    expect([entries.others.isEmployee, discount()]).toEqual(['', 'Yes']);
    applyPriceScreenEntries(record, {
      ...entries,
      others: { ...entries.others, isEmployee: 'No' },
    });
    expect(discount()).toBe('No');
  });

  // The last row shows that a customer who is not direct is not enough: the user type has to fit
  // as well.
  it.each([
    ['Yes', 'ravododUser', false],
    ['No', 'ruvivoUser', true],
    ['No', 'ostrelUser', false],
  ] as const)(
    'for direct customer "%s" and user type %s, need a manager: %s',
    (isdirectCustomer, userType, needed) => {
      expect(needsManagerCode(quoted({}, { isdirectCustomer, userType }))).toBe(needed);
    },
  );
});

describe('the top-up', () => {
  // Months count from 0, so this is 22 December 2026.
  const today = new Date(2026, 11, 22);

  // Someone born on 22/01/1961 is still 65 on that day and may buy the top-up, whereas someone
  // born on 22/12/1960 turns 66 on it and may not. The relationships count too: at 48, Self with a
  // nephew is refused, while two parents-in-law are accepted.
  it.each([
    ['22/01/1961', ['Self', 'Spouse'], true],
    ['22/12/1960', ['Self', 'Spouse'], false],
    ['14/03/1978', ['Self', 'Nephew'], false],
    ['14/03/1978', ['Self', 'Nice'], false],
    ['14/03/1978', ['Father in Law', 'Mother in Law'], true],
  ])(
    'is offered to a family with the eldest member born on %s, %j: %s',
    (elderMemberDob, people, offered) => {
      expect(canBuyTopUp(quoted({ elderMemberDob }, {}, people), today)).toBe(offered);
    },
  );

  // The price of 1050.1 includes 950 for the top-up, so the first removal leaves 100.1. The new
  // sum of 1500000 has no price yet, and removing it must not subtract anything again.
  it('is subtracted from the price only once, even if it is dropped before its new price arrives', () => {
    const record = quoted({}, { isVTUOpted: 'Yes' });
    record.premiumQuoteDetails = [
      { finalPremium: 1050.1, vtuSumInsuredPremiums: { 1000000: 950 } },
    ];
    removeTopUp(record);
    addTopUpAndClearDefaultAnswers(record, '1500000');
    removeTopUp(record);
    // Plain subtraction misses 100.1 by a floating-point error, so this exact comparison also
    // requires rounding.
    expect(record.premiumQuoteDetails[0].finalPremium).toBe(100.1);
    expect(record).toMatchObject({ isVTUOpted: 'No', calculatePremiumData: { vtuSumInsured: '' } });
  });

  it("is not part of the premium in a customer's link", () => {
    const record = quoted({ periodOfInsurance: '2' }, { isVTUOpted: 'Yes' });
    const topUp = { vtuSumInsuredPremiums: { 1000000: 950.1 } };
    // Index 1 holds the price for two years, the term of this quote. Without the 950.1 for the
    // top-up, 345.5 remains, which is rounded to 346.
    record.premiumQuoteDetails[1] = { finalPremium: 345.5 + 950.1, ...topUp };
    expect(getPremiumWithoutTopUp(record)).toBe(346);
  });
});

describe("Devazu's terms", () => {
  const inParts = { installmentTerm: '4' };
  const partner = { isdirectCustomer: 'No' } as const;
  // Savings compare a term with as many single years: 2 × 100 - 190 = 10 and 3 × 100 - 270 = 30.
  // In instalments, a direct customer gets a price for the first year only, while a bank's
  // customer keeps all three.
  it.each([
    ['with one payment', {}, {}, [100, 190, 270], ['₹3 a day + tax', 'Save ₹10', 'Save ₹30']],
    ['with a top-up', {}, { isVTUOpted: 'Yes' }, [100, 190, 270], ['', 'Save ₹10', 'Save ₹30']],
    [
      'for a direct customer who pays in instalments',
      inParts,
      {},
      [100, undefined, undefined],
      ['each payment', 'one payment only', 'one payment only'],
    ],
    [
      "for a bank's customer who pays in instalments",
      inParts,
      partner,
      [100, 190, 270],
      ['each payment', 'each payment', 'each payment'],
    ],
  ] as const)('have the right prices and notes %s', (_, data, changes, prices, notes) => {
    const record = quoted(data, changes);
    // Basis of the price per day: 912.5 / 365 = 2.5, shown as ₹3. With a top-up, this note stays
    // empty.
    record.premiumQuoteDetails[0].basePremiumwithHospitalCashCover = 912.5;
    expect(TERM_CHOICE.options(record).map(({ price }) => price)).toEqual(prices);
    expect(TERM_CHOICE.options(record).map(({ note }) => note)).toEqual(notes);
  });

  // Not even the one year whose price is known shows it. `toEqual` would also accept a `price`
  // that is present but `undefined`.
  it('have no prices for a saved quote that has only one', () => {
    const record = quoted({}, { premiumQuoteDetails: [{ finalPremium: 100 }] });
    expect(TERM_CHOICE.options(record)).toEqual(
      ['1', '2', '3'].map((years) => ({ years, note: '' })),
    );
  });
});
