import type { HealthPolicyRecord } from '../../src/app/health-insurance/shared/health.model';
import { Call, need, Refusal, refusing, Routes } from '../core';
import { Term } from './health-rates';
import { proposalCall } from './proposals';
import { Product, Quote } from './quote';
import { flags, priceCall, quoteOf } from './store';
import { usualRoutes } from './usual-routes';

const inPremiumDetails = ({ code, message }: Refusal) => ({
  PREMIUMDETAILS: { Result: { statusCode: code || 'E-0505', message } },
});

/** Customers' links to quotes for this city have expired. */
const EXPIRED = 'Shimla';

interface HealthWords<R> {
  /** The price of a term, the chosen one unless told, with its dates. */
  termOf(quote: Quote<R>, years?: Term): object;
  /** What a reply to a price tells besides. */
  more?(quote: Quote<R>): object;
  savedQuote(quote: Quote<R>): object;
}

/** The calls that health products answer alike, beside the usual ones. */
export function healthRoutes<R extends HealthPolicyRecord>(
  product: Product<R>,
  services: string,
  { more, savedQuote, termOf }: HealthWords<R>,
): Routes {
  const root = `${services}/Product/${product.name}`;
  /** How far the quote has come, as every premium reply tells it. */
  const progress = (quote: Quote<R>) => {
    const { isPaymentDone, sendLinkToCustomer, ...others } = flags(quote);
    return {
      ...others,
      QuoteId: quote.id,
      PaymentStatus: isPaymentDone,
      SendLinkToCustomer: sendLinkToCustomer,
      ...more?.(quote),
    };
  };
  return {
    ...usualRoutes(product, services, 'authenticationData'),

    [`POST ${root}/CalculatePremium`]: priceCall(product, inPremiumDetails, (quote) => ({
      PREMIUMDETAILS: {
        ...progress(quote),
        OneYearQuoteDetails: termOf(quote, 1),
        TwoYearQuoteDetails: termOf(quote, 2),
        ThreeYearQuoteDetails: termOf(quote, 3),
      },
    })),

    [`POST ${root}/SaveProposerAndInsuredDetails`]: priceCall(
      product,
      inPremiumDetails,
      (quote) => ({
        PREMIUMDETAILS: {
          ...progress(quote),
          QuoteDetails: termOf(quote),
          ReferralStatus: quote.referral,
        },
      }),
      product.checkComplete,
    ),

    [`POST ${root}/GProposal`]: proposalCall(product, {
      block: ({ authenticationData }) => authenticationData,
      needs: ['emailId', 'isOTPVerified', 'referralStatus'],
      reply: (StatusCode, Message) => ({ SAVEDDETAILS: { StatusCode, Message } }),
    }),

    [`POST ${root}/RetreiveQuoteDeatils`]: refusing(
      ({ code, message }) =>
        code === 'expired'
          ? { errorMessage: message }
          : { result: { statusCode: 'E-054' }, data: { Message: message } },
      ({ body }: Call<{ quoteId: string; isSendlinkExpiry: boolean }>) => {
        const quote = quoteOf(need(body, 'quoteId', 'isSendlinkExpiry').quoteId, product);
        if (body.isSendlinkExpiry && quote.record.calculatePremiumData.city === EXPIRED) {
          throw new Refusal(
            'This link has expired. Please ask your agent for a new one',
            'expired',
          );
        }
        return savedQuote(quote);
      },
    ),
  };
}
