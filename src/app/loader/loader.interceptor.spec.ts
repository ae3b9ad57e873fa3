/*
 * Sends requests through the real interceptor to a fake backend and watches the loading signal. It
 * covers the ways a request can end: a reply, an error and a cancellation.
 */
import { HttpClient, provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { loaderInterceptor } from './loader.interceptor';
import { LoaderService } from './loader.service';

it('shows the line while requests are open, but not for the chat', () => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(withInterceptors([loaderInterceptor])),
      provideHttpClientTesting(),
    ],
  });
  const { isLoading } = TestBed.inject(LoaderService);
  const services = TestBed.inject(HttpTestingController);
  // The empty error handler keeps the failing request from being reported as an uncaught error.
  const ask = (address: string) =>
    TestBed.inject(HttpClient)
      .get(address)
      .subscribe({ error: () => undefined });

  ask('/ChatBotServices/Chatform');
  expect(isLoading()).toBe(false);
  ask('/answered');
  ask('/failing');
  const dropped = ask('/dropped');
  services.expectOne('/answered').flush({});
  services.expectOne('/failing').flush('', { status: 500, statusText: '' });
  // Three requests were counted and two have ended, so one is still open.
  expect(isLoading()).toBe(true);
  // Unsubscribing cancels the request without a reply or an error, and the count still has to fall
  // from 1 to 0.
  dropped.unsubscribe();
  expect(isLoading()).toBe(false);
});
