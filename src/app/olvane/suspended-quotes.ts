import { isPaid } from '../common/product/paid';
import { clearThankYouPageState } from '../common/product/sale-end';
import { getSummaryAddress } from '../common/product/screen-addresses';
import { getLocalQuoteState, setLocalQuoteState } from '../common/saved-quote/local-quote-state';
import { ModelDataService } from '../common/session/model-data.service';
import { OLVANE_BASICS } from './olvane-basics';
import { OlvaneModel } from './olvane.model';

const { name: productName, root: productRoot } = OLVANE_BASICS;

/** An Olvane quote to continue later. Other products don't need this, because users can search for their quotes. */
export interface SuspendedQuote {
  quoteId: string;
  productTitle: string;
  studentName: string;
  screenAddress: string;
  /** Whether the student's document was removed from session storage to make space for other data. */
  lacksDocument: boolean;
}

/** Stores the open quote for later. Call this before the home screen clears the open sale. */
export function suspendOlvaneQuote(pageModels: ModelDataService): void {
  const currentRecord = pageModels.getRecord<OlvaneModel>(OLVANE_BASICS);
  const openQuoteId = currentRecord?.quoteId;
  if (!openQuoteId || isPaid(currentRecord)) return;
  const localState = getLocalQuoteState(pageModels, openQuoteId);
  const { uploadForm: documentData } = currentRecord;
  const record = { ...currentRecord, uploadForm: '' };
  pageModels.removeRecord(OLVANE_BASICS); // session storage may be too small for two copies of the document
  pageModels.setPageModel('suspendedQuotes', {
    ...pageModels.getPageModel('suspendedQuotes'),
    [openQuoteId]: { record, notes: localState },
  });
  if (documentData)
    pageModels.setPageModel('suspendedQuoteDocument', { quoteId: openQuoteId, data: documentData });
}

export function listSuspendedQuotes(pageModels: ModelDataService): SuspendedQuote[] {
  const storedDocument = pageModels.getPageModel('suspendedQuoteDocument');
  return Object.entries(pageModels.getPageModel('suspendedQuotes') ?? {}).map(
    ([id, { notes: localState, record }]) => {
      const { fileName, strFirstName: studentName } = record as OlvaneModel;
      const lacksDocument = !!fileName && storedDocument?.quoteId !== id;
      const completeQuoteAddress = lacksDocument
        ? `${productRoot}/proposer-details`
        : getSummaryAddress(OLVANE_BASICS);
      const screenAddress = localState.isComplete ? completeQuoteAddress : productRoot;
      return { quoteId: id, productTitle: productName, studentName, screenAddress, lacksDocument };
    },
  );
}

/** Also suspends the quote that was open. */
export function resumeSuspendedQuote(pageModels: ModelDataService, suspendedQuoteId: string): void {
  if (!pageModels.getPageModel('suspendedQuotes')?.[suspendedQuoteId]) return;
  const previousStoredDocument = pageModels.getPageModel('suspendedQuoteDocument');
  suspendOlvaneQuote(pageModels); // may replace the stored document
  clearThankYouPageState(pageModels); // otherwise the first form would start a new sale
  const { [suspendedQuoteId]: suspendedQuote, ...otherSuspendedQuotes } =
    pageModels.getPageModel('suspendedQuotes')!;
  const latestStoredDocument = pageModels.getPageModel('suspendedQuoteDocument');
  const uploadForm =
    [latestStoredDocument, previousStoredDocument].find(
      (storedDocument) => storedDocument?.quoteId === suspendedQuoteId,
    )?.data ?? '';
  const { fileName } = suspendedQuote.record as OlvaneModel;
  if (latestStoredDocument?.quoteId === suspendedQuoteId)
    pageModels.removeModel('suspendedQuoteDocument');
  pageModels.setPageModel('suspendedQuotes', otherSuspendedQuotes);
  pageModels.setRecord(OLVANE_BASICS, {
    ...suspendedQuote.record,
    uploadForm,
    fileName: uploadForm && fileName,
  });
  setLocalQuoteState(pageModels, suspendedQuoteId, suspendedQuote.notes);
}
