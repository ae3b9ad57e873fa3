/*
 * Shows a button that opens a small menu for the account, with entries that depend on whether a
 * user is signed in. One signal, `isMenuOpen`, decides whether the menu is rendered. Choosing an
 * entry or pressing Escape closes it through `closeMenu`, which returns the focus to the button. A
 * press or a move of focus outside the component closes it through `closeMenuIfOutside`, which
 * leaves the focus alone.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  input,
  signal,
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
    <button
      #toggle
      matIconButton
      type="button"
      aria-label="Your account"
      [attr.aria-expanded]="isMenuOpen()"
      (click)="isMenuOpen.set(!isMenuOpen())"
    >
      <ui-icon name="user-circle" />
    </button>
    @if (isMenuOpen()) {
      <div>
        @if (user(); as user) {
          <p>
            <strong>{{ user.userName }}</strong>
            <small class="soft">{{ user.emailId }}</small>
          </p>
          <button type="button" (click)="openPage('/update-password')">
            <ui-icon name="key" />Change password
          </button>
        } @else {
          <button type="button" (click)="openPage('/logout?to=login')">
            <ui-icon name="user-circle" />Sign in with a user name
          </button>
        }
        <button type="button" (click)="openPage('/logout')">
          <ui-icon name="sign-out" />Log out
        </button>
      </div>
    }
  `,
  host: {
    '(document:pointerdown)': 'closeMenuIfOutside($event.target)',
    '(document:keydown.escape)': 'closeMenu()',
    '(focusout)': 'closeMenuIfOutside($event.relatedTarget)',
  },
  styles: `
    :host {
      display: flex;
    }
    div {
      position: absolute;
      z-index: 10;
      inset: 56px var(--header-edge) auto auto;
      min-inline-size: 240px;
      padding: 8px;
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
  /** The signed-in user. Undefined in a partner's session, which needs no sign-in. */
  readonly user = input<VMUserDetails>();
  private readonly router = inject(Router);
  private readonly hostElement = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly menuButton = viewChild.required('toggle', { read: ElementRef<HTMLElement> });
  protected readonly isMenuOpen = signal(false); // no `popover`, which iPhones lack before iOS 17

  /**
   * Closes the menu first, so that the focus is back on the button before the clicked entry
   * disappears.
   */
  protected openPage(address: string): void {
    this.closeMenu();
    // Ignores the click if the password page is already open. Opening it again would clear its fields, and the address
    // that its back arrow leads to.
    void this.router.navigateByUrl(address, { onSameUrlNavigation: 'ignore' });
  }

  protected closeMenu(): void {
    // Escape is heard on the whole document. Without this check, pressing it anywhere would pull
    // the focus to the account button.
    if (!this.isMenuOpen()) return;
    // Focuses the button while the menu still exists. If the menu went first, a focused entry
    // would vanish and take the focus with it.
    this.menuButton().nativeElement.focus();
    this.isMenuOpen.set(false);
  }

  protected closeMenuIfOutside(target: EventTarget | null): void {
    // The target is null when the focus goes to no element, for example when the window loses it,
    // and the menu then stays open. The account button counts as inside. Otherwise pressing it
    // would close the menu and the click that follows would open it again.
    if (target && !this.hostElement.contains(target as Node)) this.isMenuOpen.set(false);
  }
}
