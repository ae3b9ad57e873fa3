/*
 * Builds the table of back-end calls for one accident product, in which an entry can name a path,
 * a function that makes the request body and one that reads the reply. The price, proposer and
 * proposal calls have the product's name in their path. Both price calls share one path and body
 * and differ only in how strictly they read the reply.
 */
import { createFieldRenamer, SavedQuoteRequest } from '../../common/backend/calls';
import { createFieldOmitter } from '../../common/backend/request-body';
import { UploadFileData } from '../../common/common.model';
import {
  AccidentProposal,
  ACCIDENT_NUMBER_FIELDS,
  PriceReply,
  readAccidentProposalReply,
  readQuoteSearchReply,
  readPriceReply,
  readSavedAccidentQuote,
  readProposerSaveReply,
  TermField,
} from './accident-replies';
import { AccidentRecord } from './accident.model';

/** Returns the back-end calls of a product. `termField` is the field of price replies that contains the policy term. */
export function createAccidentServiceCalls<R extends AccidentRecord>(
  productName: string,
  toRequestBody: (record: R) => object,
  termField: TermField,
) {
  // For the product name 'Sampara', the operation 'saveProposer' gives
  // `/Product/Sampara/saveProposer`.
  const getOperationPath = (operation: string) => `/Product/${productName}/${operation}`;
  const priceCall = { path: getOperationPath('calculatePremium'), body: toRequestBody };
  const renameAuthenticationData = createFieldRenamer({
    authenticationData: 'authenticationDetails',
  });
  return {
    name: productName,
    numbers: ACCIDENT_NUMBER_FIELDS,
    calculatePremium: {
      ...priceCall,
      // The sent record decides how strict the reader is: if it has no `quoteId` yet, the reply
      // needs no success flag, but has to contain a quote ID.
      read: (reply: PriceReply, sentRecord: R) => readPriceReply(reply, sentRecord, termField),
    },
    saveProposer: {
      path: getOperationPath('saveProposer'),
      body: toRequestBody,
      read: readProposerSaveReply,
    },
    saveGProposerDetails: {
      path: getOperationPath('gProposalService'),
      body: createFieldOmitter<AccidentProposal>('reportsSignedForm'),
      read: readAccidentProposalReply,
    },
    retrievequotedetails: {
      base: 'BACKEND_URL_PREFIX' as const,
      body: ({ quoteId }: SavedQuoteRequest) => ({ quoteId }),
      read: readSavedAccidentQuote<R>,
    },
    searchPendingQuotes: { body: renameAuthenticationData, read: readQuoteSearchReply },
    getProposaldata: { body: renameAuthenticationData },
    uploadDocument: { body: (upload: UploadFileData) => ({ offlineConsent: 'No', ...upload }) },
    additionalCalls: {
      firstPrice: {
        ...priceCall,
        // The `true` is for a first form that is sent again. The record then already has a
        // `quoteId`, so without it the reply would be refused if it has no success flag.
        read: (reply: PriceReply, sentRecord: R) =>
          readPriceReply(reply, sentRecord, termField, true),
      },
    },
  };
}
