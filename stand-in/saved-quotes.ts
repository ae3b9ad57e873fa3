/*
 * Answers requests about quotes that are already saved: searching them, looking up a policy's
 * expiry date, printing a proposal and storing or fetching documents. `savedQuoteRoutes` makes
 * these routes for one product under its own root path. The search turns quotes into rows with
 * `row` and compares those rows with the request in `matches`, so it filters on the values that
 * the app displays. Uploads go through `keep`, which changes the quote in place; `statusOf` and
 * later rows then reflect its state. Where a route is wrapped in `refusing`, its first function
 * shapes the reply for a `Refusal`.
 */
import { Call, need, Refusal, refusing, Routes } from './core';
import { pdf } from './pdf';
import { allQuotes, isIssued, policyCode, Product, Quote, quoteOf, yesNo } from './store';
import { AuthenticationBlock, authorise } from './users';

const PAGE = 10;
const FILE_ENDINGS = ['pdf', 'jpg', 'jpeg', 'png', 'gif'];

interface Search {
  mobileNumber: string;
  quoteId: string;
  status: string;
  policyNumber?: string;
  pageNumber: number;
}

interface Upload {
  quoteId: string;
  hasUploadFile: boolean;
  isDigitalUpload: boolean;
  declarations?: string;
  offlineConsent?: string;
  fileType?: string;
  fileName?: string;
  fileData?: string;
}

/** The search and the documents of saved quotes: the same for every product. */
export function savedQuoteRoutes<R>(
  root: string,
  product: Product<R>,
  authKey: 'authenticationData' | 'authenticationDetails',
): Routes {
  // The sign-in block sits under a different name from product to product, so its key is taken
  // from `authKey`.
  type Signed<B> = { body: B & Partial<Record<typeof authKey, AuthenticationBlock>> };

  return {
    [`POST ${root}/getAgentPendingQuotes`]: refusing(
      ({ code, message }) => ({ QuoteDetailsForAgent: { statusCode: code, message } }),
      ({ body }: Signed<Search>) => {
        const agentId = authorise(body[authKey]);
        // Narrows the list to this product and the signed-in agent before the search terms apply,
        // then puts the newest quotes first.
        const found = allQuotes()
          .filter((quote) => quote.product === product && quote.agentId === agentId)
          .filter((quote) => matches(row(quote), body))
          .sort((one, other) => other.createdOn.getTime() - one.createdOn.getTime());
        // An empty result is answered as a refusal with a code, not as an empty list.
        if (!found.length) throw new Refusal('No quotes found', 'E-054');
        // Pages count from 0. With 23 quotes found, page 1 holds the 11th to the 20th and
        // `availablePages` is 3; a page past the end has empty `data`.
        const first = Number(body.pageNumber) * PAGE;
        return {
          data: found.slice(first, first + PAGE).map(row),
          availablePages: Math.ceil(found.length / PAGE),
          totalAvailableRecords: found.length,
        };
      },
    ),

    [`POST ${root}/getExpiryDate`]: ({ body }: Call<{ policyCode: string }>) => {
      const quote = issuedPolicy(need(body, 'policyCode').policyCode);
      // An unknown or unissued policy gives blank fields, not an error.
      return quote
        ? { policyCode: policyCode(quote), expiryDate: quote.expiryDate }
        : { policyCode: '', expiryDate: '' };
    },

    [`POST ${root}/SendMailPrintPolicy`]: refusing(
      ({ message }) => ({ file: '', message }),
      ({ body }: Signed<{ quoteId: string; download?: string; email?: string }>) => {
        authorise(body[authKey]);
        const quote = quoteOf(need(body, 'quoteId').quoteId, product);
        // A download wins if both choices are 'Yes'.
        if (body.download === 'Yes') return { file: proposalDocument(quote) };
        if (body.email !== 'Yes') throw new Refusal('Choose a download or an e-mail');
        // Only the message is produced here; no e-mail goes out.
        return { file: '', message: `Sent to ${quote.product.customer(quote.record).email}` };
      },
    ),

    [`POST ${root}/DocumentUpload`]: refusing(
      ({ message }) => ({ status: message }),
      ({ body }: Call<Upload>) => {
        keep(quoteOf(need(body, 'quoteId').quoteId, product), body);
        return { status: 'Details Uploaded Successfully' };
      },
    ),

    [`GET ${root}/DocumentDetails`]: refusing(
      ({ message }) => ({ errMsg: message, documents: [] }),
      ({ query }) => {
        const { documents } = quoteOf(query['quoteId'], product);
        // The content is left out of the list; the app fetches it one document at a time through
        // GetDocument.
        const listed = documents.map(({ documentId, documentName, fileType }) => ({
          documentId,
          documentName,
          fileType,
        }));
        return { errMsg: '', documents: listed };
      },
    ),

    [`GET ${root}/GetDocument`]: ({ query }) => {
      const documents = allQuotes().flatMap((quote) => quote.documents);
      const found = documents.find(({ documentId }) => documentId === query['documentId']);
      return found
        ? { errMsg: '', document: found.content }
        : { errMsg: 'This document is not on file' };
    },
  };
}

