/*
 * Stores uploaded documents and declarations on a quote, lists and returns them, and produces the
 * proposal as a PDF. Uploads also set flags on the quote that other steps of the sale read, such
 * as the consent check and the accident proposal. Policies are found by searching the quotes,
 * because a policy code is derived from its quote.
 */
import { Answer, Call, need, Refusal, refusing } from '../core';
import { writeDate } from '../dates';
import { authorise } from '../users';
import { nameOf } from './customer';
import { pdf } from './pdf';
import { Product, Quote } from './quote';
import { AuthKey, Signed } from './search';
import { allQuotes, isIssued, policyCode, quoteOf } from './store';

/** Default status text in the reply to an upload. Some products have their own text. */
const UPLOADED = 'Document saved';
const FILE_ENDINGS = ['pdf', 'jpg', 'jpeg', 'png', 'gif'];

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

export function upload<R>(product: Product<R>, endings = FILE_ENDINGS): Answer<Upload> {
  const { declared, uploaded = UPLOADED } = product.tells ?? {};
  return refusing(
    ({ message }) => ({ status: message }),
    ({ body }: Call<Upload>) => {
      const quote = quoteOf(need(body, 'quoteId').quoteId, product);
      keep(quote, body, endings);
      // A document gets the product's upload text or the default. A bare declaration gets a status
      // only if the product defines `declared`; otherwise the reply has no content.
      const status = body.fileData ? uploaded : declared?.(quote);
      return status && { status };
    },
  );
}

/**
 * Saves an uploaded document. A request without a document reports that the customer has accepted
 * the declarations.
 */
function keep<R>(quote: Quote<R>, sent: Upload, endings: readonly string[]): void {
  if (sent.fileData) {
    const { fileType = '', fileName = '' } = need(sent, 'fileType', 'fileName');
    // Takes the text after the last dot, so "scan.v2.PDF" gives "pdf". A name without a dot is its
    // own ending: "scan" is refused.
    const ending = fileName.split('.').at(-1)!.toLowerCase();
    if (!endings.includes(ending)) throw new Refusal('This type of file is not accepted');
    // The number in the id comes from the current count, so the second document of quote Q7 is
    // Q7-2. Ids stay unique only as long as documents are never removed from the list.
    quote.documents.push({
      documentId: `${quote.id}-${quote.documents.length + 1}`,
      documentName: fileName,
      fileType,
      content: sent.fileData,
    });
    // Accepts "ProposalForm" and "Proposal Form". `accidentProposal` reads this flag to confirm
    // the signed form.
    if (fileType.replace(' ', '') === 'ProposalForm') quote.formSigned = true;
  } else if (sent.declarations !== 'Yes') {
    throw new Refusal('The document is empty');
  }
  // Stands outside the branches because a document and a declaration can arrive together. A
  // refused request never gets here, so it leaves both flags unchanged.
  if (sent.declarations === 'Yes') quote.declared = true;
  if (sent.offlineConsent === 'Yes') quote.offlineConsent = 'Yes';
}

export function listDocuments<R>(product: Product<R>): Answer {
  return refusing(
    ({ message }) => ({ errMsg: message }),
    ({ query }) => {
      const { documents } = quoteOf(query['quoteId'], product);
      if (!documents.length) return { errMsg: 'No documents found' };
      // Products without `documentsByName` get only the file types, as spreading undefined adds
      // nothing.
      return {
        documents: documents.map(({ documentId, documentName, fileType }) => ({
          ...(product.tells?.documentsByName && { documentId, documentName }),
          fileType,
        })),
      };
    },
  );
}

export const getDocument: Answer = ({ query }) => {
  const documents = allQuotes().flatMap((quote) => quote.documents);
  const found = documents.find(({ documentId }) => documentId === query['documentId']);
  return found ? { document: found.content } : { errMsg: 'This document is not on file' };
};

/**
 * Answers requests for the proposal document. The reply contains the document if a download is
 * requested, and is empty if an e-mail is requested.
 */
export function printProposal(authKey: AuthKey): Answer<never> {
  return refusing(
    () => ({ file: '' }),
    ({ body }: Signed<{ quoteId: string; download?: string; email?: string }>) => {
      authorise(body[authKey]);
      const quote = quoteOf(need(body, 'quoteId').quoteId);
      // The download wins if both are "Yes".
      if (body.download === 'Yes') return { file: proposalDocument(quote) };
      if (body.email !== 'Yes') throw new Refusal('Choose a download or an e-mail');
      return undefined;
    },
  );
}

export function proposalDocument<R>(quote: Quote<R>): string {
  const { product, record, due, startDate, expiryDate } = quote;
  return pdf(`${product.name} proposal ${quote.id}`, [
    `Proposer: ${nameOf(product.customer(record))}`,
    `Premium: Rs. ${due.toFixed(2)}, taxes included`,
    `Cover: ${writeDate(startDate)} to ${writeDate(expiryDate)}`,
  ]);
}

export function issuedPolicy(code: string): Quote | undefined {
  return allQuotes().find((quote) => isIssued(quote) && policyCode(quote) === code);
}

export const getExpiryDate: Answer<{ policyCode: string }> = ({ body }) => {
  const quote = issuedPolicy(need(body, 'policyCode').policyCode);
  // An unknown or unissued policy gives undefined instead of a refusal.
  return quote && { policyCode: policyCode(quote), expiryDate: writeDate(quote.expiryDate) };
};
