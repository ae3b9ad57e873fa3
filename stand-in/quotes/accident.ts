import {
  PriceReply,
  readPriceReply,
} from '../../src/app/personalaccident-insurance/shared/accident-replies';
import { AccidentRecord } from '../../src/app/personalaccident-insurance/shared/accident.model';
import { Answer, Call, need, Refusal, refusing } from '../core';
import { writeDate } from '../dates';
import { paise } from './money';
import { proposalCall } from './proposals';
import { Numbered, Product, Quote } from './quote';
import { search } from './search';
import { keepQuote, knownFlags, premiumFlags, quoteOf } from './store';

/** Returns the reply to a refused request, in the format of the accident plans and of Repayo. */
const refused = ({ code, faults, message }: Refusal) => ({
  result: {
    Success: false,
    statusCode: code || 'E-0505',
    message: faults ? 'Validation Failed' : message,
    validationErrors: faults,
  },
});
const PRICED = 'Premium calculated Successfully';

type Priced = Omit<PriceReply, 'result'>;

/**
 * Answers requests for a price. For a new quote, the reply lacks `Success`, so the app has to
 * recognise the success by the message.
 */
export function accidentPrice<R extends Numbered>(
  product: Product<R>,
  answer: (quote: Quote<R>) => Priced,
): Answer<R> {
  return refusing(refused, ({ body }) => ({
    ...answer(keepQuote(product, body)),
    result: { message: PRICED, Success: body.quoteId ? true : undefined },
  }));
}

/** Saves the proposer's details, or replies with an error message for each wrong field. */
export function proposerCall<R extends Numbered>(product: Product<R>): Answer<R> {
  return refusing(
    ({ faults, message }) => ({
      result: { Success: false, validationErrors: faults ?? { proposer: message } },
    }),
    ({ body }) => {
      const quote = keepQuote(product, body, product.checkComplete);
      return { result: { Success: true }, data: { premiumDetails: premiumFlags(quote) } };
    },
  );
}

/**
 * Answers searches for quotes. `sendLinkToCustomer` is "yes" or "no", while most other products
 * reply "YES" or "NO".
 */
export function accidentSearch<R>(product: Product<R>): Answer<never> {
  return (call) => {
    const found = search(product, 'authenticationDetails')(call) as {
      data?: { sendLinkToCustomer: string }[];
    };
    const data = found.data?.map((row) => ({
      ...row,
      sendLinkToCustomer: row.sendLinkToCustomer.toLowerCase(),
    }));
    return { ...found, data };
  };
}

export function dates({ expiryDate, startDate }: Pick<Quote, 'startDate' | 'expiryDate'>) {
  return {
    policyStartDate: `${writeDate(startDate)} 00:00:00`,
    policyExpiryDate: writeDate(expiryDate),
  };
}

export function premiumDetails<R>(
  quote: Quote<R>,
  amounts: { finalPremium: number; sgst: number; cgst: number },
) {
  return {
    ...premiumFlags(quote),
    quoteDetails: {
      ...amounts,
      ...dates(quote),
      totalTaxValue: paise(amounts.sgst + amounts.cgst),
    },
  };
}

/** Returns the quote's record as the app stores it after receiving this price. */
export function pricedModel<R extends AccidentRecord>(quote: Quote<R>, answer: Priced) {
  const priced = readPriceReply({ ...answer, result: { message: PRICED } }, { quoteId: '' });
  if (!priced.ok) throw new Error('No price');
  const { price, peopleSums } = priced.value;
  return {
    ...quote.record,
    ...knownFlags(quote),
    insuredDetails: quote.record.insuredDetails.map((one, at) => ({ ...one, ...peopleSums[at] })),
    otpVerified: quote.otpVerified,
    referalReason: quote.referral,
    price,
  };
}

const refusedResult = (message?: string) => ({ result: { statusCode: 'E-001', message } });
const refusedProposal = (Message: string) => ({ data: { Message }, ...refusedResult() });

interface Sent {
  quoteId: string;
  sendLinktoCustomer?: string;
}

/**
 * Answers requests that submit the proposal or send the customer a link. `check` can refuse them.
 *
 * `SAVEDDETAILS` in the reply confirms that a signed form was uploaded, even if the proposal is
 * refused.
 */
export function accidentProposal<R>(
  product: Product<R>,
  check: (quote: Quote<R>, sent: Sent) => void,
): Answer<never> {
  const handIn = proposalCall(product, {
    block: ({ authenticationData }) => authenticationData,
    needs: ['isOTPVerified'],
    reply: (StatusCode, Message) => ({ StatusCode, Message }),
  });
  return refusing(
    ({ message }) => refusedProposal(message),
    (call: Call<Sent>) => {
      const quote = quoteOf(need(call.body, 'quoteId').quoteId, product);
      check(quote, call.body);
      const isLink = call.body.sendLinktoCustomer?.toLowerCase() === 'yes';
      const form = !isLink && quote.formSigned && { SAVEDDETAILS: { StatusCode: 'S-001' } };
      const { Message, StatusCode } = handIn(call as never) as Record<string, string>;
      if (StatusCode !== 'S-001') {
        return form ? { ...form, ...refusedResult(Message) } : refusedProposal(Message);
      }
      return { ...form, data: isLink ? { StatusCode } : { Message } };
    },
  );
}
