import { Injectable } from '@angular/core';
import { PreloadingStrategy, Route } from '@angular/router';
import { catchError, EMPTY, from, Observable, switchMap } from 'rxjs';

/** Fetches the other screens once the first one is at rest. */
@Injectable({ providedIn: 'root' })
export class PreloadAtRest implements PreloadingStrategy {
  private readonly rest = new Promise<void>((done) => {
    // Safari has no idle callback
    if ('requestIdleCallback' in window) requestIdleCallback(() => done());
    else setTimeout(done, 1000);
  });

  preload(route: Route, load: () => Observable<unknown>): Observable<unknown> {
    return from(this.rest).pipe(
      switchMap(load),
      catchError(() => EMPTY),
    );
  }
}
