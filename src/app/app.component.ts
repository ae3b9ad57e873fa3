import { Location } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationError, NavigationStart, Router, RouterOutlet } from '@angular/router';
import { filter, map, tap } from 'rxjs';
import { MessageComponent } from './common/look/message.component';
import { ModelDataService } from './common/session/model-data.service';
import { SellerService } from './common/session/seller.service';
import { MyLoaderComponent } from './loader/my-loader.component';

@Component({
  selector: 'app-root',
  imports: [MessageComponent, MyLoaderComponent, RouterOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '(window:pageshow)': 'reloadIfRestoredFromCache($event)' },
  template: `
    <app-my-loader />
    @if (failedScreenAddress(); as address) {
      <ui-message kind="error">
        The page did not load. <a data-again [href]="'.' + address">Try again</a>
      </ui-message>
    }
    <router-outlet />
  `,
  styles: `
    app-my-loader,
    router-outlet {
      display: block; /* as inline elements, they would load the font before the first screen */
    }
    ui-message {
      position: sticky;
      inset-block-start: 0;
      z-index: 2001; /* above ui-busy */
      border-radius: 0;
    }
  `,
})
export class AppComponent {
  private readonly pageModels = inject(ModelDataService);
  private readonly router = inject(Router);
  private readonly location = inject(Location);

  /**
   * The address of a screen whose code did not load, or ''. "Try again" reloads the whole app at this address, because
   * after an update, the server no longer has the files of the old version.
   */
  protected readonly failedScreenAddress = toSignal(
    this.router.events.pipe(
      filter((event) => event instanceof NavigationStart || event instanceof NavigationError),
      map((event) => (event instanceof NavigationError ? event.url : '')),
      tap((failedAddress) => this.restoreFailedScreenAddress(failedAddress)),
    ),
  );

  constructor() {
    inject(SellerService).restoreUserFromStorage();

    const stored = this.pageModels.getPageModel('theme');
    const { theme, dark } = stored ?? { theme: 'kv-theme', dark: false };
    if (!stored) this.pageModels.setPageModel('theme', { theme, dark });
    this.changeTheme(theme, dark);
  }

  /**
   * Puts the failed address back into the address bar if no screen has opened yet. Otherwise, reloading the page would
   * open the home screen.
   */
  private restoreFailedScreenAddress(failedAddress: string): void {
    if (failedAddress && !this.router.navigated) this.location.replaceState(failedAddress);
  }

  /**
   * Reloads the page if the browser restores it from its back/forward cache. The restored page could show another
   * user's entries, or a proposal as it was before the payment.
   */
  protected reloadIfRestoredFromCache({ persisted }: PageTransitionEvent): void {
    if (!persisted) return;
    document.body.hidden = true; // hides the old page until the new one has loaded
    location.reload();
  }

  changeTheme(theme: string, isDark: boolean): void {
    const themeLink = document.getElementById('theme-css')!;
    const themeAddress = `assets/theme/${theme}/theme.css`;
    if (themeLink.getAttribute('href') !== themeAddress)
      themeLink.setAttribute('href', themeAddress);
    document.documentElement.classList.toggle('dark', isDark);
  }
}
