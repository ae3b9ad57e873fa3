/*
 * Asks whether the vehicle was inspected and turns the answers into the inspection fields of the
 * vehicle. The look-up of a report runs as an async validator of the inspector field, so a refused
 * report makes that field invalid. A report that is found goes into `foundReport`, which feeds the
 * facts on display, decides whether a date must still be entered, and takes precedence over typed
 * entries in the result. Changes to the vehicle's numbers, the wanted report number or the policy
 * start validate the inspector again. Choosing another inspector clears the entries about the
 * report.
 */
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
import { emitNoReplyThenLateReply } from '../../common/backend/short-timeout';
import { acceptedOutcome, isUnclearOutcome, refusedOutcome } from '../../common/backend/outcome';
import { ChoiceComponent } from '../../common/fields/choice.component';
import { createFormSignal } from '../../common/fields/control-state';
import { DateComponent } from '../../common/fields/date.component';
import { setEnabled } from '../../common/fields/set-enabled';
import { SelectComponent } from '../../common/fields/select.component';
import { textControl } from '../../common/fields/text-control';
import { TextComponent } from '../../common/fields/text.component';
import { createErrorTextValidator } from '../../common/fields/problem-validator';
import { required, dateValidator } from '../../common/fields/validators';
import { Fact, FactsComponent } from '../../common/look/facts.component';
import { SectionComponent } from '../../common/look/section.component';
import {
  DEFAULT_INSPECTORS,
  SELF_INSPECTION,
  getInspectionDateErrorText,
  InspectionReport,
  NO_REPORT,
  INSURER_APP,
  getReportNumberErrorText,
  getInspectionReportErrorText,
  WAIVED_INSPECTION,
} from './inspection.rules';
import {
  createLookUpValidator,
  observeValueChanges,
  revalidateFields,
  OptionsLoader,
} from './look-up-validator';
import { MotorLookUps, VehicleNumbers } from './motor-look-ups';
import { Vehicle } from './motor.model';
import { withoutTime } from './motor.rules';

/**
 * Holds the validators that need nothing but the entry itself. Those that depend on the policy
 * start, the inspector or a look-up are added by the component when it starts. `wanted` has no
 * validator, because a report can also be found by the vehicle's numbers.
 */
export function createInspectionForm() {
  return new FormGroup({
    has: textControl(required('Choose an answer')),
    inspector: textControl(required('Choose who inspected the vehicle')),
    /** The report number to look up in the insurer's own inspection app. */
    wanted: textControl(),
    number: textControl(required('Enter the report number')),
    status: textControl(required('Choose the result')),
    date: textControl(dateValidator),
  });
}

