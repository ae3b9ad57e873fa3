import { Answer, need, Refusal, refusing } from '../core';
import { authorise } from '../users';
import { Numbered, Price, Product, Quote, YesNo } from './quote';

const FIRST_NUMBER = 204385;
let quotes = new Map<string, Quote>();
let quotesAtStart = quotes;

/**
 * Answers requests that calculate a price and save the quote. Pass a `check` for details that don't
 * affect the price, such as the nominee.
 */
export function priceCall<R extends Numbered>(
  product: Product<R>,
  refused: (refusal: Refusal) => object,
  reply: (quote: Quote<R>) => object,
  check?: (record: R) => void,
): Answer<R> {
  return refusing(refused, ({ body }) => reply(keepQuote(product, body, check)));
}

/** City for tests of expired links. Customers' links to quotes for this city never work. */
const EXPIRED = 'Shimla';

/**
 * Answers requests for a saved quote. If `cityOf` is passed, customers' links to quotes for the
 * city `EXPIRED` don't work.
 */
export function savedQuoteCall<R>(
  product: Product<R>,
  savedQuote: (quote: Quote<R>) => object,
  cityOf?: (record: R) => string | undefined,
): Answer<{ quoteId: string; isSendlinkExpiry?: boolean }> {
  return refusing(
    ({ code, message }) =>
      code === 'expired'
        ? { errorMessage: message }
        : { result: { statusCode: 'E-054' }, data: { Message: message } },
    ({ body }) => {
      need(body, 'quoteId', ...(cityOf ? (['isSendlinkExpiry'] as const) : []));
      const quote = quoteOf(body.quoteId, product);
      if (body.isSendlinkExpiry && cityOf?.(quote.record) === EXPIRED) {
        throw new Refusal('This link has expired. Please ask your agent for a new one', 'expired');
      }
      return savedQuote(quote);
    },
  );
}

/** Fields that keep their saved values if a request omits them. */
const KEPT = ['bankinfo', 'cKYCNumber', 'existingInsurerData'];

function withKept<R extends Numbered>(product: Product<R>, sent: R): R {
  if (!sent.quoteId) return sent;
  const known = Object.entries(quoteOf(sent.quoteId, product).record);
  return { ...Object.fromEntries(known.filter(([name]) => KEPT.includes(name))), ...sent };
}

/**
 * Checks a record, calculates its price, and saves it. This creates a new quote if the record has
 * no quote id.
 */
export function keepQuote<R extends Numbered>(
  product: Product<R>,
  sent: R,
  check?: (record: R) => void,
): Quote<R> {
  const record = withKept(product, sent);
  const price = product.price(record);
  check?.(need(record, 'quoteId'));
  const agentId = authorise(product.block(record));

  const quote = record.quoteId
    ? quoteOf<R>(record.quoteId, product)
    : newQuote(product, record, price, agentId);
  if (quote.due !== price.due) {
    if (quote.paid) throw new Refusal('The premium is paid and can no longer change');
    // The customer's consent and the insurer's acceptance were for the old price.
    Object.assign(quote, { accepted: false, isAhead: false, otpVerified: false });
  }
  if (!quote.paid) Object.assign(quote, price);
  quote.record = { ...record, quoteId: quote.id };
  return quote;
}

function newQuote<R>(product: Product<R>, record: R, price: Price, agentId: string): Quote<R> {
  const number = FIRST_NUMBER + quotesOf(product).length;
  const quote: Quote<R> = {
    ...price,
    id: `${product.letters}-${number}`,
    product,
    record,
    agentId,
    createdOn: new Date(),
    linkSent: false,
    declared: false,
    code: '',
    otpVerified: false,
    formSigned: false,
    accepted: false,
    paid: '',
    offline: 'No',
    ruvivoOffline: 'No',
    offlineConsent: 'No',
    documents: [],
  };
  quotes.set(quote.id, quote as Quote);
  return quote;
}

