/*
 * Runs the service against a fake HTTP back end and compares the outcomes and requests with what
 * the consent page relies on. Each test subscribes first, because the request exists only after
 * that, then finds it by its URL and, where the outcome matters, flushes a reply.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Outcome } from '../common/backend/outcome';
import { OtpService } from './otp.service';

const status = (fields: object) => ({ OTPRESULT: { STATUS: fields } });
const refused = (message: string) => ({ ok: false, messages: [message] });
const ACCEPTED = { ok: true };

describe('OtpService', () => {
  let otp: OtpService;
  let backEnd: HttpTestingController;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting()],
    });
    otp = TestBed.inject(OtpService);
    backEnd = TestBed.inject(HttpTestingController);
  });

  // The same empty object is a success for `generateOTP`, which refuses only codes starting with
  // "E-", but a refusal for `validateOTP`, which needs exactly "S-0001". An empty message also
  // falls back to the standard text.
  it.each([
    ['generateOTP', {}, ACCEPTED],
    [
      'generateOTP',
      status({ StatusCode: 'E-0001', Message: 'Unknown number' }),
      refused('Unknown number'),
    ],
    ['generateOTP', null, refused('No Data Found')],
    ['validateOTP', status({ StatusCode: 'S-0001' }), ACCEPTED],
    ['validateOTP', status({ StatusCode: 'E-0001', Message: 'Wrong code' }), refused('Wrong code')],
    ...[{}, status({ StatusCode: 'E-0001', Message: '' })].map(
      (reply) =>
        ['validateOTP', reply, refused('This code was not accepted. Ask for a new code')] as const,
    ),
    ['validateOTP', null, refused('No Data Found')],
  ] as const)('%s turns the reply %o into %o', (call, reply, outcome) => {
    let answer: Outcome | undefined;
    otp[call]({}, { base: 'AB_PATH', folder: '/Services' }).subscribe((one) => (answer = one));
    // `flush` delivers the reply synchronously, so `answer` is set before the next line reads it.
    backEnd.expectOne(({ url }) => url.includes('Services/OTP/')).flush(reply);
    // Compares only the listed fields, so an outcome may carry more than these.
    expect(answer).toMatchObject(outcome);
  });

  it('requests the status of a consent with the product name that the service expects', () => {
    const service = {
      base: 'AB_PATH',
      folder: '/Services',
      key: 'One',
      nameForConsentStatus: 'Two',
    } as const;
    otp.getConsentState({ mobileNo: '9', quoteId: 'Q1' }, service).subscribe();
    // The status request goes to the same path as the request for a code; `type` "verify" tells
    // them apart.
    const { request } = backEnd.expectOne(({ url }) => url.endsWith('/Services/OTP/Generate'));
    expect(request.body).toMatchObject({ product: 'Two', type: 'verify', quoteId: 'Q1' });
  });

  it('reads a status code only in the spelling of its service', () => {
    const answers: boolean[] = [];
    // Each request is answered before the next is sent, because `expectOne` fails if two open
    // requests match.
    for (const fields of [{ StatusCode: 'S-0001' }, { statusCode: 'S-0001' }]) {
      const service = { base: 'AB_PATH', statusField: 'statusCode' } as const;
      otp.validateOTP({}, service).subscribe((one) => answers.push(one.ok));
      backEnd.expectOne(({ url }) => url.endsWith('/OTP/Validate')).flush(status(fields));
    }
    // The service is set to `statusCode`, so the first reply, spelled `StatusCode`, counts as a
    // refusal.
    expect(answers).toEqual([false, true]);
  });
});
