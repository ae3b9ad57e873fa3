/*
 * Lets the seller or customer complete the entries for each insured person, then saves them and
 * moves on to the health questions. The shared insured form does the work and calls back through
 * `formSettings`, which turns the record into form entries and the entries back into the record.
 * The contact details travel with the first person while they are being asked for, and are split
 * off again before the people are stored.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import { createFieldOmitter } from '../../../common/backend/request-body';
import { SectionComponent } from '../../../common/look/section.component';
import { ANY_AGE } from '../../../common/people/ages';
import { ContactComponent, createContactForm } from '../../../common/people/contact.component';
import {
  InsuredFormComponent,
  InsuredFormSettings,
} from '../../../common/proposal/insured-form.component';
import { Insured } from '../../../common/proposal/insured.rules';
import { CurrentSale } from '../../../common/record/current-sale';
import { Globals } from '../../../common/session/globals';
import { getTextForUser } from '../../../common/session/text-for-user';
import { KinfoldModel } from '../kinfold.model';
import { KINFOLD } from '../kinfold.product';
import { applyContact, hasContactDetails } from '../kinfold.rules';
import { KinfoldService } from '../kinfold.service';
import { applyInsuredPeople, getInsuredPeople, hasAnsweredHealthQuestions } from '../people';

/**
 * The entries for an insured person. The first person has a `contact` if the form still has to ask for the customer's
 * contact details.
 */
interface InsuredWithContact extends Insured {
  contact?: { mobileNumber: string; emailId: string };
}

const EMPTY_CONTACT = { mobileNumber: '', emailId: '' };
/**
 * The contact details belong to the whole record, so they are removed from the person before
 * `applyInsuredPeople` stores the people.
 */
const withoutContact = createFieldOmitter<InsuredWithContact>('contact');

@Component({
  selector: 'app-insurer-details',
  imports: [ContactComponent, InsuredFormComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-insured-form [currentSale]="currentSale" [formSettings]="formSettings">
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
  private readonly kinfoldService = inject(KinfoldService);

  protected readonly contactHeading = getTextForUser(
    'Your contact details',
    "Customer's contact details",
  );
  protected readonly currentSale = new CurrentSale(KINFOLD);
  protected readonly formSettings: InsuredFormSettings<KinfoldModel, void> = {
    askedFields: ['occupation', 'height', 'weight'],
    readOnlyFields: ['dateOfBirth'],
    getAgeLimits: () => ANY_AGE, // the first form has already checked the ages
    occupations: inject(Globals).Devazu_MasterOccupationsList,
    // The presence of `contact` in the entries decides whether the control exists, and the
    // template shows the contact section only where it finds that control.
    createProductFields: ({ contact }: InsuredWithContact): Record<string, AbstractControl> =>
      contact ? { contact: createContactForm() } : {},
    // Index 0 is falsy, so only the first person can get a `contact`. With three people and no
    // contact details in the record, person 0 gets the blank contact and persons 1 and 2 are
    // passed on unchanged.
    getInsuredPeople: (record) =>
      getInsuredPeople(record).map((insuredPerson, index) =>
        index || hasContactDetails(record)
          ? insuredPerson
          : { ...insuredPerson, contact: EMPTY_CONTACT },
      ),
    applyInsuredPeople: (record, people: readonly InsuredWithContact[]) => {
      // Must be read from the original entries, because `withoutContact` drops it below. If nobody
      // was asked, or the list is empty, `contact` is undefined and the contact details in the
      // record stay as they are.
      const contact = people[0]?.contact;
      if (contact) applyContact(record, contact.mobileNumber, contact.emailId);
      applyInsuredPeople(record, people.map(withoutContact) as Insured[]);
    },
    busyText: 'Saving the people',
    // Don't save the people if only some of them have answered the health questions. The request would contain a "No"
    // for each missing answer, which would pass for the person's own answer when the quote is opened again.
    send: (record) =>
      hasAnsweredHealthQuestions(record.insuredDetails, record.contactDetails) &&
      record.insuredDetails.some((insured) => !insured.medicalQuestions)
        ? undefined
        : this.kinfoldService.saveInsuredDetails(record),
    next: () => `${KINFOLD.root}/medical-questions`,
  };
}
