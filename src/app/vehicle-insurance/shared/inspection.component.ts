import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  OnInit,
  signal,
  untracked,
} from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { map, of, startWith } from 'rxjs';
import { allowLateReply } from '../../common/backend/short-timeout';
import { accepted, isUnclear, refused } from '../../common/backend/outcome';
import { ChoiceComponent } from '../../common/fields/choice.component';
import { formSignal } from '../../common/fields/control-state';
import { DateComponent } from '../../common/fields/date.component';
import { setEnabled } from '../../common/fields/set-enabled';
import { SelectComponent } from '../../common/fields/select.component';
import { textControl } from '../../common/fields/text-control';
import { TextComponent } from '../../common/fields/text.component';
import { problemValidator } from '../../common/fields/problem-validator';
import { required, dateValidator } from '../../common/fields/validators';
import { Fact, FactsComponent } from '../../common/look/facts.component';
import { SectionComponent } from '../../common/look/section.component';
import {
  DEFAULT_INSPECTORS,
  SELF_INSPECTION,
  inspectionDateProblem,
  InspectionReport,
  NO_REPORT,
  OWN_APP,
  reportNumberProblem,
  reportProblem,
  WAIVED,
} from './inspection.rules';
import { lookUpValidator, distinctChanges, revalidate, OptionsLoader } from './look-up-validator';
import { MotorLookUps, VehicleNumbers } from './motor-look-ups';
import { Vehicle } from './motor.model';
import { withoutTime } from './motor.rules';

export function inspectionForm() {
  return new FormGroup({
    has: textControl(required('Choose an answer')),
    inspector: textControl(required('Choose who inspected the vehicle')),
    /** By which the insurer's own app finds a report */
    wanted: textControl(),
    number: textControl(required('Enter the report number')),
    status: textControl(required('Choose the result')),
    date: textControl(dateValidator),
  });
}

