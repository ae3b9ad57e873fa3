import { createNumberFields } from '../../common/backend/normalize-reply';
import {
  acceptedOutcome,
  Outcome,
  readRefusalOrFieldErrors,
  ResultReply,
} from '../../common/backend/outcome';
import {
  APPROVAL_MESSAGE,
  readProposalFailure,
  readQuotePage,
  readSavedQuoteRefusal,
  SearchReply,
} from '../../common/backend/product-replies';
import {
  FlagsReply,
  readDeclarationRejection,
  readExistingFlags,
  readQuoteFlags,
  readSavedQuoteFlags,
  RejectionReply,
  toYesNoByExactText,
} from '../../common/backend/quote-flags';
import { addEmptyTextDefaults, isYes, requireValue } from '../../common/backend/reply-values';
import { QuotePage } from '../../common/common.model';
import { formatDateFromReply } from '../../common/fields/dates';
import { isProposer } from '../../common/record-people/people';
import { SavedQuoteParts } from '../../common/saved-quote/saved-quote';
import { removeZerosAndAddInches } from '../shared/measures';
import { mergeSelfAndProposer } from '../shared/self-and-proposer';
import {
  getHeightInCentimetres,
  withoutPlaceholderName,
  withoutProposerPlaceholders,
  withoutQuoteRowPlaceholders,
} from './nirvasa-request';
import {
  newNirvasaInsured,
  NirvasaInsured,
  PAYMENT_FREQUENCIES,
  PaymentFrequency,
  RootObject,
} from './nirvasa.model';
import { readSavedHealthAnswers } from './questions';

export const NIRVASA_NUMBER_FIELDS = createNumberFields(
  'heightInFeet heightInInch height weight',
  'annualFinalPremium installmentFinalPremium 1 2 4 12',
);

type Flags = FlagsReply & RejectionReply;
export type NirvasaFlags = ReturnType<typeof readNirvasaFlags>;

function readNirvasaFlags(reply: Flags) {
  const flags = readQuoteFlags(reply);
  return { ...flags, hasSignedForm: flags.documentUpload, ...readDeclarationRejection(reply) };
}

interface Instalment {
  installmentFinalPremium?: number;
}

interface PriceData extends Flags {
  quoteId?: string;
  referralStatus?: string;
  /** "23/12/2026", sometimes followed by a time */
  policyStartDate?: string;
  /** The price of a single payment, for example for one month, despite the name. */
  annualFinalPremium?: number;
  yearlyQuoteDetails?: { annualFinalPremium?: number };
  halfYearlyQuoteDetails?: Instalment;
  quarterlyQuoteDetails?: Instalment;
  monthlyQuoteDetails?: Instalment;
}

/**
 * A reply with prices. The quote's flags are at the top level in the first reply for a quote, and in `data` in later
 * replies.
 */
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
  if (result.message !== PRICE_MESSAGE || !isYes(result.Success))
    return readRefusalOrFieldErrors(result);
  const price = toNirvasaPrice(reply, record);
  requireValue(price.prices[record.product.installmentTerm]);
  return acceptedOutcome(price);
}

/** Reads a price together with the quote id and the flags, which the reply has if the back end has saved the quote. */
export function readPriceFlagsAndQuoteId(
  reply: PriceReply,
  record: RootObject,
): Outcome<NirvasaPrice> {
  const outcome = readPrice(reply, record);
  return outcome.ok
    ? acceptedOutcome({ ...outcome.value, ...readFlagsAndQuoteId(reply) })
    : outcome;
}

/**
 * Reads the reply after the user has chosen one of the known prices. `Success` alone shows whether the request
 * succeeded, whatever the message says.
 */
export function readChosenPriceReply(reply: PriceReply, record: RootObject): Outcome<NirvasaPrice> {
  return isYes(reply.result.Success)
    ? acceptedOutcome({ ...toNirvasaPrice(reply, record), ...readFlagsAndQuoteId(reply) })
    : readRefusalOrFieldErrors(reply.result);
}

function toNirvasaPrice({ data = {} }: PriceReply, { product }: RootObject): NirvasaPrice {
  return {
    prices: readPricesByFrequency(data, product.installmentTerm),
    source: data.referralStatus,
    policyStartDate: formatDateFromReply(data.policyStartDate),
  };
}

function readFlagsAndQuoteId(reply: PriceReply): Pick<NirvasaPrice, 'flags' | 'quoteId'> {
  const { data, quoteId } = reply;
  return { flags: readNirvasaFlags({ ...reply, ...data }), quoteId: quoteId || data?.quoteId };
}

