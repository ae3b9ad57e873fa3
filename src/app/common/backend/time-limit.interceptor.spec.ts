/*
 * Sends a request through `ApiClient` with the interceptor in place and moves a fake clock past
 * the time limit. Progress events come first, then silence, so one request shows both that the
 * wait starts again and that it ends.
 */
import { HttpEventType, provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ApiClient } from './api-client';
import { acceptedOutcome, isUnclearOutcome, Outcome } from './outcome';
import { timeLimitInterceptor } from './time-limit.interceptor';

it('cancels a request that hangs, but not an upload that makes progress', () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(withInterceptors([timeLimitInterceptor])),
      provideHttpClientTesting(),
    ],
  });
  const outcomes: Outcome[] = [];
  TestBed.inject(ApiClient)
    .post({ base: 'AB_PATH', path: '/x' }, 'a large file', () => acceptedOutcome(undefined))
    .subscribe((outcome) => outcomes.push(outcome));
  // Matches only a request with `reportProgress`, which the interceptor sets on its copy.
  const sent = TestBed.inject(HttpTestingController).expectOne(
    ({ reportProgress }) => reportProgress,
  );

  // Waits 180 s in total, but no gap exceeds the limit of 90 s.
  for (const loaded of [1, 2, 3]) {
    vi.advanceTimersByTime(60_000);
    sent.event({ type: HttpEventType.UploadProgress, loaded });
  }
  expect(outcomes).toEqual([]);
  // 120 s without an event exceeds the limit.
  vi.advanceTimersByTime(120_000);
  expect(outcomes.map(isUnclearOutcome)).toEqual([true]);
  expect(sent.cancelled).toBe(true);
});
