import { ChangeDetectionStrategy, Component, computed, inject, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { Router, RouterLink } from '@angular/router';
import { IconComponent } from '../common/look/icon.component';
import { MarkComponent } from '../common/look/mark.component';
import { PageHeadService } from '../common/page/page-head.service';
import { Globals } from '../common/session/globals';
import { ModelDataService } from '../common/session/model-data.service';
import { SellerService } from '../common/session/seller.service';
import { AccountMenuComponent } from './account-menu.component';

/** Where the user is, the way back, and what is at hand on every screen. */
@Component({
  selector: 'app-header',
  imports: [AccountMenuComponent, IconComponent, MarkComponent, MatIconButton, RouterLink],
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
  private readonly pages = inject(ModelDataService);
  protected readonly head = inject(PageHeadService).head;
  protected readonly hasHome = computed(() => this.onThisPage(() => this.seller.hasHome()));
  /** Home is another page than this one. */
  protected readonly leadsHome = computed(
    () => this.hasHome() && !this.onThisPage(() => this.seller.isHome(this.router.url)),
  );
  protected readonly user = computed(() => this.onThisPage(() => this.globals.VMUSERDTO));
  protected readonly back = computed(() => {
    const back = this.head()?.back ?? '/';
    return back !== '/' || this.leadsHome() ? this.router.parseUrl(back) : null;
  });
  /** The quotes among which this one was found. */
  protected readonly list = computed(() => this.onThisPage(() => this.findList()));
  protected readonly steps = computed(() =>
    Array.from({ length: this.head()?.step ? this.head()!.of! : 0 }, (_, index) => index + 1),
  );

  private findList(): string {
    const { address = '' } = this.pages.getPageModel('foundIn') ?? {};
    const product = address.slice(0, address.lastIndexOf('/') + 1);
    return product && this.router.url.startsWith(product) && this.router.url !== address
      ? address
      : '';
  }

  /** Another session may have begun on the last page, and it is no signal. */
  private onThisPage<T>(look: () => T): T {
    this.head();
    return look();
  }
}
