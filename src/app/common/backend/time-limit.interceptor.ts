import { HttpInterceptorFn } from '@angular/common/http';
import { timeout } from 'rxjs';

/**
 * Not much shorter, because the insurer may still be working on a request that the app gives up, and the user would
 * send it again.
 */
const MAX_WAIT_MS = 90_000;

/**
 * Ends requests that hang, because phones seldom notice that their connection is lost. During an upload, the time
 * starts again with each part that is sent.
 */
export const timeLimitInterceptor: HttpInterceptorFn = (request, next) =>
  next(request.clone({ reportProgress: true })).pipe(timeout(MAX_WAIT_MS));
