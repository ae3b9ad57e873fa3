import { HttpInterceptorFn } from '@angular/common/http';
import { timeout } from 'rxjs';

/**
 * How long the app waits for a reply. With a much shorter limit, it would give up requests on which the insurer is
 * still working, and the user would send them again.
 */
const MAX_WAIT_MS = 90_000;

/**
 * Ends requests that hang, because phones seldom notice that their connection is lost. During an upload, the time
 * starts again with each part that is sent.
 */
export const timeLimitInterceptor: HttpInterceptorFn = (request, next) =>
  next(request.clone({ reportProgress: true })).pipe(timeout(MAX_WAIT_MS));