function readPricesByFrequency(data: PriceData, frequency: PaymentFrequency): RootObject['prices'] {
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

export function readProposerSaveReply({ data, result }: SavedReply): Outcome<SavedProposer> {
  return isYes(result.Success) && data
    ? acceptedOutcome({
        flags: readNirvasaFlags(data),
        policyStartDate: formatDateFromReply(data.policyStartDate),
      })
    : readRefusalOrFieldErrors(result);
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

/**
 * Reads the reply to a proposal. The proposal is approved only if the message is `APPROVAL_MESSAGE`. With any other
 * message, a successful status code only means that the proposal was saved.
 */
export function readNirvasaProposalReply({
  data,
  result,
  SAVEDDETAILS: savedDetails,
}: ProposalReply): Outcome<string> {
  const { Message = '' }: ProposalResult = { ...savedDetails, ...data };
  return Message === APPROVAL_MESSAGE
    ? acceptedOutcome(Message)
    : readProposalFailure(Message, result?.statusCode);
}

/**
 * Reads the reply to a request that sends the customer a link from the list of quotes. The link was sent if the status
 * code says so, whatever the message is.
 */
export function readQuoteLinkReply(reply: ProposalReply): Outcome<string> {
  const { Message = '', StatusCode }: ProposalResult = { ...reply.SAVEDDETAILS, ...reply.data };
  return StatusCode === 'S-001' ? acceptedOutcome(Message) : readNirvasaProposalReply(reply);
}

export function readFoundQuotes(reply: SearchReply): Outcome<QuotePage> {
  const outcome = readQuotePage(reply);
  if (!outcome.ok) return outcome;
  return acceptedOutcome({
    ...outcome.value,
    rows: outcome.value.rows.map(withoutQuoteRowPlaceholders),
  });
}

export type SavedNirvasaQuote = SavedQuoteParts<RootObject>;

const SAVED_MESSAGE = 'Premium calculated and Proposer, Insured details saved succesfully';

/** The reply with a saved quote. It repeats the fields of the last request, and has the prices in `data`. */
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

export function readSavedNirvasaQuote(reply: QuoteReply): Outcome<SavedNirvasaQuote> {
  const { agentdetails, autoRenewal, data, declarationsReject, documentUpload } = reply;
  const { authenticationDetails: agent, existingInsurerData, product } = reply;
  if (data?.Message !== SAVED_MESSAGE) return readSavedQuoteRefusal(reply);
  const installmentTerm = PAYMENT_FREQUENCIES.find((one) => one === product?.installmentTerm);
  const { aadharNumber: proposerAadharNumber, ...proposer } = reply.proposerDetails ?? {};
  const proposerDetails = { ...withoutProposerPlaceholders(proposer), proposerAadharNumber };
  // Every saved quote has insured people. A reply without them is rejected, because it would remove the people from the
  // record.
  const insuredDetails = readInsuredPeople(requireValue(reply.insuredDetails), !!proposer.address1);
  mergeSelfAndProposer(insuredDetails.find(isProposer), proposerDetails);
  // If the reply omits one of these values, the record keeps its own.
  const kycFlag = reply.ekycverified || reply.eKYCVerified;
  const policyStartDate = formatDateFromReply(data.policyStartDate);
  const source = data.referralStatus || reply.source;
  return acceptedOutcome({
    agent: { ...agent, agentId: agent?.agentId || reply.agentId },
    parts: {
      quoteId: requireValue(data.quoteId),
      product: {
        sumInsured: product?.sumInsured ?? '',
        installmentTerm: installmentTerm as PaymentFrequency, // if undefined, the record keeps its own
      },
      insuredDetails,
      proposerDetails,
      ...(source && { source }),
      quoteStatus: reply.status,
      prices: readPricesByFrequency(data, installmentTerm ?? '1'),
      ...(policyStartDate && { policyStartDate }),
      ...readSavedQuoteFlags(reply),
      ...(documentUpload !== undefined && { hasSignedForm: toYesNoByExactText(documentUpload) }),
      ...(declarationsReject !== undefined && readDeclarationRejection(reply)),
      ...readExistingFlags(reply, ['isOfflinePaymentDone', 'offline', 'offlineConsent']),
      offlineAsTold: reply.offline || 'N',
      ...(kycFlag && { eKYCVerified: toYesNoByExactText(kycFlag) }),
      ...(existingInsurerData && { existingInsurerData }),
      ...(autoRenewal && { autoRenewal }),
      ...(agentdetails && { agentdetails }),
      ...(reply.ckycnumber && { cKYCNumber: reply.ckycnumber }),
    },
  });
}

/**
 * Reads the insured people, without health answers that are only defaults. The back end can save a "No" to every
 * question before a person is asked. A person with any "Yes" was asked. Others were asked if the proposer is saved and
 * they have a height, or if the reply omits all heights.
 */
function readInsuredPeople(
  people: readonly NirvasaInsured[],
  isProposerSaved: boolean,
): NirvasaInsured[] {
  const hasAnyHeight = people.some(({ height }) => height !== undefined);
  return people.map((personReply) => {
    const person = withoutPlaceholderName(
      removeZerosAndAddInches(addEmptyTextDefaults(personReply, newNirvasaInsured(''))),
    );
    const { height } = person;
    const answers = listHealthAnswersAndTicks(personReply);
    const isAnswered =
      answers.includes('Yes') || ((height || !hasAnyHeight) && isProposerSaved && answers.length);
    return {
      ...person,
      ...readSavedHealthAnswers(personReply),
      height: height || getHeightInCentimetres(person),
      ...(!isAnswered && NO_ANSWERS),
    };
  });
}

const NO_ANSWERS = { lifestyleDetailsData: undefined, medicalDetailsData: undefined };

/**
 * Returns a person's health answers and their ticks. A tick is returned as "Yes", because in some replies, only the
 * tick shows a "Yes".
 */
function listHealthAnswersAndTicks({
  lifestyleDetailsData,
  medicalDetailsData,
}: NirvasaInsured): unknown[] {
  return Object.values({ ...lifestyleDetailsData, ...medicalDetailsData }).map((answer) =>
    isYes(answer) ? 'Yes' : answer,
  );
}
