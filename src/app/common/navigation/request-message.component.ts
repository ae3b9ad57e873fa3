import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MessageComponent } from '../look/message.component';
import { ScrollIntoViewDirective } from '../look/scroll-into-view.directive';
import { RequestMessage } from './page-requests';

/** What came of an errand about an entry of a list. It stands below the buttons of that. */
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
