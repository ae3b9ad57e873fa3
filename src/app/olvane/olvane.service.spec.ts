/*
 * Tests what the service sends and how it reads replies, with Angular's testing backend in place
 * of the network. `ask` starts a request and returns it unanswered, so that a test can inspect its
 * body or answer it with `flush`. The outcomes collect in one array that is not emptied between
 * tests, so the tests look at its last entry after each answer.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Outcome } from '../common/backend/outcome';
import { OlvaneModel, OlvanePrice } from './olvane.model';
import { OLVANE } from './olvane.product';
import { OlvaneService, RequiredReplyContent } from './olvane.service';

describe('the Olvane service', () => {
  const outcomes: Outcome<OlvanePrice>[] = [];
  // The changes are laid over an empty record, so a test names just the fields it is about. If
  // `needs` is left out, the service applies its default, 'price'.
  const ask = (changes: Partial<OlvaneModel> = {}, needs?: RequiredReplyContent) => {
    const service = TestBed.inject(OlvaneService);
    const record = { ...OLVANE.newRecord(), ...changes };
    service
      .getCalculatePreminumService(record, needs)
      .subscribe((outcome) => outcomes.push(outcome));
    // `expectOne` fails unless exactly one open request matches. It also takes that request off
    // the open ones, so a test can call `ask` repeatedly.
    return TestBed.inject(HttpTestingController).expectOne(({ url }) => url.endsWith('Service'));
  };

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting()],
    });
  });

  it('sends each of the 100 fields once, and most of them empty', () => {
    const { body, headers } = ask().request;
    const text = String(body);
    // The start and the end of the text check the order of the fields, which the comparison of
    // objects below ignores.
    expect(text).toMatch(/^source=Microsite&istranscheck=&sixdigit=&nomineeRelationship=&/);
    expect(text).toMatch(/&IGST=&uploadForm=&fileName=$/);
    const fields = [...(body as URLSearchParams)];
    // A map keeps one entry per name, so its size would drop below 100 if a field were sent twice.
    expect([fields.length, new Map(fields).size]).toEqual([100, 100]);
    // The record has no reference number here, so the placeholder is expected.
    expect(Object.fromEntries(fields.filter(([, value]) => value))).toEqual({
      source: 'Microsite',
      respType: 'JSON',
      reqType: 'JSON',
      apikey: 'Hk7pLw2NcTx9Rb5Fq8Mz1Dv6Gs3=',
      agentId: 'RZ499680',
      noOfPersons: '1',
      prod: 'GH',
      productName: 'PersonalAccident',
      declarations: 'No',
      olvaneReferenceNumber: '1111111111',
    });
    expect(headers.keys().map((name) => headers.get(name))).toEqual([
      'application/x-www-form-urlencoded',
      '*/*',
      '*',
      'GET, HEAD, OPTIONS,POST, PUT',
    ]);
  });

  it('encodes special characters', () => {
    const changes = { strFirstName: 'Zoé & Asha', dateOfBirth: '05/11/2001', uploadForm: 'a+/=' };
    const text = String(ask({ ...changes, premium: 1234.5 }).request.body);
    expect(text).toContain('&strFirstName=Zo%C3%A9+%26+Asha&');
    // The test sets `dateOfBirth`, which the request repeats under this second name.
    expect(text).toContain('&adult_1dob=05%2F11%2F2001&');
    // In this encoding a bare plus sign means a space, so an unescaped one would corrupt the
    // Base64 text.
    expect(text).toContain('&uploadForm=a%2B%2F%3D&');
    expect(text).toContain('&premium=1234.5&');
  });

  // The first row mixes text and numbers and omits IGST, which becomes 0. The other rows are
  // refused: one lacks the quote number, one has no data, and one lacks the price.
  it.each([
    [
      { QUOTE_ID: 204, PREMIUM: '118', SGST: '9', CGST: 9 },
      { quoteId: '204', premium: 118, SGST: 9, IGST: 0 },
    ],
    [{ PREMIUM: 118 }, undefined],
    [null, undefined],
    [{ QUOTE_ID: 'A' }, undefined],
  ])('reads from the reply %j the price %j', (DATA, price) => {
    ask().flush({ PREMIUMDETAILS: { DATA } });
    const outcome = outcomes.at(-1)!;
    // A refusal has to carry exactly one message, whose wording is left open.
    if (price) expect(outcome).toMatchObject({ ok: true, value: price });
    else expect(outcome).toMatchObject({ ok: false, messages: [expect.any(String)] });
  });

  it('keeps the taxes and the dates that a later reply omits', () => {
    const taxes = { SGST: 9, UGST: 0, CGST: 9, IGST: 0 };
    const known = { ...taxes, policyStartDate: '27/12/2026', policyEndDate: '26/12/2027' };
    const answer = (DATA: object) => {
      ask(known).flush({ PREMIUMDETAILS: { DATA: { QUOTE_ID: 'A', PREMIUM: 118, ...DATA } } });
      return outcomes.at(-1);
    };
    expect(answer({})).toMatchObject({ value: known });
    // One tax in the reply replaces the whole set. If the earlier 9 and 9 stayed beside the new
    // IGST of 18, the tax would be counted twice.
    const elsewhere = { SGST: 0, CGST: 0, IGST: 18 };
    expect(answer({ IGST: 18 })).toMatchObject({ value: { ...known, ...elsewhere } });
  });

  // The last column lists the settings that accept the reply. 'price' is in none of them, because
  // each reply lacks the price, the quote number or both.
  it.each<[string, object | null, RequiredReplyContent[]]>([
    [
      'only the quote number',
      { PREMIUMDETAILS: { DATA: { QUOTE_ID: 'A' } } },
      ['accepted', 'anything'],
    ],
    [
      'only a date',
      { PREMIUMDETAILS: { DATA: { POLICY_START_DATE: '1' } } },
      ['accepted', 'anything'],
    ],
    ['no data', { PREMIUMDETAILS: { DATA: null } }, ['anything']],
    ['other fields', { code: 'E-1' }, ['anything']],
    ['no body', null, ['anything']],
  ])(
    'accepts a reply with %s if the price is known and the request allows it',
    (_, reply, enough) => {
      const known = { quoteId: 'A', premium: 118 };
      // Tries the reply with all three settings, so that the refusals are tested too.
      for (const needs of ['price', 'accepted', 'anything'] as const) {
        ask(known, needs).flush(reply);
        const isEnough = enough.includes(needs);
        expect(outcomes.at(-1)).toMatchObject(
          isEnough ? { ok: true, value: known } : { ok: false },
        );
      }
    },
  );
});
