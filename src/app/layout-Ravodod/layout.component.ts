/*
 * Frames the routed screens with the header and opens the chat on request. The header's help event
 * sets one signal, which loads the chat's code and shows it, and the chat's closed event resets
 * it.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { MessageComponent } from '../common/look/message.component';
import { ChatComponent } from './chat/chat.component';
import { HeaderComponent } from './header.component';

/** The layout of every screen except the sign-in, with the header and the chat. */
@Component({
  selector: 'app-layout',
  imports: [ChatComponent, HeaderComponent, MessageComponent, RouterOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-header (helpClicked)="openChat.set(true)" />
    @defer (when openChat(); prefetch on timer(5s)) {
      @if (openChat()) {
        <app-chat (closed)="openChat.set(false)" />
      }
    } @error {
      <ui-message kind="error">
        The chat did not load. Check your connection and reload the page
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
  /**
   * The deferred block stays loaded after its first use, so the inner condition on this signal is
   * what removes the chat when it closes.
   */
  protected readonly openChat = signal(false);
}
