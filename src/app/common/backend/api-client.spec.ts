import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ApiClient } from './api-client';
import { accepted, NO_ANSWER, Outcome } from './outcome';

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

  it.each([
    [{ city: 'Port Blair', product: 'Devazu' }, '?city=Port%20Blair&product=Devazu'],
    [{ key: 'a=b/c+d&e:f==' }, '?key=a%3Db%2Fc%2Bd%26e%3Af%3D%3D'],
    [{ none: null, absent: undefined, empty: '', zero: 0 }, '?none=null&absent=null&empty=&zero=0'],
    [undefined, ''],
  ])('writes the query %j as %s', (query, text) => {
    const url = api.url({ base: 'MASTER_PATH', path: '/x', query });
    expect(url.slice(url.indexOf('/x') + 2)).toBe(text);
  });

  it.each<[string, () => void]>([
    ['an error status', () => request().flush('', { status: 500, statusText: 'Down' })],
    ['no connection', () => request().error(new ProgressEvent('error'))],
    ['an empty reply', () => request().flush(null)],
    ['a reply of another form', () => request().flush({ status: 'odd' })],
  ])('takes %s for no answer', (_, answer) => {
    const outcomes: Outcome<string>[] = [];
    api
      .post({ base: 'AB_PATH', path: '/x' }, {}, (reply: { data: { name: string } }) =>
        accepted(reply.data.name),
      )
      .subscribe((outcome) => outcomes.push(outcome));
    answer();
    expect(outcomes).toEqual([NO_ANSWER]);
  });

  const request = () => http.expectOne(({ url }) => url.endsWith('/x'));
});
