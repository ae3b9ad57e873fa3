import { provideHttpClient, withInterceptors } from '@angular/common/http';
import {
  ApplicationConfig,
  provideAppInitializer,
  provideBrowserGlobalErrorListeners,
  provideZonelessChangeDetection,
} from '@angular/core';
import {
  ActivatedRouteSnapshot,
  BaseRouteReuseStrategy,
  DefaultUrlSerializer,
  provideRouter,
  RouteReuseStrategy,
  UrlSerializer,
  UrlTree,
  withInMemoryScrolling,
  withPreloading,
  withRouterConfig,
} from '@angular/router';
import { routes } from './app.routes';
import { disableBackButtons } from './back-buttons';
import { timeLimitInterceptor } from './common/backend/time-limit.interceptor';
import { blockAccidentalSecondTaps } from './common/page/second-tap';
import { loaderInterceptor } from './loader/loader.interceptor';
import { PreloadWhenIdle } from './preload-when-idle';

/**
 * Rebuilds the screen on every navigation, even to the same address. Only routes with child routes are reused, such as
 * the layout with the header.
 */
export class NewScreenStrategy extends BaseRouteReuseStrategy {
  override shouldReuseRoute(
    nextRoute: ActivatedRouteSnapshot,
    currentRoute: ActivatedRouteSnapshot,
  ): boolean {
    return nextRoute.routeConfig === currentRoute.routeConfig && !!nextRoute.firstChild;
  }
}

/**
 * Accepts addresses with an invalid "%" code, for which Angular throws an error. The screen can then explain what is
 * wrong with the link.
 */
export class LenientUrlSerializer extends DefaultUrlSerializer {
  override parse(url: string): UrlTree {
    try {
      return super.parse(url);
    } catch {
      return super.parse(url.replaceAll('%', '%25'));
    }
  }
}

export const appConfig: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    provideZonelessChangeDetection(),
    provideHttpClient(withInterceptors([loaderInterceptor, timeLimitInterceptor])),
    provideAppInitializer(disableBackButtons),
    provideAppInitializer(blockAccidentalSecondTaps),
    provideRouter(
      routes,
      withRouterConfig({ onSameUrlNavigation: 'reload' }),
      withInMemoryScrolling({ scrollPositionRestoration: 'enabled', anchorScrolling: 'enabled' }),
      withPreloading(PreloadWhenIdle),
    ),
    { provide: RouteReuseStrategy, useClass: NewScreenStrategy },
    { provide: UrlSerializer, useClass: LenientUrlSerializer },
  ],
};
