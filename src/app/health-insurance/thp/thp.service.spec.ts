/*
 * Tests how the service finds the edition of a saved quote, which the reply with the quote doesn't
 * tell. The service loads the quote, searches one edition and, if needed, the other, and puts the
 * campaign code into the parts it returns. If no search gives an answer, the code stays undefined
 * and saving has to search again first. The tests answer the requests one by one, in the order in
 * which they are sent.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { GROUP_CAMPAIGN_CODE, newTesselRecord } from './thp.model';
import { ThpserviceService } from './thp.service';

const NONE = { QuoteDetailsForAgent: { statusCode: 'E-054' } };
const REFUSED = { QuoteDetailsForAgent: { statusCode: 'E-0505', message: 'Search later' } };
const FOUND = { data: [{ quoteId: 'T1' }] };

const QUOTE = {
  calculatePremiumData: { ...newTesselRecord().calculatePremiumData, policyEndDate: '31/12/2026' },
  quoteDetails: { finalPremium: 9000, quoteId: 'T1', referralStatus: 'STP' },
};

function open() {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), ThpserviceService],
  });
  return { thp: TestBed.inject(ThpserviceService), http: TestBed.inject(HttpTestingController) };
}

it.each([
  ['found by the first search', [FOUND], 'THP1'],
  ['found only by the search for groups', [NONE, FOUND], GROUP_CAMPAIGN_CODE],
  ['whose search is refused', [REFUSED], 'THP1'],
  ['whose second search is refused', [NONE, REFUSED], GROUP_CAMPAIGN_CODE],
])('finds the edition of a saved quote %s', (_, searches, campaignCode) => {
  const { http, thp } = open();
  let saved: unknown;
  thp.retrievequotedetails('T1').subscribe((outcome) => (saved = outcome));
  // `flush` delivers the reply at once, so the next request is already open when the loop goes on.
  // `expectOne` fails if there is none or more than one. After `REFUSED`, no further search
  // follows: a refusal settles the edition as a hit does.
  for (const reply of [QUOTE, ...searches]) http.expectOne(() => true).flush(reply);
  expect(saved).toMatchObject({ ok: true, value: { parts: { campaignCode } } });
});

it('opens a quote whose edition is unknown, and searches for the edition before the quote is saved', () => {
  const { http, thp } = open();
  const fail = () => http.expectOne(() => true).flush('', { status: 401, statusText: 'No' });
  const record = newTesselRecord();
  thp.retrievequotedetails('T1').subscribe((saved) => {
    if (saved.ok) Object.assign(record, saved.value.parts);
  });
  http.expectOne(() => true).flush(QUOTE);
  fail();
  // The new record started with "THP1", so the undefined code must have come from the saved parts.
  expect(record).toMatchObject({ quoteId: 'T1', campaignCode: undefined });

  let saved: unknown;
  const save = () => thp.saveProposer(record).subscribe((outcome) => (saved = outcome));
  save();
  // This answers the repeated search. Its failure ends the save.
  fail();
  expect(saved).toMatchObject({ ok: false });
  save();
  // The second attempt searches both editions before the request that saves the proposer goes out
  // with the code it found.
  for (const reply of [NONE, FOUND]) http.expectOne(() => true).flush(reply);
  const call = http.expectOne(() => true);
  expect(call.request.body).toMatchObject({ campaignCode: GROUP_CAMPAIGN_CODE });
  call.flush({ PREMIUMDETAILS: { QuoteId: 'T1', QuoteDetails: QUOTE.quoteDetails } });
  expect(saved).toMatchObject({ ok: true, value: { campaignCode: GROUP_CAMPAIGN_CODE } });
});
