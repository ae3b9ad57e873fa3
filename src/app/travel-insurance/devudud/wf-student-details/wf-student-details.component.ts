/*
 * Asks where the student will study and who pays for it, and stores both with the first traveller
 * of the record. The form is filled from the record or a draft, and the sponsor can be picked from
 * the student, the nominee and the proposer. If the sponsor is the student, the name and birth
 * date are taken from the student and can't be edited. Submitting sends nothing: it only changes
 * the record and leads to the proposer's form. The form and the record spell some fields
 * differently, so entries are converted in both directions.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormGroup, Validators } from '@angular/forms';
import { startWith } from 'rxjs';
import { setEnabled } from '../../../common/fields/set-enabled';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { mobileNumberValidator, oneOfValidator, required } from '../../../common/fields/validators';
import { SectionComponent } from '../../../common/look/section.component';
import { PageComponent } from '../../../common/page/page.component';
import { QuoteBarComponent } from '../../../common/page/quote-bar.component';
import { CityComponent } from '../../../common/people/city.component';
import { createCityForm } from '../../../common/people/city.form';
import { getNamesToSend, normalizeIdentity } from '../../../common/people/identity';
import { createNameAndBirthDateControls } from '../../../common/people/identity.form';
import { formatRelation, isMinor, toBackEndRelation } from '../../../common/people/relations';
import { PersonDetails } from '../../../common/product/product-nominees';
import { Insured } from '../../../common/proposal/insured.rules';
import { NomineeComponent } from '../../../common/proposal/nominee.component';
import { createPersonKey } from '../../../common/record-people/people';
import { CurrentSale } from '../../../common/record/current-sale';
import { Step } from '../../../common/record/step';
import { Globals } from '../../../common/session/globals';
import { DevududModel, Student } from '../devudud.model';
import { DEVUDUD } from '../devudud.product';
import { findSelfTraveller, getTravellers } from '../devudud.rules';
import { getProposerBirthDateUnlessCopied } from '../people';

/**
 * The form's values, all as texts. Here the birth date is "dateOfBirth" and the relation is the
 * displayed label, while the record has "dateofBirth" and the back end's relation.
 */
interface Entries {
  university: Record<'name' | 'city' | 'state', string>;
  sponsor: Record<
    'relation' | 'firstName' | 'lastName' | 'dateOfBirth' | 'contactNumber' | 'city' | 'state',
    string
  >;
}

