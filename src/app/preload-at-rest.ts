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
export class PreloadAtRest implements PreloadingStrategy {
  private readonly router = inject(Router);
  private readonly seller = inject(SellerService);
  private readonly isLoading = inject(LoaderService).isLoading;
  private screens: Promise<unknown> = Promise.resolve();
  private products: Promise<unknown> = Promise.resolve();
  /** The router waits for all that it asked for here before it asks anew, and a file may hang. */
  private readonly untilNextScreen = <T>(comes: Observable<T>) =>
    comes.pipe(takeUntil(this.router.events.pipe(filter((one) => one instanceof NavigationEnd))));

  preload(route: Route, load: () => Observable<unknown>): Observable<unknown> {
    const { url } = this.router;
    const isAtSignIn = url.startsWith('/login');
    const fetch = () => lastValueFrom(load(), { defaultValue: null }).catch(() => null);
    if (isAtSignIn ? !route.path : !route.loadChildren) {
      return defer(() => {
        const comes = this.rest().then(fetch);
        // Whoever signs in at once has the products fetched with the shell: they can't wait for that.
        if (!route.loadChildren) this.screens = Promise.all([this.screens, comes]);
        return comes;
      }).pipe(this.untilNextScreen);
    }
    if (isAtSignIn || !this.isForSeller()) return EMPTY;
    return defer(() => {
      const isDue = this.products.then(() => this.comesNext(route, url));
      this.products = isDue;
      return isDue.then((isDue) => isDue && fetch());
    }).pipe(this.untilNextScreen);
  }

  private isForSeller(): boolean {
    return this.seller.hasHome() && !this.seller.visitor();
  }

  /** Fetches the route table of a product. Whoever has gone on gets the screens of that place first. */
  private async comesNext({ loadChildren }: Route, url: string): Promise<boolean> {
    await this.rest();
    await this.screens;
    if (this.router.url !== url) return false;
    return Promise.resolve(loadChildren!()).then(
      () => true,
      () => false,
    );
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
