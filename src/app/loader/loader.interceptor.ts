import { HttpInterceptorFn } from '@angular/common/http';
import { inject } from '@angular/core';
import { finalize } from 'rxjs';
import { LoaderService } from './loader.service';

/**
 * Text in all addresses of the chat service. Requests to the chat don't show the loading bar, because the chat has its
 * own waiting message.
 */
const CHAT_PATH = 'ChatBotServices';

export const loaderInterceptor: HttpInterceptorFn = (request, next) => {
  if (request.url.includes(CHAT_PATH)) return next(request);
  const { pendingRequestCount } = inject(LoaderService);
  pendingRequestCount.update((count) => count + 1);
  return next(request).pipe(finalize(() => pendingRequestCount.update((count) => count - 1)));
};
