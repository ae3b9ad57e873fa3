import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { PageComponent } from '../common/page/page.component';
import { ModelDataService } from '../common/session/model-data.service';
import { ChangePasswordComponent } from './change-password.component';

@Component({
  selector: 'app-update-password',
  imports: [ChangePasswordComponent, PageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page
      class="narrow"
      productName="Your account"
      title="Change your password"
      [backAddress]="previousPageUrl"
    >
      <app-change-password />
    </ui-page>
  `,
})
export default class UpdatePasswordComponent {
  protected readonly previousPageUrl = storeAndGetPreviousPageUrl();
}

/**
 * Returns the address of the previous page, for the back arrow. The address is stored, because a phone may reload this
 * page while the user looks up a password in another app.
 */
function storeAndGetPreviousPageUrl(): string {
  const pageModels = inject(ModelDataService);
  const previousUrl = inject(Router).currentNavigation()?.previousNavigation?.finalUrl;
  // Removes "status=new", which would make the previous page start a new sale.
  if (previousUrl)
    pageModels.setPageModel('pageBefore', `${previousUrl}`.replace(/\bstatus=new\b/, ''));
  return pageModels.getPageModel('pageBefore') ?? '';
}
