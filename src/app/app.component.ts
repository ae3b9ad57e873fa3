import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { ModelDataService } from './common/record/model-data.service';
import { SellerService } from './common/seller/seller.service';
import { MyLoaderComponent } from './loader/my-loader.component';

interface Theme {
  /** A folder of assets/theme */
  theme: string;
  dark: boolean;
}

@Component({
  selector: 'app-root',
  imports: [MyLoaderComponent, RouterOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<app-my-loader /><router-outlet />`,
})
export class AppComponent {
  private readonly pages = inject(ModelDataService);

  constructor() {
    inject(SellerService).restore();

    const stored = this.pages.getPageModel<Theme>('theme');
    const { theme, dark } = stored ?? { theme: 'kv-theme', dark: false };
    if (!stored) this.pages.setPageModel('theme', { theme, dark });
    this.changeTheme(theme, dark);
  }

  changeTheme(theme: string, dark: boolean): void {
    const link = document.getElementById('theme-css')!;
    const address = `assets/theme/${theme}/theme.css`;
    if (link.getAttribute('href') !== address) link.setAttribute('href', address);
    document.documentElement.classList.toggle('dark', dark);
  }
}
