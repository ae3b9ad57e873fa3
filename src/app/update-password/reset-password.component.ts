import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FrontPageComponent } from '../login/front-page.component';
import { ChangePasswordComponent } from './change-password.component';

/** The page where users have to change an expired password before they can continue. */
@Component({
  selector: 'app-reset-password',
  imports: [ChangePasswordComponent, FrontPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-front-page
      title="Choose a new password"
      intro="Then sign in with it."
      linkAddress="/logout"
    >
      <app-change-password />
    </app-front-page>
  `,
})
export default class ResetPasswordComponent {}
