import type { HealthPolicyRecord } from '../../src/app/health-insurance/shared/health.model';
import { Refusal, Routes } from '../core';
import { onlySet } from './health-quotes';
import { Term } from './health-rates';
import { proposalCall } from './proposals';
import { Product, Quote } from './quote';
import { premiumFlags, priceCall, savedQuoteCall } from './store';
import { usualRoutes } from './usual-routes';

const inPremiumDetails = ({ code, message }: Refusal) => ({
  PREMIUMDETAILS: { Result: { statusCode: code || 'E-0505', message } },
});

interface HealthWords<R> {
  /** Returns the price and the dates for a term, by default for the chosen one. */
  termOf(quote: Quote<R>, years?: Term): object | undefined;
  /** Returns fields that this product adds to the reply to a price request. */
  more?(quote: Quote<R>): object;
  savedQuote(quote: Quote<R>): object;
}

/** Returns the `usualRoutes` and the routes that most health products share. */
export function healthRoutes<R extends HealthPolicyRecord>(
  product: Product<R>,
  services: string,
  { more, savedQuote, termOf }: HealthWords<R>,
): Routes {
  const root = `${services}/Product/${product.name}`;
  /** Returns the quote id and those flags of the sale that are "Yes", such as `declarations`. */
  const progress = (quote: Quote<R>) => ({ ...onlySet(premiumFlags(quote)), QuoteId: quote.id });
  return {
    ...usualRoutes(product, services, 'authenticationData'),

    [`POST ${root}/CalculatePremium`]: priceCall(product, inPremiumDetails, (quote) => ({
      PREMIUMDETAILS: {
        ...progress(quote),
        ...more?.(quote),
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
      reply: (StatusCode, Message) => ({
        SAVEDDETAILS: StatusCode === 'S-001' ? { StatusCode } : { StatusCode, Message },
      }),
    }),

    [`POST ${root}/RetreiveQuoteDeatils`]: savedQuoteCall(
      product,
      savedQuote,
      ({ calculatePremiumData: { city } }) => city,
    ),
  };
}
