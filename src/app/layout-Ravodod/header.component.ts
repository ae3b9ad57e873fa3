import { ChangeDetectionStrategy, Component, computed, inject, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { Router, RouterLink } from '@angular/router';
import { IconComponent } from '../common/look/icon.component';
import { LogoComponent } from '../common/look/logo.component';
import { PageHeadService } from '../common/page/page-head.service';
import { Globals } from '../common/session/globals';
import { ModelDataService } from '../common/session/model-data.service';
import { SellerService } from '../common/session/seller.service';
import { AccountMenuComponent } from './account-menu.component';

/** Where the user is, the way back, and what is at hand on every screen. */
@Component({
  selector: 'app-header',
  imports: [AccountMenuComponent, IconComponent, LogoComponent, MatIconButton, RouterLink],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './header.component.html',
  styleUrl: './header.component.css',
  host: { '[class.home]': '!head()' },
})
export class HeaderComponent {
  readonly help = output<void>();

  private readonly router = inject(Router);
  private readonly seller = inject(SellerService);
  private readonly globals = inject(Globals);
  private readonly pageModels = inject(ModelDataService);
  protected readonly head = inject(PageHeadService).head;
  protected readonly hasHome = computed(() => this.readOnEachPage(() => this.seller.hasHome()));
  /** Home is another page than this one. */
  protected readonly showsHomeLink = computed(
    () => this.hasHome() && !this.readOnEachPage(() => this.seller.isHome(this.router.url)),
  );
  protected readonly user = computed(() => this.readOnEachPage(() => this.globals.VMUSERDTO));
  protected readonly backLink = computed(() => {
    const back = this.head()?.back ?? '/';
    return back !== '/' || this.showsHomeLink() ? this.router.parseUrl(back) : null;
  });
  /** The quotes among which this one was found. */
  protected readonly quoteListAddress = computed(() =>
    this.readOnEachPage(() => this.findQuoteList()),
  );
  protected readonly steps = computed(() =>
    Array.from({ length: this.head()?.step ? this.head()!.total! : 0 }, (_, index) => index + 1),
  );

  private findQuoteList(): string {
    const { address = '' } = this.pageModels.getPageModel('foundIn') ?? {};
    const product = address.slice(0, address.lastIndexOf('/') + 1);
    return product && this.router.url.startsWith(product) && this.router.url !== address
      ? address
      : '';
  }

  /** Another session may have begun on the last page, and it is no signal. */
  private readOnEachPage<T>(look: () => T): T {
    this.head();
    return look();
  }
}
