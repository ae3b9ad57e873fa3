/*
 * Answers the Hemavara requests of the simulated back end. Most steps of a sale send the whole
 * record: it is checked, priced and saved by `price`, and `priced` shapes the reply from the saved
 * quote. Prices are worked out again from the record for each reply, so they follow its latest
 * content. Handing in the proposal and retrieving a quote look up a quote saved earlier, so
 * pricing has to come first. `refusing` pairs each handler with the form that its error reply
 * takes.
 */
import { consentRoutes } from './consent';
import { Call, need, Refusal, refusing, Routes } from './core';
import { addDays, lastDay, writeDate } from './dates';
import { priceOfBuilding, priceOfContents } from './hemavara-price';
import {
  checkRecord,
  HEMAVARA,
  HemavaraRecord,
  missingProperty,
  sections,
} from './hemavara-record';
import { paise } from './money';
import { bankPayment, statusChange } from './payments';
import { APPROVED, handIn, Proposal } from './proposals';
import { savedQuoteRoutes, statusOf } from './saved-quotes';
import { authoriseFor, flags, Quote, quoteOf, saveQuote } from './store';
import { AuthenticationBlock, authorise } from './users';

/**
 * The paths build on one another, so a change here moves the routes below, including those for
 * consent, status and payment.
 */
const HOME = '/api/backend/hemavara';
const SERVICES = `${HOME}/Services`;
const ROOT = `${SERVICES}/Product/Hemavara`;

/**
 * Uses the refusal's own code if it has one, and repeats the message in `fieldErrors`.
 */
const refused = ({ code, message }: Refusal) => ({
  code: code || 'E-0001',
  message,
  fieldErrors: [{ message }],
});

/** The screens name the agent and the e-mail address in two ways. */
interface GProposal extends Proposal {
  auth?: AuthenticationBlock;
  authData?: AuthenticationBlock;
  strEmail?: string;
  emailId?: string;
}

/**
 * Serves two routes. The first request has no quote id and gets a new quote; later ones send the
 * id and update that quote.
 */
const quoted = refusing(refused, ({ body }: Call<HemavaraRecord>) => ({
  code: 'S-0001',
  data: priced(price(body)),
}));

export const HEMAVARA_ROUTES: Routes = {
  [`POST ${ROOT}/GetQuote`]: quoted,
  [`POST ${ROOT}/CalculatePremium`]: quoted,

  [`POST ${ROOT}/PropertyDetails`]: refusing(refused, ({ body }: Call<HemavaraRecord>) => {
    // The quote id is required here, so this step continues an existing quote and doesn't start
    // another. Address problems are reported before pricing begins.
    const missing = missingProperty(need(body, 'quoteId', 'homeProduct'));
    if (missing) throw new Refusal(missing);
    return { code: 'S-0001', data: priced(price(body)) };
  }),

  [`POST ${ROOT}/Proposer`]: refusing(refused, ({ body }: Call<HemavaraRecord>) => {
    // Also checks the property again, since `HEMAVARA.missing` covers both parts.
    const missing = HEMAVARA.missing(need(body, 'quoteId', 'homeProduct', 'proposer'));
    if (missing) throw new Refusal(missing);
    return { code: 'S-0003', data: priced(price(body)) };
  }),

  [`POST ${ROOT}/GProposalService`]: refusing(
    ({ message }) => ({
      message,
      statusCode: 'E-001',
      SAVEDDETAILS: { StatusCode: 'E-001', Message: message },
    }),
    ({ body }: Call<GProposal>) => {
      // Asks for whichever e-mail field is in use. If `strEmail` is empty or absent, `emailId`
      // must be there.
      need(body, 'quoteId', 'premium', body.strEmail ? 'strEmail' : 'emailId');
      handIn(quoteOf(body.quoteId, HEMAVARA), body.auth ?? body.authData, body);
      return {
        message: APPROVED,
        statusCode: 'S-001',
        SAVEDDETAILS: { StatusCode: 'S-001', Message: APPROVED },
      };
    },
  ),

  [`POST ${HOME}/Retrievequotedetails`]: refusing(
    refused,
    ({ body }: Call<{ quoteId: string }>) => ({
      code: 'S-0001',
      data: savedRecord(quoteOf(need(body, 'quoteId').quoteId, HEMAVARA)),
    }),
  ),

  ...savedQuoteRoutes(ROOT, HEMAVARA, 'authenticationDetails'),
  ...consentRoutes(SERVICES, HEMAVARA, ['Hemavara']),
  ...statusChange(`${SERVICES}/Admin/Hemavara/StatusChange`),
  ...bankPayment(`${ROOT}/RUVIVOPaymentService`),
};

