import { forgetEnd } from '../common/record/ended-sale';
import { isPaid } from '../common/record/paid';
import { summaryOf } from '../common/record/place';
import { keepNotes, notesOf } from '../common/record/quote-notes';
import { ModelDataService } from '../common/session/model-data.service';
import { AT_HOME } from './at-home';
import { OlvaneModel } from './olvane.model';

/** The product whose quotes stand in no list: only home leads back to them. */
const { name, root } = AT_HOME;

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
  const known = pages.getRecord<OlvaneModel>(AT_HOME);
  const id = known?.quoteId;
  if (!id || isPaid(known)) return;
  const notes = notesOf(pages, id);
  const { uploadForm: data } = known;
  const record = { ...known, uploadForm: '' };
  pages.removeRecord(AT_HOME); // with a document, there may be no room for it twice
  pages.setPageModel('setAside', { ...pages.getPageModel('setAside'), [id]: { record, notes } });
  if (data) pages.setPageModel('documentAside', { quoteId: id, data });
}

export function quotesAside(pages: ModelDataService): QuoteAside[] {
  const document = pages.getPageModel('documentAside');
  return Object.entries(pages.getPageModel('setAside') ?? {}).map(([id, { notes, record }]) => {
    const { fileName, strFirstName: student } = record as OlvaneModel;
    const lacksDocument = !!fileName && document?.quoteId !== id;
    const last = lacksDocument ? `${root}/proposer-details` : summaryOf(AT_HOME);
    const address = notes.isComplete ? last : root;
    return { quoteId: id, tile: name, student, address, lacksDocument };
  });
}

/** To go on with it, in place of the one that may be open. */
export function takeUp(pages: ModelDataService, id: string): void {
  if (!pages.getPageModel('setAside')?.[id]) return;
  const before = pages.getPageModel('documentAside');
  setAside(pages); // the document of the open one takes the place of the last
  forgetEnd(pages); // else its first form would begin another sale
  const { [id]: sale, ...others } = pages.getPageModel('setAside')!;
  const document = pages.getPageModel('documentAside');
  const uploadForm = [document, before].find((one) => one?.quoteId === id)?.data ?? '';
  const { fileName } = sale.record as OlvaneModel;
  if (document?.quoteId === id) pages.removeModel('documentAside');
  pages.setPageModel('setAside', others);
  pages.setRecord(AT_HOME, {
    ...sale.record,
    uploadForm,
    fileName: uploadForm && fileName,
  });
  keepNotes(pages, id, sale.notes);
}
