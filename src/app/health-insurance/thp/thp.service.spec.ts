import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { GROUP_EDITION, newTesselPolicy } from './thp.model';
import { ThpserviceService } from './thp.service';

const NONE = { QuoteDetailsForAgent: { statusCode: 'E-054' } };
const REFUSED = { QuoteDetailsForAgent: { statusCode: 'E-0505', message: 'Search later' } };
const FOUND = { data: [{ quoteId: 'T1' }] };

it.each([
  ['found by the first search', [FOUND], 'THP1'],
  ['found by the group’s alone', [NONE, FOUND], GROUP_EDITION],
  ['whose search is refused', [REFUSED], 'THP1'],
  ['whose second search is refused', [NONE, REFUSED], GROUP_EDITION],
])('a saved quote %s has its edition', (_, searches, campaignCode) => {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), ThpserviceService],
  });
  const http = TestBed.inject(HttpTestingController);
  let saved: unknown;
  TestBed.inject(ThpserviceService)
    .retrievequotedetails('T1')
    .subscribe((outcome) => (saved = outcome));
  const { calculatePremiumData } = newTesselPolicy();
  const quote = {
    calculatePremiumData: { ...calculatePremiumData, policyEndDate: '31/12/2026' },
    quoteDetails: { finalPremium: 9000, quoteId: 'T1', referralStatus: 'STP' },
  };
  for (const reply of [quote, ...searches]) http.expectOne(() => true).flush(reply);
  expect(saved).toMatchObject({ ok: true, value: { parts: { campaignCode } } });
});
