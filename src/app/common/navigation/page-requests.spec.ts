/*
 * Tests which message follows a failure, depending on whether it happens before or after a reply
 * has arrived. Both requests finish synchronously, so the messages can be read at once.
 */
import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { acceptedOutcome } from '../backend/outcome';
import { MessageService } from '../record/message.service';
import { PageRequests } from './page-requests';

const fail = () => {
  throw new Error('odd');
};

it('suggests to try again only if the request did not get a reply that the app can read', () => {
  window.scrollTo = () => undefined;
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
  const requests = TestBed.runInInjectionContext(() => new PageRequests());
  const { messages } = TestBed.inject(MessageService);
  requests.sendRequest('Sending the link', throwError(fail), () => undefined);
  expect(messages()).toEqual([expect.stringMatching(/could not read.*Try again/)]);
  // Here `fail` is the success callback. It throws after the reply was noted, so the text must not
  // suggest sending the request again.
  requests.sendRequest('Sending the link', of(acceptedOutcome('')), fail);
  expect(messages()).toEqual([expect.stringMatching(/in the app after your request was sent/)]);
  expect(requests.busyText()).toBe('');
});
