import { ChangeDetectionStrategy, Component } from '@angular/core';
import { CoverComponent } from '../login/cover.component';
import { ChangePasswordComponent } from './change-password.component';

/** For those who have to change their password before they can go on. */
@Component({
  selector: 'app-reset-password',
  imports: [ChangePasswordComponent, CoverComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-cover title="Choose a new password" lead="Then sign in with it." link="/logout">
      <app-change-password />
    </app-cover>
  `,
})
export class ResetPasswordComponent {}