/** Returns the quote with this id. If `product` is set, quotes of other products are refused. */
export function quoteOf<R>(id: string | undefined, product?: Product<R>): Quote<R> {
  const quote = quotes.get(id ?? '') as Quote<R> | undefined;
  if (!quote || (product && quote.product !== product)) {
    throw new Refusal(`There is no quote ${id || 'without a number'}`);
  }
  return quote;
}

export function allQuotes(): Quote[] {
  return [...quotes.values()];
}

export function quotesOf<R>(product: Product<R>): Quote<R>[] {
  return (allQuotes() as Quote<R>[]).filter((quote) => quote.product === product);
}

export function isComplete<R>({ product, record }: Quote<R>): boolean {
  try {
    product.checkComplete(record);
    return true;
  } catch (problem) {
    if (problem instanceof Refusal) return false;
    throw problem;
  }
}

export function isConsented({ otpVerified, formSigned, product, record }: Quote): boolean {
  return otpVerified || formSigned || !!product.isOnPaper?.(record);
}

/**
 * Whether the policy is issued. This needs the payment, the consent and, for some quotes, a proof
 * of address or an underwriter's approval.
 */
export function isIssued(quote: Quote): boolean {
  const { accepted, documents, product, record, referral } = quote;
  if (referral !== 'STP' && !accepted) return false;
  const proven = documents.some(({ fileType }) => fileType === 'AddressProof');
  return !!quote.paid && isConsented(quote) && (proven || !product.needsAddressProof?.(record));
}

export function policyCode(quote: Quote): string {
  return `P${quote.id.replace('-', '')}`;
}

/**
 * Whether the amount is one of these prices. A difference below one rupee is allowed, because the
 * app rounds some amounts.
 */
export function isPrice(amount: unknown, ...prices: number[]): boolean {
  return prices.some((price) => Math.abs(Number(amount) - price) < 1);
}

/** Returns "D" for an incomplete proposal, "Q" for a complete one, "B" after the payment. */
export function statusOf<R>(quote: Quote<R>): 'D' | 'Q' | 'B' {
  if (quote.paid) return 'B';
  return isComplete(quote) ? 'Q' : 'D';
}

export function yesNo(value: boolean): YesNo {
  return value ? 'Yes' : 'No';
}

/** Returns flags ("Yes" or "No") that show how far the sale has come. */
export function flags<R>(quote: Quote<R>) {
  return {
    sendLinkToCustomer: yesNo(quote.linkSent),
    isPaymentDone: yesNo(!!quote.paid),
    declarations: yesNo(quote.declared),
    documentUpload: yesNo(quote.formSigned),
  };
}

/** Returns the same as `flags`, but with the field names in most replies to price requests. */
export function premiumFlags<R>(quote: Quote<R>) {
  const { isPaymentDone, sendLinkToCustomer, ...others } = flags(quote);
  return { PaymentStatus: isPaymentDone, SendLinkToCustomer: sendLinkToCustomer, ...others };
}

/**
 * Returns the flags for replies with a saved quote. `quoteStatus` shows whether the premium is
 * paid, because these replies have no `isPaymentDone`.
 */
export function savedFlags<R>(quote: Quote<R>) {
  return { ...knownFlags(quote), isPaymentDone: undefined };
}

/** Returns the flags of the sale as the app stores them. */
export function knownFlags<R>(quote: Quote<R>) {
  return {
    ...flags(quote),
    quoteStatus: statusOf(quote),
    isOfflinePaymentDone: yesNo(quote.paid === 'offline'),
    offline: quote.offline,
    offlineConsent: quote.offlineConsent,
    eKYCVerified: yesNo(!!quote.kycVerified),
  };
}

/** Saves the current quotes, so that `forgetQuotes` can restore them. */
export function rememberQuotes(): void {
  quotesAtStart = copied(quotes);
}

export function forgetQuotes(): void {
  quotes = copied(quotesAtStart);
}

function copied(all: ReadonlyMap<string, Quote>): Map<string, Quote> {
  return new Map(
    [...all].map(([id, quote]) => [id, { ...quote, documents: [...quote.documents] }]),
  );
}
