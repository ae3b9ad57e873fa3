/*
 * Shows the message text as an error if `isRefused` is set, and as information otherwise. Without
 * a text, the template creates no element, and the `:host(:empty)` style then hides the host, so
 * that its margin leaves no gap in the list item.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MessageComponent } from '../look/message.component';
import { ScrollIntoViewDirective } from '../look/scroll-into-view.directive';
import { RequestMessage } from './page-requests';

/** Shows the result of a request about a list item, below the buttons of that item. */
@Component({
  selector: 'ui-request-message',
  imports: [ScrollIntoViewDirective, MessageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (message()?.text; as text) {
      <ui-message uiScrollIntoView [kind]="message()?.isRefused ? 'error' : 'info'">{{
        text
      }}</ui-message>
    }
  `,
  styles: `
    :host {
      display: block;
      margin-block-start: 8px;
    }
    :host(:empty) {
      display: none;
    }
  `,
})
export class RequestMessageComponent {
  readonly message = input<RequestMessage>();
}
