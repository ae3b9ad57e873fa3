import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  input,
} from '@angular/core';
import { MessageComponent } from '../look/message.component';
import { Answer } from './errands';

/** What came of an errand about an entry of a list. It stands below the buttons of that. */
@Component({
  selector: 'ui-errand-answer',
  imports: [MessageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (answer()?.text; as text) {
      <ui-message [kind]="answer()?.isRefused ? 'error' : 'info'">{{ text }}</ui-message>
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
  readonly answer = input<Answer>();

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterRenderEffect(() => {
      // No further than that: the next entry must not come under the finger.
      const hidden = this.answer() ? element.getBoundingClientRect().bottom - innerHeight : 0;
      if (hidden > 0) scrollBy(0, hidden);
    });
  }
}
