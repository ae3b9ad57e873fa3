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
import { follow } from '../../../common/fields/control-state';
import { DateComponent } from '../../../common/fields/date.component';
import { toDate } from '../../../common/fields/dates';
import { enable } from '../../../common/fields/enable';
import { SelectComponent } from '../../../common/fields/select.component';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { filled, realDate, rule } from '../../../common/fields/validators';
import { SectionComponent } from '../../../common/look/section.component';
import { PageComponent } from '../../../common/page/page.component';
import { QuoteBarComponent } from '../../../common/page/quote-bar.component';
import { AddressComponent } from '../../../common/people/address.component';
import { townFields, twoLines } from '../../../common/people/address.form';
import { CityComponent } from '../../../common/people/city.component';
import { placeForm } from '../../../common/people/city.form';
import { lettersIn } from '../../../common/record/describe';
import { OpenRecord } from '../../../common/record/open-record';
import { Step } from '../../../common/record/step';
import { ModelDataService } from '../../../common/session/model-data.service';
import { coversDamage } from '../covers';
import { InspectionComponent, inspectionForm } from '../inspection.component';
import { InsurerComponent, insurerForm } from '../insurer.component';
import { LastPolicyComponent, lastPolicyForm } from '../last-policy.component';
import { brings, judge, Offered } from '../looked-up';
import { Choice, MotorLookUps, VehicleNumbers } from '../motor-look-ups';
import { MotorPrice, MotorRecord, newMotorRecord } from '../motor.model';
import { codeOf, dayOf, hadPolicy, hasGap, takeJudged } from '../motor.rules';
import { MOTOR, MotorService } from '../motor.service';
import { pricedFor } from '../price.rules';
import { enterVehicle, VehicleEntries, vehicleEntries } from '../vehicle.rules';

/** What only one kind of vehicle asks. Its fields are the content of the page. */
export interface OwnPart {
  form: FormGroup;
  /** Makes room for entries that come back after a reload. */
  open?(entries: object): void;
  enter(record: MotorRecord): void;
}

const SHORTEST = 5;
const CHASSIS_OF_NEW = 17;

function longerThan(least: number, text: string): ValidatorFn {
  return rule((entry) => entry.length >= least, text);
}

