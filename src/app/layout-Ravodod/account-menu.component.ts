import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { Router } from '@angular/router';
import { IconComponent } from '../common/look/icon.component';
import { Globals } from '../common/session/globals';

@Component({
  selector: 'app-account-menu',
  imports: [IconComponent, MatIconButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button
      #opener
      matIconButton
      type="button"
      aria-label="Your account"
      aria-controls="account-menu"
      [attr.aria-expanded]="open()"
      (click)="open.set(!open())"
    >
      <ui-icon name="user-circle" />
    </button>
    @if (open()) {
      <div id="account-menu">
        @if (user; as user) {
          <p>
            <strong>{{ user.userName }}</strong>
            <small class="soft">{{ user.emailId }}</small>
          </p>
          <button type="button" (click)="onUpdate()"><ui-icon name="key" />Change password</button>
        }
        <button type="button" (click)="onLogOut()"><ui-icon name="sign-out" />Log out</button>
      </div>
    }
  `,
  host: {
    '(keydown.escape)': 'close()',
    '(document:click)': 'closeUnlessInside($event)',
    '(focusout)': 'closeUnlessInside($event)',
  },
  styles: `
    :host {
      display: flex;
      position: relative;
    }
    div {
      position: absolute;
      inset: calc(100% + 4px) 0 auto auto;
      z-index: 10;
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
  private readonly router = inject(Router);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly opener = viewChild.required('opener', { read: ElementRef<HTMLElement> });
  protected readonly user = inject(Globals).VMUSERDTO;
  protected readonly open = signal(false);

  protected onUpdate(): void {
    this.open.set(false);
    void this.router.navigateByUrl('/update-password');
  }

  protected onLogOut(): void {
    void this.router.navigateByUrl('/logout');
  }

  protected close(): void {
    if (!this.open()) return;
    this.open.set(false);
    this.opener().nativeElement.focus();
  }

  /** A click elsewhere, or the focus going elsewhere */
  protected closeUnlessInside(event: Event): void {
    const to = event instanceof FocusEvent ? event.relatedTarget : event.target;
    if (to && !this.element.contains(to as Node)) this.open.set(false);
  }
}
