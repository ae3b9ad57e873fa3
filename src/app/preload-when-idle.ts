import { inject, Injectable } from '@angular/core';
import { NavigationEnd, PreloadingStrategy, Route, Router } from '@angular/router';
import { defer, EMPTY, filter, lastValueFrom, Observable, takeUntil } from 'rxjs';
import { SellerService } from './common/session/seller.service';
import { LoaderService } from './loader/loader.service';

/**
 * Preloads the code of screens that may open next, once the open screen is idle. The sign-in page preloads the home
 * screen. Later pages preload the screens of the open product and those that all products share. For sellers, the other
 * products follow one by one, so that a sale can start on a weak connection or after an update of the app.
 */
@Injectable({ providedIn: 'root' })
export class PreloadWhenIdle implements PreloadingStrategy {
  private readonly router = inject(Router);
  private readonly sellerService = inject(SellerService);
  private readonly isScreenLoading = inject(LoaderService).isLoading;
  /** Resolves when all loads that were passed to `trackLoad` are finished. */
  private trackedLoads: Promise<unknown> = Promise.resolve();
  /**
   * Stops waiting for a load when the next screen opens. Otherwise, a load that hangs would block all later preloads,
   * because the router waits for it.
   */
  private readonly stopWaitingOnNextScreen = <T>(load: Observable<T>) =>
    load.pipe(
      takeUntil(this.router.events.pipe(filter((event) => event instanceof NavigationEnd))),
    );

  preload(route: Route, load: () => Observable<unknown>): Observable<unknown> {
    const { url } = this.router;
    const isOnSignInPage = url.startsWith('/login');
    const isProductRoute = !isOnSignInPage && !!route.loadChildren;
    if (isOnSignInPage ? route.path : isProductRoute && !this.isSellerWithoutPartnerSession())
      return EMPTY;
    const loadScreens = () => lastValueFrom(load(), { defaultValue: null }).catch(() => null);
    return defer(async () => {
      if (isProductRoute) {
        await this.waitForOtherLoads();
        // Loads nothing if the user has opened another screen meanwhile, so as not to slow that screen down.
        return this.router.url === url && (await this.loadRoutes(route)) && loadScreens();
      }
      const loading = this.waitUntilIdle().then(loadScreens);
      // The load of the layout isn't tracked. It can include the products, which wait for all tracked loads, so it
      // would wait for itself.
      return route.loadChildren ? loading : this.trackLoad(loading);
    }).pipe(this.stopWaitingOnNextScreen);
  }

  private isSellerWithoutPartnerSession(): boolean {
    return this.sellerService.canOpenHomeScreen() && !this.sellerService.getPartnerSession();
  }

  private trackLoad<T>(load: Promise<T>): Promise<T> {
    this.trackedLoads = Promise.all([this.trackedLoads, load]);
    return load;
  }

  /** Waits until nothing else loads, so that products load one by one. */
  private async waitForOtherLoads(): Promise<void> {
    let earlierLoads: unknown;
    do {
      earlierLoads = this.trackedLoads;
      await earlierLoads;
      await this.waitUntilIdle();
    } while (earlierLoads !== this.trackedLoads);
  }

  /**
   * Loads the routes of a product, but not its screens. Returns whether that was successful. The load of the screens
   * isn't tracked, because it can include nested products, which wait for all tracked loads.
   */
  private loadRoutes({ loadChildren }: Route): Promise<boolean> {
    const loading = Promise.resolve(loadChildren!()).then(
      () => true,
      () => false,
    );
    return this.trackLoad(loading);
  }

  /** Waits until the browser is idle and the open screen has its data. */
  private async waitUntilIdle(): Promise<void> {
    do await waitForIdleCallback();
    while (this.isScreenLoading());
  }
}

function waitForIdleCallback(): Promise<void> {
  return new Promise((resolve) => {
    // Safari lacks `requestIdleCallback`
    if ('requestIdleCallback' in window) requestIdleCallback(() => resolve());
    else setTimeout(resolve, 1000);
  });
}
