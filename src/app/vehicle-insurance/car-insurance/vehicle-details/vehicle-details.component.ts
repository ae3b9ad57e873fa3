/*
 * Builds the part of the vehicle form that only cars have, and hands it to the shared form through
 * carSpecificForm. The record is read once, when the component is created; it supplies the first
 * values and the facts that the date checks compare with. The shared form calls back to create
 * tyre rows and to write the entries into a record. While the checkbox for tomorrow is ticked, the
 * date field is disabled and hidden, and the date chosen before is kept in chosenStart.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormArray, FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { addDays } from 'date-fns';
import { startWith } from 'rxjs';
import { assignKnownFields } from '../../../common/assign-to';
import { createFormSignal } from '../../../common/fields/control-state';
import { DateComponent } from '../../../common/fields/date.component';
import { isValidDate } from '../../../common/fields/dates';
import { injectShowAndFocusField } from '../../../common/fields/open-and-focus';
import { createErrorTextValidator } from '../../../common/fields/problem-validator';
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
  findPolicyOverlapProblem,
  findRegistrationDateProblem,
  findStartDateProblem,
  formatStartOfTomorrow,
  getPolicyStartToSend,
  getValidNoClaimBonus,
  hadPreviousPolicy,
  hasNoClaimBonusExpired,
  withoutTime,
} from '../../shared/motor.rules';
import VehicleDetailsComponent, {
  TypeSpecificVehicleForm,
} from '../../shared/screens/vehicle-details.component';
import { CAR } from '../car-insurance.product';

const BONUS_VALID_AGAIN_MESSAGE =
  'With this start date, the no-claim bonus applies again. Choose the date under “Vehicle”, where we ask for the bonus';

/**
 * Creates one row of tyre fields. Missing details default to "", because setValue throws if a
 * control gets no value.
 */
function createTyreForm({
  dottyreIdentificationNo = '',
  makeOfTyre = '',
  variant = '',
}: Partial<Tyre>) {
  const form = new FormGroup({
    makeOfTyre: textControl(),
    variant: textControl(),
    dottyreIdentificationNo: textControl(),
  });
  form.setValue({ makeOfTyre, variant, dottyreIdentificationNo });
  return form;
}

/**
 * Whether the policy can start on newStart, a date without a time. The day has to differ from the
 * present start, must not overlap the previous policy and must not bring a lost bonus back.
 */
function canChangePolicyStartTo(record: MotorRecord, newStart: string): boolean {
  const { policyStartDate, previousPolicyExpiryDate = '' } = record.vehicleDetails;
  const isStillInsured =
    hadPreviousPolicy(record) && !!findPolicyOverlapProblem(previousPolicyExpiryDate, newStart);
  return (
    withoutTime(policyStartDate) !== newStart &&
    !isStillInsured &&
    !wouldRestoreLostBonus(record, newStart)
  );
}

/**
 * Whether a no-claim bonus that was lost because of a late start date would be valid again with the new date. The form
 * refuses such a date, because only the first form asks for the bonus.
 */
function wouldRestoreLostBonus(record: MotorRecord, newStart: string): boolean {
  const { vehicleDetails: vehicle } = record;
  const { ncbprevious, policyStartDate, previousPolicyExpiryDate: expiry = '' } = vehicle;
  // Tries the new date on a copy, so the record stays unchanged. The bonus "any" only fills the
  // field, which is empty if the bonus was lost; the result is used as a yes or no.
  const vehicleDetails = { ...vehicle, policyStartDate: newStart, ncbprevious: 'any' };
  const wasBonusLost =
    hadPreviousPolicy(record) && !ncbprevious && hasNoClaimBonusExpired(expiry, policyStartDate);
  return wasBonusLost && !!getValidNoClaimBonus({ ...record, vehicleDetails });
}

