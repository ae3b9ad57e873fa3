/*
 * Feeds fixed replies through `answered` to check how the service's readers turn them into
 * outcomes, with HTTP replaced by Angular's testing back end.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { answered } from '../../../testing/answered';
import { newDomvelaRecord } from './domvela.model';
import { DomvelaService } from './domvela.service';

describe("Domvela's service", () => {
  const refusal = { code: 'E-0001', fieldErrors: [{ message: 'Area is too small' }] };
  const service = () => TestBed.inject(DomvelaService);

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting()],
    });
  });

  // `readPremium` refuses a reply without a `quoteId`, so absent data and an empty object must
  // both end in the field error's message.
  it.each([undefined, {}])('reports why there is no price, with %j as data', (data) => {
    const told = { ok: false, messages: ['Area is too small'] };
    const reply = { ...refusal, data };
    expect(answered(service().getQuoteForBuilding(newDomvelaRecord()), reply)).toEqual(told);
    // Here the record's own product is merged into `{}` first, which still leaves no `quoteId`.
    expect(answered(service().getPriceBeforeSendingLink(newDomvelaRecord()), reply)).toEqual(told);
    expect(answered(service().retrievequotedetails('DM-1'), reply)).toEqual(told);
  });

  // A code starting with "E" or a single field error is enough for a refusal; `refusal` has both.
  it.each([
    [null, true],
    [refusal, false],
  ])('treats a property as saved unless the reply is a refusal: %j', (reply, ok) => {
    expect(answered(service().saveBuildingDetails(newDomvelaRecord()), reply)).toMatchObject({
      ok,
    });
  });
});
