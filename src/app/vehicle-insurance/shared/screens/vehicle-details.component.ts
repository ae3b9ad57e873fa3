import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  OnInit,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormGroup, ValidatorFn, Validators } from '@angular/forms';
import { differenceInCalendarDays } from 'date-fns';
import { distinctUntilChanged, shareReplay, startWith, switchMap } from 'rxjs';
import { ChoiceComponent } from '../../../common/fields/choice.component';
import { DateComponent } from '../../../common/fields/date.component';
import { toDate, toText } from '../../../common/fields/dates';
import { enable } from '../../../common/fields/enable';
import { SearchSelectComponent } from '../../../common/fields/search-select.component';
import { SelectComponent } from '../../../common/fields/select.component';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { filled, listed, realDate, rule } from '../../../common/fields/validators';
import { SectionComponent } from '../../../common/look/section.component';
import { PageComponent } from '../../../common/page/page.component';
import { QuoteBarComponent } from '../../../common/page/quote-bar.component';
import { AddressComponent, townFields, twoLines } from '../../../common/people/address.component';
import { CityComponent, placeForm } from '../../../common/people/city.component';
import { OpenRecord } from '../../../common/record/open-record';
import { Step } from '../../../common/record/step';
import { InspectionComponent, inspectionForm } from '../inspection.component';
import { brings, Offered } from '../looked-up';
import { Insurer, MotorLookUps, VehicleNumbers } from '../motor-look-ups';
import { MotorPrice, MotorRecord } from '../motor.model';
import { codeOf, dayOf, hadPolicy, takePrice } from '../motor.rules';
import { MOTOR, MotorService } from '../motor.service';
import { enterVehicle, VehicleEntries, vehicleEntries } from '../vehicle.rules';

/** What only one kind of vehicle asks. Its fields are the content of the page. */
export interface OwnPart {
  form: FormGroup;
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
    PageComponent,
    QuoteBarComponent,
    SearchSelectComponent,
    SectionComponent,
    SelectComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form.controls;
    <ui-page [title]="'More about the ' + edition.noun" [record]="record">
      <ui-section heading="Registration address" hint="As on the registration certificate">
        <ui-address [form]="fields.address" />
      </ui-section>

