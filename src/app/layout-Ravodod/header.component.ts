import { ChangeDetectionStrategy, Component, computed, inject, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { Router, RouterLink } from '@angular/router';
import { IconComponent } from '../common/look/icon.component';
import { LogoComponent } from '../common/look/logo.component';
import { PageHeaderService } from '../common/page/page-header.service';
import { Globals } from '../common/session/globals';
import { ModelDataService } from '../common/session/model-data.service';
import { SellerService } from '../common/session/seller.service';
import { AccountMenuComponent } from './account-menu.component';

/**
 * The header of every screen except the sign-in, with the current step of the sale, and links to the home screen, the
 * help and the account.
 */
@Component({
  selector: 'app-header',
  imports: [AccountMenuComponent, IconComponent, LogoComponent, MatIconButton, RouterLink],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './header.component.html',
  styleUrl: './header.component.css',
  host: { '[class.home]': '!pageHeader()' },
})
export class HeaderComponent {
  readonly helpClicked = output<void>();

  private readonly router = inject(Router);
  private readonly sellerService = inject(SellerService);
  private readonly globals = inject(Globals);
  private readonly pageModels = inject(ModelDataService);
  protected readonly pageHeader = inject(PageHeaderService).pageHeader;
  protected readonly canOpenHomeScreen = computed(() =>
    this.recomputeOnPageChange(() => this.sellerService.canOpenHomeScreen()),
  );
  /** False on the page that serves as the home screen of a partner's session. */
  protected readonly showsHomeLink = computed(
    () =>
      this.canOpenHomeScreen() &&
      !this.recomputeOnPageChange(() => this.sellerService.isPartnerHomeScreen(this.router.url)),
  );
  protected readonly signedInUser = computed(() =>
    this.recomputeOnPageChange(() => this.globals.VMUSERDTO),
  );
  protected readonly backLink = computed(() => {
    const backAddress = this.pageHeader()?.backAddress ?? '/';
    return backAddress !== '/' || this.showsHomeLink() ? this.router.parseUrl(backAddress) : null;
  });
  /** The address of the list of quotes from which the seller has opened this quote, or ''. */
  protected readonly quoteListAddress = computed(() =>
    this.recomputeOnPageChange(() => this.findQuoteListAddress()),
  );
  protected readonly stepNumbers = computed(() =>
    Array.from(
      { length: this.pageHeader()?.stepNumber ? this.pageHeader()!.stepCount! : 0 },
      (_, index) => index + 1,
    ),
  );

  private findQuoteListAddress(): string {
    const { address: lastQuoteListAddress = '' } = this.pageModels.getPageModel('foundIn') ?? {};
    const productAddressPrefix = lastQuoteListAddress.slice(
      0,
      lastQuoteListAddress.lastIndexOf('/') + 1,
    );
    return productAddressPrefix &&
      this.router.url.startsWith(productAddressPrefix) &&
      this.router.url !== lastQuoteListAddress
      ? lastQuoteListAddress
      : '';
  }

  /**
   * Makes a computed signal run again on each new page. The session's data aren't signals, so the signal wouldn't
   * notice a new session.
   */
  private recomputeOnPageChange<T>(compute: () => T): T {
    this.pageHeader();
    return compute();
  }
}
