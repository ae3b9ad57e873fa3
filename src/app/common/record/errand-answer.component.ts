import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { InViewDirective } from '../look/in-view.directive';
import { MessageComponent } from '../look/message.component';
import { ErrandResult } from './errands';

/** What came of an errand about an entry of a list. It stands below the buttons of that. */
@Component({
  selector: 'ui-errand-answer',
  imports: [InViewDirective, MessageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (answer()?.text; as text) {
      <ui-message uiInView [kind]="answer()?.isRefused ? 'error' : 'info'">{{ text }}</ui-message>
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
export class ErrandAnswerComponent {
  readonly answer = input<ErrandResult>();
}
