/*
 * Collects the buyer's details for a motor quote, saves them and leads on to the summary page. The
 * record in CurrentSale is read once at construction and tells whether a company or a person is
 * buying, which fixes the visible sections and the enabled controls. The constructor prepares the
 * form in a deliberate order: enable or disable groups, add the GST look-up, fill in the saved
 * entries and the draft, and only then listen for edits. On Continue, CurrentSale receives
 * proposerSubmission, which writes the entries into the record, sends it through ReferralService
 * and takes over the returned price.
 */
import { TitleCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormGroup, Validators } from '@angular/forms';
import { merge, startWith } from 'rxjs';
import { createFormSignal } from '../../../common/fields/control-state';
import { DateComponent } from '../../../common/fields/date.component';
import { isValidDate, parseDate } from '../../../common/fields/dates';
import { SearchSelectComponent } from '../../../common/fields/search-select.component';
import { setEnabled } from '../../../common/fields/set-enabled';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import {
  createValidator,
  dateValidator,
  minimumAgeValidator,
  nameValidator,
  oneOfValidator,
  panValidator,
  required,
} from '../../../common/fields/validators';
import { SectionComponent } from '../../../common/look/section.component';
import { PageComponent } from '../../../common/page/page.component';
import { QuoteBarComponent } from '../../../common/page/quote-bar.component';
import {
  createPinCodeAndCityControls,
  createTwoAddressLineControls,
} from '../../../common/people/address.form';
import { ANY_AGE, createAgeValidator, LEGAL_AGE } from '../../../common/people/ages';
import {
  ContactComponent,
  createContactForm,
  makeEmailOptional,
} from '../../../common/people/contact.component';
import { IdentityComponent } from '../../../common/people/identity.component';
import { createNameAndBirthDateControls } from '../../../common/people/identity.form';
import { getNomineeHint, getRelationToProposerLabel } from '../../../common/people/proposer-texts';
import { isMinor } from '../../../common/people/relations';
import {
  createSameAddressControls,
  SameAddressComponent,
} from '../../../common/people/same-address.component';
import { CurrentSale } from '../../../common/record/current-sale';
import { Step } from '../../../common/record/step';
import { createLookUpValidator } from '../look-up-validator';
import { GST_TRY_LATER, MotorLookUps } from '../motor-look-ups';
import { MotorPrice, MotorRecord } from '../motor.model';
import { applyPriceOfCheckedVehicle } from '../motor.rules';
import { MOTOR_EDITION } from '../motor.service';
import { formatTermAndInsuredValue } from '../price.rules';
import {
  applyProposerEntries,
  NOMINEE_RELATIONS,
  ProposerEntries,
  toProposerEntries,
} from '../proposer.rules';
import { ReferralService } from '../referral.service';

