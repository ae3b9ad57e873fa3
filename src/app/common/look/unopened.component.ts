import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MessageComponent } from './message.component';

/** In place of a part whose code did not come: for the `@error` of a `@defer`. */
@Component({
  selector: 'ui-unopened',
  imports: [MessageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-message kind="error">
      A part of this page could not be opened. Check the connection and load the page again
    </ui-message>
  `,
})
export class UnopenedComponent {}
