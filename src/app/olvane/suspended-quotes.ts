import { isPaid } from '../common/product/paid';
import { clearSaleEnd } from '../common/product/sale-end';
import { summaryAddress } from '../common/product/screen-addresses';
import { getQuoteNotes, setQuoteNotes } from '../common/saved-quote/quote-notes';
import { ModelDataService } from '../common/session/model-data.service';
import { OLVANE_BASICS } from './olvane-basics';
import { OlvaneModel } from './olvane.model';

/** The product whose quotes stand in no list: only home leads back to them. */
const { name: productName, root: productRoot } = OLVANE_BASICS;

export interface SuspendedQuote {
  quoteId: string;
  /** The name on the product's tile. */
  tile: string;
  student: string;
  address: string;
  /** Another one has taken its room. */
  lacksDocument: boolean;
}

/** Before home forgets the open sale: the next one must not go out under its number. */
export function suspendQuote(pageModels: ModelDataService): void {
  const currentRecord = pageModels.getRecord<OlvaneModel>(OLVANE_BASICS);
  const id = currentRecord?.quoteId;
  if (!id || isPaid(currentRecord)) return;
  const notes = getQuoteNotes(pageModels, id);
  const { uploadForm: documentData } = currentRecord;
  const record = { ...currentRecord, uploadForm: '' };
  pageModels.removeRecord(OLVANE_BASICS); // with a document, there may be no room for it twice
  pageModels.setPageModel('setAside', {
    ...pageModels.getPageModel('setAside'),
    [id]: { record, notes },
  });
  if (documentData) pageModels.setPageModel('documentAside', { quoteId: id, data: documentData });
}

export function listSuspendedQuotes(pageModels: ModelDataService): SuspendedQuote[] {
  const document = pageModels.getPageModel('documentAside');
  return Object.entries(pageModels.getPageModel('setAside') ?? {}).map(
    ([id, { notes, record }]) => {
      const { fileName, strFirstName: student } = record as OlvaneModel;
      const lacksDocument = !!fileName && document?.quoteId !== id;
      const lastScreen = lacksDocument
        ? `${productRoot}/proposer-details`
        : summaryAddress(OLVANE_BASICS);
      const address = notes.isComplete ? lastScreen : productRoot;
      return { quoteId: id, tile: productName, student, address, lacksDocument };
    },
  );
}

/** To go on with it, in place of the one that may be open. */
export function resumeSuspendedQuote(pageModels: ModelDataService, id: string): void {
  if (!pageModels.getPageModel('setAside')?.[id]) return;
  const documentBefore = pageModels.getPageModel('documentAside');
  suspendQuote(pageModels); // the document of the open one takes the place of the last
  clearSaleEnd(pageModels); // else its first form would begin another sale
  const { [id]: suspendedSale, ...otherSales } = pageModels.getPageModel('setAside')!;
  const document = pageModels.getPageModel('documentAside');
  const uploadForm =
    [document, documentBefore].find((storedDocument) => storedDocument?.quoteId === id)?.data ?? '';
  const { fileName } = suspendedSale.record as OlvaneModel;
  if (document?.quoteId === id) pageModels.removeModel('documentAside');
  pageModels.setPageModel('setAside', otherSales);
  pageModels.setRecord(OLVANE_BASICS, {
    ...suspendedSale.record,
    uploadForm,
    fileName: uploadForm && fileName,
  });
  setQuoteNotes(pageModels, id, suspendedSale.notes);
}
