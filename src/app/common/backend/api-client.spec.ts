/*
 * These tests run `ApiClient` against Angular's HTTP test back end, which holds a request until
 * the test answers it. Subscribing sends the request, `request()` finds it, and `flush` or `error`
 * delivers the answer synchronously, so the outcomes can be checked on the next line without
 * waiting.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ApiClient } from './api-client';
import { createNumberFields } from './normalize-reply';
import { acceptedOutcome, Outcome } from './outcome';

describe('the client of all services', () => {
  let api: ApiClient;
  let http: HttpTestingController;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting()],
    });
    api = TestBed.inject(ApiClient);
    http = TestBed.inject(HttpTestingController);
  });

  // Null and undefined both become the text "null", while an empty string and 0 keep their own
  // values. Without a query, not even the "?" is added.
  it.each([
    [{ city: 'Port Blair', product: 'Devazu' }, '?city=Port%20Blair&product=Devazu'],
    [{ key: 'a=b/c+d&e:f==' }, '?key=a%3Db%2Fc%2Bd%26e%3Af%3D%3D'],
    [{ none: null, absent: undefined, empty: '', zero: 0 }, '?none=null&absent=null&empty=&zero=0'],
    [undefined, ''],
  ])('writes the query %j as %s', (query, text) => {
    const url = api.buildEndpointUrl({ base: 'MASTER_PATH', path: '/x', query });
    expect(url.slice(url.indexOf('/x') + 2)).toBe(text);
  });

  it('brings a reply into a standard form', () => {
    // Both replies mean the same, but only the first is in standard form. In the second, 411038
    // has to become text because `pin` isn't listed as a number, "600" has to become 600, and the
    // null person has to go. The text "Too low" has to survive although `premium` is a number
    // field elsewhere.
    const replies = [
      {
        premium: 600,
        pin: '411038',
        sold: 'Yes',
        tops: { 5: 20 },
        people: [{ age: 41, work: 'constructor' }],
        on: true,
        validationErrors: { premium: 'Too low' },
      },
      {
        premium: '600',
        pin: 411038,
        sold: 'YES',
        tops: { 5: '20' },
        people: [{ age: '41', height: ' ', work: 'constructor' }, null],
        on: true,
        to: null,
        validationErrors: { premium: 'Too low' },
      },
    ];
    const numbers = createNumberFields('premium age height', 'tops');
    const read: unknown[] = [];
    for (const reply of replies) {
      api
        .post({ base: 'AB_PATH', path: '/x', numbers }, {}, acceptedOutcome)
        .subscribe((outcome) => read.push(outcome));
      request().flush(reply);
    }
    expect(read).toEqual([acceptedOutcome(replies[0]), acceptedOutcome(replies[0])]);
  });

  // The answers are functions because the request exists only after `post` is subscribed to. A
  // lost connection and the error statuses arrive as HTTP errors, whereas the empty and the odd
  // reply arrive normally and fail only when `reply.data.name` is read.
  it.each<[string, string, () => void]>([
    ['no connection', 'Check your connection', () => request().error(new ProgressEvent('error'))],
    ['an empty reply', 'Check your connection', () => request().flush(null)],
    [
      'a server error',
      'has a problem',
      () => request().flush('', { status: 500, statusText: 'Down' }),
    ],
    ['status 401', 'denied access', () => request().flush('', { status: 401, statusText: 'No' })],
    ['a reply in another form', 'reply about the price', () => request().flush({ status: 'odd' })],
  ])('treats %s as no clear reply, and says "%s"', (_, words, answer) => {
    const outcomes: Outcome<string>[] = [];
    api
      .post(
        { base: 'AB_PATH', path: '/x', about: 'the price' },
        {},
        (reply: { data: { name: string } }) => acceptedOutcome(reply.data.name),
      )
      .subscribe((outcome) => outcomes.push(outcome));
    answer();
    const messages = [expect.stringContaining(words)];
    expect(outcomes).toEqual([{ ok: false, messages, reason: 'unanswered' }]);
  });

  it("logs that a reply can't be read, but not the reply itself", () => {
    const trace = vi.spyOn(console, 'warn').mockReturnValue();
    // Restores the console even if an expectation fails, so that later tests don't get the silent
    // one.
    onTestFinished(() => trace.mockRestore());
    const endpoint = { base: 'AB_PATH', path: '/x', about: 'the price' } as const;
    const read = (reply: { data: { name: string } }) => acceptedOutcome(reply.data.name);
    for (const reply of [null, { customer: 'Arvind' }]) {
      api.post(endpoint, {}, read).subscribe();
      request().flush(reply);
    }
    // Two replies but one warning: the null reply counts as no reply and isn't logged. The other
    // lacks `data`, so reading `name` throws the TypeError that is logged with the topic.
    expect(trace.mock.calls).toEqual([[expect.any(String), 'the price', expect.any(TypeError)]]);
    expect(trace.mock.calls.join()).not.toContain('Arvind');
  });

  // `expectOne` fails unless exactly one open request matches, and takes it off the list, so loops
  // can reuse the same path. The query is part of `url`, so a request with one wouldn't match.
  const request = () => http.expectOne(({ url }) => url.endsWith('/x'));
});
