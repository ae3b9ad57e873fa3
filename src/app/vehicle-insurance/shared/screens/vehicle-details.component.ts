/*
 * Collects the details of a vehicle that the insurer needs beyond the first quote, saves them and
 * leads on to the proposer page. The saved record decides which sections exist, and the
 * constructor disables the form groups of the others. Fields for one kind of vehicle come from
 * outside through typeSpecificForm, so ngOnInit attaches them before it restores the draft.
 * Signals derived from the form keep the policy's start date, the need for an inspection and the
 * date checks in step with the entries. On Continue, vehicleSubmission gathers the entries from
 * all these sources into one record.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  OnInit,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ValidatorFn, Validators } from '@angular/forms';
import { differenceInCalendarDays } from 'date-fns';
import { startWith } from 'rxjs';
import { ChoiceComponent } from '../../../common/fields/choice.component';
import { createFormSignal } from '../../../common/fields/control-state';
import { DateComponent } from '../../../common/fields/date.component';
import { parseDate } from '../../../common/fields/dates';
import { SelectComponent } from '../../../common/fields/select.component';
import { setEnabled } from '../../../common/fields/set-enabled';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { createValidator, dateValidator, required } from '../../../common/fields/validators';
import { SectionComponent } from '../../../common/look/section.component';
import { PageComponent } from '../../../common/page/page.component';
import { QuoteBarComponent } from '../../../common/page/quote-bar.component';
import { AddressComponent } from '../../../common/people/address.component';
import {
  createPinCodeAndCityControls,
  createTwoAddressLineControls,
} from '../../../common/people/address.form';
import { CityComponent } from '../../../common/people/city.component';
import { createCityForm } from '../../../common/people/city.form';
import { normalizeForComparison } from '../../../common/product/describe';
import { CurrentSale } from '../../../common/record/current-sale';
import { Step } from '../../../common/record/step';
import { ModelDataService } from '../../../common/session/model-data.service';
import { coversDamage } from '../covers';
import { createInspectionForm, InspectionComponent } from '../inspection.component';
import { createInsurerForm, InsurerComponent } from '../insurer.component';
import { createLookUpValidator, OptionsLoader, revalidateFields } from '../look-up-validator';
import { MotorLookUps, VehicleNumbers, VehicleOption } from '../motor-look-ups';
import { MotorPrice, MotorRecord, newMotorRecord } from '../motor.model';
import {
  applyPriceOfCheckedVehicle,
  extractRtoCode,
  hadPreviousPolicy,
  isUninsuredBeforeStart,
  withoutTime,
} from '../motor.rules';
import { MOTOR_EDITION } from '../motor.service';
import { createPreviousPolicyForm, PreviousPolicyComponent } from '../previous-policy.component';
import { formatTermAndInsuredValue } from '../price.rules';
import { ReferralService } from '../referral.service';
import { applyVehicleEntries, toVehicleEntries, VehicleEntries } from '../vehicle.rules';

/**
 * A form with fields for only one kind of vehicle, such as a car's tyres. Its fields are shown inside
 * `app-vehicle-details`.
 */
export interface TypeSpecificVehicleForm {
  /**
   * Becomes the `own` group of the page's form, so its values are saved in the draft and its
   * errors count for the whole page.
   */
  form: FormGroup;
  /** Creates a form row for each item of a list, for example for each tyre. */
  createFormRows?(entries: object): void;
  /**
   * Writes the form's entries into the given record. It is called on submission and also on
   * throwaway copies whenever the start date is computed, so it should change nothing but that
   * record.
   */
  applyEntries(record: MotorRecord): void;
}

/**
 * Applies to engine numbers, and to chassis numbers of registered vehicles.
 */
const MIN_NUMBER_LENGTH = 5;
/**
 * Vehicles that aren't registered yet need exactly this length. A chassis number of 16 characters
 * is refused for them but accepted for a registered vehicle.
 */
const NEW_CHASSIS_LENGTH = 17;

function createMinLengthValidator(min: number, message: string): ValidatorFn {
  return createValidator((entry) => entry.length >= min, message);
}