/**
 * Finds nothing for a quote that isn't issued yet. The code must match in upper and lower case.
 */
export function issuedPolicy(code: string): Quote | undefined {
  return allQuotes().find((quote) => isIssued(quote) && policyCode(quote) === code);
}

/**
 * Shows the amount due with two decimals, so 1416 is printed as 1416.00.
 */
export function proposalDocument(quote: Quote): string {
  const { firstName, lastName } = quote.product.customer(quote.record);
  return pdf(`${quote.product.name} proposal ${quote.id}`, [
    `Proposer: ${firstName} ${lastName}`,
    `Premium: Rs. ${quote.due.toFixed(2)}, taxes included`,
    `Cover: ${quote.startDate} to ${quote.expiryDate}`,
  ]);
}

/** "D": not everything is filled in. "Q": ready to be paid. "B": paid. */
export function statusOf<R>(quote: Quote<R>): 'D' | 'Q' | 'B' {
  // Payment is checked first, so a paid quote stays 'B' even if its record would now count as
  // incomplete.
  if (quote.paid) return 'B';
  return quote.product.missing(quote.record) ? 'D' : 'Q';
}

function row(quote: Quote) {
  const customer = quote.product.customer(quote.record);
  const issued = isIssued(quote);
  const flag = (value: boolean) => yesNo(value).toUpperCase();
  // The name falls back to 'Customer' when both parts are empty, because only a space is left and
  // `trim` removes it. Policy fields stay blank until the policy is issued.
  return {
    quoteId: quote.id,
    quoteCreatedOn: quote.createdOn.toISOString(),
    proposerName: `${customer.firstName} ${customer.lastName}`.trim() || 'Customer',
    proposerEmailId: customer.email,
    proposerMobileNo: customer.mobile,
    netPremium: quote.due,
    status: statusOf(quote),
    policyCode: issued ? policyCode(quote) : '',
    expiryDate: issued ? quote.expiryDate : '',
    businessStatus: issued ? 'final' : '',
    vivodStatus: issued ? 'final' : '',
    sendLinkToCustomer: flag(quote.linkSent),
    isPaymentDone: flag(!!quote.paid),
    documentUpload: flag(quote.formSigned),
    declarations: flag(quote.declared),
  };
}

/**
 * An empty search term matches every row, and terms that are filled in must all match. Quote and
 * policy numbers may be typed in lower case. A row without a policy has a blank `policyCode`, so a
 * search by policy number passes it over.
 */
function matches(found: ReturnType<typeof row>, wanted: Search): boolean {
  return (
    (!wanted.mobileNumber || found.proposerMobileNo === wanted.mobileNumber) &&
    (!wanted.quoteId || found.quoteId === wanted.quoteId.toUpperCase()) &&
    (!wanted.status || found.status === wanted.status) &&
    (!wanted.policyNumber || found.policyCode === wanted.policyNumber.toUpperCase())
  );
}

/** Without a file an upload records the customer's declarations. */
function keep(quote: Quote, upload: Upload): void {
  if (upload.fileData) {
    const { fileType = '', fileName = '' } = need(upload, 'fileType', 'fileName');
    // Takes the part after the last dot: "scan.final.PDF" gives "pdf".
    const ending = fileName.split('.').at(-1)!.toLowerCase();
    if (!FILE_ENDINGS.includes(ending)) throw new Refusal('This type of file is not accepted');
    // Numbers a document by its place: the third of a quote ends in "-3". Ids stay distinct
    // because documents are only ever appended here; removing one would let a number come back.
    quote.documents.push({
      documentId: `${quote.id}-${quote.documents.length + 1}`,
      documentName: fileName,
      fileType,
      content: upload.fileData,
    });
    // `replace` with a string removes just the first space, so 'Proposal Form' and 'ProposalForm'
    // both mark the form as signed.
    if (fileType.replace(' ', '') === 'ProposalForm') quote.formSigned = true;
  } else if (upload.declarations !== 'Yes') {
    throw new Refusal('The document is empty');
  }
  // Runs with or without a file, so one upload can bring a document and the declarations together.
  // Consent without either has been refused above.
  if (upload.declarations === 'Yes') quote.declared = true;
  if (upload.offlineConsent === 'Yes') quote.offlineConsent = 'Yes';
}
