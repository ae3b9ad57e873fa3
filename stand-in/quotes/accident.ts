import {
  PriceReply,
  readPrice,
} from '../../src/app/personalaccident-insurance/shared/accident-replies';
import { Answer, Call, need, Refusal, refusing } from '../core';
import { writeDate } from '../dates';
import { paise } from './money';
import { proposalCall } from './proposals';
import { Product, Quote } from './quote';
import { premiumFlags, quoteOf, knownFlags } from './store';

/** How accident and loan cover are answered. */
export const refused = ({ code, faults, message }: Refusal) => ({
  result: {
    Success: false,
    statusCode: code || 'E-0505',
    message: faults ? 'Validation Failed' : message,
    validationErrors: faults,
  },
});
export const DONE = {
  Success: true,
  statusCode: 'S-0001',
  message: 'Premium calculated Successfully',
};

export function dates({ expiryDate, startDate }: Pick<Quote, 'startDate' | 'expiryDate'>) {
  return {
    policyStartDate: `${writeDate(startDate)} 00:00:00`,
    policyExpiryDate: writeDate(expiryDate),
  };
}

/** The price, and how far the sale has come. Some amounts are texts. */
export function premiumDetails<R>(
  quote: Quote<R>,
  amounts: { finalPremium: number; sgst: number; cgst: number },
) {
  return {
    ...premiumFlags(quote),
    quoteDetails: {
      ...amounts,
      ...dates(quote),
      finalPremium: String(amounts.finalPremium),
      totalTaxValue: paise(amounts.sgst + amounts.cgst),
    },
  };
}

/** The record as the app keeps it, with what it reads in the last answer. */
export function pricedModel<R>(quote: Quote<R>, answer: PriceReply) {
  const priced = readPrice(answer);
  return {
    ...quote.record,
    ...knownFlags(quote),
    otpVerified: quote.otpVerified,
    referalReason: quote.referral,
    ...(priced.ok && { price: priced.value.price }),
  };
}

const said = (StatusCode: string, Message: string) => ({
  data: { StatusCode, Message },
  result: { statusCode: StatusCode, message: Message },
});

interface Sent {
  quoteId: string;
  sendLinktoCustomer?: string;
}

/** Answers a proposal, unless `check` refuses it. */
export function accidentProposal<R>(
  product: Product<R>,
  check: (quote: Quote<R>, sent: Sent) => void,
): Answer<never> {
  const handIn = proposalCall(product, {
    block: ({ authenticationData }) => authenticationData,
    needs: ['isOTPVerified'],
    reply: said,
  });
  return refusing(
    ({ message }) => said('E-001', message),
    (call: Call<Sent>) => {
      const quote = quoteOf(need(call.body, 'quoteId').quoteId, product);
      check(quote, call.body);
      const reply = handIn(call as never) as ReturnType<typeof said>;
      // What comes with a signed form is answered in a way of its own.
      const isSigned = call.body.sendLinktoCustomer === 'NO' && quote.formSigned;
      return isSigned ? { SAVEDDETAILS: reply.data } : reply;
    },
  );
}
