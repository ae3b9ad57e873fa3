/*
 * Follows quotes from the open record into the suspended list and back, using one service on top
 * of session storage. Most steps go through goHomeFrom, which opens a quote and leaves it again.
 * Some tests write the record directly instead, to leave a sale open while another quote is
 * resumed. The document cases check which quote owns the one stored document at each point.
 */
import { ModelDataService } from '../common/session/model-data.service';
import { clearLastSaleStorage } from '../common/session/clear-last-sale';
import { OlvaneModel } from './olvane.model';
import { OLVANE } from './olvane.product';
import { listSuspendedQuotes, suspendOlvaneQuote, resumeSuspendedQuote } from './suspended-quotes';

const pages = new ModelDataService();

/**
 * Notes are filed under the quote id, where suspendOlvaneQuote looks for them. It has to run
 * before clearLastSaleStorage, because it reads the open record.
 */
function goHomeFrom(changes: Partial<OlvaneModel>, notes = {}): void {
  const record = { ...OLVANE.newRecord(), ...changes };
  pages.setRecord(OLVANE, record);
  pages.setPageModel('localQuoteStates', { [record.quoteId]: notes });
  suspendOlvaneQuote(pages);
  clearLastSaleStorage();
}

// The tests share one service, so quotes left in storage by one test would otherwise turn up in
// the lists of the next.
beforeEach(() => sessionStorage.clear());

it('sets each open quote aside on the home screen, and resumes the chosen one', () => {
  goHomeFrom({ quoteId: 'OLV-1', strFirstName: 'Asha' }, { isComplete: true });
  expect(pages.getRecord(OLVANE)).toBeUndefined(); // the next sale starts with an empty record
  goHomeFrom({ quoteId: 'OLV-2', strFirstName: 'Rohan' });
  // A paid quote is finished and must not be offered again, so it is missing from the list below.
  goHomeFrom({ quoteId: 'OLV-3', isPaymentDone: 'Yes' });
  goHomeFrom({}); // no price yet
  expect(listSuspendedQuotes(pages)).toMatchObject([
    { quoteId: 'OLV-1', studentName: 'Asha', screenAddress: '/olvane/policy-summary' },
    { quoteId: 'OLV-2', studentName: 'Rohan', screenAddress: '/olvane' },
  ]);

  resumeSuspendedQuote(pages, 'OLV-1');
  expect(pages.getRecord(OLVANE)).toMatchObject({ strFirstName: 'Asha' });
  // The notes return with the record. Without them, a complete quote would count as incomplete
  // when it is suspended again, and lead to the first screen.
  expect(pages.getPageModel('localQuoteStates')).toEqual({ 'OLV-1': { isComplete: true } });
  expect(listSuspendedQuotes(pages)).toMatchObject([{ quoteId: 'OLV-2' }]);

  resumeSuspendedQuote(pages, 'OLV-2'); // before the page of the first quote has opened
  // OLV-1 was still open, so resuming OLV-2 put it back in the list instead of overwriting it.
  expect(listSuspendedQuotes(pages)).toMatchObject([{ studentName: 'Asha' }]);
  suspendOlvaneQuote(pages); // before this page has opened, too, another sale starts
  expect(pages.getRecord(OLVANE)).toBeUndefined();
  expect(listSuspendedQuotes(pages)).toMatchObject([
    { studentName: 'Asha' },
    { studentName: 'Rohan' },
  ]);
});

it('resumes an unpaid quote after another one was paid', () => {
  goHomeFrom({ quoteId: 'OLV-1' });
  // Written directly, so the paid sale is still open when OLV-1 is resumed. It isn't suspended,
  // and the record of OLV-1 takes its place.
  pages.setRecord({ recordKey: OLVANE.recordKey }, { quoteId: 'OLV-2', isPaymentDone: 'Yes' });
  pages.setPageModel('reportedEnd', { quoteId: 'OLV-2', status: 'Success' });
  resumeSuspendedQuote(pages, 'OLV-1');
  expect(pages.getPageModel('reportedEnd')).toBeUndefined();
});

it('keeps the document of a quote that was set aside until something else needs its space', () => {
  // Two copies would need 5.6 million characters, more than the roughly five million that session
  // storage commonly holds.
  const document = { fileName: 'scan.pdf', uploadForm: 'A'.repeat(2_800_000) };
  const summary = '/olvane/policy-summary';
  goHomeFrom({ quoteId: 'OLV-1', ...document }, { isComplete: true });
  // This quote has no document, so the stored one still belongs to OLV-1 and neither quote lacks
  // anything.
  goHomeFrom({ quoteId: 'OLV-2' }, { isComplete: true });
  expect(listSuspendedQuotes(pages)).toMatchObject([
    { screenAddress: summary, lacksDocument: false },
    { screenAddress: summary, lacksDocument: false },
  ]);
  resumeSuspendedQuote(pages, 'OLV-1');
  expect(pages.getRecord(OLVANE)).toMatchObject(document);
  suspendOlvaneQuote(pages);

  expect(pages.setRecord({ recordKey: 'devazuPolicyModel' }, document)).toBe(true); // another sale stores a document, too
  // OLV-1 now comes second because resuming removed it from the list and suspending added it at
  // the end. It leads to the proposer details, where a document can be uploaded again.
  expect(listSuspendedQuotes(pages)).toMatchObject([
    { quoteId: 'OLV-2', screenAddress: summary, lacksDocument: false },
    { quoteId: 'OLV-1', screenAddress: '/olvane/proposer-details', lacksDocument: true },
  ]);
  resumeSuspendedQuote(pages, 'OLV-1');
  // The file name is emptied along with the data, so the screens don't show a document that is
  // gone.
  expect(pages.getRecord(OLVANE)).toMatchObject({ fileName: '', uploadForm: '' });
});

it('resumes a quote with its document while another quote with a document is open', () => {
  const document = { fileName: 'scan.pdf', uploadForm: 'AAAA' };
  goHomeFrom({ quoteId: 'OLV-1', ...document });
  pages.setRecord(
    { recordKey: OLVANE.recordKey },
    { quoteId: 'OLV-2', ...document, uploadForm: 'BBBB' },
  );
  // Suspending OLV-2 replaces the stored "AAAA" with "BBBB". OLV-1 still gets "AAAA", because the
  // stored document was read before that.
  resumeSuspendedQuote(pages, 'OLV-1');
  expect(pages.getRecord(OLVANE)).toMatchObject(document);
  // The stored document now belongs to OLV-2, so resuming OLV-1 must not remove it.
  expect(listSuspendedQuotes(pages)).toMatchObject([{ quoteId: 'OLV-2', lacksDocument: false }]);
});
