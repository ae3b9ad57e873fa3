import { HttpInterceptorFn } from '@angular/common/http';
import { inject } from '@angular/core';
import { finalize } from 'rxjs';
import { LoaderService } from './loader.service';

/** Part of the chat's addresses. The loading bar ignores them, because the chat has its own waiting message. */
const CHAT_PATH = 'ChatBotServices';

export const loaderInterceptor: HttpInterceptorFn = (request, next) => {
  if (request.url.includes(CHAT_PATH)) return next(request);
  const { pendingRequestCount } = inject(LoaderService);
  pendingRequestCount.update((count) => count + 1);
  return next(request).pipe(finalize(() => pendingRequestCount.update((count) => count - 1)));
};