/**
 * The parent owns the form and passes it in. It gets the result by calling `getInspectionFields`,
 * as the component has no outputs.
 */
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
    <ui-section heading="Inspection" [hint]="mayNeedInspection() ? coverGapHint : ''">
      <ui-choice class="line" label="Was the vehicle inspected?" [control]="fields.has" />
      @if (wasInspectedAnswer() === 'Yes') {
        <div class="fields">
          <ui-select
            class="wide"
            label="Inspected by"
            [options]="inspectorNames()"
            [control]="fields.inspector"
            (focusin)="inspectorLoader.load()"
          />
          @if (fields.wanted.enabled) {
            <ui-text
              isUppercase
              label="Report number (optional)"
              hint="Without the report number, we search by the vehicle numbers"
              [control]="fields.wanted"
            />
          }
          @if (fields.number.enabled) {
            <ui-text isUppercase label="Report number" [control]="fields.number" />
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
        @if (reportFacts().length) {
          <ui-facts [facts]="reportFacts()" />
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
  readonly form = input.required<ReturnType<typeof createInspectionForm>>();
  /**
   * A function rather than a value, so that each look-up and each result reads the numbers as they
   * are at that moment.
   */
  readonly getVehicleNumbers = input.required<() => VehicleNumbers>();
  readonly policyStartDate = input.required<string>();
  /**
   * The vehicle as last saved. Its report is compared with the current entries to see whether it
   * still applies.
   */
  readonly savedVehicle = input.required<Vehicle>();
  readonly mayNeedInspection = input.required<boolean>();
  /** The form fields for the vehicle's numbers. When one of them changes, the inspection report is looked up again. */
  readonly vehicleNumberFields = input.required<readonly FormControl<string>[]>();

  protected readonly coverGapHint =
    'The vehicle was not insured for some days, so the insurer may want to inspect it';
  private readonly motorLookUps = inject(MotorLookUps);
  /**
   * The list is requested when the select gets the focus. The second function validates the report
   * number again, because its check uses the loaded options.
   */
  protected readonly inspectorLoader = new OptionsLoader(
    () => this.motorLookUps.loadInspectors(),
    () => this.form().controls.number.updateValueAndValidity(),
  );
  /**
   * The default inspectors can be chosen even while the list is empty. The set drops names that
   * occur in both lists.
   */
  protected readonly inspectorNames = computed(() => {
    const listedNames = this.inspectorLoader.options().map((option) => option.serviceProviderName);
    return [...new Set([...listedNames, ...DEFAULT_INSPECTORS])];
  });
  protected readonly wasInspectedAnswer = createFormSignal(
    this.form,
    ({ controls }) => controls.has.value,
  );
  /**
   * Set by the look-up in the inspector's validator. While it is undefined, the typed entries
   * count.
   */
  protected readonly foundReport = signal<InspectionReport | undefined>(undefined);
  /**
   * Empty facts are dropped, so without a report the list is empty and the template shows nothing.
   */
  protected readonly reportFacts = computed(() => {
    const { date = '', number = '', status = '' } = this.foundReport() ?? {};
    const facts: Fact[] = [
      ['Report', number],
      ['Result', status],
      ['Date', withoutTime(date)],
    ];
    return facts.filter(([, text]) => text);
  });

  constructor() {
    // Reading the start date here makes the effect run again when it changes, since the checks of
    // report and date both use it. `untracked` keeps signals read during validation from
    // triggering the effect too.
    effect(() => {
      this.policyStartDate();
      untracked(() => revalidateFields(this.form().controls.inspector, this.form().controls.date));
    });
  }

  /**
   * Completes the validators and connects the fields. This can't happen in the constructor,
   * because required inputs have no value there yet.
   */
  ngOnInit(): void {
    const {
      date,
      has: wasInspected,
      inspector,
      number,
      status,
      wanted: requestedNumber,
    } = this.form().controls;
    // The start date and today's date are read at each validation, so the check doesn't work with
    // outdated values.
    date.addValidators([
      ...required('Please Select Vehicle Inspection date'),
      createErrorTextValidator((inspectionDate) =>
        getInspectionDateErrorText(inspectionDate, this.policyStartDate(), new Date()),
      ),
    ]);
    number.addValidators(
      createErrorTextValidator((entry) =>
        getReportNumberErrorText(
          entry,
          inspector.value,
          this.inspectorLoader.options(),
          new Date(),
        ),
      ),
    );
    // The first function gathers all that a look-up depends on, or returns undefined for an
    // inspector whose reports can't be looked up. The second one receives these values and finds
    // the report.
    inspector.addAsyncValidators(
      createLookUpValidator(
        (name) =>
          this.motorLookUps.canLookUpInspectionReport(name)
            ? {
                name,
                known: requestedNumber.value,
                start: this.policyStartDate(),
                ...this.getVehicleNumbers()(),
              }
            : undefined,
        ({ name, known: reportNumber, start, ...numbers }) => {
          // Undefined if the saved report belongs to another inspector, vehicle or report number.
          const savedReport = this.findSavedReport(name, reportNumber);
          // An approved report from the insurer's own app is reused, not requested again.
          const isApproved =
            name === INSURER_APP && !!reportNumber && savedReport?.status === 'Approved';
          // Without a wanted number the service is asked even if an approved report was saved,
          // because there may be another one by now.
          const request = isApproved
            ? of(acceptedOutcome(savedReport))
            : this.motorLookUps.loadInspectionReport(name, reportNumber, numbers);
          return request.pipe(
            emitNoReplyThenLateReply(),
            map((outcome) => {
              // The saved report stands in if the outcome is unclear, for example without a reply.
              // A clear refusal still counts.
              const validOutcome =
                savedReport && isUnclearOutcome(outcome) ? acceptedOutcome(savedReport) : outcome;
              // A saved report is checked as well: it may no longer suit a policy start that has
              // been changed since.
              const problem =
                validOutcome.ok &&
                getInspectionReportErrorText(validOutcome.value, start, new Date());
              return problem ? refusedOutcome(problem) : validOutcome;
            }),
          );
        },
        (report) => {
          // The report must be stored first, because the date field is enabled depending on
          // whether the report has a date.
          this.foundReport.set(report);
          this.updateEnabledFields();
        },
        { isReplyRequired: () => true },
      ),
    );
    // Starting with the current value sets up the fields for a saved answer too, not just after
    // the first change.
    wasInspected.valueChanges.pipe(startWith(wasInspected.value)).subscribe((answer) => {
      setEnabled(inspector, answer === 'Yes');
      this.updateEnabledFields();
    });
    // A number, result or date entered for one inspector must not be passed off as the report of
    // another.
    observeValueChanges(inspector).subscribe(() =>
      [requestedNumber, number, status, date].forEach((reportField) => reportField.reset()),
    );
    inspector.valueChanges.subscribe(() => this.updateEnabledFields());
    // None of these fields looks up a report itself, so a change has to run the inspector's
    // validator again.
    for (const field of [...this.vehicleNumberFields(), requestedNumber]) {
      field.valueChanges.subscribe(() => revalidateFields(inspector));
    }
  }

  /**
   * Returns the fields to store in the vehicle. Without an inspection, or with a waived one, the
   * report fields are those of NO_REPORT. Otherwise a report that was found wins over the typed
   * entries. The raw value is used because the plain value of a form group omits disabled fields.
   */
  getInspectionFields(): Partial<Vehicle> {
    const {
      date,
      has: wasInspected,
      inspector,
      number,
      status,
      wanted: requestedNumber,
    } = this.form().getRawValue();
    const isWaived = inspector === WAIVED_INSPECTION;
    if (wasInspected !== 'Yes') {
      return { vehicleInspectionReport: 'false', ...NO_REPORT };
    }
    const { chassisNumber, registrationNumber } = this.getVehicleNumbers()();
    const report = this.foundReport();
    // For a self-inspection, the registration number serves as the report number: "R~1" becomes
    // "R1". If nothing is left without the tildes, the chassis number is used.
    const enteredFields = {
      VIRNumber:
        inspector === SELF_INSPECTION
          ? registrationNumber.replace(/~/g, '') || chassisNumber
          : number,
      vIRStatus: status,
      vehicleInspectionDate: date,
    };
    // Stays undefined without a report, so that the `??` below falls back to the typed entries.
    // The typed date fills in for a report that has none.
    const reportFields = report && {
      // If the reply omits the report number, the number that the user has looked up is used.
      VIRNumber: report.number || (inspector === INSURER_APP ? requestedNumber : ''),
      vIRStatus: report.status,
      vehicleInspectionDate: report.date || date,
    };
    // The inspector comes last, so the chosen name is kept even for a waived inspection.
    return {
      vehicleInspectionReport: 'true',
      ...(isWaived ? NO_REPORT : (reportFields ?? enteredFields)),
      serviceProvider: inspector,
    };
  }

  /**
   * Returns the saved inspection report if inspector, vehicle and report number haven't changed. It is used if the
   * inspector's service can't be reached.
   */
  private findSavedReport(
    inspectorName: string,
    requestedNumber: string,
  ): InspectionReport | undefined {
    const savedVehicle = this.savedVehicle();
    const { serviceProvider, vehicleInspectionDate: date, VIRNumber, vIRStatus } = savedVehicle;
    const { chassisNumber, engineNumber } = this.getVehicleNumbers()();
    // An empty wanted number fits any saved report of this vehicle: with K1 saved, both an empty
    // entry and "K1" match, but "K2" doesn't. The registration number isn't compared.
    const isSameReport =
      savedVehicle.chassisNumber === chassisNumber &&
      savedVehicle.engineNumber === engineNumber &&
      (!requestedNumber || requestedNumber === VIRNumber);
    // A saved report without a date isn't offered, so the inspector's service has to answer.
    if (serviceProvider !== inspectorName || !date || !isSameReport) return undefined;
    return { number: VIRNumber ?? '', status: vIRStatus ?? '', date };
  }

  /**
   * Enables only the fields that the selected inspector needs. Doesn't touch the field for the inspector, because its
   * validator may be loading a report.
   */
  private updateEnabledFields(): void {
    const {
      date,
      has: wasInspected,
      inspector,
      number,
      status,
      wanted: requestedNumber,
    } = this.form().controls;
    const isInspected = wasInspected.value === 'Yes';
    const inspectorName = inspector.value;
    setEnabled(requestedNumber, isInspected && inspectorName === INSURER_APP);
    // Applies to inspectors whose reports can't be looked up. A waived inspection has no report,
    // so there is nothing to enter.
    const isEnteredByHand =
      isInspected &&
      !!inspectorName &&
      !this.motorLookUps.canLookUpInspectionReport(inspectorName) &&
      inspectorName !== WAIVED_INSPECTION;
    // A self-inspection needs a result and a date, but its number is taken from the vehicle.
    setEnabled(number, isEnteredByHand && inspectorName !== SELF_INSPECTION);
    setEnabled(status, isEnteredByHand);
    // The date is also asked for when a report was found without one, since `getInspectionFields`
    // then uses the typed date.
    setEnabled(
      date,
      isEnteredByHand || (isInspected && !!this.foundReport() && !this.foundReport()!.date),
    );
  }
}
