/*
 * Checks the rules for offline payments through plain function calls, without rendering a page or
 * calling a back end. The cases follow a payment from the options offered, through the checks on
 * amounts, cheque dates and receipts, to the request fields and the transaction number. Amounts go
 * in as the text of a form field, and many cases compare the exact message that the user reads, so
 * rewording a message means changing the expected text here too.
 */
import { INVALID_DATE_TEXT } from '../fields/dates';
import {
  createReceiptAndChequeRules,
  createRuvivoPaymentRules,
  listAllowedPaymentTypes,
} from '../summary/offline-payment-rules';
import {
  calculateMissingAmount,
  ChosenReceipt,
  createChequePaymentFields,
  createReceiptPaymentFields,
  getAllowedAmountsText,
  getAmountDifferenceText,
  getAmountForNewReceipt,
  getChequeDateErrorText,
  getChequeDateRange,
  getOrCreateTransactionNumber,
  getReceiptAmountErrorText,
  listOfflinePaymentOptions,
  PaymentEntries,
  updateDefaultReceiptAmounts,
} from './offline.rules';

/**
 * The default balance of 1,000,000 is far above the premiums used here, so it limits an amount
 * only where a case passes its own balance. The premium of 10000 is the one for which the amount
 * counts as filled in.
 */
const receipt = (receiptNumber: string, amount: string, balanceAmount = 1e6): ChosenReceipt => ({
  receiptNumber,
  amount,
  balanceAmount,
  premium: 10000,
});
const CHEQUE = {
  amount: '9950.50',
  chequeNumber: '123456',
  chequeDate: '01/03/2024',
  bankName: 'Nilgiri Bank',
  branchName: 'Ooty',
};

