import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { Router, RouterOutlet } from '@angular/router';
import { environment } from '../../environments/environment';
import { MessageComponent } from '../common/look/message.component';
import { SellerService } from '../common/session/seller.service';
import { ChatComponent } from './chat/chat.component';
import { HeaderComponent } from './header.component';

/** The shell around every screen but the sign-in. */
@Component({
  selector: 'app-layout',
  imports: [ChatComponent, HeaderComponent, MessageComponent, RouterOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-header (help)="openChat.set(true)" />
    @defer (when openChat(); prefetch on idle) {
      @if (openChat()) {
        <app-chat (closed)="openChat.set(false)" />
      }
    } @error {
      <ui-message kind="error">
        The chat could not be opened. Check the connection and load this page again
      </ui-message>
    }
    <router-outlet />
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      min-block-size: 100dvh;
    }
  `,
})
export class LayoutComponent {
  protected readonly openChat = signal(false);

  constructor() {
    // Staff of the bank Ruvivo come to this address without a sign-in of their own.
    if (inject(Router).url.includes('/health-insurance/ruvivo/devazu')) {
      inject(SellerService).startPartnerSession({
        agentId: environment.RUVIVO_PARTY_CODE,
        flags: {},
      });
    }
  }
}