@Component({
  selector: 'app-wf-student-details',
  imports: [
    CityComponent,
    NomineeComponent,
    PageComponent,
    QuoteBarComponent,
    SectionComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let university = studentForm.controls.university.controls;
    @let sponsor = studentForm.controls.sponsor.controls;
    <ui-page title="Where will the student study?" [currentSale]="currentSale">
      <ui-section heading="University" data-of="University">
        <div class="fields">
          <ui-text class="wide" label="Name" [control]="university.name" />
          <ui-text label="City" [control]="university.city" />
          <ui-text label="State or country" [control]="university.state" />
        </div>
      </ui-section>
      <ui-section heading="Sponsor" hint="The person who pays for the studies" data-of="Sponsor">
        <ui-nominee
          relationLabel="Relationship to the student"
          [form]="studentForm.controls.sponsor"
          [relations]="sponsorRelations"
          [members]="studentAndNominee"
          [peopleWithUnknownRelation]="otherSponsorSuggestions"
        />
        <div class="fields">
          <ui-text label="Mobile number" type="tel" [control]="sponsor.contactNumber" />
          <ui-city requiresKnownState [form]="studentForm.controls.sponsor" />
        </div>
      </ui-section>
      <ui-quote-bar
        buttonLabel="Continue"
        [currentSale]="currentSale"
        (buttonClicked)="currentSale.submit(studentSubmission, studentForm)"
      />
    </ui-page>
  `,
})
export default class WfStudentDetailsComponent {
  /**
   * The fields below read the sale while they are initialized, so it must be created first.
   */
  protected readonly currentSale = new CurrentSale(DEVUDUD);
  /**
   * A student travels alone, so the first traveller is the student. The copy is read once, when
   * the form opens.
   */
  private readonly student = getTravellers(this.currentSale.value())[0];
  /**
   * A minor can't be their own sponsor, so "Self" is left out for them. The validator of the
   * relation uses the same list, so a "Self" restored from an old draft is refused as well.
   */
  protected readonly sponsorRelations = [
    ...(isMinor(this.student.dateOfBirth) ? [] : ['Self']),
    ...inject(Globals).TRV_NomineeRelationShipsList,
  ];
  /** The student and the student's nominee, whom the form suggests as the sponsor. */
  protected readonly studentAndNominee = [
    { ...this.student, relation: 'Self' },
    this.student.nominee,
  ].map((person) => ({ ...person, relationshipWithProposer: person.relation, gender: '' }));
  /** The proposer, whom the form also suggests as the sponsor. Empty if the proposer is the student or the nominee. */
  protected readonly otherSponsorSuggestions = this.getOtherSponsorSuggestions(
    this.student.nominee,
  );
  /**
   * The relation control holds the label that the user sees, so the validator formats the allowed
   * relations before comparing. Comparing with the raw list would refuse a relation whose label
   * differs from its raw form.
   */
  protected readonly studentForm = new FormGroup({
    university: new FormGroup({
      name: textControl(required('Enter the name of the university')),
      city: textControl(required('Enter the city')),
      state: textControl(required('Enter the state or country')),
    }),
    sponsor: new FormGroup({
      relation: textControl(
        required('Choose the relationship'),
        oneOfValidator(
          () => this.sponsorRelations.map(formatRelation),
          'Choose a relationship from the list',
        ),
      ),
      ...createNameAndBirthDateControls(),
      contactNumber: textControl(Validators.required, mobileNumberValidator),
      ...createCityForm().controls,
    }),
  });
  protected readonly studentSubmission: Step<DevududModel, void> = {
    // Replaces the student's details as a whole, so nothing from an earlier sponsor or university
    // remains.
    applyEntries: ({ travellerDetails: [student] }, { university, sponsor }: Entries) => {
      // Takes out the two entries that the record stores under other names, so that they aren't
      // also saved under the form's names. The remaining entries, such as the city and the mobile
      // number, are copied unchanged.
      const { relation, dateOfBirth: dateofBirth, ...otherEntries } = sponsor;
      // The order of the spreads matters: the names prepared for the back end must come after the
      // form's entries to overwrite the first and last name typed by the user.
      student.student = {
        university,
        sponsors: {
          ...otherEntries,
          ...getNamesToSend(normalizeIdentity(sponsor)),
          dateofBirth,
          relationshiptoInsured: toBackEndRelation(relation, this.sponsorRelations),
        },
      };
    },
    send: () => undefined, // these details are sent with the proposer's
    next: () => `${DEVUDUD.root}/wf-proposer-details`,
  };

  /**
   * Called by a field initializer, so it may only use fields declared above that one. The nominee
   * is passed in by the caller.
   */
  private getOtherSponsorSuggestions(nominee: PersonDetails): Insured[] {
    const record = this.currentSale.value();
    // The proposer's stored birth date is replaced by the result of the helper, so that both the
    // suggestion and the comparison below use that date.
    const proposer = normalizeIdentity({
      ...record.proposer,
      dateOfBirth: getProposerBirthDateUnlessCopied(record),
    });
    // Prevents the same person from being suggested twice. A travelling proposer is the student,
    // and a proposer with the same key as the nominee is in the list already.
    const isAlreadyListed =
      !!findSelfTraveller(record) || createPersonKey(proposer) === createPersonKey(nominee);
    return isAlreadyListed ? [] : [{ ...proposer, relationshipWithProposer: 'Self' }];
  }

  /**
   * The order matters: the form is filled first, then the relation is watched, and the student's
   * details are copied last, so that they win over a restored draft.
   */
  constructor() {
    const { studentForm, currentSale, student } = this;
    // Angular's setValue throws an error if a control has no value, which is why
    // getStudentFormEntries returns every field, even for a student without any details.
    studentForm.setValue(
      currentSale.restoreAndTrackDraft(
        getStudentFormEntries(currentSale.value().travellerDetails[0].student),
        studentForm,
      ),
    );
    const { dateOfBirth, firstName, lastName, relation } = studentForm.controls.sponsor.controls;
    // startWith also handles the relation that was just restored. Without it, the name and birth
    // date of a student who is the sponsor would stay editable until the relation is changed.
    relation.valueChanges.pipe(startWith(relation.value)).subscribe((chosenRelation) => {
      const isSponsorTheStudent = chosenRelation === 'Self';
      // A disabled control isn't validated, so the copied details can't block the form with errors
      // that the user couldn't correct here.
      for (const field of [firstName, lastName, dateOfBirth])
        setEnabled(field, !isSponsorTheStudent);
    });
    // The student's name may have been corrected since "Self" was chosen.
    if (relation.value === 'Self')
      studentForm.controls.sponsor.patchValue(normalizeIdentity(student));
  }
}

/**
 * The reverse of applyEntries: the record's "dateofBirth" becomes "dateOfBirth", and the stored
 * relation becomes its label. Missing details become empty texts, so a new student gets an empty
 * form.
 */
function getStudentFormEntries({ sponsors, university }: Partial<Student>): Entries {
  const { firstName, lastName, dateOfBirth } = normalizeIdentity({
    ...sponsors,
    dateOfBirth: sponsors?.dateofBirth,
  });
  return {
    university: {
      name: university?.name ?? '',
      city: university?.city ?? '',
      state: university?.state ?? '',
    },
    sponsor: {
      relation: formatRelation(sponsors?.relationshiptoInsured ?? ''),
      firstName,
      lastName,
      dateOfBirth,
      contactNumber: sponsors?.contactNumber ?? '',
      city: sponsors?.city ?? '',
      state: sponsors?.state ?? '',
    },
  };
}
