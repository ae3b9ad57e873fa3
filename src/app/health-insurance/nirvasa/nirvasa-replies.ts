import { accepted, Outcome } from '../../common/backend/outcome';
import { refusedProposal, refusedQuote } from '../../common/backend/product-replies';
import {
  entriesIn,
  flagsIn,
  FlagsReply,
  needed,
  numberIn,
  reading,
  refusalOf,
  rejectionIn,
  RejectionReply,
  ResultReply,
  textIn,
  yesNo,
} from '../../common/backend/reply-values';
import { YesNo } from '../../common/common.model';
import { isSelf } from '../../common/kyc/kyc-parts';
import { Saved } from '../../common/record/saved-quote';
import { readMeasures } from '../shared/measures';
import { tellOnce } from '../shared/one-person';
import { knownProposer, withoutNobody } from './nirvasa-request';
import { FREQUENCIES, Frequency, NirvasaInsured, RootObject } from './nirvasa.model';

type Result = ResultReply & { Success?: boolean | string | null };
type Amount = number | string | null;
type Flags = FlagsReply & RejectionReply;
/** How far a quote has come, and what the insurer says to its declarations. */
export type NirvasaFlags = ReturnType<typeof allFlagsIn>;

function allFlagsIn(reply: Flags) {
  return { ...flagsIn(reply), ...rejectionIn(reply) };
}

interface PriceData extends Flags {
  quoteId?: string | null;
  referralStatus?: string | null;
  /** "23/12/2026", perhaps with a time after a blank */
  policyStartDate?: string | null;
  /** The price of the chosen frequency, whatever its name says. */
  annualFinalPremium?: Amount;
  yearlyQuoteDetails?: { annualFinalPremium?: Amount } | null;
  halfYearlyQuoteDetails?: { installmentFinalPremium?: Amount } | null;
  quarterlyQuoteDetails?: { installmentFinalPremium?: Amount } | null;
  monthlyQuoteDetails?: { installmentFinalPremium?: Amount } | null;
}

export interface PriceReply {
  quoteId?: string | null;
  /** The first price tells its flags here, later ones in `data`. */
  PaymentStatus?: string | null;
  SendLinkToCustomer?: string | null;
  declarations?: string | null;
  documentUpload?: string | null;
  data?: PriceData | null;
  result: Result;
}

export interface NirvasaPrice {
  quoteId?: string;
  prices: RootObject['prices'];
  source?: string;
  policyStartDate?: string;
  flags?: NirvasaFlags;
}

const PRICED = 'Premium calculated Successfully';

function isSuccess({ Success }: Result): boolean {
  return String(Success).toLowerCase() === 'true';
}

export function readPrice(reply: PriceReply, { product }: RootObject): Outcome<NirvasaPrice> {
  const { data, result } = reply;
  if (result.message !== PRICED || !isSuccess(result)) return refusalOf(result);
  const prices = pricesIn(needed(data), product.installmentTerm);
  needed(prices[product.installmentTerm]);
  return accepted({
    quoteId: textIn(reply.quoteId ?? data?.quoteId) || undefined,
    prices,
    source: data?.referralStatus ?? undefined,
    policyStartDate: dayOf(data?.policyStartDate),
  });
}

/** A price that is saved also tells how far the quote has come. */
export function readSavedPrice(reply: PriceReply, record: RootObject): Outcome<NirvasaPrice> {
  const outcome = readPrice(reply, record);
  if (!outcome.ok) return outcome;
  const { declarations, documentUpload, PaymentStatus, SendLinkToCustomer } = reply;
  const atTop = {
    declarations,
    documentUpload,
    isPaymentDone: PaymentStatus,
    sendLinkToCustomer: SendLinkToCustomer,
  };
  return accepted({ ...outcome.value, flags: allFlagsIn({ ...atTop, ...entriesIn(reply.data!) }) });
}

function pricesIn(data: PriceData, chosen: Frequency): RootObject['prices'] {
  const all: Record<Frequency, number | undefined> = {
    1: numberIn(data.yearlyQuoteDetails?.annualFinalPremium),
    2: numberIn(data.halfYearlyQuoteDetails?.installmentFinalPremium),
    4: numberIn(data.quarterlyQuoteDetails?.installmentFinalPremium),
    12: numberIn(data.monthlyQuoteDetails?.installmentFinalPremium),
  };
  all[chosen] ||= numberIn(data.annualFinalPremium);
  return Object.fromEntries(FREQUENCIES.filter((one) => all[one]).map((one) => [one, all[one]]));
}

