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
import { brieflyAtFirst } from '../../common/backend/briefly';
import { accepted, isUnanswered, refused } from '../../common/backend/outcome';
import { ChoiceComponent } from '../../common/fields/choice.component';
import { follow } from '../../common/fields/control-state';
import { DateComponent } from '../../common/fields/date.component';
import { enable } from '../../common/fields/enable';
import { SelectComponent } from '../../common/fields/select.component';
import { textControl } from '../../common/fields/text-control';
import { TextComponent } from '../../common/fields/text.component';
import { wordedRule } from '../../common/fields/worded-rule';
import { filled, realDate } from '../../common/fields/validators';
import { Fact, FactsComponent } from '../../common/look/facts.component';
import { SectionComponent } from '../../common/look/section.component';
import {
  ALWAYS_OFFERED,
  BY_OWNER,
  inspectionDateProblem,
  InspectionReport,
  NO_REPORT,
  OWN_APP,
  reportNumberProblem,
  reportProblem,
  WAIVED,
} from './inspection.rules';
import { brings, changesOf, judge, Offered } from './looked-up';
import { MotorLookUps, VehicleNumbers } from './motor-look-ups';
import { Vehicle } from './motor.model';
import { dayOf } from './motor.rules';

export function inspectionForm() {
  return new FormGroup({
    has: textControl(filled('Choose an answer')),
    inspector: textControl(filled('Choose who inspected the vehicle')),
    /** By which the insurer's own app finds a report */
    wanted: textControl(),
    number: textControl(filled('Enter the report number')),
    status: textControl(filled('Choose the result')),
    date: textControl(realDate),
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
    <ui-section heading="Inspection" [hint]="isPerhapsWanted() ? wanted : ''">
      <ui-choice class="line" label="Was the vehicle inspected?" [control]="fields.has" />
      @if (has() === 'Yes') {
        <div class="fields">
          <ui-select
            class="wide"
            label="Inspected by"
            [options]="names()"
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
  readonly numbers = input.required<() => VehicleNumbers>();
  readonly start = input.required<string>();
  /** As the record has it */
  readonly saved = input.required<Vehicle>();
  readonly isPerhapsWanted = input.required<boolean>();
  /** The fields with these numbers */
  readonly numberFields = input.required<readonly FormControl<string>[]>();

  protected readonly wanted =
    'The vehicle was not insured for some days, so the insurer may want to inspect it';
  private readonly lookUps = inject(MotorLookUps);
  protected readonly inspectors = new Offered(
    () => this.lookUps.inspectors(),
    () => this.form().controls.number.updateValueAndValidity(),
  );
  protected readonly names = computed(() => {
    const listed = this.inspectors.entries().map((one) => one.serviceProviderName);
    return [...new Set([...listed, ...ALWAYS_OFFERED])];
  });
  protected readonly has = follow(this.form, ({ controls }) => controls.has.value);
  protected readonly report = signal<InspectionReport | undefined>(undefined);
  protected readonly facts = computed(() => {
    const { date = '', number = '', status = '' } = this.report() ?? {};
    const facts: Fact[] = [
      ['Report', number],
      ['Result', status],
      ['Date', dayOf(date)],
    ];
    return facts.filter(([, text]) => text);
  });

  constructor() {
    effect(() => {
      this.start();
      untracked(() => judge(this.form().controls.inspector, this.form().controls.date));
    });
  }

  ngOnInit(): void {
    const { date, has, inspector, number, status, wanted } = this.form().controls;
    date.addValidators([
      ...filled('Please Select Vehicle Inspection date'),
      wordedRule((day) => inspectionDateProblem(day, this.start(), new Date())),
    ]);
    number.addValidators(
      wordedRule((entry) =>
        reportNumberProblem(entry, inspector.value, this.inspectors.entries(), new Date()),
      ),
    );
    inspector.addAsyncValidators(
      brings(
        (name) =>
          this.lookUps.hasReports(name)
            ? { name, known: wanted.value, start: this.start(), ...this.numbers()() }
            : undefined,
        ({ name, known, start, ...numbers }) => {
          const saved = this.savedReport(name, known);
          // What the insurer's own app has approved stays so, until somebody chooses that app anew.
          const isDone = name === OWN_APP && !!known && saved?.status === 'Approved';
          const asked = isDone ? of(accepted(saved)) : this.lookUps.report(name, known, numbers);
          return asked.pipe(
            brieflyAtFirst(),
            map((outcome) => {
              const found = saved && isUnanswered(outcome) ? accepted(saved) : outcome;
              const problem = found.ok && reportProblem(found.value, start, new Date());
              return problem ? refused(problem) : found;
            }),
          );
        },
        (report) => {
          this.report.set(report);
          this.askWhatApplies();
        },
        { isNeeded: () => true },
      ),
    );
    has.valueChanges.pipe(startWith(has.value)).subscribe((answer) => {
      enable(inspector, answer === 'Yes');
      this.askWhatApplies();
    });
    // A report is one inspector's.
    changesOf(inspector).subscribe(() =>
      [wanted, number, status, date].forEach((one) => one.reset()),
    );
    inspector.valueChanges.subscribe(() => this.askWhatApplies());
    for (const field of [...this.numberFields(), wanted]) {
      field.valueChanges.subscribe(() => judge(inspector));
    }
  }

  /** What the record gets to know. */
  entries(): Partial<Vehicle> {
    const { date, has, inspector, number, status, wanted } = this.form().getRawValue();
    const isWaived = inspector === WAIVED;
    if (has !== 'Yes') {
      return { vehicleInspectionReport: 'false', ...NO_REPORT };
    }
    const { chassisNumber, registrationNumber } = this.numbers()();
    const known = this.report();
    const typed = {
      VIRNumber:
        inspector === BY_OWNER ? registrationNumber.replace(/~/g, '') || chassisNumber : number,
      vIRStatus: status,
      vehicleInspectionDate: date,
    };
    const found = known && {
      // Not every reply tells the one it was asked for.
      VIRNumber: known.number || (inspector === OWN_APP ? wanted : ''),
      vIRStatus: known.status,
      vehicleInspectionDate: known.date || date,
    };
    return {
      vehicleInspectionReport: 'true',
      ...(isWaived ? NO_REPORT : (found ?? typed)),
      serviceProvider: inspector,
    };
  }

  /** It stays while its inspector can't be asked, unless another one is looked for, or one of a vehicle with other numbers. */
  private savedReport(name: string, wanted: string): InspectionReport | undefined {
    const saved = this.saved();
    const { serviceProvider, vehicleInspectionDate: date, VIRNumber, vIRStatus } = saved;
    const { chassisNumber, engineNumber } = this.numbers()();
    const isSame =
      saved.chassisNumber === chassisNumber &&
      saved.engineNumber === engineNumber &&
      (!wanted || wanted === VIRNumber);
    if (serviceProvider !== name || !date || !isSame) return undefined;
    return { number: VIRNumber ?? '', status: vIRStatus ?? '', date };
  }

  /** Not of the inspector, who may be asked for a report just now. */
  private askWhatApplies(): void {
    const { date, has, inspector, number, status, wanted } = this.form().controls;
    const isInspected = has.value === 'Yes';
    const by = inspector.value;
    enable(wanted, isInspected && by === OWN_APP);
    const isTyped = isInspected && !!by && !this.lookUps.hasReports(by) && by !== WAIVED;
    enable(number, isTyped && by !== BY_OWNER);
    enable(status, isTyped);
    enable(date, isTyped || (isInspected && !!this.report() && !this.report()!.date));
  }
}
