/**
 * Simulated back end for Nirvasa, basic health insurance.
 *
 * - For tests of expired links, a customer's link is always expired if the proposer lives in
 *   Shimla.
 * - An underwriter has to approve the proposal if an insured person has a grave illness, such as
 *   cancer.
 *
 * Saved quotes have a start date with a time, and the number of instalments as text.
 */
import {
  toNirvasaRequest,
  withoutPlaceholderName,
} from '../../src/app/health-insurance/nirvasa/nirvasa-request';
import type {
  PaymentFrequency,
  RootObject,
} from '../../src/app/health-insurance/nirvasa/nirvasa.model';
import { NIRVASA_HEALTH } from '../../src/app/health-insurance/nirvasa/questions';
import { Answer, Call, need, Refusal, refusing, Routes } from '../core';
import { ageOf, fromTomorrow, readDate, writeDate } from '../dates';
import { getExpiryDate, listDocuments, printProposal } from '../quotes/documents';
import { rateAt } from '../quotes/health-rates';
import { paise } from '../quotes/money';
import { statusChange } from '../quotes/payments';
import { isChild, isGrave } from '../quotes/people';
import { Proposal, proposalCall } from '../quotes/proposals';
import { Price, Product, Quote } from '../quotes/quote';
import {
  flags,
  knownFlags,
  premiumFlags,
  priceCall,
  savedFlags,
  savedQuoteCall,
} from '../quotes/store';
import { usualRoutes } from '../quotes/usual-routes';
import { withoutGaps } from '../quotes/writing';
import { checkComplete, checkRecord } from './checks';

export { samples } from './samples';

const SERVICES = '/api/backend/nirvasa/Services';
const ROOT = `${SERVICES}/Product/Nirvasa`;
const FREQUENCIES: readonly PaymentFrequency[] = ['1', '2', '4', '12'];
const IN_PARTS = 1.04;
const TAXED = 1.18;

export const product: Product<RootObject> = {
  name: 'Nirvasa',
  letters: 'NVP',
  about: { text: 'covers hospital stays at a low price', word: 'basic' },
  consent: { at: `${SERVICES}/OTP`, names: ['Nirvasa'] },
  tells: { writing: [withoutGaps], documentsByName: true, counts: true },
  block: ({ authenticationDetails }) => authenticationDetails,
  price,
  checkComplete,
  customer: ({ insuredDetails: [{ firstName, lastName }], proposerDetails: proposer }) =>
    proposer.firstName ? proposer : { ...proposer, firstName, lastName },
  pageModel,
};

const refused = ({ code, faults, message }: Refusal) => ({
  result: {
    Success: false,
    statusCode: code || 'E-0505',
    ...(faults ? { validationErrors: faults } : { message }),
  },
});
const DONE = { Success: true, message: 'Premium calculated Successfully' };

export const routes: Routes = {
  ...usualRoutes(product, SERVICES, 'authenticationDetails'),
  [`POST ${ROOT}/sendMailPrintPolicy`]: printProposal('authenticationDetails'),
  [`POST ${ROOT}/expiryDate`]: getExpiryDate,

  [`POST ${ROOT}/calculatePremium`]: priceCall(product, refused, (quote) => ({
    quoteId: quote.id,
    ...premiumFlags(quote),
    data: { ...prices(quote.record), ...allFlags(quote) },
    result: DONE,
  })),

  // Calculates the prices without saving the quote. The reply has no quote id.
  [`POST ${ROOT}/getQuote`]: refusing(refused, ({ body }: Call<RootObject>) => {
    checkRecord(need(body, 'quoteId'));
    return { data: prices(body), result: DONE };
  }),

  [`POST ${ROOT}/saveProposer`]: priceCall(
    product,
    refused,
    (quote) => {
      fileForm60(quote);
      const data = { ...allFlags(quote), policyStartDate: writeDate(quote.startDate) };
      return { data, result: { ...DONE, message: 'Saved' } };
    },
    checkComplete,
  ),

  // The reply contains a status code only if the app asks to send the customer a link.
  [`POST ${ROOT}/gProposalService`]: ((call: Call<Proposal>) =>
    proposalCall(product, {
      block: ({ authData }) => authData,
      needs: ['isOTPVerified'],
      reply: (StatusCode, Message) => ({
        data: { Message, ...(call.body.sendLinktoCustomer === 'Yes' && { StatusCode }) },
      }),
    })(call)) satisfies Answer<Proposal>,

  [`POST ${ROOT}/retrievequotedetails`]: savedQuoteCall(
    product,
    savedQuote,
    (record) => record.proposerDetails.city,
  ),

  [`GET ${ROOT}/DocumentDetails`]: ((call) => {
    const reply = listDocuments(product)(call as never) as { documents?: object[] };
    const named = reply.documents?.map((one) => ({ ...one, fileType: undefined }));
    return { ...reply, documents: named };
  }) satisfies Answer,

  [`POST ${SERVICES}/Admin/NVP/StatusChange`]: ((call) => {
    const { message, statusCode } = statusChange(call) as { message: string; statusCode: string };
    return { message, statusCode: statusCode === 'S-0005' ? 'S-001' : 'E-0001' };
  }) satisfies Answer,
};

