import { numberFields } from '../../common/backend/normalize-reply';
import { accepted, Outcome, readResultRefusal, ResultReply } from '../../common/backend/outcome';
import {
  APPROVAL_MESSAGE,
  readSearch,
  refusedProposal,
  refusedQuote,
  SearchReply,
} from '../../common/backend/product-replies';
import {
  FlagsReply,
  readNamedFlags,
  readQuoteFlags,
  readRejection,
  readSavedFlags,
  RejectionReply,
  toStrictYesNo,
} from '../../common/backend/quote-flags';
import { isYes, requireValue, withEmptyTexts } from '../../common/backend/reply-values';
import { QuotePage } from '../../common/common.model';
import { formatReplyDate } from '../../common/fields/dates';
import { isSelf } from '../../common/record-people/people';
import { Saved } from '../../common/saved-quote/saved-quote';
import { readMeasures } from '../shared/measures';
import { mergeSelfAndProposer } from '../shared/self-and-proposer';
import {
  heightInCentimetres,
  withoutPlaceholderName,
  withoutProposerPlaceholders,
  withoutRowPlaceholders,
} from './nirvasa-request';
import {
  FREQUENCIES,
  Frequency,
  newNirvasaInsured,
  NirvasaInsured,
  RootObject,
} from './nirvasa.model';
import { readSavedAnswers } from './questions';

export const NIRVASA_NUMBERS = numberFields(
  'heightInFeet heightInInch height weight',
  'annualFinalPremium installmentFinalPremium 1 2 4 12',
);

type Flags = FlagsReply & RejectionReply;
/** How far a quote has come, and what the insurer says to its declarations. */
export type NirvasaFlags = ReturnType<typeof readAllFlags>;

function readAllFlags(reply: Flags) {
  const flags = readQuoteFlags(reply);
  return { ...flags, hasSignedForm: flags.documentUpload, ...readRejection(reply) };
}

interface Instalment {
  installmentFinalPremium?: number;
}

interface PriceData extends Flags {
  quoteId?: string;
  referralStatus?: string;
  /** "23/12/2026", perhaps with a time after a blank */
  policyStartDate?: string;
  /** The price of the chosen frequency, whatever its name says. */
  annualFinalPremium?: number;
  yearlyQuoteDetails?: { annualFinalPremium?: number };
  halfYearlyQuoteDetails?: Instalment;
  quarterlyQuoteDetails?: Instalment;
  monthlyQuoteDetails?: Instalment;
}

/** The first price tells its flags at the top, later ones in `data`. */
export interface PriceReply extends FlagsReply {
  quoteId?: string;
  data?: PriceData;
  result: ResultReply;
}

export interface NirvasaPrice {
  quoteId?: string;
  prices: RootObject['prices'];
  source?: string;
  policyStartDate?: string;
  flags?: NirvasaFlags;
}

const PRICE_MESSAGE = 'Premium calculated Successfully';

export function readPrice(reply: PriceReply, record: RootObject): Outcome<NirvasaPrice> {
  const { result } = reply;
  if (result.message !== PRICE_MESSAGE || !isYes(result.Success)) return readResultRefusal(result);
  const price = toNirvasaPrice(reply, record);
  requireValue(price.prices[record.product.installmentTerm]);
  return accepted(price);
}

/** A price that is saved also tells under which number, and how far the quote has come. */
export function readSavedPrice(reply: PriceReply, record: RootObject): Outcome<NirvasaPrice> {
  const outcome = readPrice(reply, record);
  return outcome.ok ? accepted({ ...outcome.value, ...readProgress(reply) }) : outcome;
}

/** Of a choice among prices that are known already. Any success will do, in whatever words. */
export function readChosenPrice(reply: PriceReply, record: RootObject): Outcome<NirvasaPrice> {
  return isYes(reply.result.Success)
    ? accepted({ ...toNirvasaPrice(reply, record), ...readProgress(reply) })
    : readResultRefusal(reply.result);
}

function toNirvasaPrice({ data = {} }: PriceReply, { product }: RootObject): NirvasaPrice {
  return {
    prices: pricesIn(data, product.installmentTerm),
    source: data.referralStatus,
    policyStartDate: formatReplyDate(data.policyStartDate),
  };
}

function readProgress(reply: PriceReply): Pick<NirvasaPrice, 'flags' | 'quoteId'> {
  const { data, quoteId } = reply;
  return { flags: readAllFlags({ ...reply, ...data }), quoteId: quoteId || data?.quoteId };
}

function pricesIn(data: PriceData, frequency: Frequency): RootObject['prices'] {
  const prices: RootObject['prices'] = {
    1: data.yearlyQuoteDetails?.annualFinalPremium,
    2: data.halfYearlyQuoteDetails?.installmentFinalPremium,
    4: data.quarterlyQuoteDetails?.installmentFinalPremium,
    12: data.monthlyQuoteDetails?.installmentFinalPremium,
  };
  prices[frequency] ||= data.annualFinalPremium;
  return Object.fromEntries(Object.entries(prices).filter(([, price]) => price));
}

export interface SavedReply {
  data?: Flags & Pick<PriceData, 'policyStartDate'>;
  result: ResultReply;
}

export type SavedProposer = Pick<NirvasaPrice, 'policyStartDate'> & { flags: NirvasaFlags };

export function readSavedProposer({ data, result }: SavedReply): Outcome<SavedProposer> {
  return isYes(result.Success) && data
    ? accepted({
        flags: readAllFlags(data),
        policyStartDate: formatReplyDate(data.policyStartDate),
      })
    : readResultRefusal(result);
}