/** Where the vehicle is registered, its numbers, its papers, and who insured it before. */
@Component({
  selector: 'app-vehicle-details',
  imports: [
    AddressComponent,
    ChoiceComponent,
    CityComponent,
    DateComponent,
    InspectionComponent,
    InsurerComponent,
    LastPolicyComponent,
    PageComponent,
    QuoteBarComponent,
    SectionComponent,
    SelectComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form.controls;
    <ui-page [title]="'More about the ' + edition.noun" [lead]="lead()" [record]="record">
      <ui-section
        heading="Registration address"
        [hint]="(known.address.address1 && carriedOver) || addressHint"
      >
        <ui-address [form]="fields.address" />
      </ui-section>

      <ui-section heading="Numbers and papers">
        <div class="fields">
          <ui-text
            capitals
            label="Engine number"
            only="letters-digits"
            [hint]="known.engineNumber && carriedOver"
            [control]="fields.engineNumber"
          />
          <ui-text
            capitals
            label="Chassis number"
            only="letters-digits"
            [hint]="known.chassisNumber && carriedOver"
            [control]="fields.chassisNumber"
          />
          <ui-text
            label="Financier (optional)"
            hint="The bank or company whose loan has not been repaid yet"
            [control]="fields.financierName"
          />
          <ui-select
            label="Main area of use (optional)"
            [options]="areas()"
            [control]="fields.drivenOn"
            (focusin)="choices.load()"
          />
          @if (edition.correctsBody && bodies().length) {
            <ui-select label="Body (optional)" [options]="bodies()" [control]="fields.body" />
          }
          @if (ownerships().length) {
            <ui-select
              label="Ownership (optional)"
              [options]="ownerships()"
              [control]="fields.ownership"
            />
          }
        </div>
        <ui-choice
          class="line"
          label="Is there a pollution certificate?"
          [control]="fields.hasCertificate"
        />
        @if (typed().hasCertificate === 'Yes') {
          <div class="fields">
            <ui-text
              capitals
              [label]="certificateLabel"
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

      @if (hadPolicy) {
        <app-last-policy
          [form]="fields.previous"
          [known]="known.previous"
          [insurers]="insurers"
          [kinds]="kinds()"
          [hint]="known.previous.insurer.name && carriedOver"
        />
      }

      @if (isAlone) {
        @let other = fields.other.controls;
        <ui-section
          heading="Liability policy"
          hint="This policy stays valid in addition to the new policy"
        >
          <app-insurer
            label="Liability insurer"
            branchLabel="Branch of the liability insurer (optional)"
            [form]="other.insurer"
            [insurers]="insurers"
            [known]="known.other.insurer"
          >
            <ui-text
              capitals
              class="wide"
              label="Liability policy number"
              [control]="other.tpPolicyNumber"
            />
            <ui-date label="Start date of the liability policy" [control]="other.tpInceptionDate" />
            <ui-date label="End date of the liability policy" [control]="other.tpExpiryDate" />
            <ui-city needsState [form]="fields.other" />
          </app-insurer>
        </ui-section>
      }

      @if (isRegistered) {
        <app-inspection
          [form]="fields.inspection"
          [numbers]="numbers"
          [numberFields]="[fields.engineNumber, fields.chassisNumber]"
          [start]="start()"
          [saved]="before.vehicleDetails"
          [isPerhapsWanted]="isPerhapsWanted()"
        />
      }
      <ui-quote-bar
        action="Continue"
        [record]="record"
        [note]="pricedFor(record.value())"
        (next)="record.take(step, form)"
      />
    </ui-page>
  `,
})
export default class VehicleDetailsComponent implements OnInit {
  readonly own = input<OwnPart>();

  private readonly motor = inject(MotorService);
  private readonly lookUps = inject(MotorLookUps);
  private readonly pages = inject(ModelDataService);
  protected readonly edition = inject(MOTOR);
  protected readonly pricedFor = pricedFor;
  protected readonly record = new OpenRecord(this.edition.product);

  protected readonly before = this.record.value();
  protected readonly isRegistered = this.before.isNewUser === 'No';
  protected readonly addressHint = this.isRegistered
    ? 'As shown on the registration certificate'
    : 'Where the vehicle will be registered';
  protected readonly hadPolicy = hadPolicy(this.before);
  protected readonly isAlone = this.before.vehicleDetails.typeOfCover === 'StandAlone';
  protected readonly known = vehicleEntries(this.before);
  /** Why fields are locked */
  protected readonly carriedOver = this.before.isCarriedOver ? 'From the cancelled policy' : '';

  protected readonly certificateLabel = `Certificate number${this.edition.certificateMayLackNumber ? ' (optional)' : ''}`;

  private readonly inspection = viewChild(InspectionComponent);
  /** As the register of addresses spells it: by that name, others know it, too. */
  private registeredIn?: string;

  protected readonly form = new FormGroup({
    address: new FormGroup({ ...twoLines(), ...townFields() }),
    engineNumber: textControl(
      filled('Enter the engine number'),
      longerThan(SHORTEST, 'Enter the full engine number'),
    ),
    chassisNumber: textControl(
      filled('Enter the chassis number'),
      this.isRegistered
        ? longerThan(SHORTEST, 'Enter the full chassis number')
        : rule((number) => number.length === CHASSIS_OF_NEW, 'Enter all 17 letters and digits'),
    ),
    financierName: textControl(),
    drivenOn: textControl(),
    body: textControl(),
    ownership: textControl(),
    hasCertificate: textControl(filled('Choose an answer')),
    certificate: new FormGroup({
      PUCnumber: textControl(
        ...(this.edition.certificateMayLackNumber ? [] : [filled('Enter the certificate number')]),
      ),
      PUCValidUpto: textControl(
        filled('Enter the date until which the certificate is valid'),
        realDate,
      ),
    }),
    previous: lastPolicyForm(this.hadPolicy && !this.isAlone),
    other: new FormGroup({
      insurer: insurerForm(),
      tpPolicyNumber: textControl(filled('Enter the policy number')),
      tpInceptionDate: textControl(
        Validators.required,
        realDate,
        rule(
          (date) => !(this.daysFromStart(date) > 0),
          'TP Inception Date should not be greater than OD Inception Date',
        ),
      ),
      tpExpiryDate: textControl(
        Validators.required,
        realDate,
        rule(
          (date) => !(this.daysFromStart(date) <= 0),
          'TP Expiry Date Should not be less than or equal to the OD inception date',
        ),
      ),
      ...placeForm().controls,
    }),
    inspection: inspectionForm(),
    own: new FormGroup({}),
  });
  protected readonly typed = follow(this.form, (form) => form.getRawValue());

  /** As the product's own part of the page changes it. */
  protected readonly start = computed(() => {
    this.typed();
    const record = structuredClone(this.before);
    this.own()?.enter(record);
    const { policyStartDate } = record.vehicleDetails;
    return this.edition.startsByDay ? dayOf(policyStartDate) : policyStartDate;
  });

  protected readonly isPerhapsWanted = computed(
    () => this.isRegistered && coversDamage(this.before) && hasGap(this.before, this.start()),
  );
  /** Whoever hears of the inspection last has typed everything else in vain. */
  protected readonly lead = computed(() => {
    const isMissing =
      this.isPerhapsWanted() && this.before.vehicleDetails.vehicleInspectionReport !== 'true';
    return `Quote ${this.before.quoteId}${isMissing ? '. The insurer may want an inspection' : ''}`;
  });

  protected readonly insurers = new Offered(() => this.lookUps.insurers());
  protected readonly choices = new Offered(() => this.lookUps.choices());
  protected readonly areas = computed(() => this.chosenFrom('area', this.known.drivenOn));
  protected readonly bodies = computed(() => this.chosenFrom('body', this.known.body));
  protected readonly ownerships = computed(() =>
    this.chosenFrom('ownership', this.known.ownership),
  );
  protected readonly kinds = computed(() => this.chosenFrom('policy'));

  protected readonly numbers = (): VehicleNumbers => {
    const { chassisNumber, engineNumber } = this.form.getRawValue();
    const { registrationNumber = '' } = this.before.vehicleDetails;
    return { chassisNumber, engineNumber, registrationNumber };
  };

  protected readonly step: Step<MotorRecord, MotorPrice> = {
    waiting: 'Saving the details',
    enter: (record, entries: VehicleEntries) => {
      enterVehicle(record, entries, {
        registrationState: this.registeredIn ?? this.known.address.state,
        ...this.inspection()?.entries(),
      });
      this.own()?.enter(record);
    },
    send: (record) => this.motor.saveProposer(record),
    accept: takeJudged,
    next: () => `${this.edition.product.root}/proposer-details`,
  };

  constructor() {
    const { address, certificate, hasCertificate, inspection, other, previous } =
      this.form.controls;
    address.controls.city.disable();
    address.controls.state.disable();
    if (!this.hadPolicy) previous.disable();
    if (!this.isAlone) other.disable();
    if (!this.isRegistered) inspection.disable();
    hasCertificate.valueChanges
      .pipe(startWith(''), takeUntilDestroyed())
      .subscribe((answer) => enable(certificate, answer === 'Yes'));

    const office = codeOf(this.before.vehicleDetails.rtoName);
    address.controls.pinCode.addAsyncValidators(
      brings(
        (pinCode) => pinCode,
        (pinCode) => this.lookUps.checkPincode(pinCode, office, this.known.address.state),
        (state) => {
          this.registeredIn = state; // without an answer, it stays as it is known
        },
      ),
    );
    const { tpExpiryDate, tpInceptionDate } = other.controls;
    effect(() => {
      this.start();
      untracked(() => judge(tpInceptionDate, tpExpiryDate));
    });
  }

  ngOnInit(): void {
    const own = this.own();
    if (own) this.form.setControl('own', own.form);
    const vehicle = this.before.vehicleDetails;
    const entries = {
      ...this.known,
      inspection: {
        has: vehicle.vehicleInspectionReport === 'true' ? 'Yes' : 'No',
        inspector: vehicle.serviceProvider ?? '',
        wanted: vehicle.VIRNumber ?? '',
        number: vehicle.VIRNumber ?? '',
        status: vehicle.vIRStatus ?? '',
        date: dayOf(vehicle.vehicleInspectionDate),
      },
      own: this.form.controls.own.getRawValue(),
    };
    const typed = this.record.draft(entries, this.form);
    own?.open?.(typed.own);
    this.form.patchValue(typed);
    if (this.before.isCarriedOver) this.lockKnown();
  }

  /** What the insurer knows of the vehicle already. All else can be corrected. */
  private lockKnown(): void {
    const told = newMotorRecord();
    this.edition.carryOver!(told, this.pages.getPageModel('cancelledPolicy') ?? {});
    const { address, chassisNumber, engineNumber, previous } = vehicleEntries(told);
    const { controls } = this.form;
    const { address1, address2, pinCode } = controls.address.controls;
    const { insurer, number } = controls.previous.controls;
    const fields: [FormControl<string>, string][] = [
      [address1, address.address1],
      [address2, address.address2],
      [pinCode, address.pinCode],
      [controls.engineNumber, engineNumber],
      [controls.chassisNumber, chassisNumber],
      [insurer.controls.name, previous.insurer.name],
      [insurer.controls.branch, previous.insurer.branch],
      [number, previous.number],
    ];
    for (const [field, known] of fields) {
      const isTold = !!known && lettersIn(field.value) === lettersIn(known);
      if (isTold && !field.errors) field.disable();
    }
  }

  private chosenFrom(of: Choice['of'], known = ''): readonly string[] {
    const choices = this.choices.entries().filter((one) => one.of === of);
    return [...new Set([known, ...choices.map(({ value }) => value)])].filter(Boolean);
  }

  private daysFromStart(date: string): number {
    return differenceInCalendarDays(toDate(date), toDate(dayOf(this.start())));
  }
}
