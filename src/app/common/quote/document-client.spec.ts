/*
 * Checks how DocumentClient turns replies of the document service into outcomes, using Angular's
 * HTTP test backend. Code S-0001 gives the PDF, with '' for the missing status; the other code
 * gives a refusal with the service's message.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { NO_REPLY } from '../backend/outcome';
import { DocumentClient, PreQuoteRequest } from './document-client';

beforeEach(() =>
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] }),
);

// The null case relies on ApiClient, because the client's own reader destructures the reply and
// can't take null.
it.each([
  [
    { code: 'S-0001', pdfBase64Format: 'QQ==' },
    { ok: true, value: { pdf: 'QQ==', status: '' } },
  ],
  [
    { code: 'E-0002', status: 'Quote expired' },
    { ok: false, messages: ['Quote expired'] },
  ],
  [null, NO_REPLY],
])('reads the reply of the document service: %j', (reply, outcome) => {
  const got = vi.fn();
  TestBed.inject(DocumentClient)
    .getDocumentdata({} as PreQuoteRequest)
    .subscribe(got);
  // The request exists only after the subscription above, and flush delivers the reply at once.
  TestBed.inject(HttpTestingController)
    .expectOne(({ url }) => url.endsWith('/GeneratePreQuotePdfService'))
    .flush(reply);
  expect(got).toHaveBeenCalledWith(outcome);
});