/** Whether somebody has looked at the vehicle, and with which result. */
@Component({
  selector: 'app-inspection',
  imports: [
    ChoiceComponent,
    DateComponent,
    FactsComponent,
    SectionComponent,
    SelectComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form().controls;
    <ui-section heading="Inspection" [hint]="mayNeedInspection() ? gapHint : ''">
      <ui-choice class="line" label="Was the vehicle inspected?" [control]="fields.has" />
      @if (answer() === 'Yes') {
        <div class="fields">
          <ui-select
            class="wide"
            label="Inspected by"
            [options]="inspectorNames()"
            [control]="fields.inspector"
            (focusin)="inspectors.load()"
          />
          @if (fields.wanted.enabled) {
            <ui-text
              capitals
              label="Report number (optional)"
              hint="Without the report number, we search by the vehicle numbers"
              [control]="fields.wanted"
            />
          }
          @if (fields.number.enabled) {
            <ui-text capitals label="Report number" [control]="fields.number" />
          }
          @if (fields.status.enabled) {
            <ui-select
              label="Result"
              [options]="['Approved', 'Not Recommended']"
              [control]="fields.status"
            />
          }
          @if (fields.date.enabled) {
            <ui-date label="Date of inspection" [control]="fields.date" />
          }
        </div>
        @if (facts().length) {
          <ui-facts [facts]="facts()" />
        }
      }
    </ui-section>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class InspectionComponent implements OnInit {
  readonly form = input.required<ReturnType<typeof inspectionForm>>();
  /** Of the vehicle, as they are typed: reports are found by them. */
  readonly vehicleNumbers = input.required<() => VehicleNumbers>();
  readonly start = input.required<string>();
  /** As the record has it */
  readonly savedVehicle = input.required<Vehicle>();
  readonly mayNeedInspection = input.required<boolean>();
  /** The fields with these numbers */
  readonly numberFields = input.required<readonly FormControl<string>[]>();

  protected readonly gapHint =
    'The vehicle was not insured for some days, so the insurer may want to inspect it';
  private readonly lookUps = inject(MotorLookUps);
  protected readonly inspectors = new OptionsLoader(
    () => this.lookUps.inspectors(),
    () => this.form().controls.number.updateValueAndValidity(),
  );
  protected readonly inspectorNames = computed(() => {
    const listedNames = this.inspectors.options().map((one) => one.serviceProviderName);
    return [...new Set([...listedNames, ...DEFAULT_INSPECTORS])];
  });
  protected readonly answer = formSignal(this.form, ({ controls }) => controls.has.value);
  protected readonly report = signal<InspectionReport | undefined>(undefined);
  protected readonly facts = computed(() => {
    const { date = '', number = '', status = '' } = this.report() ?? {};
    const facts: Fact[] = [
      ['Report', number],
      ['Result', status],
      ['Date', withoutTime(date)],
    ];
    return facts.filter(([, text]) => text);
  });

  constructor() {
    effect(() => {
      this.start();
      untracked(() => revalidate(this.form().controls.inspector, this.form().controls.date));
    });
  }

  ngOnInit(): void {
    const { date, has, inspector, number, status, wanted } = this.form().controls;
    date.addValidators([
      ...required('Please Select Vehicle Inspection date'),
      problemValidator((day) => inspectionDateProblem(day, this.start(), new Date())),
    ]);
    number.addValidators(
      problemValidator((entry) =>
        reportNumberProblem(entry, inspector.value, this.inspectors.options(), new Date()),
      ),
    );
    inspector.addAsyncValidators(
      lookUpValidator(
        (name) =>
          this.lookUps.canLookUpReport(name)
            ? { name, known: wanted.value, start: this.start(), ...this.vehicleNumbers()() }
            : undefined,
        ({ name, known, start, ...numbers }) => {
          const saved = this.savedReport(name, known);
          // What the insurer's own app has approved stays so, until somebody chooses that app anew.
          const isApproved = name === OWN_APP && !!known && saved?.status === 'Approved';
          const request = isApproved
            ? of(accepted(saved))
            : this.lookUps.report(name, known, numbers);
          return request.pipe(
            allowLateReply(),
            map((outcome) => {
              const validOutcome = saved && isUnclear(outcome) ? accepted(saved) : outcome;
              const problem =
                validOutcome.ok && reportProblem(validOutcome.value, start, new Date());
              return problem ? refused(problem) : validOutcome;
            }),
          );
        },
        (report) => {
          this.report.set(report);
          this.updateEnabledFields();
        },
        { isRequired: () => true },
      ),
    );
    has.valueChanges.pipe(startWith(has.value)).subscribe((answer) => {
      setEnabled(inspector, answer === 'Yes');
      this.updateEnabledFields();
    });
    // A report is one inspector's.
    distinctChanges(inspector).subscribe(() =>
      [wanted, number, status, date].forEach((one) => one.reset()),
    );
    inspector.valueChanges.subscribe(() => this.updateEnabledFields());
    for (const field of [...this.numberFields(), wanted]) {
      field.valueChanges.subscribe(() => revalidate(inspector));
    }
  }

  /** What the record gets to know. */
  vehicleFields(): Partial<Vehicle> {
    const { date, has, inspector, number, status, wanted } = this.form().getRawValue();
    const isWaived = inspector === WAIVED;
    if (has !== 'Yes') {
      return { vehicleInspectionReport: 'false', ...NO_REPORT };
    }
    const { chassisNumber, registrationNumber } = this.vehicleNumbers()();
    const report = this.report();
    const typedFields = {
      VIRNumber:
        inspector === SELF_INSPECTION
          ? registrationNumber.replace(/~/g, '') || chassisNumber
          : number,
      vIRStatus: status,
      vehicleInspectionDate: date,
    };
    const reportFields = report && {
      // Not every reply tells the one it was asked for.
      VIRNumber: report.number || (inspector === OWN_APP ? wanted : ''),
      vIRStatus: report.status,
      vehicleInspectionDate: report.date || date,
    };
    return {
      vehicleInspectionReport: 'true',
      ...(isWaived ? NO_REPORT : (reportFields ?? typedFields)),
      serviceProvider: inspector,
    };
  }

  /** It stays while its inspector can't be asked, unless another one is looked for, or one of a vehicle with other numbers. */
  private savedReport(name: string, wanted: string): InspectionReport | undefined {
    const saved = this.savedVehicle();
    const { serviceProvider, vehicleInspectionDate: date, VIRNumber, vIRStatus } = saved;
    const { chassisNumber, engineNumber } = this.vehicleNumbers()();
    const isSameReport =
      saved.chassisNumber === chassisNumber &&
      saved.engineNumber === engineNumber &&
      (!wanted || wanted === VIRNumber);
    if (serviceProvider !== name || !date || !isSameReport) return undefined;
    return { number: VIRNumber ?? '', status: vIRStatus ?? '', date };
  }

  /** Not of the inspector, who may be asked for a report just now. */
  private updateEnabledFields(): void {
    const { date, has, inspector, number, status, wanted } = this.form().controls;
    const isInspected = has.value === 'Yes';
    const inspectorName = inspector.value;
    setEnabled(wanted, isInspected && inspectorName === OWN_APP);
    const isEnteredByHand =
      isInspected &&
      !!inspectorName &&
      !this.lookUps.canLookUpReport(inspectorName) &&
      inspectorName !== WAIVED;
    setEnabled(number, isEnteredByHand && inspectorName !== SELF_INSPECTION);
    setEnabled(status, isEnteredByHand);
    setEnabled(date, isEnteredByHand || (isInspected && !!this.report() && !this.report()!.date));
  }
}
