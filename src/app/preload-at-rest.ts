import { inject, Injectable } from '@angular/core';
import { PreloadingStrategy, Route, Router } from '@angular/router';
import { catchError, defer, EMPTY, Observable, switchMap } from 'rxjs';
import { LoaderService } from './loader/loader.service';

/**
 * Fetches what may be opened next, once the open screen is at rest: from the sign-in only the shell
 * and the home screen, later all that sales share. A product waits until it is opened; then its
 * screens come.
 */
@Injectable({ providedIn: 'root' })
export class PreloadAtRest implements PreloadingStrategy {
  private readonly router = inject(Router);
  private readonly isLoading = inject(LoaderService).isLoading;

  preload(route: Route, load: () => Observable<unknown>): Observable<unknown> {
    const comes = this.router.url.startsWith('/login') ? !route.path : !route.loadChildren;
    return comes
      ? defer(() => this.rest()).pipe(
          switchMap(load),
          catchError(() => EMPTY),
        )
      : EMPTY;
  }

  /** A page that waits for its data is not complete, however little there is to do. */
  private async rest(): Promise<void> {
    do await idle();
    while (this.isLoading());
  }
}

function idle(): Promise<void> {
  return new Promise((done) => {
    // Safari has no idle callback
    if ('requestIdleCallback' in window) requestIdleCallback(() => done());
    else setTimeout(done, 1000);
  });
}