describe('offline payments', () => {
  const OFFICE = createReceiptAndChequeRules('Home');

  // The expected order is the fixed order of the options, not that of the modes. The link is
  // offered even when no payment type is allowed, and the mode "online" adds no option of its own.
  it.each([
    [
      'all allowed payment types and a link',
      ['receipt', 'cheque', 'online'],
      OFFICE,
      'Receipt Cheque link',
    ],
    ['only a link if nothing is allowed', [], OFFICE, 'link'],
    [
      'only the payment types of the product',
      ['receipt', 'cheque'],
      { ...OFFICE, rulesByType: { Cheque: {} } },
      'Cheque link',
    ],
    [
      'the payment types of a bank to its sellers',
      ['cheque'],
      createRuvivoPaymentRules('Home'),
      'Cheque FundsTransfer ApprovedReference DirectDebitFromRUVIVO link',
    ],
  ])('offers %s', (_, modes, office, ways) => {
    expect(
      listOfflinePaymentOptions(listAllowedPaymentTypes(office, modes))
        .map(({ value }) => value)
        .join(' '),
    ).toBe(ways);
  });

  // Text that isn't a valid amount counts as zero. That is why "-500" doesn't reduce the 10500 and
  // ₹500 is too much, and why "1e4" leaves the whole premium missing although Number would read it
  // as 10000. A shortfall equal to the allowed one still passes, but one paisa more doesn't.
  it.each([
    [10000, 100, ['10000'], ''],
    [10000, 100, ['9900'], '₹100 less than the premium'],
    [10000, 100, ['9899.99'], '₹100.01 still missing'],
    [10000, 100, ['10000.01'], '₹0.01 too much'],
    [10000, 0, ['9999.99'], '₹0.01 still missing'],
    [15762.21, 0, ['6281.18', '9481.03'], ''], // with floating-point numbers, the sum would be too high
    [10000, 0, ['10500', '-500'], '₹500 too much'],
    [10000, 0, ['1e4'], '₹10,000 still missing'],
  ])(
    'for a premium of ₹%d with an allowed shortfall of ₹%d, describes the payments %j as "%s"',
    (premium, shortfall, amounts, words) => {
      const parts = amounts.map((amount) => ({ amount }));
      expect(getAmountDifferenceText(calculateMissingAmount(premium, parts), shortfall)).toBe(
        words,
      );
    },
  );

  // When the allowed shortfall reaches the premium, a range would start at ₹0, so the text names
  // just the upper limit.
  it.each([
    [7359.66, 100, '₹7,259.66 to ₹7,359.66'],
    [4716.87, 0, 'Exactly ₹4,716.87'],
    [600, 600, 'Up to ₹600'],
  ])(
    'for a premium of ₹%d with an allowed shortfall of ₹%d, asks for "%s"',
    (premium, shortfall, words) => {
      expect(getAllowedAmountsText(premium, shortfall)).toBe(words);
    },
  );

  // Months count from 0 in Date, so 11 is December and 2 is March. Going back 85 days from 15
  // March crosses 29 February, as 2024 is a leap year.
  it('accepts cheques from 85 days before the policy starts', () => {
    expect(getChequeDateRange('15/03/2024')).toEqual({
      first: new Date(2023, 11, 21),
      last: new Date(2024, 2, 15),
    });
  });

  // Both ends of the range are accepted, and the days just outside them are refused. 31/02/2024
  // has the right format but doesn't exist, so it is refused before the range is looked at.
  it.each([
    ['21/12/2023', ''],
    ['15/03/2024', ''],
    ['20/12/2023', 'Enter a date on or after 21/12/2023'],
    ['16/03/2024', 'Cheque Date should be on or before policy start Date (15/03/2024)'],
    ['31/02/2024', INVALID_DATE_TEXT],
  ])('a cheque dated %s gets the message "%s"', (date, problem) => {
    expect(getChequeDateErrorText(date, '15/03/2024')).toBe(problem);
  });

  it('accepts a cheque of any date if the start of the policy is unknown', () => {
    expect([getChequeDateRange(''), getChequeDateErrorText('16/03/2024', '')]).toEqual([
      undefined,
      '',
    ]);
  });

  // The last two cases differ: a covered premium gives a successful outcome with an empty amount,
  // while reaching the maximum gives a failure with a message.
  it.each<[string, ChosenReceipt[], number, number, string]>([
    ['the whole premium', [], 20000, 2, '10000'],
    ['its whole balance if that is less', [], 7500.5, 2, '7500.50'],
    ['what another receipt leaves unpaid', [receipt('A', '7500.25')], 20000, 2, '2499.75'],
    ['nothing if the premium is already covered', [receipt('A', '10000')], 20000, 2, ''],
    [
      'nothing if no more receipts are allowed',
      [receipt('A', '1')],
      20000,
      1,
      'please select only 1 receipts',
    ],
  ])('a chosen receipt pays %s', (_, chosen, balanceAmount, most, result) => {
    const choice = getAmountForNewReceipt({ balanceAmount }, chosen, 10000, most);
    expect(choice.ok ? choice.value : choice.messages[0]).toBe(result);
  });

  // An amount counts as typed if it differs from what the app would have filled in for the old
  // premium. In the second case, A would have got 10000, so its 4000 stays. B had the expected
  // 6000, so it is raised towards the missing 8000 and stops at its balance of 7000.
  it.each([
    ['a receipt that covered the whole premium', [receipt('A', '10000')], '12000'],
    [
      'the second receipt, up to its balance',
      [receipt('A', '4000'), receipt('B', '6000', 7000)],
      '4000 7000',
    ],
    ['no amount that the user has typed', [receipt('A', '9950')], '9950'],
    [
      'no amounts if the user has corrected one of them',
      [receipt('A', '3000'), receipt('B', '6000')],
      '3000 6000',
    ],
  ])('a new premium changes what receipts pay: %s', (_, chosen, amounts) => {
    const now = updateDefaultReceiptAmounts(12000, chosen);
    expect(now.map(({ amount }) => amount).join(' ')).toBe(amounts);
    // With an unchanged premium, the update has to give back the same amounts, whether typed or
    // filled in.
    expect(updateDefaultReceiptAmounts(10000, chosen)).toEqual(chosen);
  });

  // The whole balance may be used. Zero and negative amounts get the same message as an empty
  // field.
  it.each([
    ['500.50', ''],
    ['500.51', 'please give less than balance amount'],
    ['', 'Receipt amount is mandatory'],
    ['0', 'Receipt amount is mandatory'],
    ['-5', 'Receipt amount is mandatory'],
  ])('the amount "%s" from a receipt of ₹500.50 gets the message "%s"', (amount, problem) => {
    expect(getReceiptAmountErrorText(amount, 500.5)).toBe(problem);
  });

  // A missing second amount is an empty string for receipts but null for a cheque, and toEqual
  // tells the two apart.
  it('sends only the details of the chosen payment type', () => {
    const none = { bankName: '', branchName: '', chequeDate: '', chequeNumber: null };
    const one = { strPaymentType: 'Receipt', amount1: 9000.5, receiptNo1: 'A', ...none };
    const first = receipt('A', '9000.50');
    expect(createReceiptPaymentFields([first])).toEqual({ ...one, amount2: '', receiptNo2: '' });
    expect(createReceiptPaymentFields([first, receipt('B', '7')])).toEqual({
      ...one,
      amount2: 7,
      receiptNo2: 'B',
    });
    expect(createChequePaymentFields(CHEQUE)).toEqual({
      strPaymentType: 'Cheque',
      amount1: 9950.5,
      amount2: null,
      receiptNo1: '',
      receiptNo2: '',
      chequeNumber: '123456',
      chequeDate: '01/03/2024',
      bankName: 'Nilgiri Bank',
      branchName: 'Ooty',
    });
  });

  it('finds the transaction number of a payment at a bank', () => {
    const entries: PaymentEntries = {
      Receipt: { chosen: [receipt('A', '1')] },
      Cheque: CHEQUE,
      FundsTransfer: 'F7',
      ApprovedReference: 'R8',
    };
    const types = ['Receipt', 'Cheque', 'FundsTransfer', 'ApprovedReference'] as const;
    expect(types.map((type) => getOrCreateTransactionNumber(type, entries, 'Q1'))).toEqual([
      'A',
      '123456',
      'F7',
      'R8',
    ]);
    // This payment type has no entry to take a number from, so six random digits are put before
    // the quote ID. The test can check just the pattern.
    expect(getOrCreateTransactionNumber('DirectDebitFromRUVIVO', entries, 'Q1')).toMatch(
      /^\d{6}Q1$/,
    );
  });
});
