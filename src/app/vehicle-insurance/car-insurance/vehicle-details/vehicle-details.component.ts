import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormArray, FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { addDays } from 'date-fns';
import { startWith } from 'rxjs';
import { assignTo } from '../../../common/assign-to';
import { formSignal } from '../../../common/fields/control-state';
import { DateComponent } from '../../../common/fields/date.component';
import { isDate } from '../../../common/fields/dates';
import { injectOpenAndFocus } from '../../../common/fields/open-and-focus';
import { problemValidator } from '../../../common/fields/problem-validator';
import { setEnabled } from '../../../common/fields/set-enabled';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { dateValidator } from '../../../common/fields/validators';
import { IconComponent } from '../../../common/look/icon.component';
import { SectionComponent } from '../../../common/look/section.component';
import { ModelDataService } from '../../../common/session/model-data.service';
import { MotorLookUps } from '../../shared/motor-look-ups';
import { MotorRecord, Tyre } from '../../shared/motor.model';
import {
  expiryProblem,
  hadPolicy,
  hasBonusExpired,
  registrationProblem,
  startProblem,
  startToSend,
  tomorrow,
  validBonus,
  withoutTime,
} from '../../shared/motor.rules';
import VehicleDetailsComponent, {
  OwnVehicleForm,
} from '../../shared/screens/vehicle-details.component';
import { CAR } from '../car-insurance.product';

const BONUS_VALID_AGAIN =
  'With this start date, the no-claim bonus applies again. Choose the date under “Vehicle”, where we ask for the bonus';

function tyreForm({ dottyreIdentificationNo = '', makeOfTyre = '', variant = '' }: Partial<Tyre>) {
  const form = new FormGroup({
    makeOfTyre: textControl(),
    variant: textControl(),
    dottyreIdentificationNo: textControl(),
  });
  form.setValue({ makeOfTyre, variant, dottyreIdentificationNo });
  return form;
}

function canStartOn(record: MotorRecord, start: string): boolean {
  const { policyStartDate, previousPolicyExpiryDate = '' } = record.vehicleDetails;
  const isInsured = hadPolicy(record) && !!expiryProblem(previousPolicyExpiryDate, start);
  return withoutTime(policyStartDate) !== start && !isInsured && !regainsBonus(record, start);
}

/** A saved quote doesn't tell a bonus that was lost with its start, and only the first form asks for one. */
function regainsBonus(record: MotorRecord, start: string): boolean {
  const { vehicleDetails: vehicle } = record;
  const { ncbprevious, policyStartDate, previousPolicyExpiryDate: expiry = '' } = vehicle;
  const vehicleDetails = { ...vehicle, policyStartDate: start, ncbprevious: 'any' };
  const wasLost = hadPolicy(record) && !ncbprevious && hasBonusExpired(expiry, policyStartDate);
  return wasLost && !!validBonus({ ...record, vehicleDetails });
}