      <ui-section heading="Numbers and papers">
        <div class="fields">
          <ui-text
            capitals
            label="Engine number"
            only="letters-digits"
            [control]="fields.engineNumber"
          />
          <ui-text
            capitals
            label="Chassis number"
            only="letters-digits"
            [control]="fields.chassisNumber"
          />
          <ui-text
            class="wide"
            label="Financier (optional)"
            hint="The bank or company whose loan is still open"
            [control]="fields.financierName"
          />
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
              label="Number of the certificate"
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
        @let previous = fields.previous.controls;
        <ui-section heading="Last insurer">
          <div class="fields">
            <ui-search-select
              class="wide"
              label="Insurer"
              [options]="insurerNames()"
              [control]="previous.previousInsurerName"
              (focusin)="insurers.load()"
            />
            @if (branches().length) {
              <ui-select
                label="Branch"
                [options]="branches()"
                [control]="previous.previousInsurerBranch"
              />
            }
            <ui-text capitals label="Policy number" [control]="previous.previousPolicyNo" />
          </div>
        </ui-section>
      }

      @if (isAlone) {
        @let other = fields.other.controls;
        <ui-section heading="Liability policy" hint="It goes on beside this one">
          <div class="fields">
            <ui-search-select
              class="wide"
              label="Liability insurer"
              [options]="insurerNames()"
              [control]="other.tpInsurer"
            />
            <ui-text
              capitals
              label="Number of the liability policy"
              [control]="other.tpPolicyNumber"
            />
            <ui-date label="Start of the liability policy" [control]="other.tpInceptionDate" />
            <ui-date label="End of the liability policy" [control]="other.tpExpiryDate" />
            <ui-city needsState [form]="fields.other" />
          </div>
        </ui-section>
      }

      @if (isRegistered) {
        <app-inspection
          [form]="fields.inspection"
          [numbers]="numbers"
          [numberFields]="[fields.engineNumber, fields.chassisNumber]"
          [start]="start"
        />
      }
      <ui-quote-bar action="Continue" [record]="record" (next)="record.take(step, form)" />
    </ui-page>
  `,
})
export default class VehicleDetailsComponent implements OnInit {
  readonly own = input<OwnPart>();

  private readonly motor = inject(MotorService);
  private readonly lookUps = inject(MotorLookUps);
  protected readonly edition = inject(MOTOR);
  protected readonly record = new OpenRecord(this.edition.product);

  private readonly before = this.record.value();
  protected readonly start = this.before.vehicleDetails.policyStartDate;
  protected readonly isRegistered = this.before.isNewUser === 'No';
  protected readonly hadPolicy = hadPolicy(this.before);
  protected readonly isAlone = this.before.vehicleDetails.typeOfCover === 'StandAlone';
  private readonly known = vehicleEntries(this.before);

  private readonly address = signal('');
  protected readonly branches = signal<readonly string[]>([]);
  private readonly inspection = viewChild(InspectionComponent);

  protected readonly form = new FormGroup({
    address: new FormGroup({ ...twoLines(), ...townFields() }),
    engineNumber: textControl(
      filled('Enter the engine number'),
      longerThan(SHORTEST, 'Enter the whole engine number'),
    ),
    chassisNumber: textControl(
      filled('Enter the chassis number'),
      this.isRegistered
        ? longerThan(SHORTEST, 'Enter the whole chassis number')
        : rule((number) => number.length === CHASSIS_OF_NEW, 'Enter all 17 letters and digits'),
    ),
    financierName: textControl(),
    hasCertificate: textControl(filled('Choose an answer')),
    certificate: new FormGroup({
      PUCnumber: textControl(filled('Enter the number of the certificate')),
      PUCValidUpto: textControl(Validators.required, realDate),
    }),
    previous: new FormGroup({
      previousInsurerName: textControl(filled('Choose the insurer'), this.listedInsurer()),
      previousInsurerBranch: textControl(filled('Choose the branch')),
      previousPolicyNo: textControl(filled('Enter the policy number')),
    }),
    other: new FormGroup({
      tpInsurer: textControl(filled('Choose the insurer'), this.listedInsurer()),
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
  });
  private readonly changes = toSignal(this.form.valueChanges);
  protected readonly typed = computed(() => {
    this.changes(); // the form itself is no signal
    return this.form.getRawValue();
  });

  protected readonly insurers = new Offered<Insurer>(
    () => this.lookUps.insurers(),
    () => {
      this.form.controls.previous.controls.previousInsurerName.updateValueAndValidity();
      this.form.controls.other.controls.tpInsurer.updateValueAndValidity();
    },
  );
  protected readonly insurerNames = computed(() =>
    this.insurers.entries().map(({ value }) => value),
  );

  protected readonly numbers = (): VehicleNumbers => {
    const { chassisNumber, engineNumber } = this.form.getRawValue();
    const { registrationNumber = '' } = this.before.vehicleDetails;
    return { chassisNumber, engineNumber, registrationNumber };
  };

  protected readonly step: Step<MotorRecord, MotorPrice> = {
    waiting: 'Saving the details',
    enter: (record, entries: VehicleEntries) => {
      const found = { previousinsurersCorrectAddress: this.address() };
      enterVehicle(record, entries, { ...found, ...this.inspection()?.entries() });
      this.own()?.enter(record);
    },
    send: (record) => this.motor.saveProposer(record),
    accept: takePrice,
    next: () => `${this.edition.product.root}/proposer-details`,
  };

  constructor() {
    const { address, certificate, hasCertificate, inspection, other, previous } =
      this.form.controls;
    const { previousInsurerBranch: branch, previousInsurerName: insurer } = previous.controls;
    address.controls.city.disable();
    address.controls.state.disable();
    enable(previous, this.hadPolicy);
    enable(branch, false);
    enable(other, this.isAlone);
    if (!this.isRegistered) inspection.disable();
    hasCertificate.valueChanges
      .pipe(startWith(''), takeUntilDestroyed())
      .subscribe((answer) => enable(certificate, answer === 'Yes'));

    const state = this.lookUps
      .stateOf(
        codeOf(this.before.vehicleDetails.rtoName),
        this.known.address.state,
        toText(new Date()),
      )
      .pipe(shareReplay(1));
    address.controls.pinCode.addAsyncValidators(
      brings(
        (pinCode) => pinCode,
        (pinCode) => state.pipe(switchMap((name) => this.lookUps.checkPincode(pinCode, name))),
        () => {},
      ),
    );
    insurer.addAsyncValidators(
      brings(
        (name) => this.insurers.entries().find(({ value }) => value === name)?.id,
        (company) => this.lookUps.branches(company),
        (branches = []) => {
          this.branches.set(branches);
          enable(branch, branches.length > 0);
          if (branch.value && !branches.includes(branch.value)) branch.setValue('');
        },
      ),
    );
    branch.addAsyncValidators(
      brings(
        (name) => name,
        (name) => this.lookUps.addressOf(name),
        (found = '') => this.address.set(found),
      ),
    );
    other.controls.tpInceptionDate.valueChanges
      .pipe(distinctUntilChanged(), takeUntilDestroyed())
      .subscribe(() => other.controls.tpExpiryDate.updateValueAndValidity());
  }

  ngOnInit(): void {
    const own = this.own();
    if (own) (this.form as FormGroup).addControl('own', own.form);
    const vehicle = this.before.vehicleDetails;
    const inspected = vehicle.vehicleInspectionReport === 'true';
    const isEntered = !!vehicle.engineNumber;
    const entries = {
      ...this.known,
      inspection: {
        has: inspected ? 'Yes' : isEntered ? 'No' : '',
        inspector: vehicle.serviceProvider ?? '',
        number: vehicle.VIRNumber ?? '',
        status: vehicle.vIRStatus ?? '',
        date: dayOf(vehicle.vehicleInspectionDate),
      },
      ...(own && { own: own.form.getRawValue() as object }),
    };
    this.form.patchValue(this.record.draft(entries, this.form));
  }

  private listedInsurer(): ValidatorFn {
    const { other, previous } = this.known;
    return listed(
      () => [previous.previousInsurerName, other.tpInsurer, ...this.insurerNames()],
      'Choose an insurer from the list',
    );
  }

  private daysFromStart(date: string): number {
    return differenceInCalendarDays(toDate(date), toDate(dayOf(this.start)));
  }
}
