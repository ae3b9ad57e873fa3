import { ChangeDetectionStrategy, Component } from '@angular/core';
import { PageComponent } from '../common/page/page.component';
import { ChangePasswordComponent } from './change-password.component';

@Component({
  selector: 'app-update-password',
  imports: [ChangePasswordComponent, PageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page class="narrow" product="Your account" title="Change your password">
      <app-change-password />
    </ui-page>
  `,
})
export default class UpdatePasswordComponent {}
