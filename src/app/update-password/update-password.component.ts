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
      [backAddress]="back"
    >
      <app-change-password />
    </ui-page>
  `,
})
export default class UpdatePasswordComponent {
  protected readonly back = previousAddress();
}

/** It is noted, as a phone may load this page anew while somebody looks up a password elsewhere. */
function previousAddress(): string {
  const pageModels = inject(ModelDataService);
  const previousUrl = inject(Router).currentNavigation()?.previousNavigation?.finalUrl;
  // With "status=new", a form would begin anew.
  if (previousUrl)
    pageModels.setPageModel('pageBefore', `${previousUrl}`.replace(/\bstatus=new\b/, ''));
  return pageModels.getPageModel('pageBefore') ?? '';
}
