import { renameFields, SavedQuoteRequest } from '../../common/backend/calls';
import { omitFields } from '../../common/backend/request-body';
import { UploadFileData } from '../../common/common.model';
import {
  AccidentProposal,
  ACCIDENT_NUMBERS,
  PriceReply,
  readAccidentProposal,
  readFoundQuotes,
  readPrice,
  readSavedAccident,
  readSavedProposer,
  TermField,
} from './accident-replies';
import { AccidentRecord } from './accident.model';

/** The back end of a product whose record is an AccidentRecord. `body`: how that travels. `term`: what it settles. */
export function accidentCalls<R extends AccidentRecord>(
  name: string,
  body: (record: R) => object,
  term: TermField,
) {
  const operationPath = (operation: string) => `/Product/${name}/${operation}`;
  const price = { path: operationPath('calculatePremium'), body };
  const withBackEndNames = renameFields({ authenticationData: 'authenticationDetails' });
  return {
    name,
    numbers: ACCIDENT_NUMBERS,
    calculatePremium: {
      ...price,
      read: (reply: PriceReply, sent: R) => readPrice(reply, sent, term),
    },
    saveProposer: { path: operationPath('saveProposer'), body, read: readSavedProposer },
    saveGProposerDetails: {
      path: operationPath('gProposalService'),
      body: omitFields<AccidentProposal>('isFormNews'),
      read: readAccidentProposal,
    },
    retrievequotedetails: {
      base: 'BACKEND_URL_PREFIX' as const,
      body: ({ quoteId }: SavedQuoteRequest) => ({ quoteId }),
      read: readSavedAccident<R>,
    },
    searchPendingQuotes: { body: withBackEndNames, read: readFoundQuotes },
    getProposaldata: { body: withBackEndNames },
    uploadDocument: { body: (upload: UploadFileData) => ({ offlineConsent: 'No', ...upload }) },
    more: {
      firstPrice: {
        ...price,
        read: (reply: PriceReply, sent: R) => readPrice(reply, sent, term, true),
      },
    },
  };
}
