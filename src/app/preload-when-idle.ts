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
  private readonly sellerService = inject(SellerService);
  private readonly isLoading = inject(LoaderService).isLoading;
  /** All that has begun to come. */
  private startedLoads: Promise<unknown> = Promise.resolve();
  /** The router waits for all that it asked for here before it asks anew, and a file may hang. */
  private readonly cancelOnNextScreen = <T>(load: Observable<T>) =>
    load.pipe(
      takeUntil(this.router.events.pipe(filter((event) => event instanceof NavigationEnd))),
    );

  preload(route: Route, load: () => Observable<unknown>): Observable<unknown> {
    const { url } = this.router;
    const isOnSignInPage = url.startsWith('/login');
    const isProduct = !isOnSignInPage && !!route.loadChildren;
    if (isOnSignInPage ? route.path : isProduct && !this.isForSeller()) return EMPTY;
    const loadScreens = () => lastValueFrom(load(), { defaultValue: null }).catch(() => null);
    return defer(async () => {
      if (isProduct) {
        await this.waitForOtherLoads();
        // Whoever has gone on gets the screens of that place first.
        return this.router.url === url && (await this.loadRoutes(route)) && loadScreens();
      }
      const loading = this.waitUntilIdle().then(loadScreens);
      // Whoever signs in at once has the products fetched with the shell: they can't wait for that.
      return route.loadChildren ? loading : this.trackLoad(loading);
    }).pipe(this.cancelOnNextScreen);
  }

  private isForSeller(): boolean {
    return this.sellerService.hasHomeScreen() && !this.sellerService.partnerSession();
  }

  private trackLoad<T>(loading: Promise<T>): Promise<T> {
    this.startedLoads = Promise.all([this.startedLoads, loading]);
    return loading;
  }

  /** Products come one by one: the screens of one begin to come before the next sees that nothing else does. */
  private async waitForOtherLoads(): Promise<void> {
    let earlierLoads: unknown;
    do {
      earlierLoads = this.startedLoads;
      await earlierLoads;
      await this.waitUntilIdle();
    } while (earlierLoads !== this.startedLoads);
  }

  /** Whether the route table of a product has come. The products within it wait for that alone. */
  private loadRoutes({ loadChildren }: Route): Promise<boolean> {
    const loading = Promise.resolve(loadChildren!()).then(
      () => true,
      () => false,
    );
    return this.trackLoad(loading);
  }

  /** A page that waits for its data is not complete, however little there is to do. */
  private async waitUntilIdle(): Promise<void> {
    do await waitForIdleCallback();
    while (this.isLoading());
  }
}

function waitForIdleCallback(): Promise<void> {
  return new Promise((done) => {
    // Safari has no idle callback
    if ('requestIdleCallback' in window) requestIdleCallback(() => done());
    else setTimeout(done, 1000);
  });
}
