/*
 * Page around the enquiry form: it sets the fixed title and intro texts and has no state or logic
 * of its own, which leaves input and sending to the form.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { PageComponent } from '../common/page/page.component';
import { EnquiryFormComponent } from './enquiry-form.component';

@Component({
  selector: 'app-form',
  imports: [EnquiryFormComponent, PageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page
      class="narrow"
      productName="Enquiry"
      title="What would you like to know?"
      intro="Our staff will call or write to you"
    >
      <app-enquiry-form />
    </ui-page>
  `,
})
export class FormComponent {}