@Component({
  selector: 'app-vehicle-details',
  imports: [
    AddressComponent,
    ChoiceComponent,
    CityComponent,
    DateComponent,
    InspectionComponent,
    InsurerComponent,
    PreviousPolicyComponent,
    PageComponent,
    QuoteBarComponent,
    SectionComponent,
    SelectComponent,
    TextComponent,
  ],
  providers: [ReferralService],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = vehicleForm.controls;
    <ui-page
      [title]="'More about the ' + motorEdition.vehicleNoun"
      [intro]="introText()"
      [currentSale]="currentSale"
    >
      <ui-section
        heading="Registration address"
        [hint]="
          (initialVehicleEntries.address.address1 && cancelledPolicyHint) || registrationAddressHint
        "
      >
        <ui-address [form]="fields.address" />
      </ui-section>

      <ui-section heading="Numbers and papers">
        <div class="fields">
          <ui-text
            isUppercase
            label="Engine number"
            format="letters-digits"
            [hint]="initialVehicleEntries.engineNumber && cancelledPolicyHint"
            [control]="fields.engineNumber"
          />
          <ui-text
            isUppercase
            label="Chassis number"
            format="letters-digits"
            [hint]="initialVehicleEntries.chassisNumber && cancelledPolicyHint"
            [control]="fields.chassisNumber"
          />
          <ui-text
            label="Financier (optional)"
            hint="The bank or company whose loan has not been repaid yet"
            [control]="fields.financierName"
          />
          <ui-select
            label="Main area of use (optional)"
            [options]="areaOfUseOptions()"
            [control]="fields.drivenOn"
            (focusin)="vehicleOptionLoader.load()"
          />
          @if (motorEdition.canChangeBodyType && bodyTypeOptions().length) {
            <ui-select
              label="Body (optional)"
              [options]="bodyTypeOptions()"
              [control]="fields.body"
            />
          }
          @if (ownershipOptions().length) {
            <ui-select
              label="Ownership (optional)"
              [options]="ownershipOptions()"
              [control]="fields.ownership"
            />
          }
        </div>
        <ui-choice
          class="line"
          label="Is there a pollution certificate?"
          [control]="fields.hasCertificate"
        />
        @if (currentEntries().hasCertificate === 'Yes') {
          <div class="fields">
            <ui-text
              isUppercase
              [label]="certificateNumberLabel"
              [control]="fields.certificate.controls.PUCnumber"
            />
            <ui-date
              label="Certificate valid until"
              [control]="fields.certificate.controls.PUCValidUpto"
            />
          </div>
        }
      </ui-section>
      <ng-content />

      @if (hadPreviousPolicy) {
        <app-previous-policy
          [form]="fields.previous"
          [initialEntries]="initialVehicleEntries.previous"
          [insurerLoader]="insurerLoader"
          [policyKinds]="policyKindOptions()"
          [hint]="initialVehicleEntries.previous.insurer.name && cancelledPolicyHint"
        />
      }

      @if (requiresSeparateLiabilityPolicy) {
        @let other = fields.other.controls;
        <ui-section
          heading="Liability policy"
          hint="This policy stays valid in addition to the new policy"
        >
          <app-insurer
            label="Liability insurer"
            branchLabel="Branch of the liability insurer (optional)"
            [form]="other.insurer"
            [insurerLoader]="insurerLoader"
            [initialEntries]="initialVehicleEntries.other.insurer"
          >
            <ui-text
              isUppercase
              class="wide"
              label="Liability policy number"
              [control]="other.tpPolicyNumber"
            />
            <ui-date label="Start date of the liability policy" [control]="other.tpInceptionDate" />
            <ui-date label="End date of the liability policy" [control]="other.tpExpiryDate" />
            <ui-city requiresKnownState [form]="fields.other" />
          </app-insurer>
        </ui-section>
      }

      @if (isRegistered) {
        <app-inspection
          [form]="fields.inspection"
          [getVehicleNumbers]="getVehicleNumbers"
          [vehicleNumberFields]="[fields.engineNumber, fields.chassisNumber]"
          [policyStartDate]="policyStart()"
          [savedVehicle]="initialRecord.vehicleDetails"
          [mayNeedInspection]="mayNeedInspection()"
        />
      }
      <ui-quote-bar
        buttonLabel="Continue"
        [currentSale]="currentSale"
        [priceNote]="formatTermAndInsuredValue(currentSale.value())"
        (buttonClicked)="currentSale.submit(vehicleSubmission, vehicleForm)"
      />
    </ui-page>
  `,
})
export default class VehicleDetailsComponent implements OnInit {
  /**
   * Undefined if the vehicle has no fields of its own. Inputs are not set yet while the
   * constructor runs, so the form is attached in ngOnInit.
   */
  readonly typeSpecificForm = input<TypeSpecificVehicleForm>();

  private readonly referralService = inject(ReferralService);
  private readonly motorLookUps = inject(MotorLookUps);
  private readonly pageModels = inject(ModelDataService);
  protected readonly motorEdition = inject(MOTOR_EDITION);
  protected readonly formatTermAndInsuredValue = formatTermAndInsuredValue;
  protected readonly currentSale = new CurrentSale(this.motorEdition.product);

  /**
   * The state of the record when the page opens. The fields below are derived from it once, so it
   * must not be changed in place; policyStart works on a copy for this reason.
   */
  protected readonly initialRecord = this.currentSale.value();
  protected readonly isRegistered = this.initialRecord.isNewUser === 'No';
  protected readonly registrationAddressHint = this.isRegistered
    ? 'As shown on the registration certificate'
    : 'Where the vehicle will be registered';
  /**
   * Independent of the next flag: a record can need the section for the previous policy, the one
   * for the liability policy, both or neither.
   */
  protected readonly hadPreviousPolicy = hadPreviousPolicy(this.initialRecord);
  protected readonly requiresSeparateLiabilityPolicy =
    this.initialRecord.vehicleDetails.typeOfCover === 'StandAlone';
  /**
   * The saved record in the shape of the form. It also supplies the current choices for the option
   * lists, which would otherwise lack them until the lists have loaded.
   */
  protected readonly initialVehicleEntries = toVehicleEntries(this.initialRecord);
  /** Shown beside fields that are locked because their values come from the cancelled policy. */
  protected readonly cancelledPolicyHint = this.initialRecord.isCarriedOver
    ? 'From the cancelled policy'
    : '';

  protected readonly certificateNumberLabel = `Certificate number${this.motorEdition.isCertificateNumberOptional ? ' (optional)' : ''}`;

  /**
   * Undefined for vehicles that aren't registered, because the template leaves out the inspection
   * section for them.
   */
  private readonly inspectionComponent = viewChild(InspectionComponent);
  /** The registration state as the service for PIN codes spells it. Undefined until that service replies. */
  private officialRegistrationStateName?: string;

  /**
   * Contains the groups for all cases, and the constructor disables those that don't apply. The
   * checks of the liability dates are written as negated comparisons: if the number of days is
   * NaN, both comparisons are false, so the date passes here and is left to dateValidator. With a
   * policy start of 10 June, a liability policy may begin on 10 June but not on 11 June, and it
   * must end on 11 June or later. The empty `own` group is a placeholder until ngOnInit.
   */
  protected readonly vehicleForm = new FormGroup({
    address: new FormGroup({
      ...createTwoAddressLineControls(),
      ...createPinCodeAndCityControls(),
    }),
    engineNumber: textControl(
      required('Enter the engine number'),
      createMinLengthValidator(MIN_NUMBER_LENGTH, 'Enter the full engine number'),
    ),
    chassisNumber: textControl(
      required('Enter the chassis number'),
      this.isRegistered
        ? createMinLengthValidator(MIN_NUMBER_LENGTH, 'Enter the full chassis number')
        : createValidator(
            (number) => number.length === NEW_CHASSIS_LENGTH,
            'Enter all 17 letters and digits',
          ),
    ),
    financierName: textControl(),
    drivenOn: textControl(),
    body: textControl(),
    ownership: textControl(),
    hasCertificate: textControl(required('Choose an answer')),
    certificate: new FormGroup({
      PUCnumber: textControl(
        ...(this.motorEdition.isCertificateNumberOptional
          ? []
          : [required('Enter the certificate number')]),
      ),
      PUCValidUpto: textControl(
        required('Enter the date until which the certificate is valid'),
        dateValidator,
      ),
    }),
    previous: createPreviousPolicyForm(
      this.hadPreviousPolicy && !this.requiresSeparateLiabilityPolicy,
    ),
    other: new FormGroup({
      insurer: createInsurerForm(),
      tpPolicyNumber: textControl(required('Enter the policy number')),
      tpInceptionDate: textControl(
        Validators.required,
        dateValidator,
        createValidator(
          (date) => !(this.getDaysSincePolicyStart(date) > 0),
          'TP Inception Date should not be greater than OD Inception Date',
        ),
      ),
      tpExpiryDate: textControl(
        Validators.required,
        dateValidator,
        createValidator(
          (date) => !(this.getDaysSincePolicyStart(date) <= 0),
          'TP Expiry Date Should not be less than or equal to the OD inception date',
        ),
      ),
      ...createCityForm().controls,
    }),
    inspection: createInspectionForm(),
    own: new FormGroup({}),
  });
  /**
   * Uses the raw value, so that locked and other disabled fields are included.
   */
  protected readonly currentEntries = createFormSignal(this.vehicleForm, (form) =>
    form.getRawValue(),
  );

  /** The policy's start date. For cars, the user can change this date on this page. */
  protected readonly policyStart = computed(() => {
    // Read only to make this signal depend on the form. The form of the vehicle type isn't a
    // signal, so without this line the first result would be kept after the user changes the date.
    this.currentEntries();
    // applyEntries writes into the record, so it gets a copy and initialRecord stays as it was.
    const record = structuredClone(this.initialRecord);
    this.typeSpecificForm()?.applyEntries(record);
    const { policyStartDate } = record.vehicleDetails;
    // Editions that omit the start time get the bare date, and the others keep the text as it is
    // in the record.
    return this.motorEdition.omitsStartTime ? withoutTime(policyStartDate) : policyStartDate;
  });

  /**
   * True only if all three conditions hold: the vehicle is registered, the cover includes damage
   * and the vehicle is uninsured before the start. A later start date can therefore make an
   * inspection relevant while the user is on this page.
   */
  protected readonly mayNeedInspection = computed(
    () =>
      this.isRegistered &&
      coversDamage(this.initialRecord) &&
      isUninsuredBeforeStart(this.initialRecord, this.policyStart()),
  );
  /** Mentions a missing inspection, so that users know about it before they fill in the form. */
  protected readonly introText = computed(() => {
    // The report flag is stored as text, so it is compared with 'true'. Any other value, or none,
    // counts as missing.
    const isInspectionMissing =
      this.mayNeedInspection() &&
      this.initialRecord.vehicleDetails.vehicleInspectionReport !== 'true';
    return `Quote ${this.initialRecord.quoteId}${isInspectionMissing ? '. The insurer may want an inspection' : ''}`;
  });

  /**
   * Shared by the sections for the previous policy and the liability policy, so that both work
   * with the same list of insurers.
   */
  protected readonly insurerLoader = new OptionsLoader(() => this.motorLookUps.loadInsurers());
  /**
   * One loader supplies the options of all kinds, and getVehicleOptions picks out those for each
   * field. The template starts it when the field for the area of use gets the focus.
   */
  protected readonly vehicleOptionLoader = new OptionsLoader(() =>
    this.motorLookUps.loadVehicleOptions(),
  );
  protected readonly areaOfUseOptions = computed(() =>
    this.getVehicleOptions('area', this.initialVehicleEntries.drivenOn),
  );
  protected readonly bodyTypeOptions = computed(() =>
    this.getVehicleOptions('body', this.initialVehicleEntries.body),
  );
  protected readonly ownershipOptions = computed(() =>
    this.getVehicleOptions('ownership', this.initialVehicleEntries.ownership),
  );
  protected readonly policyKindOptions = computed(() => this.getVehicleOptions('policy'));

  /**
   * An arrow function, because the template hands it to the inspection component, where a method
   * would lose `this`. The raw value is needed since both numbers may be locked, and disabled
   * fields are missing from the plain value.
   */
  protected readonly getVehicleNumbers = (): VehicleNumbers => {
    const { chassisNumber, engineNumber } = this.vehicleForm.getRawValue();
    const { registrationNumber = '' } = this.initialRecord.vehicleDetails;
    return { chassisNumber, engineNumber, registrationNumber };
  };

  protected readonly vehicleSubmission: Step<MotorRecord, MotorPrice> = {
    busyText: 'Saving the details',
    // The state's official spelling is preferred, and the state from the saved record is used
    // until the PIN code service has replied. Without an inspection section, spreading undefined
    // adds nothing. The entries for the vehicle type are written last, so they win if both write
    // the same field.
    applyEntries: (record, entries: VehicleEntries) => {
      applyVehicleEntries(record, entries, {
        registrationState:
          this.officialRegistrationStateName ?? this.initialVehicleEntries.address.state,
        ...this.inspectionComponent()?.getInspectionFields(),
      });
      this.typeSpecificForm()?.applyEntries(record);
    },
    send: (record) => this.referralService.saveProposer(record),
    applyReply: applyPriceOfCheckedVehicle,
    // The proposer page follows within the same product.
    next: () => `${this.motorEdition.product.root}/proposer-details`,
  };

  /**
   * Does the set-up that needs neither inputs nor restored values. The listeners and validators
   * added here are in place when ngOnInit fills the form, so they react to restored entries as
   * well.
   */
  constructor() {
    const { address, certificate, hasCertificate, inspection, other, previous } =
      this.vehicleForm.controls;
    // City and state can't be typed in on this page. Being disabled, they don't count for
    // validation, but patchValue still fills them.
    address.controls.city.disable();
    address.controls.state.disable();
    // The template hides these sections under the same conditions. Left enabled, their required
    // fields would keep the form invalid with nothing visible to correct.
    if (!this.hadPreviousPolicy) previous.disable();
    if (!this.requiresSeparateLiabilityPolicy) other.disable();
    if (!this.isRegistered) inspection.disable();
    // The empty start value disables the certificate fields until the answer is Yes, so a vehicle
    // without a certificate isn't asked for its number and date.
    hasCertificate.valueChanges
      .pipe(startWith(''), takeUntilDestroyed())
      .subscribe((answer) => setEnabled(certificate, answer === 'Yes'));

    const office = extractRtoCode(this.initialRecord.vehicleDetails.rtoName);
    // The look-up has two uses: it checks the PIN code against the registration office and state,
    // and its reply supplies the spelling of the state that vehicleSubmission saves.
    address.controls.pinCode.addAsyncValidators(
      createLookUpValidator(
        (pinCode) => pinCode,
        (pinCode) =>
          this.motorLookUps.checkPincodeForRto(
            pinCode,
            office,
            this.initialVehicleEntries.address.state,
          ),
        (state) => {
          this.officialRegistrationStateName = state; // undefined without a reply
        },
      ),
    );
    const { tpExpiryDate, tpInceptionDate } = other.controls;
    // The liability dates are checked against the policy's start, but Angular doesn't validate
    // them again when another field changes. This effect does so whenever the start date changes.
    effect(() => {
      this.policyStart();
      // The validators read policyStart, and validation may touch other signals. Without
      // untracked, these would become dependencies of the effect and could run it more often than
      // needed. An unchanged start date doesn't trigger it again.
      untracked(() => revalidateFields(tpInceptionDate, tpExpiryDate));
    });
  }

  /**
   * The steps depend on each other: attach the vehicle type's form, collect the entries, merge in
   * the draft, create rows, fill the form, then lock fields. Locking comes last because it
   * compares the values that are shown.
   */
  ngOnInit(): void {
    const typeSpecificForm = this.typeSpecificForm();
    // Has to happen before the entries are collected, because their `own` part is read from this
    // control.
    if (typeSpecificForm) this.vehicleForm.setControl('own', typeSpecificForm.form);
    const vehicle = this.initialRecord.vehicleDetails;
    // The inspection is saved in flat fields of the vehicle, so it is translated into the form's
    // shape here. Missing values become empty strings, since the controls hold text. The saved
    // number fills both `wanted` and `number`. The `own` part starts with the values that the
    // vehicle type's form already contains.
    const entries = {
      ...this.initialVehicleEntries,
      inspection: {
        has: vehicle.vehicleInspectionReport === 'true' ? 'Yes' : 'No',
        inspector: vehicle.serviceProvider ?? '',
        wanted: vehicle.VIRNumber ?? '',
        number: vehicle.VIRNumber ?? '',
        status: vehicle.vIRStatus ?? '',
        date: withoutTime(vehicle.vehicleInspectionDate),
      },
      own: this.vehicleForm.controls.own.getRawValue(),
    };
    const entriesWithDraft = this.currentSale.restoreAndTrackDraft(entries, this.vehicleForm);
    // patchValue ignores list items that have no control yet, so the rows must exist before the
    // form is filled. Otherwise, entries for further tyres would be dropped from the draft.
    typeSpecificForm?.createFormRows?.(entriesWithDraft.own);
    this.vehicleForm.patchValue(entriesWithDraft);
    if (this.initialRecord.isCarriedOver) this.lockFieldsFromCancelledPolicy();
  }

  /** Locks each field that has a valid value from the cancelled policy. */
  private lockFieldsFromCancelledPolicy(): void {
    // Starts from an empty record, so that it contains only what the cancelled policy supplies.
    // The saved record can't be used for this, because it may also contain later entries of the
    // user.
    const carriedOverRecord = newMotorRecord();
    // The exclamation mark relies on a rule: an edition whose records can be carried over must
    // define applyCancelledPolicy. If the page model is absent, an empty object is passed instead.
    this.motorEdition.applyCancelledPolicy!(
      carriedOverRecord,
      this.pageModels.getPageModel('cancelledPolicy') ?? {},
    );
    // Converted in the same way as the saved record, so that the values can be compared with those
    // in the fields.
    const { address, chassisNumber, engineNumber, previous } = toVehicleEntries(carriedOverRecord);
    const { controls } = this.vehicleForm;
    const { address1, address2, pinCode } = controls.address.controls;
    const { insurer, number } = controls.previous.controls;
    // Pairs each control with the value that the cancelled policy has for it. A field that should
    // be lockable has to be added here.
    const lockableFields: [FormControl<string>, string][] = [
      [address1, address.address1],
      [address2, address.address2],
      [pinCode, address.pinCode],
      [controls.engineNumber, engineNumber],
      [controls.chassisNumber, chassisNumber],
      [insurer.controls.name, previous.insurer.name],
      [insurer.controls.branch, previous.insurer.branch],
      [number, previous.number],
    ];
    for (const [field, carriedOverValue] of lockableFields) {
      // An empty value locks nothing, because the user still has to fill in that field. A value
      // that differs from the cancelled policy, for example after a change kept in the draft, also
      // stays editable. Both sides are normalized, so that mere differences in notation don't
      // matter.
      const isCarriedOver =
        !!carriedOverValue &&
        normalizeForComparison(field.value) === normalizeForComparison(carriedOverValue);
      // A field with an error stays open, because the user couldn't correct it otherwise. The
      // errors must be read before disabling, which clears them.
      if (isCarriedOver && !field.errors) field.disable();
    }
  }

  /**
   * Puts the current value first, so that the field can show it before the options have loaded or
   * if they no longer contain it. The set removes the duplicate and the filter drops an empty
   * value: with "City" chosen and the options "Highway" and "City", the result is "City",
   * "Highway".
   */
  private getVehicleOptions(kind: VehicleOption['kind'], currentValue = ''): readonly string[] {
    const options = this.vehicleOptionLoader.options().filter((option) => option.kind === kind);
    return [...new Set([currentValue, ...options.map(({ value }) => value)])].filter(Boolean);
  }

  /**
   * Counts calendar days and ignores the time of day. With a start on 10 June, 12 June gives 2, 10
   * June gives 0 and 9 June gives -1.
   */
  private getDaysSincePolicyStart(date: string): number {
    return differenceInCalendarDays(parseDate(date), parseDate(withoutTime(this.policyStart())));
  }
}