/** The form for a car's details. It adds start date, FASTag and tyres to the form that cars share with two-wheelers. */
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
    <app-vehicle-details [typeSpecificForm]="carSpecificForm">
      <ui-section heading="Policy start date, FASTag and tyres">
        @if (offersStartTomorrow) {
          <mat-checkbox [formControl]="startDateFastTagAndTyresForm.controls.startsTomorrow">
            The policy starts tomorrow
          </mat-checkbox>
        }
        <div class="fields">
          @if (startDateFastTagAndTyresEntries().start !== undefined) {
            <ui-date
              label="Policy start date"
              [hint]="wouldLoseBonus() ? 'OD expired 90 days ago. So no NCB to be given' : ''"
              [min]="today()"
              [max]="latestStartDate()"
              [control]="startDateFastTagAndTyresForm.controls.start"
            />
          }
          <ui-text
            isUppercase
            label="FASTag (optional)"
            [control]="startDateFastTagAndTyresForm.controls.fastTagId"
          />
        </div>
        @for (tyre of shownTyreForms(); track tyre) {
          <div class="fields" role="group" [attr.aria-label]="'Tyre ' + ($index + 1)">
            <ui-text label="Tyre brand" [control]="tyre.controls.makeOfTyre" />
            <ui-text label="Variant" [control]="tyre.controls.variant" />
            <ui-text
              isUppercase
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
  /**
   * Whether the checkbox "The policy starts tomorrow" is shown. A ticked checkbox is always shown, so that the user can
   * untick it.
   */
  protected readonly offersStartTomorrow =
    !!this.initialRecord.chosenStart ||
    canChangePolicyStartTo(this.initialRecord, withoutTime(formatStartOfTomorrow(new Date())));
  /**
   * chosenStart is set only while the policy starts tomorrow. It comes first here, so that the
   * field offers the user's own date again once the box is unticked.
   */
  private readonly initialStartDate = withoutTime(
    this.initialRecord.chosenStart ?? this.initialRecord.vehicleDetails.policyStartDate,
  );
  /**
   * The device's date serves until the server's date arrives. The limits of the date field and the
   * checks then use the server's date.
   */
  protected readonly today = toSignal(inject(MotorLookUps).loadServerDate(), {
    initialValue: new Date(),
  });
  protected readonly latestStartDate = computed(() => addDays(this.today(), 90));
  /**
   * Angular validates a control as soon as it is created, which can already run the date check.
   * The fields that the check reads, initialStartDate and today, therefore have to be declared
   * above the form.
   */
  protected readonly startDateFastTagAndTyresForm = new FormGroup({
    startsTomorrow: new FormControl(!!this.initialRecord.chosenStart, { nonNullable: true }),
    start: textControl(
      Validators.required,
      dateValidator,
      createErrorTextValidator((start) => this.getNewStartDateErrorText(start)),
    ),
    fastTagId: textControl(),
    tyres: new FormArray<ReturnType<typeof createTyreForm>>([]),
  });
  /**
   * Angular leaves disabled controls out of form.value. So start is undefined while the box for
   * tomorrow is ticked, and the template uses that to hide the date field.
   */
  protected readonly startDateFastTagAndTyresEntries = createFormSignal(
    this.startDateFastTagAndTyresForm,
    (form) => form.value,
  );
  /**
   * Warns only if the record has a valid bonus now and the date typed in the form is too late for
   * it.
   */
  protected readonly wouldLoseBonus = computed(() => {
    const { previousPolicyExpiryDate: expiry = '' } = this.initialRecord.vehicleDetails;
    return (
      !!getValidNoClaimBonus(this.initialRecord) &&
      hasNoClaimBonusExpired(expiry, this.startDateFastTagAndTyresEntries().start ?? '')
    );
  });
  /**
   * The template loops over this copy instead of the FormArray. Adding a row changes the FormArray
   * in place, which a signal does not notice, so code that changes the rows has to set a new array
   * here.
   */
  protected readonly shownTyreForms = signal([
    ...this.startDateFastTagAndTyresForm.controls.tyres.controls,
  ]);
  protected readonly carSpecificForm: TypeSpecificVehicleForm = {
    form: this.startDateFastTagAndTyresForm,
    // Makes the number of rows match the entries. Without the clearing, the rows from the record
    // would stay and the new ones would be added after them.
    createFormRows: (entries) => {
      this.startDateFastTagAndTyresForm.controls.tyres.clear();
      this.addTyreForms(...(entries as { tyres: Tyre[] }).tyres);
    },
    applyEntries: (record) => this.applyStartFastTagAndTyres(record),
  };

  private readonly showAndFocusField = injectShowAndFocusField();

  constructor() {
    const { fastTagId = '', tyrecoverArray } = this.initialRecord.vehicleDetails;
    const { start, startsTomorrow } = this.startDateFastTagAndTyresForm.controls;
    start.setValue(this.initialStartDate);
    // startWith applies the ticked or unticked state at once, not only after the first click. A
    // disabled control is not validated, so a hidden date cannot block the form.
    // takeUntilDestroyed without an argument works only in an injection context such as this
    // constructor.
    startsTomorrow.valueChanges
      .pipe(startWith(startsTomorrow.value), takeUntilDestroyed())
      .subscribe((isTomorrow) => setEnabled(start, !(this.offersStartTomorrow && isTomorrow)));
    this.startDateFastTagAndTyresForm.controls.fastTagId.setValue(fastTagId);
    this.addTyreForms(...(tyrecoverArray?.tyreCover ?? []));
  }

  protected addTyre(): void {
    this.showAndFocusField(() => this.addTyreForms({}));
  }

  /** Accepts the initial date without a check, because the first form has validated it. */
  private getNewStartDateErrorText(start: string): string {
    if (start === this.initialStartDate) return '';
    const { isNewUser, vehicleDetails: vehicle } = this.initialRecord;
    const { previousPolicyExpiryDate: expiry = '', vehicleRegDate = '' } = vehicle;
    // The first problem found is the one shown. The registration date is compared only for a
    // registered vehicle, because that of a new vehicle follows the start date when the entries
    // are applied.
    return (
      findStartDateProblem(start, this.today()) ||
      (hadPreviousPolicy(this.initialRecord) && findPolicyOverlapProblem(expiry, start)) ||
      (isNewUser === 'No' && findRegistrationDateProblem(vehicleRegDate, start, this.today())) ||
      (wouldRestoreLostBonus(this.initialRecord, start) ? BONUS_VALID_AGAIN_MESSAGE : '')
    );
  }

  /**
   * Adds the rows first and then updates the signal once. Called without tyres, it still refreshes
   * the signal, which createFormRows needs after clearing the rows.
   */
  private addTyreForms(...tyres: Partial<Tyre>[]): void {
    const { tyres: tyreForms } = this.startDateFastTagAndTyresForm.controls;
    tyres.forEach((tyre) => tyreForms.push(createTyreForm(tyre)));
    this.shownTyreForms.set([...tyreForms.controls]);
  }

  private applyStartFastTagAndTyres(record: MotorRecord): void {
    // getRawValue includes disabled controls, so start is present even while the box for tomorrow
    // is ticked.
    const { fastTagId, tyres, ...startEntries } = this.startDateFastTagAndTyresForm.getRawValue();
    // An old draft may have the checkbox ticked, although the policy can no longer start tomorrow.
    const startsTomorrow = this.offersStartTomorrow && startEntries.startsTomorrow;
    const { vehicleDetails: vehicle } = record;
    vehicle.fastTagId = fastTagId;
    // Drops rows in which all three fields are empty, such as one that was added but not filled
    // in.
    vehicle.tyrecoverArray = {
      tyreCover: tyres.filter((tyre) => Object.values(tyre).some((entry) => entry)),
    };
    const previousStart = record.chosenStart ?? vehicle.policyStartDate;
    // The field has no time, but the stored start may have one. If the day is untouched or
    // invalid, the stored start is therefore kept as it is, with its time.
    const hasNewStart =
      !startsTomorrow &&
      isValidDate(startEntries.start) &&
      startEntries.start !== this.initialStartDate;
    const chosenStart = hasNewStart
      ? getPolicyStartToSend(startEntries.start, previousStart, new Date())
      : previousStart;
    const start = startsTomorrow ? formatStartOfTomorrow(new Date()) : chosenStart;
    // Remembers the date to return to. For example, a start on 10/01/2027 with the box ticked on
    // 23/12/2026 gives chosenStart 10/01/2027 and policyStartDate 24/12/2026. Unticking the box
    // later restores 10/01/2027 and clears chosenStart.
    record.chosenStart = startsTomorrow ? chosenStart : undefined;
    // Compares days without times and needs the old start, so policyStartDate may be replaced only
    // after this block.
    if (withoutTime(start) !== withoutTime(vehicle.policyStartDate)) {
      // Removes the previous policy dates, because the next price reply may omit them.
      assignKnownFields(record.price, {
        POLICY_START_DATE: undefined,
        POLICY_EXPIRY_DATE: undefined,
      });
      // A new vehicle is registered on the day on which its policy starts, so both dates move
      // together.
      if (record.isNewUser === 'Yes') vehicle.vehicleRegDate = withoutTime(start);
    }
    vehicle.policyStartDate = start;
  }
}
