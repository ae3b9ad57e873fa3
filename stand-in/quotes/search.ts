/*
 * Finds an agent's saved quotes of one product and returns them a page at a time. The handler
 * authorises the caller first, and the agent id that results limits which quotes are considered.
 * Agent and campaign are compared with the stored quote, while the other criteria are compared
 * with the finished reply row. Changing a field of that row therefore also changes what a search
 * can find.
 */
import { Answer, Refusal, refusing } from '../core';
import { writeDate } from '../dates';
import { AuthenticationBlock, authorise } from '../users';
import { nameOf } from './customer';
import { Product, Quote } from './quote';
import { isIssued, policyCode, quotesOf, statusOf, yesNo } from './store';

const PAGE = 10;

export interface Search {
  mobileNumber: string;
  quoteId: string;
  status: string;
  policyNumber?: string;
  pageNumber: number;
  /** If set, only quotes of this campaign are found. */
  campaignCode?: string;
}

/** Name of the request field with the agent's data, which depends on the product. */
export type AuthKey = 'authenticationData' | 'authenticationDetails';
export type Signed<B> = { body: B & Partial<Record<AuthKey, AuthenticationBlock>> };

/** Answers an agent's search for quotes, in the format of most products. */
export function search<R>(product: Product<R>, authKey: AuthKey): Answer<never> {
  return refusing(
    ({ code, message }) => ({ QuoteDetailsForAgent: { statusCode: code, message } }),
    ({ body }: Signed<Search>) => findQuotes(product, authorise(body[authKey]), body),
  );
}

/**
 * Returns a page of matching quotes, latest first. If `agentId` is undefined, the quotes of all
 * agents are searched.
 */
export function findQuotes<R>(product: Product<R>, agentId: string | undefined, wanted: Search) {
  // An undefined `agentId` equals the first entry of the array, so it lets the quotes of all
  // agents through.
  const found = quotesOf(product)
    .filter(
      (quote) => [undefined, quote.agentId].includes(agentId) && isOfCampaign(quote.record, wanted),
    )
    .filter((quote) => !quote.isUnsaved && matches(row(quote), wanted))
    .sort((one, other) => other.createdOn.getTime() - one.createdOn.getTime());
  // This is tested before paging, so it means that nothing matched. A page number past the end
  // gives an empty `data` list instead.
  if (!found.length) throw new Refusal('No quotes found', 'E-054');
  // Pages count from 0. With 25 matches, page 2 starts at index 20 and holds the last 5.
  const first = Number(wanted.pageNumber) * PAGE;
  return {
    data: found.slice(first, first + PAGE).map(row),
    ...(product.tells?.counts && {
      availablePages: Math.ceil(found.length / PAGE),
      totalAvailableRecords: found.length,
    }),
  };
}

/**
 * The policy fields stay empty until `isIssued` holds, which needs more than the payment. A paid
 * quote without consent therefore has status "B" but an empty `policyCode`.
 */
function row<R>(quote: Quote<R>) {
  const customer = quote.product.customer(quote.record);
  const issued = isIssued(quote);
  const flag = (value: boolean) => yesNo(value).toUpperCase();
  return {
    quoteId: quote.id,
    ...(quote.product.tells?.quoteDates && { quoteCreatedOn: quote.createdOn.toISOString() }),
    proposerName: nameOf(customer) || 'Customer',
    proposerEmailId: customer.emailId ?? '',
    proposerMobileNo: String(customer.mobileNumber ?? ''),
    status: statusOf(quote),
    policyCode: issued ? policyCode(quote) : '',
    expiryDate: issued ? writeDate(quote.expiryDate) : '',
    businessStatus: issued ? 'final' : '',
    vivodStatus: issued ? 'final' : '',
    sendLinkToCustomer: flag(quote.linkSent),
    isPaymentDone: flag(!!quote.paid),
    documentUpload: flag(quote.formSigned),
    declarations: flag(quote.declared),
  };
}

function isOfCampaign(record: unknown, { campaignCode }: Search): boolean {
  const own = (record as { campaignCode?: string }).campaignCode;
  // Without a wanted code every quote passes. With one, a quote that has no code of its own is
  // left out.
  return !campaignCode || own?.toLowerCase() === campaignCode.toLowerCase();
}

/**
 * An empty criterion is skipped. Ids are compared in capitals, so "rpy-204385" finds "RPY-204385".
 * A policy number can only find issued quotes, because the others have an empty `policyCode`.
 */
function matches(found: ReturnType<typeof row>, wanted: Search): boolean {
  return (
    (!wanted.mobileNumber || found.proposerMobileNo === wanted.mobileNumber) &&
    (!wanted.quoteId || found.quoteId === wanted.quoteId.toUpperCase()) &&
    (!wanted.status || found.status === wanted.status) &&
    (!wanted.policyNumber || found.policyCode === wanted.policyNumber.toUpperCase())
  );
}
