import { ChangeDetectionStrategy, Component, inject, input, OnInit } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { PARTS } from '../../../environments/insurer/homes';
import { follow } from '../../common/fields/control-state';
import { PickComponent, PickOption } from '../../common/fields/pick.component';
import { textControl } from '../../common/fields/text-control';
import { TextComponent } from '../../common/fields/text.component';
import { filled } from '../../common/fields/validators';
import { SectionComponent } from '../../common/look/section.component';
import { PageComponent } from '../../common/page/page.component';
import { QuoteBarComponent } from '../../common/page/quote-bar.component';
import {
  ContactComponent,
  contactForm,
  makeOptional,
  refuseStaff,
} from '../../common/people/contact.component';
import { forgetEnd } from '../../common/record/ended-sale';
import { OpenRecord } from '../../common/record/open-record';
import { Step } from '../../common/record/step';
import { ModelDataService } from '../../common/session/model-data.service';
import { toReader } from '../../common/session/reader';
import { HomePolicyRecord, partsInWords } from './home.model';
import { enterStart, partsOf, sectionsIn, StartEntries, startEntries } from './start.rules';

export interface HomeStartSettings<R, T> extends Step<R, T> {
  /** The back end gives no price before it knows the customer's mobile number and address. */
  needsContact: boolean;
  /** An agent who has no sign-in is named here. */
  asksForAgent: boolean;
  /** Addresses of Ruvivo's staff will do, too. */
  takesStaff: boolean;
}

const CHOICES: readonly PickOption[] = [
  { value: 'Home Building', label: 'The building', note: PARTS.building },
  { value: 'Home Content', label: 'The contents', note: PARTS.contents },
  { value: 'Both', label: 'Both', note: 'The building and its contents' },
];

/** Where selling a home policy begins. */
@Component({
  selector: 'app-home-start',
  imports: [
    ContactComponent,
    PageComponent,
    PickComponent,
    QuoteBarComponent,
    SectionComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page title="What should be insured?" [record]="record()">
      <ui-pick
        label="What should be insured?"
        [options]="choices"
        [control]="form.controls.typeOfPolicy"
      />
      <ui-section [heading]="contact" hint="We will send the quote and the consent code here">
        <ui-contact [form]="form.controls.contact" />
      </ui-section>
      @if (settings().asksForAgent) {
        <ui-section heading="For the bank">
          <ui-text label="Agent code" capitals [control]="form.controls.agentCode" />
        </ui-section>
      }
      <ng-content />
      <ui-quote-bar
        action="Continue"
        pageLinks="covered, terms"
        [record]="record().edited() ? undefined : record()"
        [note]="chosen()"
        (next)="submit()"
      />
    </ui-page>
  `,
})
export class HomeStartComponent<R extends HomePolicyRecord, T> implements OnInit {
  readonly record = input.required<OpenRecord<R>>();
  readonly settings = input.required<HomeStartSettings<R, T>>();

  protected readonly choices = CHOICES;
  protected readonly contact = toReader('Your contact details', "Customer's contact details");
  protected readonly form = new FormGroup({
    typeOfPolicy: textControl(filled('Choose what should be insured')),
    contact: contactForm(),
    agentCode: textControl(filled('Enter the agent code')),
  });
  protected readonly chosen = follow(this.form, ({ controls }) =>
    partsInWords(controls.typeOfPolicy.value),
  );

  constructor() {
    const pages = inject(ModelDataService);
    pages.removeModel('retrieveQuoteDetails');
    forgetEnd(pages); // else this sale would end at the time of an earlier link
  }

  ngOnInit(): void {
    const { asksForAgent, needsContact, takesStaff } = this.settings();
    const { contact, agentCode } = this.form.controls;
    if (!needsContact) makeOptional(contact);
    if (!asksForAgent) agentCode.disable();
    const record = this.record();
    const known = startEntries(record.value());
    if (!takesStaff) refuseStaff(contact, known.contact.emailId);
    this.form.setValue(record.draft(known, this.form));
  }

  protected submit(): void {
    const record = this.record();
    const { extraCovers, newRecord, root } = record.product;
    const { notes } = record;
    const parts = partsOf(record.value(), notes);
    const sections = sectionsIn(parts, newRecord().homeProduct);
    record.take(
      {
        ...this.settings(),
        asksCovers: extraCovers,
        enter: (copy, entries) => enterStart(copy, entries as StartEntries, sections),
        next: ({ homeProduct: { homeShield, typeOfPolicy } }) => {
          record.note({
            parts,
            isUnsaved: true, // whoever looks up an agent's code saves nothing
            // Later screens ask about the loan on a building and its owner.
            isComplete: notes.isComplete && (!homeShield || parts['homeShield']?.isComplete),
          });
          return `${root}/${typeOfPolicy === 'Home Content' ? 'contentsGetQuote' : 'buildingGetQuote'}`;
        },
      },
      this.form,
    );
  }
}
