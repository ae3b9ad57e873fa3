import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MessageComponent } from './message.component';

/** Use this in the `@error` block of a `@defer`. */
@Component({
  selector: 'ui-load-error',
  imports: [MessageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-message kind="error">
      Part of this page did not load. Check your connection and reload the page
    </ui-message>
  `,
})
export class LoadErrorComponent {}
