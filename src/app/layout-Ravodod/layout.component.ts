import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { ChatComponent } from './chat/chat.component';
import { HeaderComponent } from './header.component';

/** The shell around every screen but the sign-in. */
@Component({
  selector: 'app-layout',
  imports: [ChatComponent, HeaderComponent, RouterOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-header (help)="openChat.set(true)" />
    <router-outlet />
    @defer (when openChat(); prefetch on idle) {
      @if (openChat()) {
        <app-chat (closed)="openChat.set(false)" />
      }
    }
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
}
