/*
 * Answers the Devazu requests for prices, proposals and saved quotes. The two premium routes send
 * the whole record through `price`, which checks it, finds the agent, calculates the premiums and
 * saves the quote. The other routes written out here find a saved quote by its id. Replies
 * calculate the premiums of a term anew from the saved record, while start date, agent and
 * referral are read from the quote.
 */
import { consentRoutes } from './consent';
import { Call, need, Refusal, refusing, Routes } from './core';
import { addDays, lastDay, readDate, writeDate } from './dates';
import { isOn, priceOf, TermPrice, topUpIn } from './devazu-price';
import { checkRecord, DEVAZU, DevazuRecord, referral } from './devazu-record';
import { paise } from './money';
import { bankPayment, statusChange } from './payments';
import { APPROVED, handIn, Proposal } from './proposals';
import { savedQuoteRoutes, statusOf } from './saved-quotes';
import { authoriseFor, flags, Quote, quoteOf, saveQuote, yesNo } from './store';
import { agent, AuthenticationBlock, authorise } from './users';

const SERVICES = '/api/backend/devazu/Services';
const ROOT = `${SERVICES}/Product/Devazu`;

/**
 * `code` is an empty string if the refusal has none, so `||` is needed to reach 'E-0505'. The
 * refusal becomes an ordinary reply, sent with status 200.
 */
const inPremiumDetails = ({ code, message }: Refusal) => ({
  PREMIUMDETAILS: { Result: { statusCode: code || 'E-0505', message } },
});
const inSavedDetails = ({ message }: Refusal) => ({
  SAVEDDETAILS: { StatusCode: 'E-001', Message: message },
});

interface GProposal extends Proposal {
  authenticationData?: AuthenticationBlock;
  emailId: string;
  isOTPVerified: string;
  referralStatus: string;
}

export const DEVAZU_ROUTES: Routes = {
  [`POST ${ROOT}/CalculatePremium`]: refusing(inPremiumDetails, ({ body }: Call<DevazuRecord>) => {
    const quote = price(body);
    const [one, two, three] = terms(quote);
    return {
      PREMIUMDETAILS: {
        ...state(quote),
        OneYearQuoteDetails: one,
        TwoYearQuoteDetails: two,
        ThreeYearQuoteDetails: three,
      },
    };
  }),

  [`POST ${ROOT}/SaveProposerAndInsuredDetails`]: refusing(
    inPremiumDetails,
    ({ body }: Call<DevazuRecord>) => {
      // Completeness is tested before `price`, so an unfinished proposal is refused without
      // replacing the saved quote.
      const missing = DEVAZU.missing(
        need(body, 'quoteId', 'insuredDetailsData', 'proposerDetailsData'),
      );
      if (missing) throw new Refusal(missing);
      const quote = price(body);
      return {
        PREMIUMDETAILS: {
          ...state(quote),
          QuoteDetails: chosenTerm(quote),
          ReferralStatus: quote.referral,
        },
      };
    },
  ),

  [`POST ${ROOT}/GProposal`]: refusing(inSavedDetails, ({ body }: Call<GProposal>) => {
    need(body, 'quoteId', 'premium', 'emailId', 'isOTPVerified', 'referralStatus');
    handIn(quoteOf(body.quoteId, DEVAZU), body.authenticationData, body);
    return { SAVEDDETAILS: { StatusCode: 'S-001', Message: APPROVED } };
  }),

  [`POST ${ROOT}/RetreiveQuoteDeatils`]: refusing(
    ({ message }) => ({ result: { statusCode: 'E-054' }, data: { Message: message } }),
    ({ body }: Call<{ quoteId: string; isSendlinkExpiry: boolean }>) => {
      // `need` refuses undefined, null and empty strings, so `isSendlinkExpiry` may be false but
      // not absent.
      need(body, 'quoteId', 'isSendlinkExpiry');
      return savedQuote(quoteOf(body.quoteId, DEVAZU));
    },
  ),

  ...savedQuoteRoutes(ROOT, DEVAZU, 'authenticationData'),
  ...consentRoutes(SERVICES, DEVAZU, ['Devazu', 'DevazuTamrin']),
  ...statusChange(`${SERVICES}/Admin/Devazu/StatusChange`),
  ...bankPayment(`${ROOT}/RUVIVOPaymentService`),
};

/** Checks and prices what was sent, and keeps it under its quote id. */
export function price(record: DevazuRecord): Quote<DevazuRecord> {
  checkRecord(record);
  const saved = record.quoteId ? quoteOf(record.quoteId, DEVAZU) : undefined;
  const block = record.authenticationData;
  // A saved quote passes `authoriseFor` and keeps its agent; only a new one takes the agent that
  // `authorise` returns.
  if (saved) authoriseFor(saved, block);
  const agentId = saved?.agentId ?? authorise(block);

  const years = Number(record.calculatePremiumData.periodOfInsurance ?? 1) as 1 | 2 | 3;
  const prices = ([1, 2, 3] as const).map((term) => priceOf(record, term));
  const withTopUp = prices.map((term) => paise(term.finalPremium + topUpIn(term)));
  const start = addDays(new Date(), 1);
  // `due` is the premium of the chosen term with its top-up: for 2 years, `withTopUp[1]`. `prices`
  // holds six amounts, three with the top-up and then the same three terms without it.
  const quote = saveQuote(DEVAZU, record.quoteId, record, {
    agentId,
    due: withTopUp[years - 1],
    prices: [...withTopUp, ...prices.map((term) => term.finalPremium)],
    annual: prices[0].installmentTerm === 1,
    startDate: writeDate(start),
    expiryDate: writeDate(lastDay(start, years)),
    referral: referral(record),
  });
  // When the record is sent again with this id, `price` finds the saved quote instead of starting
  // a new one.
  quote.record.quoteId = quote.id;
  return quote;
}