function dayOf(date?: string | null): string | undefined {
  return date?.split(' ')[0];
}

export interface SavedReply {
  data?: Flags | null;
  result: Result;
}

export function readSavedProposer({ data, result }: SavedReply): Outcome<NirvasaFlags> {
  return isSuccess(result) && data ? accepted(allFlagsIn(data)) : refusalOf(result);
}

interface ProposalReply {
  data?: { Message?: string | null; StatusCode?: string | null } | null;
  SAVEDDETAILS?: { Message?: string | null; StatusCode?: string | null } | null;
  result?: { statusCode?: string | null } | null;
}

export function readNirvasaProposal(reply: ProposalReply): Outcome<string> {
  const { data, result, SAVEDDETAILS: saved } = reply;
  const message = data?.Message ?? saved?.Message ?? '';
  const codes = [data?.StatusCode, saved?.StatusCode];
  if (message === 'Quote Approved,Proceed Buy Policy' || codes.includes('S-001')) {
    return accepted(message);
  }
  return refusedProposal(message, result?.statusCode ?? undefined);
}

export function readNirvasaPayment(reply: {
  statusCode?: string;
  message?: string;
}): Outcome<boolean> {
  return reply.statusCode === 'S-001' ? accepted(true) : refusalOf(reply);
}

export type SavedNirvasa = Saved<RootObject>;

const SAVED = 'Premium calculated and Proposer, Insured details saved succesfully';

type Missing<T> = { [K in keyof T]?: T[K] | null };

/** The record comes back as it was sent, among the parts of a price. */
export type QuoteReply = Omit<
  Missing<RootObject>,
  'data' | 'insuredDetails' | 'product' | 'proposerDetails'
> & {
  data?: (PriceData & { Message?: string }) | null;
  result?: { statusCode?: string };
  errorMessage?: string;
  product?: { sumInsured?: Amount; installmentTerm?: Amount } | null;
  insuredDetails?: NirvasaInsured[] | null;
  proposerDetails?: (RootObject['proposerDetails'] & { aadharNumber?: string }) | null;
  ekycverified?: string | null;
  ckycnumber?: string | null;
  agentId?: string | null;
  status?: string | null;
};

export function readSavedQuote(reply: QuoteReply): Outcome<SavedNirvasa> {
  if (reply.data?.Message !== SAVED) {
    const { data, errorMessage, result } = reply;
    return refusedQuote({ data: data ?? undefined, errorMessage, result });
  }
  const saved = entriesIn(reply);
  const data = needed(saved.data);
  const { aadharNumber, ...proposer } = saved.proposerDetails ?? {};
  const paid = textIn(saved.product?.installmentTerm) as Frequency;
  const installmentTerm = FREQUENCIES.includes(paid) ? paid : '1';
  // A quote has people from the first price on. A reply without them would delete those on the screen.
  const insuredDetails = needed(saved.insuredDetails).map((person) =>
    withoutNobody(readMeasures(person)),
  );
  const proposerDetails = {
    ...reading(knownProposer(proposer), textIn, 'mobileNumber', 'pinCode', 'nomineePincode'),
    ...(aadharNumber && { proposerAadharNumber: aadharNumber }),
  };
  tellOnce(insuredDetails.find(isSelf), proposerDetails);
  return accepted({
    agent: saved.authenticationDetails ?? { agentId: saved.agentId ?? undefined },
    parts: {
      quoteId: needed(data.quoteId)!,
      product: { sumInsured: textIn(saved.product?.sumInsured), installmentTerm },
      insuredDetails,
      proposerDetails,
      ...(saved.existingInsurerData && { existingInsurerData: saved.existingInsurerData }),
      ...(saved.autoRenewal && { autoRenewal: saved.autoRenewal as YesNo }),
      source: data.referralStatus ?? saved.source ?? '',
      quoteStatus: saved.status ?? '',
      prices: pricesIn(data, installmentTerm),
      policyStartDate: dayOf(data.policyStartDate),
      ...allFlagsIn(saved),
      ...(saved.agentdetails && { agentdetails: saved.agentdetails }),
      isOfflinePaymentDone: yesNo(saved.isOfflinePaymentDone),
      offline: yesNo(saved.offline),
      offlineConsent: yesNo(saved.offlineConsent),
      eKYCVerified: yesNo(saved.ekycverified),
      ...(saved.ckycnumber && { cKYCNumber: saved.ckycnumber }),
    },
  });
}
