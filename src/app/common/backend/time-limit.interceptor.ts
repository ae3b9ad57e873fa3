import { HttpInterceptorFn } from '@angular/common/http';
import { timeout } from 'rxjs';

/** Not much less: the insurer may still be working on what we give up, and somebody would send it again. */
const MAX_WAIT_MS = 90_000;

/**
 * Phones seldom notice that their connection is gone. Without a limit, the page would wait for good, and all
 * that waits for the answer with it. The time begins anew with each part of a file that goes out.
 */
export const timeLimitInterceptor: HttpInterceptorFn = (request, next) =>
  next(request.clone({ reportProgress: true })).pipe(timeout(MAX_WAIT_MS));
