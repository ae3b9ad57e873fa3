import { isPaid } from '../common/record/paid';
import { summaryOf } from '../common/record/place';
import { keepNotes, notesOf } from '../common/record/quote-notes';
import { ModelDataService } from '../common/session/model-data.service';
import { OlvaneModel } from './olvane.model';
import { OLVANE } from './olvane.product';

/** The product whose quotes stand in no list: only home leads back to them. */
const { name, quoteId, recordKey, root } = OLVANE;

export interface QuoteAside {
  quoteId: string;
  /** The name on the product's tile. */
  tile: string;
  student: string;
  address: string;
  /** Another one has taken its room. */
  lacksDocument: boolean;
}

/** Before home forgets the open sale: the next one must not go out under its number. */
export function setAside(pages: ModelDataService): void {
  const record = pages.getPageModel<OlvaneModel>(recordKey);
  const id = record && quoteId(record);
  if (!id || isPaid(record)) return;
  const notes = notesOf(pages, id);
  pages.removeModel(recordKey); // with a document, there may be no room for it twice
  pages.setPageModel('setAside', { ...pages.getPageModel('setAside'), [id]: { record, notes } });
}

export function quotesAside(pages: ModelDataService): QuoteAside[] {
  return Object.entries(pages.getPageModel('setAside') ?? {}).map(([id, { notes, record }]) => {
    const { fileName, strFirstName: student, uploadForm } = record as OlvaneModel;
    const lacksDocument = !!fileName && !uploadForm;
    const last = lacksDocument ? `${root}/proposer-details` : summaryOf(OLVANE);
    const address = notes.isComplete ? last : root;
    return { quoteId: id, tile: name, student, address, lacksDocument };
  });
}

/** Before another one is added: with two of them, the store would be full, and no sale could go on. */
export function leaveDocuments(pages: ModelDataService): void {
  const aside = Object.entries(pages.getPageModel('setAside') ?? {});
  if (!aside.length) return;
  const left = aside.map(([id, { notes, record }]) => [
    id,
    { notes, record: { ...record, uploadForm: '' } },
  ]);
  pages.setPageModel('setAside', Object.fromEntries(left));
}

/** To go on with it. The page of another one may not have opened before. */
export function takeUp(pages: ModelDataService, id: string): void {
  setAside(pages);
  const { [id]: sale, ...others } = pages.getPageModel('setAside') ?? {};
  if (!sale) return;
  const { fileName, uploadForm } = sale.record as OlvaneModel;
  pages.setPageModel('setAside', others);
  pages.setPageModel(recordKey, { ...sale.record, fileName: uploadForm && fileName });
  keepNotes(pages, id, sale.notes);
}
