/*
 * Checks how raw replies become outcomes in the look-up client. Each case pairs a call with a
 * reply and the expected outcome, and one shared test body runs them all. The cases concentrate on
 * replies that are easy to misread, such as missing names and success codes with a contrary
 * message.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Observable } from 'rxjs';
import { answered } from '../../../testing/answered';
import { LookupClient } from './lookup-client';
import { Outcome } from './outcome';

/**
 * Leaves out `reason`, although `refusedOutcome` sets it to undefined, because `toEqual` ignores
 * undefined properties. Without arguments, `messages` is empty, as for an unknown city, where the
 * reason replaces the text.
 */
const no = (...messages: string[]) => ({ ok: false, messages });

describe('the look-ups', () => {
  // The objects are the reply and then the expected outcome. For `ruvivoLogin`, "S-0001" alone is
  // not enough: with "Not found" it is a refusal, with "Success" an acceptance even without data.
  // For a manager code, "E-0500" is neither "E-0002" nor "S-0001", so `requireValue` gets
  // undefined and the outcome must be 'unanswered', not a refusal.
  it.each<[string, (client: LookupClient) => Observable<Outcome<unknown>>, object, object]>([
    [
      'a state',
      (client) => client.getState('Pune'),
      { code: 'S-0001', data: { state: 'Maharashtra' } },
      { ok: true, value: 'Maharashtra' },
    ],
    [
      'a city without a state',
      (client) => client.getState('Nowhere'),
      { code: 'E-0010', data: null },
      { ...no(), reason: 'unknown-city' },
    ],
    [
      "an agent's key",
      (client) => client.getAgentDetails('YT1'),
      { agentid: 'YT1', apikey: 'k', userName: 'asha' },
      { ok: true, value: { agentId: 'YT1', apiKey: 'k', userName: 'asha' } },
    ],
    [
      'a manager code that nobody has',
      (client) => client.verifyMangaerCode('0000'),
      { statusCode: 'E-0002' },
      no('No manager was found with this code'),
    ],
    [
      'another error as no clear reply about a manager code',
      (client) => client.verifyMangaerCode('1001'),
      { statusCode: 'E-0500', data: null },
      { ok: false, messages: [expect.any(String)], reason: 'unanswered' },
    ],
    [
      'a bank employee who is not on the list',
      (client) => client.ruvivoLogin('7'),
      { statusCode: 'S-0001', message: 'Not found', data: null },
      no('Not found'),
    ],
    [
      'a bank employee of whom only the number is known',
      (client) => client.ruvivoLogin('7'),
      { statusCode: 'S-0001', message: 'Success', data: null },
      { ok: true, value: { employeeName: '' } },
    ],
    [
      'insurers, one of them without a name',
      (client) => client.getPolicyService(),
      {
        PREVIOUSINSURERS: {
          PREVIOUSINSURER: [{ COMPANY_NAME: null }, { COMPANY_NAME: 'Sagar Assurance' }],
        },
      },
      { ok: true, value: ['Sagar Assurance'] },
    ],
    [
      'an employee',
      (client) => client.tamrinLogin('7'),
      { message: 'Employee Id validation successfull', employeeName: 'Asha' },
      { ok: true, value: 'Asha' },
    ],
    [
      'an employee without a name',
      (client) => client.tamrinLogin('7'),
      { message: 'Employee Id validation successfull', employeeName: null },
      { ok: true, value: '' },
    ],
  ])('read %s', (_, call, reply, expected) => {
    // The testing backend must be provided before `inject` creates the client, so that no case
    // sends a real request.
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting()],
    });
    expect(answered(call(TestBed.inject(LookupClient)), reply)).toEqual(expected);
  });
});
