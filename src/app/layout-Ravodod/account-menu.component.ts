import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  input,
  viewChild,
} from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { Router } from '@angular/router';
import { IconComponent } from '../common/look/icon.component';
import { VMUserDetails } from '../common/session/seller.model';

@Component({
  selector: 'app-account-menu',
  imports: [IconComponent, MatIconButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button matIconButton type="button" aria-label="Your account" popovertarget="account-menu">
      <ui-icon name="user-circle" />
    </button>
    <div #menu popover id="account-menu">
      @if (user(); as user) {
        <p>
          <strong>{{ user.userName }}</strong>
          <small class="soft">{{ user.emailId }}</small>
        </p>
        <button type="button" (click)="open('/update-password')">
          <ui-icon name="key" />Change password
        </button>
      } @else {
        <button type="button" (click)="open('/logout?to=login')">
          <ui-icon name="user-circle" />Sign in with a user name
        </button>
      }
      <button type="button" (click)="open('/logout')"><ui-icon name="sign-out" />Log out</button>
    </div>
  `,
  host: { '(focusout)': 'closeUnlessInside($event)' },
  styles: `
    :host {
      display: flex;
    }
    div {
      position: absolute;
      inset: 56px var(--header-edge) auto auto;
      min-inline-size: 240px;
      padding: 8px;
      border: 0;
      background: var(--panel);
      color: var(--text);
      border-radius: var(--round);
      box-shadow: 0 8px 32px rgb(12 42 49 / 0.18);
    }
    p {
      display: grid;
      padding: 8px 12px 12px;
      overflow-wrap: anywhere;
    }
    div button {
      display: flex;
      align-items: center;
      gap: 12px;
      inline-size: 100%;
      min-block-size: 48px;
      padding-inline: 12px;
      border: 0;
      border-radius: 8px;
      background: none;
      color: inherit;
      font: inherit;
      text-align: start;
      cursor: pointer;
    }
    div button:hover {
      background: var(--tint);
    }
  `,
})
export class AccountMenuComponent {
  /** None for people who came in without a sign-in. */
  readonly user = input<VMUserDetails>();
  private readonly router = inject(Router);
  private readonly menu = viewChild.required<ElementRef<HTMLElement>>('menu');

  protected open(address: string): void {
    this.menu().nativeElement.hidePopover();
    // Opened anew, the page for the password would forget what was typed, and where it was opened.
    void this.router.navigateByUrl(address, { onSameUrlNavigation: 'ignore' });
  }

  /** The browser closes the menu on Escape and on a click elsewhere; Tab leads out of it too. */
  protected closeUnlessInside({ currentTarget, relatedTarget }: FocusEvent): void {
    const isInside = (currentTarget as Node).contains(relatedTarget as Node | null);
    if (relatedTarget && !isInside) this.menu().nativeElement.hidePopover();
  }
}
