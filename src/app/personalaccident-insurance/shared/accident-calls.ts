import { renamed, SavedQuoteRequest, usualCalls } from '../../common/backend/calls';
import { UploadFileData } from '../../common/common.model';
import {
  ACCIDENT_NUMBERS,
  readAccidentProposal,
  readFoundQuotes,
  readPrice,
  readSavedAccident,
  readSavedProposer,
} from './accident-replies';
import { AccidentRecord } from './accident.model';

/** The back end of a product whose record is an AccidentRecord. `body`: how that travels. */
export function accidentCalls<R extends AccidentRecord>(name: string, body: (record: R) => object) {
  const usual = usualCalls(name);
  const at = (operation: string) => `/Product/${name}/${operation}`;
  const signed = renamed({ authenticationData: 'authenticationDetails' });
  return {
    ...usual,
    numbers: ACCIDENT_NUMBERS,
    calculatePremium: {
      ...usual.calculatePremium,
      path: at('calculatePremium'),
      body,
      read: readPrice,
    },
    saveProposer: {
      ...usual.saveProposer,
      path: at('saveProposer'),
      body,
      read: readSavedProposer,
    },
    saveGProposerDetails: {
      ...usual.saveGProposerDetails,
      path: at('gProposalService'),
      read: readAccidentProposal,
    },
    retrievequotedetails: {
      ...usual.retrievequotedetails,
      base: 'BACKEND_URL_PREFIX' as const,
      body: ({ quoteId }: SavedQuoteRequest) => ({ quoteId }),
      read: readSavedAccident<R>,
    },
    searchPendingQuotes: { ...usual.searchPendingQuotes, body: signed, read: readFoundQuotes },
    getProposaldata: { ...usual.getProposaldata, body: signed },
    uploadDocument: {
      ...usual.uploadDocument,
      body: (upload: UploadFileData) => ({ offlineConsent: 'No', ...upload }),
    },
  };
}
