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
  provideRouter,
  RouteReuseStrategy,
  withInMemoryScrolling,
  withPreloading,
  withRouterConfig,
} from '@angular/router';
import { routes } from './app.routes';
import { switchOffBackButtons } from './back-buttons';
import { loaderInterceptor } from './loader/loader.interceptor';
import { PreloadAtRest } from './preload-at-rest';

/** Every navigation builds its screen anew, also one to its own address; only the shell stays. */
export class NewScreenStrategy extends BaseRouteReuseStrategy {
  override shouldReuseRoute(next: ActivatedRouteSnapshot, now: ActivatedRouteSnapshot): boolean {
    return next.routeConfig === now.routeConfig && !!next.firstChild;
  }
}

export const appConfig: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    provideZonelessChangeDetection(),
    provideHttpClient(withInterceptors([loaderInterceptor])),
    provideAppInitializer(switchOffBackButtons),
    provideRouter(
      routes,
      withRouterConfig({ onSameUrlNavigation: 'reload' }),
      withInMemoryScrolling({ scrollPositionRestoration: 'enabled', anchorScrolling: 'enabled' }),
      withPreloading(PreloadAtRest),
    ),
    { provide: RouteReuseStrategy, useClass: NewScreenStrategy },
  ],
};