@Component({
  selector: 'app-proposer-details',
  imports: [
    ContactComponent,
    DateComponent,
    IdentityComponent,
    PageComponent,
    QuoteBarComponent,
    SameAddressComponent,
    SearchSelectComponent,
    SectionComponent,
    TextComponent,
  ],
  providers: [ReferralService],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = proposerForm.controls;
    @let nominee = fields.nominee.controls;
    <ui-page
      title="Who is buying?"
      [intro]="'Quote ' + currentSale.value().quoteId"
      [currentSale]="currentSale"
    >
      <ui-section heading="Proposer">
        @if (isProposerCompany) {
          <ui-text
            label="Full name of the company"
            hint="As shown in the GST registration"
            [control]="fields.companyName"
          />
        } @else {
          <ui-identity isProposer [form]="fields.person" />
        }
        <ui-contact [form]="fields.contact" />
      </ui-section>

      <ui-section heading="Address">
        <ui-same-address
          [requiresKnownState]="false"
          [label]="sameAddressLabel"
          [form]="fields.home"
        />
      </ui-section>

      <ui-section heading="Tax details">
        <div class="fields">
          <ui-text
            isUppercase
            label="GST number (optional)"
            [hint]="gstHint"
            format="letters-digits"
            [maxLength]="15"
            [control]="fields.GSTIN"
          />
          <ui-text
            isUppercase
            label="PAN (optional)"
            hint="10 letters and digits, as on the card"
            format="letters-digits"
            [maxLength]="10"
            [control]="fields.panNumber"
          />
        </div>
      </ui-section>

      @if (!isProposerCompany) {
        <ui-section heading="Nominee" [hint]="nomineeHint" data-of="Nominee">
          <div class="fields">
            <ui-search-select
              class="wide"
              [label]="nomineeRelationLabel"
              [options]="nomineeRelations"
              [control]="nominee.relationshipWithNominee"
            />
            <ui-text label="Name" [control]="nominee.nomineeName" />
            <ui-date isBirthDate label="Date of birth" [control]="nominee.nomineeDob" />
            @if (needsGuardian()) {
              <ui-date
                isBirthDate
                label="Guardian's date of birth"
                hint="An adult who receives the money for the child"
                [control]="nominee.guardianDob"
              />
            }
          </div>
        </ui-section>
      }

      <ui-section heading="Proposal">
        <div class="fields">
          <ui-date label="Date of the proposal" [control]="fields.proposalDate" />
        </div>
      </ui-section>
      <ui-quote-bar
        buttonLabel="Continue"
        [currentSale]="currentSale"
        [priceNote]="formatTermAndInsuredValue(currentSale.value())"
        (buttonClicked)="currentSale.submit(proposerSubmission, proposerForm)"
      />
    </ui-page>
  `,
})
export default class ProposerDetailsComponent {
  /**
   * Listed in this component's providers, so the page gets its own instance, which Angular
   * destroys together with the page.
   */
  private readonly referralService = inject(ReferralService);
  private readonly motorLookUps = inject(MotorLookUps);
  private readonly motorEdition = inject(MOTOR_EDITION);
  protected readonly formatTermAndInsuredValue = formatTermAndInsuredValue;
  protected readonly nomineeHint = getNomineeHint();
  protected readonly nomineeRelationLabel = getRelationToProposerLabel();
  protected readonly nomineeRelations = NOMINEE_RELATIONS;
  /**
   * Field initialisers run from top to bottom: the sale needs motorEdition, and the fields below
   * need the sale.
   */
  protected readonly currentSale = new CurrentSale(this.motorEdition.product);
  /**
   * Read once when the page opens. The flag, label and hint derived from it stay the same while
   * the page is shown, even if the sale's value changes later.
   */
  private readonly initialRecord = this.currentSale.value();
  /**
   * Chooses between companyName on one side and person and nominee on the other. The template and
   * the constructor both use this flag, so that a hidden field cannot block the form.
   */
  protected readonly isProposerCompany =
    this.initialRecord.vehicleDetails.vehicleRegisteredInTheNameOf === 'company';
  /**
   * The three parts are joined with spaces. A person with the address line "12 Park Road" and the
   * city "Pune" gets "Lives at the registration address: 12 Park Road, Pune".
   */
  protected readonly sameAddressLabel = [
    this.isProposerCompany ? 'Its address is' : 'Lives at',
    `the registration address: ${this.initialRecord.proposerDetails.ResidenceAddressOne},`,
    this.initialRecord.vehicleDetails.carRegisteredCity,
  ].join(' ');

  private readonly registrationState = this.initialRecord.vehicleDetails.registrationState;
  /**
   * The pipe is called directly because the text is built in the class. A state stored as "TAMIL
   * NADU" is shown as "Tamil Nadu". Without a state, the hint mentions only the length.
   */
  protected readonly gstHint = this.registrationState
    ? `15 letters and digits, registered in ${new TitleCasePipe().transform(this.registrationState)} like the vehicle`
    : '15 letters and digits';

  /**
   * Contains the controls for both kinds of buyer. The constructor disables those that don't
   * apply, and Angular leaves disabled controls out of validation. The last validator of
   * proposalDate accepts an unreadable date on purpose, which leaves that problem to
   * dateValidator, and it compares with the clock at the moment of validation. A nominee may have
   * any age, but a guardian must be at least 18.
   */
  protected readonly proposerForm = new FormGroup({
    companyName: textControl(required('Please Enter Full Name')),
    person: new FormGroup(createNameAndBirthDateControls()),
    contact: createContactForm(),
    home: new FormGroup(
      createSameAddressControls({
        ...createTwoAddressLineControls(),
        ...createPinCodeAndCityControls(),
      }),
    ),
    GSTIN: textControl(
      createValidator((number) => /^[a-z\d]{15}$/i.test(number), 'Enter all 15 letters and digits'),
    ),
    panNumber: textControl(panValidator),
    proposalDate: textControl(
      Validators.required,
      dateValidator,
      createValidator(
        (date) => !isValidDate(date) || parseDate(date) <= new Date(),
        'Proposal date should not be Future date',
      ),
    ),
    nominee: new FormGroup({
      relationshipWithNominee: textControl(
        required('Choose the relationship'),
        oneOfValidator(() => NOMINEE_RELATIONS, 'Choose a relationship from the list'),
      ),
      nomineeName: textControl(required('Enter the name'), nameValidator),
      nomineeDob: textControl(
        Validators.required,
        dateValidator,
        createAgeValidator(() => ANY_AGE),
      ),
      guardianDob: textControl(
        Validators.required,
        dateValidator,
        minimumAgeValidator(18, LEGAL_AGE.tooYoungText),
      ),
    }),
  });
  /**
   * Decides only whether the guardian's date is shown. The subscription in the constructor applies
   * the same isMinor test to enable the control. Change both together, because a control that is
   * enabled but hidden would be required with no way to fill it in.
   */
  protected readonly needsGuardian = createFormSignal(
    this.proposerForm.controls.nominee,
    ({ controls }) => isMinor(controls.nomineeDob.value),
  );

  protected readonly proposerSubmission: Step<MotorRecord, MotorPrice> = {
    busyText: 'Saving the proposal',
    applyEntries: (record, entries: ProposerEntries) => applyProposerEntries(record, entries),
    send: (record) => this.referralService.saveProposer(record),
    applyReply: applyPriceOfCheckedVehicle,
    // The path begins with the root of the edition's product, so the user stays within the pages
    // of that product.
    next: () => `${this.motorEdition.product.root}/quote-summary`,
  };

  /**
   * The order matters. Listeners and validators that must react to restored values are added
   * before patchValue, and those that must react only to later edits are added after it.
   */
  constructor() {
    const { companyName, contact, GSTIN, nominee, panNumber, person } = this.proposerForm.controls;
    makeEmailOptional(contact);
    // Disabled controls keep their values, so patchValue can still fill them and getRawValue still
    // returns them.
    setEnabled(companyName, this.isProposerCompany);
    setEnabled(person, !this.isProposerCompany);
    setEnabled(nominee, !this.isProposerCompany);
    const { guardianDob, nomineeDob } = nominee.controls;
    // Enabling the nominee group above also enables guardianDob, so this has to run afterwards to
    // set it again. The empty start value gives it a state before any date is known, and
    // patchValue later emits the restored date. The company test is needed because Angular enables
    // a disabled group again as soon as one of its children is enabled, which would bring back the
    // hidden nominee section.
    nomineeDob.valueChanges
      .pipe(startWith(''), takeUntilDestroyed())
      .subscribe((date) => setEnabled(guardianDob, !this.isProposerCompany && isMinor(date)));

    // The look-up needs the owner's name as well as the number, so the request carries both. The
    // number is sent in upper case because the pattern above also accepts small letters. Added
    // before patchValue, so that a restored number is checked too.
    GSTIN.addAsyncValidators(
      createLookUpValidator(
        (gstin) => ({ gstin: gstin.toUpperCase(), owner: this.getGstNumberOwner() }),
        ({ gstin, owner: getGstOwner }) => {
          // Falls back to an empty string when the record has no state, because the look-up is
          // still made in that case.
          const { registrationState = '' } = this.initialRecord.vehicleDetails;
          return this.motorLookUps.checkGstin(gstin, getGstOwner, registrationState);
        },
        () => {},
        { isReplyRequired: (problem) => problem.includes(GST_TRY_LATER) },
      ),
    );
    // Starts from the entries in the saved record, and restoreAndTrackDraft returns what is to be
    // shown, given those entries and the form.
    this.proposerForm.patchValue(
      this.currentSale.restoreAndTrackDraft(
        toProposerEntries(this.initialRecord),
        this.proposerForm,
      ),
    );
    // Subscribed after patchValue, so that restoring a page doesn't replace a restored PAN. For
    // "27abcde1234f1z5", slice(2, 12) takes ten characters and the PAN becomes "ABCDE1234F".
    // Shorter entries leave the PAN alone.
    GSTIN.valueChanges.pipe(takeUntilDestroyed()).subscribe((gstin) => {
      // Characters 3 to 12 of a GST number are the owner's PAN.
      if (gstin.length === 15) panNumber.setValue(gstin.slice(2, 12).toUpperCase());
    });
    const { firstName, lastName } = person.controls;
    // Angular validates a control when its own value changes, so a corrected name would otherwise
    // leave the old result of the GST look-up in place. An empty GST number has nothing to
    // recheck.
    merge(companyName.valueChanges, firstName.valueChanges, lastName.valueChanges)
      .pipe(takeUntilDestroyed())
      .subscribe(() => GSTIN.value && GSTIN.updateValueAndValidity());
  }

  /**
   * Uses getRawValue because either companyName or person is disabled, and the plain value of the
   * form would omit it. Destructuring a missing person would then throw. The result contains both
   * kinds of names, and isCompany tells which of them counts.
   */
  private getGstNumberOwner() {
    const { companyName, person } = this.proposerForm.getRawValue();
    const { firstName, lastName } = person;
    return { isCompany: this.isProposerCompany, companyName, firstName, lastName };
  }
}
