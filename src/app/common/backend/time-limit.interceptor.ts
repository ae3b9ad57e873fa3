import { HttpInterceptorFn } from '@angular/common/http';
import { timeout } from 'rxjs';

/**
 * How long the app waits for a reply. With a much shorter limit, users would repeat requests that the insurer is still
 * working on.
 */
const MAX_WAIT_MS = 90_000;

/**
 * Cancels requests that get no reply, because phones seldom notice that their connection is lost. During an upload, the
 * time starts again with each part that is sent.
 */
export const timeLimitInterceptor: HttpInterceptorFn = (request, next) =>
  next(request.clone({ reportProgress: true })).pipe(timeout(MAX_WAIT_MS));
