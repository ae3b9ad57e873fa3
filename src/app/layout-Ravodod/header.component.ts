import { ChangeDetectionStrategy, Component, computed, inject, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { Router, RouterLink } from '@angular/router';
import { IconComponent } from '../common/look/icon.component';
import { MarkComponent } from '../common/look/mark.component';
import { PageHeadService } from '../common/page/page-head.service';
import { ModelDataService } from '../common/session/model-data.service';
import { APIKeyDetails } from '../common/session/seller.model';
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
  protected readonly signedIn = !!sessionStorage.getItem('currentVMUser');
  /** Customers, and visitors whom a partner sends, have no home here. */
  protected readonly enableHomeScreen =
    !!inject(ModelDataService).getPageModel<APIKeyDetails>('apiKeyDTO')?.apikey;
  protected readonly head = inject(PageHeadService).head;
  protected readonly back = computed(() => {
    const back = this.head()?.back ?? '/';
    return back !== '/' || this.enableHomeScreen ? this.router.parseUrl(back) : null;
  });
  protected readonly steps = computed(() =>
    Array.from({ length: this.head()?.step ? this.head()!.of! : 0 }, (_, index) => index + 1),
  );
}