/** Checks and prices what was sent, and keeps it under its quote id. */
export function price(record: HemavaraRecord): Quote<HemavaraRecord> {
  // All checks come before `saveQuote`, so a refused record leaves the saved quote as it was.
  checkRecord(record);
  const saved = record.quoteId ? quoteOf(record.quoteId, HEMAVARA) : undefined;
  // An existing quote is open only to a login that `authoriseFor` accepts for it.
  if (saved) authoriseFor(saved, record.auth);
  // A quote keeps the agent it was saved with. Only a new one takes the agent from the login sent.
  const agentId = saved?.agentId ?? authorise(record.auth);

  const { premium } = totals(record);
  const { shield, content } = sections(record);
  const start = addDays(new Date(), 1);
  // When both parts are insured, the building's term sets the end date. The `!` holds because
  // `checkRecord` refuses a record whose insured section is absent.
  const years = Number((shield ?? content)!.periodOfInsurance);
  const quote = saveQuote(HEMAVARA, record.quoteId ?? '', record, {
    agentId,
    due: premium,
    prices: [premium],
    annual: true,
    startDate: writeDate(start),
    expiryDate: writeDate(lastDay(start, years)),
    referral: 'STP',
  });
  // Set on each pricing, so a later request without "Yes" turns it off again.
  quote.onPaper = record.submitproposaltoOperations === 'Yes';
  return quote;
}

/** The prices of the sections together. */
function totals(record: HemavaraRecord) {
  const { shield, content } = sections(record);
  // A section that isn't insured stays null or undefined here and adds 0 to each sum.
  const prices = [shield && priceOfBuilding(shield), content && priceOfContents(content)];
  const sum = (name: 'premium' | 'grossPremium' | 'serviceTax' | 'cgst' | 'sgst') =>
    paise(prices.reduce((all, section) => all + (section ? section[name] : 0), 0));
  return {
    premium: sum('premium'),
    grossPremium: sum('grossPremium'),
    serviceTax: sum('serviceTax'),
    cgst: sum('cgst'),
    sgst: sum('sgst'),
    igst: 0,
    utgst: 0,
  };
}

/** What the quote costs. Each section of a policy for both has a quote id of its own. */
function priced(quote: Quote<HemavaraRecord>) {
  const { shield, content } = sections(quote.record);
  // Picks four flags out of the full set. They appear at the top of the reply and again in each
  // insured section.
  const { isPaymentDone, sendLinkToCustomer, declarations, documentUpload } = flags(quote);
  const state = { isPaymentDone, sendLinkToCustomer, declarations, documentUpload };
  const section = {
    ...state,
    referralStatus: quote.referral,
    policyStartDate: timestamp(quote.startDate),
    policyEndDate: timestamp(quote.expiryDate),
  };
  // With both parts insured, quote Q has the section ids Q-B and Q-C. With one part, the section
  // has the plain id. The suffixed ids are for display in the reply: the quote is saved under the
  // plain one.
  const id = (letter: string) => (shield && content ? `${quote.id}-${letter}` : quote.id);
  return {
    quoteId: quote.id,
    ...state,
    homeProduct: {
      ...totals(quote.record),
      usertype: quote.record.usertype,
      homeShield: shield && { ...priceOfBuilding(shield), ...section, quoteId: id('B') },
      homeContent: content && {
        ...priceOfContents(content),
        ...section,
        quoteId: id('C'),
        clientCode: `C${quote.id.slice(4)}`,
      },
    },
  };
}

/** The record as it was sent, with the quote ids, prices and dates of its last reply. */
export function savedRecord(quote: Quote<HemavaraRecord>) {
  // `homeProduct` is taken out so that it can be merged level by level. Spreading the reply over
  // the whole record would replace the sections and lose what the user had entered.
  const { homeProduct, ...record } = quote.record;
  const { homeShield, homeContent, ...product } = priced(quote).homeProduct;
  // Later spreads win, so flags, ids and prices from the back end replace what was sent. A section
  // that isn't insured comes back as null, even if the record still holds its old details.
  return {
    ...record,
    ...flags(quote),
    eKYCVerified: record.eKYCVerified, // as the app has saved it
    quoteId: quote.id,
    quoteStatus: statusOf(quote),
    referalStatus: quote.referral,
    otpVerified: quote.otpVerified,
    agentdetails: { agentId: quote.agentId },
    homeProduct: {
      ...homeProduct,
      ...product,
      homeShield: homeShield
        ? { ...homeProduct.homeShield, ...homeShield, netPremium: homeShield.premium }
        : null,
      homeContent: homeContent
        ? { ...homeProduct.homeContent, ...homeContent, totalSI: homeContent.premium }
        : null,
    },
  };
}

/** This back end writes dates as "2026-12-23T00:00:00". */
function timestamp(date: string): string {
  // Turns "23/12/2026" into "2026-12-23T00:00:00". The date must have slashes and two-digit days
  // and months, as nothing is padded.
  return `${date.split('/').reverse().join('-')}T00:00:00`;
}