/** How far the quote has come, as every premium reply tells it. */
function state(quote: Quote<DevazuRecord>) {
  return {
    QuoteId: quote.id,
    referalReason: DEVAZU.zone(quote.record),
    PaymentStatus: yesNo(!!quote.paid),
    SendLinkToCustomer: yesNo(quote.linkSent),
    declarations: yesNo(quote.declared),
    documentUpload: yesNo(quote.formSigned),
    vtuQuoteId: topUpId(quote),
  };
}

function topUpId(quote: Quote<DevazuRecord>): string | undefined {
  // The id of the top-up is derived, not stored: 'DVZ' in the quote id is replaced by 'VTU'.
  // Without a top-up it is undefined and so left out of the JSON.
  return quote.record.isVTUOpted === 'Yes' ? quote.id.replace('DVZ', 'VTU') : undefined;
}

type TermQuote = TermPrice & { policyStartDate: string; policyExpiryDate: string };

function terms(quote: Quote<DevazuRecord>): TermQuote[] {
  // Each expiry is counted from the stored start, so a quote opened days later still shows the
  // period it was priced with. `readDate` finds a date here because `price` wrote it in the same
  // format.
  return ([1, 2, 3] as const).map((years) => ({
    ...priceOf(quote.record, years),
    policyStartDate: quote.startDate,
    policyExpiryDate: writeDate(lastDay(readDate(quote.startDate)!, years)),
  }));
}

function chosenTerm(quote: Quote<DevazuRecord>): TermQuote {
  // `terms` is in order of years, so a period of 2 picks entry 1; a missing period means one year.
  return terms(quote)[Number(quote.record.calculatePremiumData.periodOfInsurance ?? 1) - 1];
}

/** The record as the app keeps it once this quote was priced or saved. */
export function pageModel(quote: Quote<DevazuRecord>) {
  // Until the proposal is complete, all three terms are listed; after that only the chosen one.
  const prices = DEVAZU.missing(quote.record) ? terms(quote) : [chosenTerm(quote)];
  // The order of the spreads matters: what the quote knows comes after the record and replaces
  // what the app sent. In the same way `finalPremium` is overwritten with the sum including the
  // top-up.
  return {
    ...quote.record,
    ...flags(quote),
    otpVerified: quote.otpVerified,
    referralStatus: quote.referral,
    referalReason: DEVAZU.zone(quote.record),
    quoteStatus: statusOf(quote),
    calculatePremiumData: {
      ...quote.record.calculatePremiumData,
      policyStartDate: quote.startDate,
      policyExpiryDate: quote.expiryDate,
    },
    premiumQuoteDetails: prices.map((term) => ({
      ...term,
      finalPremium: paise(term.finalPremium + topUpIn(term)),
    })),
  };
}

/** A saved quote comes back in another form than it was sent. */
function savedQuote(quote: Quote<DevazuRecord>) {
  const { insuredDetailsData, proposerDetailsData, calculatePremiumData, ...record } = quote.record;
  const letter = (value: string | undefined) => (isOn(value) ? 'Y' : 'N');
  const { agentid, apikey, userName } = agent(quote.agentId)!;
  // In `installmentTerm` the pattern is anchored, so 1 goes back as '0' while '12' stays as it is.
  return {
    ...record,
    ...flags(quote),
    vtuQuoteId: topUpId(quote),
    quoteStatus: statusOf(quote),
    referralReason: DEVAZU.zone(quote.record),
    authenticationData: { agentId: agentid, apikey, userName },
    agentdetails: { agentId: agentid },
    calculatePremiumData: {
      ...calculatePremiumData,
      hospitalCashbenefitOpted: letter(calculatePremiumData.hospitalCashbenefitOpted),
      opttopupOpted: letter(calculatePremiumData.opttopupOpted),
      installmentTerm: String(calculatePremiumData.installmentTerm).replace(/^1$/, '0'),
      policyStartDate: quote.startDate,
      policyEndDate: quote.expiryDate,
    },
    insuredDetailsList: insuredDetailsData.map((one) => ({
      ...one,
      additionMedicalDetails: { additionMedicalQuestionInfo: one.additionMedicalDetails },
    })),
    proposerDetails: proposerDetailsData,
    quoteDetails: { ...chosenTerm(quote), quoteId: quote.id, referralStatus: quote.referral },
  };
}
