import { renamed, SavedQuoteRequest } from '../../common/backend/calls';
import { without } from '../../common/backend/request-body';
import { UploadFileData } from '../../common/common.model';
import {
  AccidentProposal,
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
  const at = (operation: string) => `/Product/${name}/${operation}`;
  const signed = renamed({ authenticationData: 'authenticationDetails' });
  return {
    name,
    numbers: ACCIDENT_NUMBERS,
    calculatePremium: { path: at('calculatePremium'), body, read: readPrice },
    saveProposer: { path: at('saveProposer'), body, read: readSavedProposer },
    saveGProposerDetails: {
      path: at('gProposalService'),
      body: without<AccidentProposal>('isFormNews'),
      read: readAccidentProposal,
    },
    retrievequotedetails: {
      base: 'BACKEND_URL_PREFIX' as const,
      body: ({ quoteId }: SavedQuoteRequest) => ({ quoteId }),
      read: readSavedAccident<R>,
    },
    searchPendingQuotes: { body: signed, read: readFoundQuotes },
    getProposaldata: { body: signed },
    uploadDocument: { body: (upload: UploadFileData) => ({ offlineConsent: 'No', ...upload }) },
  };
}
