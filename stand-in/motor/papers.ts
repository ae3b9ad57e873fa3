/*
 * Lets agencies list paid vehicle quotes and add certificates and licences to them. Both routes
 * check the sender first and then work on the quotes in the shared store. An upload goes into the
 * quote's own list of documents, from which the next listing derives its two flags.
 */
import { Call, need, refusing, Routes } from '../core';
import { nameOf } from '../quotes/customer';
import type { Quote } from '../quotes/quote';
import { allQuotes, statusOf, yesNo } from '../quotes/store';
import { AuthenticationBlock, authorise } from '../users';
import type { SentMotor } from './price';

interface Paper {
  authenticationData: AuthenticationBlock;
  quoteId: string;
  documentType: 'RC' | 'DL';
  fileName: string;
  fileData: string;
}

/** Returns the paid vehicle quotes of all sellers. */
const vehicles = () =>
  allQuotes().filter(
    (quote) => 'vehicleDetails' in (quote.record as object) && statusOf(quote) === 'B',
  ) as unknown as Quote<SentMotor>[];

/**
 * Compares the stored `fileType`, which `rcUpload` fills with the document type, so the two must
 * use the same codes.
 */
const has = ({ documents }: Quote<SentMotor>, type: string) =>
  yesNo(documents.some(({ fileType }) => fileType === type));

/** Routes for agencies that collect registration certificates (RC) and driving licences (DL). */
export const PAPERS: Routes = {
  'POST /api/rc/validatedQuoteData': refusing(
    ({ message }) => ({ message }),
    ({ body }: Call<Paper>) => {
      // The result isn't used: the call checks the sender but doesn't narrow the list.
      authorise(body.authenticationData);
      return {
        quotes: vehicles().map((quote) => ({
          quoteId: quote.id,
          registrationNumber: quote.record.vehicleDetails.registrationNumber ?? null,
          customerName: nameOf(quote.product.customer(quote.record)),
          rcUploaded: has(quote, 'RC'),
          dlUploaded: has(quote, 'DL'),
        })),
      };
    },
  ),
  'POST /api/rc/rcUpload': refusing(
    ({ message }) => ({ message }),
    ({ body }: Call<Paper>) => {
      authorise(body.authenticationData);
      const { documentType, fileData, fileName, quoteId } = need(
        body,
        ...(['quoteId', 'documentType', 'fileName', 'fileData'] as const),
      );
      // Only paid quotes are searched, as in the listing.
      const { documents } = vehicles().find(({ id }) => id === quoteId)!;
      // Changes the stored quote directly. The number follows the length of the list: after two
      // documents, the next id ends in `-3`.
      documents.push({
        documentId: `${quoteId}-${documents.length + 1}`,
        documentName: fileName,
        fileType: documentType,
        content: fileData,
      });
      return { status: 'Success' };
    },
  ),
};
