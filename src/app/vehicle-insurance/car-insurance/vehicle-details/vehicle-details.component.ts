import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { FormArray, FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { opensFields } from '../../../common/fields/opens-fields';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { IconComponent } from '../../../common/look/icon.component';
import { SectionComponent } from '../../../common/look/section.component';
import { ModelDataService } from '../../../common/session/model-data.service';
import { MotorRecord, Tyre } from '../../shared/motor.model';
import { dayOf, expiryProblem, hadPolicy, tomorrow } from '../../shared/motor.rules';
import VehicleDetailsComponent, { OwnPart } from '../../shared/screens/vehicle-details.component';
import { CAR } from '../car-insurance.product';

function tyreForm({ dottyreIdentificationNo = '', makeOfTyre = '', variant = '' }: Partial<Tyre>) {
  const form = new FormGroup({
    makeOfTyre: textControl(),
    variant: textControl(),
    dottyreIdentificationNo: textControl(),
  });
  form.setValue({ makeOfTyre, variant, dottyreIdentificationNo });
  return form;
}

function mayMoveTo(record: MotorRecord, start: string): boolean {
  const { policyStartDate, previousPolicyExpiryDate = '' } = record.vehicleDetails;
  const isInsured = hadPolicy(record) && !!expiryProblem(previousPolicyExpiryDate, start);
  return dayOf(policyStartDate) !== start && !isInsured;
}

/** Cars also have a FASTag and tyres of their own, and can be insured from tomorrow on. */
@Component({
  selector: 'app-car-details',
  imports: [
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
      <ui-section [heading]="canStartTomorrow ? 'Start, FASTag and tyres' : 'FASTag and tyres'">
        @if (canStartTomorrow) {
          <mat-checkbox [formControl]="form.controls.startsTomorrow">
            The policy starts tomorrow
          </mat-checkbox>
        }
        <div class="fields">
          <ui-text capitals label="FASTag (optional)" [control]="form.controls.fastTagId" />
        </div>
        @for (tyre of tyres(); track tyre) {
          <div class="fields" role="group" [attr.aria-label]="'Tyre ' + ($index + 1)">
            <ui-text label="Make of the tyre" [control]="tyre.controls.makeOfTyre" />
            <ui-text label="Variant" [control]="tyre.controls.variant" />
            <ui-text
              capitals
              label="Number on the tyre"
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
  private readonly before =
    inject(ModelDataService).getPageModel<MotorRecord>(CAR.recordKey) ?? CAR.newRecord();
  /** Not before the last policy ends, nor where that is chosen already. */
  protected readonly canStartTomorrow =
    !!this.before.chosenStart || mayMoveTo(this.before, dayOf(tomorrow(new Date())));
  protected readonly form = new FormGroup({
    startsTomorrow: new FormControl(!!this.before.chosenStart, { nonNullable: true }),
    fastTagId: textControl(),
    tyres: new FormArray<ReturnType<typeof tyreForm>>([]),
  });
  protected readonly tyres = signal([...this.form.controls.tyres.controls]);
  protected readonly own: OwnPart = {
    form: this.form,
    open: (entries) => {
      this.form.controls.tyres.clear();
      this.putOn(...(entries as { tyres: Tyre[] }).tyres);
    },
    enter: (record) => this.enter(record),
  };

  private readonly open = opensFields();

  constructor() {
    const { fastTagId = '', tyrecoverArray } = this.before.vehicleDetails;
    this.form.controls.fastTagId.setValue(fastTagId);
    this.putOn(...(tyrecoverArray?.tyreCover ?? []));
  }

  protected addTyre(): void {
    this.open(() => this.putOn({}));
  }

  private putOn(...tyres: Partial<Tyre>[]): void {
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
    const chosen = record.chosenStart ?? vehicle.policyStartDate;
    record.chosenStart = startsTomorrow ? chosen : undefined;
    vehicle.policyStartDate = startsTomorrow ? tomorrow(new Date()) : chosen;
  }
}