/** Cars also have a FASTag and tyres of their own, and another start can be chosen for them here. */
@Component({
  selector: 'app-car-details',
  imports: [
    DateComponent,
    IconComponent,
    MatButton,
    MatCheckbox,
    ReactiveFormsModule,
    SectionComponent,
    TextComponent,
    VehicleDetailsComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-vehicle-details [own]="own">
      <ui-section heading="Policy start date, FASTag and tyres">
        @if (canStartTomorrow) {
          <mat-checkbox [formControl]="form.controls.startsTomorrow">
            The policy starts tomorrow
          </mat-checkbox>
        }
        <div class="fields">
          @if (entries().start !== undefined) {
            <ui-date
              label="Policy start date"
              [hint]="losesBonus() ? 'OD expired 90 days ago. So no NCB to be given' : ''"
              [min]="today()"
              [max]="latestStart()"
              [control]="form.controls.start"
            />
          }
          <ui-text capitals label="FASTag (optional)" [control]="form.controls.fastTagId" />
        </div>
        @for (tyre of tyres(); track tyre) {
          <div class="fields" role="group" [attr.aria-label]="'Tyre ' + ($index + 1)">
            <ui-text label="Tyre brand" [control]="tyre.controls.makeOfTyre" />
            <ui-text label="Variant" [control]="tyre.controls.variant" />
            <ui-text
              capitals
              label="Tyre identification number"
              [control]="tyre.controls.dottyreIdentificationNo"
            />
          </div>
        }
        <button matButton type="button" (click)="addTyre()">
          <ui-icon matButtonIcon name="plus" />Add a tyre
        </button>
      </ui-section>
    </app-vehicle-details>
  `,
  styles: `
    :host {
      display: contents;
    }
    button {
      justify-self: start;
    }
  `,
})
export default class CarDetailsComponent {
  private readonly initialRecord = inject(ModelDataService).getRecord(CAR) ?? CAR.newRecord();
  /** Not before the last policy ends, nor where that is chosen already. */
  protected readonly canStartTomorrow =
    !!this.initialRecord.chosenStart ||
    canStartOn(this.initialRecord, withoutTime(tomorrow(new Date())));
  private readonly initialStart = withoutTime(
    this.initialRecord.chosenStart ?? this.initialRecord.vehicleDetails.policyStartDate,
  );
  protected readonly today = toSignal(inject(MotorLookUps).serverDate(), {
    initialValue: new Date(),
  });
  protected readonly latestStart = computed(() => addDays(this.today(), 90));
  protected readonly form = new FormGroup({
    startsTomorrow: new FormControl(!!this.initialRecord.chosenStart, { nonNullable: true }),
    start: textControl(
      Validators.required,
      dateValidator,
      problemValidator((start) => this.newStartProblem(start)),
    ),
    fastTagId: textControl(),
    tyres: new FormArray<ReturnType<typeof tyreForm>>([]),
  });
  protected readonly entries = formSignal(this.form, (form) => form.value);
  protected readonly losesBonus = computed(() => {
    const { previousPolicyExpiryDate: expiry = '' } = this.initialRecord.vehicleDetails;
    return !!validBonus(this.initialRecord) && hasBonusExpired(expiry, this.entries().start ?? '');
  });
  protected readonly tyres = signal([...this.form.controls.tyres.controls]);
  protected readonly own: OwnVehicleForm = {
    form: this.form,
    prepareRows: (entries) => {
      this.form.controls.tyres.clear();
      this.addTyreForms(...(entries as { tyres: Tyre[] }).tyres);
    },
    enter: (record) => this.enter(record),
  };

  private readonly open = injectOpenAndFocus();

  constructor() {
    const { fastTagId = '', tyrecoverArray } = this.initialRecord.vehicleDetails;
    const { start, startsTomorrow } = this.form.controls;
    start.setValue(this.initialStart);
    startsTomorrow.valueChanges
      .pipe(startWith(startsTomorrow.value), takeUntilDestroyed())
      .subscribe((isTomorrow) => setEnabled(start, !(this.canStartTomorrow && isTomorrow)));
    this.form.controls.fastTagId.setValue(fastTagId);
    this.addTyreForms(...(tyrecoverArray?.tyreCover ?? []));
  }

  protected addTyre(): void {
    this.open(() => this.addTyreForms({}));
  }

  /** One that stays was judged when it was chosen. */
  private newStartProblem(start: string): string {
    if (start === this.initialStart) return '';
    const { isNewUser, vehicleDetails: vehicle } = this.initialRecord;
    const { previousPolicyExpiryDate: expiry = '', vehicleRegDate = '' } = vehicle;
    return (
      startProblem(start, this.today()) ||
      (hadPolicy(this.initialRecord) && expiryProblem(expiry, start)) ||
      (isNewUser === 'No' && registrationProblem(vehicleRegDate, start, this.today())) ||
      (regainsBonus(this.initialRecord, start) ? BONUS_VALID_AGAIN : '')
    );
  }

  private addTyreForms(...tyres: Partial<Tyre>[]): void {
    const { tyres: form } = this.form.controls;
    tyres.forEach((tyre) => form.push(tyreForm(tyre)));
    this.tyres.set([...form.controls]);
  }

  private enter(record: MotorRecord): void {
    const { fastTagId, tyres, ...typed } = this.form.getRawValue();
    // It may have been ticked before the last policy turned out to go on.
    const startsTomorrow = this.canStartTomorrow && typed.startsTomorrow;
    const { vehicleDetails: vehicle } = record;
    vehicle.fastTagId = fastTagId;
    vehicle.tyrecoverArray = {
      tyreCover: tyres.filter((tyre) => Object.values(tyre).some((entry) => entry)),
    };
    const startBefore = record.chosenStart ?? vehicle.policyStartDate;
    const isOtherStart =
      !startsTomorrow && isDate(typed.start) && typed.start !== this.initialStart;
    const chosenStart = isOtherStart
      ? startToSend(typed.start, startBefore, new Date())
      : startBefore;
    const start = startsTomorrow ? tomorrow(new Date()) : chosenStart;
    record.chosenStart = startsTomorrow ? chosenStart : undefined;
    if (withoutTime(start) !== withoutTime(vehicle.policyStartDate)) {
      // Not every reply tells the new ones.
      assignTo(record.price, { POLICY_START_DATE: undefined, POLICY_EXPIRY_DATE: undefined });
      if (record.isNewUser === 'Yes') vehicle.vehicleRegDate = withoutTime(start);
    }
    vehicle.policyStartDate = start;
  }
}
