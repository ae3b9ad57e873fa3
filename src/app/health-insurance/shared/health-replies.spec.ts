/*
 * Checks how replies to price requests and saved proposals become outcomes. Prices go through
 * `readHealthPremium`, with or without a record that names the chosen term, and saved proposals go
 * through `readSavedProposal`. The tests override only the reply fields that matter to them.
 */
import { readHealthPremium, readSavedProposal } from './health-replies';

const quote = (finalPremium: number) => ({ finalPremium });
/**
 * The three amounts differ, so a price in the wrong position fails the test.
 */
const PRICES = {
  QuoteId: 'Q1',
  OneYearQuoteDetails: quote(1),
  TwoYearQuoteDetails: quote(2),
  ThreeYearQuoteDetails: quote(3),
};

describe('the replies of the health products', () => {
  it('have the prices in the order of their terms', () => {
    const outcome = readHealthPremium({
      PREMIUMDETAILS: { ...PRICES, PaymentStatus: 'Yes', vtuQuoteId: 'V1', Result: {} },
    });
    expect(outcome).toMatchObject({
      ok: true,
      value: {
        quoteId: 'Q1',
        prices: [quote(1), quote(2), quote(3)],
        vtuQuoteId: 'V1',
        flags: { isPaymentDone: 'Yes' },
      },
    });
  });

  it.each([undefined, {}])(
    'can have a price for one year only, unless a longer term is chosen',
    (longer) => {
      // Undefined is a missing term, and {} is a term without `finalPremium`. Both end the list
      // after one year, so the three-year price is dropped although the reply has it: a price's
      // index must stay its term minus 1.
      const TwoYearQuoteDetails = longer as undefined;
      const reply = { PREMIUMDETAILS: { ...PRICES, TwoYearQuoteDetails, Result: {} } };
      const read = (periodOfInsurance: string, sendLinkToCustomer?: 'Yes') =>
        readHealthPremium(reply, {
          calculatePremiumData: { periodOfInsurance },
          sendLinkToCustomer,
        });
      expect(read('1')).toMatchObject({ ok: true, value: { prices: [quote(1)] } });
      const message =
        'No price is available for a term of 2 years. Choose another term, or change the family';
      expect(read('2')).toEqual({ ok: false, messages: [message], reason: 'other-term' });
      // Family and term are fixed once the customer has the link.
      const toldLater =
        'No price is available for a term of 2 years. To choose another term, start a new quote';
      expect(read('2', 'Yes')).toMatchObject({ ok: false, messages: [toldLater] });
    },
  );

  // Only the exact pair of code and message means 'declined'. The same code with another message
  // gives no reason.
  it.each([
    ['E-0505', 'Too old', undefined],
    ['E-001', 'Premium calculation failed', 'declined'],
    ['E-001', 'Try later', undefined],
  ])('refuse a price with %s "%s"', (statusCode, message, reason) => {
    // The empty `QuoteId` is enough for a refusal, even though the reply has prices.
    const PREMIUMDETAILS = { ...PRICES, QuoteId: '', Result: { statusCode, message } };
    expect(readHealthPremium({ PREMIUMDETAILS })).toEqual({
      ok: false,
      messages: [message],
      reason,
    });
  });

  it('confirm a saved proposal only if they have its price', () => {
    const details = { QuoteId: 'Q1', ReferralStatus: 'STP', Result: { message: 'PAN is wrong' } };
    expect(readSavedProposal({ PREMIUMDETAILS: details })).toMatchObject({
      ok: false,
      messages: ['PAN is wrong'],
    });
    const saved = (QuoteDetails: object) =>
      readSavedProposal({ PREMIUMDETAILS: { ...details, QuoteDetails: QuoteDetails as never } });
    expect(saved(quote(9.5))).toMatchObject({ ok: true, value: { quote: quote(9.5) } });
    // Details without `finalPremium` throw, whereas missing details give a refusal.
    expect(() => saved({ CGST: 9 })).toThrow();
  });
});