function frequencyOf({ product: { installmentTerm } }: RootObject): PaymentFrequency {
  return String(installmentTerm) as PaymentFrequency;
}

/**
 * Returns the record in the format of requests. Sample quotes have the format of the app's record,
 * so they are converted.
 */
function sent(record: RootObject): RootObject {
  return 'noOfInsured' in record.product ? record : (toNirvasaRequest(record) as RootObject);
}

function price(record: RootObject): Price {
  checkRecord(sent(record));
  const chosen = frequencyOf(record);
  const illnesses = record.insuredDetails.flatMap(
    (one) => one.additionMedicalDetails?.additionMedicalQuestionInfo ?? [],
  );
  return {
    ...fromTomorrow(1),
    due: priceOf(record, chosen),
    otherPrices: [],
    inInstalments: chosen !== '1',
    referral: illnesses.some(isGrave) ? 'Referred' : 'STP',
  };
}

/**
 * Returns the amount of one payment, such as a monthly instalment. `frequency` is the number of
 * payments a year.
 */
function priceOf(
  { insuredDetails, product: { sumInsured } }: RootObject,
  frequency: PaymentFrequency,
) {
  const each = insuredDetails.map((one, at) => {
    const rate = isChild(one) ? 1200 : rateAt(ageOf(readDate(one.dateOfBirth)!));
    return at ? rate * 0.7 : rate;
  });
  const size = (Number(sumInsured) / 500000) ** 0.5;
  const year = each.reduce((sum, one) => sum + one, 0) * size * 0.8 * TAXED;
  return paise(frequency === '1' ? year : (year * IN_PARTS) / Number(frequency));
}

function prices(record: RootObject) {
  const [year, half, quarter, month] = FREQUENCIES.map((one) => priceOf(record, one));
  return {
    yearlyQuoteDetails: { annualFinalPremium: year },
    halfYearlyQuoteDetails: { installmentFinalPremium: String(half) },
    quarterlyQuoteDetails: { installmentFinalPremium: quarter },
    monthlyQuoteDetails: { installmentFinalPremium: month },
  };
}

function allFlags(quote: Quote<RootObject>) {
  const { declarationsReject, rejectComment } = quote.record;
  return { ...flags(quote), declarationsReject, rejectComment };
}

/**
 * If the customer has uploaded a signed Form 60 instead of a PAN, adds it to the quote's documents.
 */
function fileForm60({ documents, id, record: { proposerDetails } }: Quote<RootObject>): void {
  const { fileName = '', form60, uploadForm: content = '' } = proposerDetails;
  if (form60 !== 'Yes' || documents.some((one) => one.content === content)) return;
  documents.push({ documentId: `${id}-60`, documentName: fileName, fileType: 'Form60', content });
}

function pageModel(quote: Quote<RootObject>) {
  const { record } = quote;
  const chosen = frequencyOf(record);
  return {
    ...record,
    ...knownFlags(quote),
    product: { sumInsured: String(record.product.sumInsured), installmentTerm: chosen },
    otpVerified: quote.otpVerified,
    source: quote.referral,
    prices: { [chosen]: priceOf(record, chosen) },
    policyStartDate: writeDate(quote.startDate),
  };
}

/**
 * Returns a copy of the record in which unanswered health questions have the answer "No". People
 * without a name are left unchanged.
 */
function withAnswers(record: RootObject): RootObject {
  const copy = structuredClone(record);
  const insuredDetails = copy.insuredDetails.filter((one) => withoutPlaceholderName(one).firstName);
  const named = { ...copy, insuredDetails };
  NIRVASA_HEALTH.applyAnswers(named, NIRVASA_HEALTH.people(named));
  return copy;
}

/** Fields of the proposer that saved quotes omit. */
const FORGOTTEN = new Set([
  ...['gender', 'nomineeRelationship', 'nomineeGender', 'proposerAadharNumber'],
  ...['addressCheck', 'authenticationData', 'checkerId', 'customerCategory'],
]);

/**
 * Returns the saved quote. It contains the price and the record as the app sent it, including
 * placeholders for unknown details.
 */
function savedQuote(quote: Quote<RootObject>) {
  const { eKYCVerified, quoteStatus, ...known } = savedFlags(quote);
  const { cKYCNumber, ...record } = withAnswers(sent(quote.record));
  return {
    ...record,
    ...known,
    product: { ...record.product, installmentTerm: String(record.product.installmentTerm) },
    proposerDetails: Object.fromEntries(
      Object.entries(record.proposerDetails).filter(([name]) => !FORGOTTEN.has(name)),
    ),
    authenticationDetails: undefined,
    agentId: quote.agentId,
    agentdetails: { agentId: quote.agentId },
    status: quoteStatus,
    ckycnumber: cKYCNumber,
    ekycverified: eKYCVerified,
    eKYCVerified: undefined,
    data: {
      quoteId: quote.id,
      referralStatus: quote.referral,
      policyStartDate: `${writeDate(quote.startDate)} 00:00:00`,
      annualFinalPremium: quote.due,
      Message: 'Premium calculated and Proposer, Insured details saved succesfully',
    },
  };
}
