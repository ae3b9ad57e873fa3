import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import { omitFields } from '../../../common/backend/request-body';
import { SectionComponent } from '../../../common/look/section.component';
import { ANY_AGE } from '../../../common/people/ages';
import { ContactComponent, contactForm } from '../../../common/people/contact.component';
import {
  InsuredFormComponent,
  InsuredSettings,
} from '../../../common/proposal/insured-form.component';
import { Insured } from '../../../common/proposal/insured.rules';
import { OpenRecord } from '../../../common/record/open-record';
import { Globals } from '../../../common/session/globals';
import { textForUser } from '../../../common/session/text-for-user';
import { KinfoldModel } from '../kinfold.model';
import { KINFOLD } from '../kinfold.product';
import { enterContact, hasContact } from '../kinfold.rules';
import { KinfoldService } from '../kinfold.service';
import { enterInsured, insuredPeople, wasAskedAboutHealth } from '../people';

/** The first one is asked how the customer is reached, if nobody knows. */
interface InsuredWithContact extends Insured {
  contact?: { mobileNumber: string; emailId: string };
}

const EMPTY_CONTACT = { mobileNumber: '', emailId: '' };
const withoutContact = omitFields<InsuredWithContact>('contact');

@Component({
  selector: 'app-insurer-details',
  imports: [ContactComponent, InsuredFormComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-insured-form [record]="record" [settings]="settings">
      <ng-template #below let-person>
        @if (person.form.controls.contact; as contact) {
          <ui-section
            [heading]="contactHeading"
            hint="We will send the quote and the consent code here"
            data-of="Contact"
          >
            <ui-contact [form]="contact" />
          </ui-section>
        }
      </ng-template>
    </ui-insured-form>
  `,
})
export default class InsurerDetailsComponent {
  private readonly kinfold = inject(KinfoldService);

  protected readonly contactHeading = textForUser(
    'Your contact details',
    "Customer's contact details",
  );
  protected readonly record = new OpenRecord(KINFOLD);
  protected readonly settings: InsuredSettings<KinfoldModel, void> = {
    asks: ['occupation', 'height', 'weight'],
    shows: ['dateOfBirth'],
    ageLimits: () => ANY_AGE, // the first form has judged them
    occupations: inject(Globals).Devazu_MasterOccupationsList,
    productFields: ({ contact }: InsuredWithContact): Record<string, AbstractControl> =>
      contact ? { contact: contactForm() } : {},
    entries: (record) =>
      insuredPeople(record).map((one, at) =>
        at || hasContact(record) ? one : { ...one, contact: EMPTY_CONTACT },
      ),
    enter: (record, people: readonly InsuredWithContact[]) => {
      const contact = people[0]?.contact;
      if (contact) enterContact(record, contact.mobileNumber, contact.emailId);
      enterInsured(record, people.map(withoutContact) as Insured[]);
    },
    waiting: 'Saving the people',
    // The "No" that stands in for missing answers would count as one once others were asked: see `readPeople`.
    send: (record) =>
      wasAskedAboutHealth(record.insuredDetails, record.contactDetails) &&
      record.insuredDetails.some((one) => !one.medicalQuestions)
        ? undefined
        : this.kinfold.saveInsuredDetails(record),
    next: () => `${KINFOLD.root}/medical-questions`,
  };
}
