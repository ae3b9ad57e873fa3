/**
 * Simulated back end for Repayo, insurance that pays the instalments of a loan.
 *
 * - If the borrower answers a health question with "Yes", an underwriter has to approve the
 *   proposal, or a doctor if the illness is grave.
 * - If the bank Rozuvu sells the policy, its relationship manager must be known before the customer
 *   gets a link or the proposer is saved.
 *
 * There are no routes for payments and for the proposal document, because the app uses Sampara's.
 */
import type { Repayo } from '../../src/app/repayo/repayo.model';
import { Routes } from '../core';
import { ageOf, fromTomorrow, readDate } from '../dates';
import {
  accidentPrice,
  accidentProposal,
  accidentSearch,
  dates,
  premiumDetails,
  pricedModel,
  proposerCall,
} from '../quotes/accident';
import { consentRoutes } from '../quotes/consent';
import { getDocument, listDocuments, upload } from '../quotes/documents';
import { paise } from '../quotes/money';
import { isGrave } from '../quotes/people';
import { Price, Product, Quote } from '../quotes/quote';
import { flags, knownFlags, savedQuoteCall } from '../quotes/store';
import { inTexts, withoutGaps } from '../quotes/writing';
import { checkComplete, checkManager, checkRecord, customerOf, illnessesOf, isIll } from './checks';

export { samples } from './samples';

const SERVICES = '/api/backend/repayoplan/Services';
const ROOT = `${SERVICES}/Product/Repayo`;
const RISKY: Record<string, number> = {
  Driver: 1.4,
  'Factory worker': 1.3,
  'Police or armed forces': 1.6,
};

export const product: Product<Repayo> = {
  tells: { writing: [withoutGaps, inTexts] },
  name: 'Repayo',
  letters: 'RPY',
  about: { text: 'pays the instalments of a loan', word: 'loan' },
  consent: { at: `${SERVICES}/OTP`, names: ['Repayo'] },
  block: ({ authenticationDetails }) => authenticationDetails,
  price,
  checkComplete,
  customer: customerOf,
  pageModel: (quote) => pricedModel(quote, answer(quote)),
};

export const routes: Routes = {
  [`POST ${ROOT}/calculatePremium`]: accidentPrice(product, answer),
  [`POST ${ROOT}/saveProposer`]: proposerCall(product),
  [`POST ${ROOT}/gProposalService`]: accidentProposal(product, ({ record }) =>
    checkManager(record),
  ),
  [`POST ${ROOT}/retreiveQuoteDetails`]: savedQuoteCall(product, savedQuote),
  [`POST ${ROOT}/getAgentPendingQuotes`]: accidentSearch(product),
  [`POST ${ROOT}/DocumentUpload`]: upload(product),
  [`GET ${ROOT}/DocumentDetails`]: listDocuments(product),
  [`GET ${ROOT}/GetDocument`]: getDocument,
  ...consentRoutes(product),
};

function price(record: Repayo): Price {
  checkRecord(record);
  return {
    ...fromTomorrow(1),
    due: figures(record).finalPremium,
    otherPrices: [],
    mayLack: 25,
    referral: illnessesOf(record).some(isGrave) ? 'Doctor' : isIll(record) ? 'Underwriter' : 'STP',
  };
}

function figures({ insuredDetails, product: { sumInsured } }: Repayo) {
  const [{ dateOfBirth, occupation = '' }] = insuredDetails;
  const age = ageOf(readDate(dateOfBirth)!);
  const baseCoverPremium = paise(
    (Number(sumInsured) / 1000) * (2 + age / 20) * (RISKY[occupation] ?? 1),
  );
  const half = paise(baseCoverPremium * 0.09);
  return {
    baseCoverPremium,
    ...{ sgst: half, cgst: half, igst: 0, utgst: 0 },
    finalPremium: paise(baseCoverPremium + 2 * half),
  };
}

function answer(quote: Quote<Repayo>) {
  const { record } = quote;
  return {
    quoteId: quote.id,
    data: {
      authenticationDetails: record.authenticationDetails,
      referalStatus: quote.referral,
      product: { ...record.product, periodOfInsurance: '1' },
      insuredDetails: record.insuredDetails.map(({ relationshipWithProposer }) => ({
        relationshipWithProposer: relationshipWithProposer.toUpperCase(),
        sumInsured: record.product.sumInsured,
      })),
      premiumDetails: premiumDetails(quote, figures(record)),
    },
  };
}

/**
 * Returns the saved quote, including placeholders that the app has sent, such as the last name ".".
 * The campaign code and the flags that are "No" are left out.
 */
function savedQuote(quote: Quote<Repayo>) {
  const { bankinfo, cKYCNumber, insuredDetails, product, proposerDetails } = quote.record;
  const { eKYCVerified, offline, offlineConsent, quoteStatus } = knownFlags(quote);
  const known = Object.entries({ ...flags(quote), offline, offlineConsent });
  return {
    ...Object.fromEntries(known.filter(([, flag]) => flag === 'Yes')),
    quoteId: quote.id,
    status: quoteStatus,
    authenticationDetails: { agentId: quote.agentId },
    product,
    insuredDetails: insuredDetails.map((one) => ({ ...one, sumInsured: product.sumInsured })),
    proposerDetails,
    quotedata: { ...figures(quote.record), ...dates(quote) },
    bankinfo,
    referralStatus: quote.referral,
    ...(quote.kycVerified !== undefined && { ekycverified: eKYCVerified }),
    ckycnumber: cKYCNumber,
  };
}
