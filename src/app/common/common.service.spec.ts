/*
 * Checks the address and header of the request for an agent's key, and how replies about a quote's
 * document become outcomes. The HTTP back end is simulated, so each test catches the request that
 * the service sends and, where needed, answers it.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { CommonService, PreQuoteRequest } from './common.service';

beforeEach(() =>
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] }),
);

// The slash and the equals sign must arrive encoded, or they could be read as part of the address.
it("asks for an agent's key, and takes nothing but JSON", () => {
  TestBed.inject(CommonService).getAPIKey('a/b=c').subscribe();
  const { request } = TestBed.inject(HttpTestingController).expectOne(({ url }) =>
    url.endsWith('/MasterData/getApiKey?agentcode=a%2Fb%3Dc'),
  );
  expect(request.headers.get('Accept')).toBe('application/json');
});

// The first reply has no `status`, which becomes ''. A null reply has no `code` to read, yet must
// end as a refusal and not as an exception.
it.each([
  [
    { code: 'S-0001', pdfBase64Format: 'QQ==' },
    { ok: true, value: { pdf: 'QQ==', status: '' } },
  ],
  [
    { code: 'E-0002', status: 'Quote expired' },
    { ok: false, messages: ['Quote expired'] },
  ],
  [null, { ok: false, messages: [expect.stringContaining('No answer')] }],
])('reads the answer about the document of a quote: %j', (reply, outcome) => {
  const got = vi.fn();
  TestBed.inject(CommonService)
    .getDocumentdata({} as PreQuoteRequest)
    .subscribe(got);
  TestBed.inject(HttpTestingController)
    .expectOne(({ url }) => url.endsWith('/GeneratePreQuotePdfService'))
    .flush(reply);
  expect(got).toHaveBeenCalledWith(outcome);
});