interface ProposalResult {
  Message?: string;
  StatusCode?: string;
}

interface ProposalReply {
  data?: ProposalResult;
  SAVEDDETAILS?: ProposalResult;
  result?: { statusCode?: string };
}

/** Only the words approve it: with any others, a code tells no more than that it was saved. */
export function readNirvasaProposal({
  data,
  result,
  SAVEDDETAILS: saved,
}: ProposalReply): Outcome<string> {
  const { Message = '' }: ProposalResult = { ...saved, ...data };
  return Message === APPROVAL_MESSAGE
    ? accepted(Message)
    : refusedProposal(Message, result?.statusCode);
}

/** To a link from the list of quotes, the code says yes, too. */
export function readListedLink(reply: ProposalReply): Outcome<string> {
  const { Message = '', StatusCode }: ProposalResult = { ...reply.SAVEDDETAILS, ...reply.data };
  return StatusCode === 'S-001' ? accepted(Message) : readNirvasaProposal(reply);
}

export function readFoundQuotes(reply: SearchReply): Outcome<QuotePage> {
  const found = readSearch(reply);
  if (!found.ok) return found;
  return accepted({ ...found.value, rows: found.value.rows.map(withoutRowPlaceholders) });
}

export type SavedNirvasaQuote = Saved<RootObject>;

const SAVED_MESSAGE = 'Premium calculated and Proposer, Insured details saved succesfully';

/** The record comes back as it was sent, among the parts of a price. */
export interface QuoteReply extends Partial<RootObject> {
  data?: PriceData & { Message?: string };
  result?: { statusCode?: string };
  errorMessage?: string;
  proposerDetails?: RootObject['proposerDetails'] & { aadharNumber?: string };
  ekycverified?: string;
  ckycnumber?: string;
  agentId?: string;
  status?: string;
}

export function readSavedQuote(reply: QuoteReply): Outcome<SavedNirvasaQuote> {
  const { agentdetails, autoRenewal, data, declarationsReject, documentUpload } = reply;
  const { authenticationDetails: agent, existingInsurerData, product } = reply;
  if (data?.Message !== SAVED_MESSAGE) return refusedQuote(reply);
  const installmentTerm = FREQUENCIES.find((one) => one === product?.installmentTerm);
  const { aadharNumber: proposerAadharNumber, ...proposer } = reply.proposerDetails ?? {};
  const proposerDetails = { ...withoutProposerPlaceholders(proposer), proposerAadharNumber };
  // A quote has people from the first price on. A reply without them would delete those on the screen.
  const insuredDetails = readPeople(requireValue(reply.insuredDetails), !!proposer.address1);
  mergeSelfAndProposer(insuredDetails.find(isSelf), proposerDetails);
  // What a price or a check has told goes on where the reply leaves it out.
  const isVerified = reply.ekycverified || reply.eKYCVerified;
  const policyStartDate = formatReplyDate(data.policyStartDate);
  const source = data.referralStatus || reply.source;
  return accepted({
    agent: { ...agent, agentId: agent?.agentId || reply.agentId },
    parts: {
      quoteId: requireValue(data.quoteId),
      product: {
        sumInsured: product?.sumInsured ?? '',
        installmentTerm: installmentTerm as Frequency, // or as it was known
      },
      insuredDetails,
      proposerDetails,
      ...(source && { source }),
      quoteStatus: reply.status,
      prices: pricesIn(data, installmentTerm ?? '1'),
      ...(policyStartDate && { policyStartDate }),
      ...readSavedFlags(reply),
      ...(documentUpload !== undefined && { hasSignedForm: toStrictYesNo(documentUpload) }),
      ...(declarationsReject !== undefined && readRejection(reply)),
      ...readNamedFlags(reply, ['isOfflinePaymentDone', 'offline', 'offlineConsent']),
      offlineAsTold: reply.offline || 'N',
      ...(isVerified && { eKYCVerified: toStrictYesNo(isVerified) }),
      ...(existingInsurerData && { existingInsurerData }),
      ...(autoRenewal && { autoRenewal }),
      ...(agentdetails && { agentdetails }),
      ...(reply.ckycnumber && { cKYCNumber: reply.ckycnumber }),
    },
  });
}

/**
 * Whoever has a name may have a "No" to each health question, too, before anybody was asked. Beside a proposer it is an answer,
 * unless the height is 0, or told only of others. So it is of whoever has said "Yes" elsewhere.
 */
function readPeople(people: readonly NirvasaInsured[], hasProposer: boolean): NirvasaInsured[] {
  const areMeasured = people.some(({ height }) => height !== undefined);
  return people.map((one) => {
    const person = withoutPlaceholderName(readMeasures(withEmptyTexts(one, newNirvasaInsured(''))));
    const { height } = person;
    const answers = answersOf(one);
    const isAnswered =
      answers.includes('Yes') || ((height || !areMeasured) && hasProposer && answers.length);
    return {
      ...person,
      ...readSavedAnswers(one),
      height: height || heightInCentimetres(person),
      ...(!isAnswered && NO_ANSWERS),
    };
  });
}

const NO_ANSWERS = { lifestyleDetailsData: undefined, medicalDetailsData: undefined };

/** A "Yes" may be told by its tick alone. */
function answersOf({ lifestyleDetailsData, medicalDetailsData }: NirvasaInsured): unknown[] {
  return Object.values({ ...lifestyleDetailsData, ...medicalDetailsData }).map((one) =>
    isYes(one) ? 'Yes' : one,
  );
}
