import { inject, Injectable } from '@angular/core';
import { NavigationEnd, PreloadingStrategy, Route, Router } from '@angular/router';
import { defer, EMPTY, filter, lastValueFrom, Observable, takeUntil } from 'rxjs';
import { SellerService } from './common/session/seller.service';
import { LoaderService } from './loader/loader.service';

/**
 * Fetches what may be opened next, once the open screen is at rest: from the sign-in only the shell and the home screen, later
 * all that sales share and the screens of the open product. For sellers, the other products follow after all that, one by one:
 * on a weak connection no sale waits for its code, and a session outlives an update of the app.
 */
@Injectable({ providedIn: 'root' })
export class PreloadWhenIdle implements PreloadingStrategy {
  private readonly router = inject(Router);
  private readonly seller = inject(SellerService);
  private readonly isLoading = inject(LoaderService).isLoading;
  /** All that has begun to come. */
  private startedLoads: Promise<unknown> = Promise.resolve();
  /** The router waits for all that it asked for here before it asks anew, and a file may hang. */
  private readonly untilNextScreen = <T>(load: Observable<T>) =>
    load.pipe(takeUntil(this.router.events.pipe(filter((one) => one instanceof NavigationEnd))));

  preload(route: Route, load: () => Observable<unknown>): Observable<unknown> {
    const { url } = this.router;
    const isAtSignIn = url.startsWith('/login');
    const isProduct = !isAtSignIn && !!route.loadChildren;
    if (isAtSignIn ? route.path : isProduct && !this.isForSeller()) return EMPTY;
    const fetch = () => lastValueFrom(load(), { defaultValue: null }).catch(() => null);
    return defer(async () => {
      if (isProduct) {
        await this.afterAllOthers();
        // Whoever has gone on gets the screens of that place first.
        return this.router.url === url && (await this.loadRoutes(route)) && fetch();
      }
      const comes = this.whenIdle().then(fetch);
      // Whoever signs in at once has the products fetched with the shell: they can't wait for that.
      return route.loadChildren ? comes : this.track(comes);
    }).pipe(this.untilNextScreen);
  }

  private isForSeller(): boolean {
    return this.seller.hasHome() && !this.seller.visitor();
  }

  private track<T>(comes: Promise<T>): Promise<T> {
    this.startedLoads = Promise.all([this.startedLoads, comes]);
    return comes;
  }

  /** Products come one by one: the screens of one begin to come before the next sees that nothing else does. */
  private async afterAllOthers(): Promise<void> {
    let before: unknown;
    do {
      before = this.startedLoads;
      await before;
      await this.whenIdle();
    } while (before !== this.startedLoads);
  }

  /** Whether the route table of a product has come. The products within it wait for that alone. */
  private loadRoutes({ loadChildren }: Route): Promise<boolean> {
    const comes = Promise.resolve(loadChildren!()).then(
      () => true,
      () => false,
    );
    return this.track(comes);
  }

  /** A page that waits for its data is not complete, however little there is to do. */
  private async whenIdle(): Promise<void> {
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
