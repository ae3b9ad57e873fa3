import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { FormArray } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { format } from 'date-fns';
import { controlState } from '../fields/control-state';
import { SelectComponent } from '../fields/select.component';
import { TextComponent } from '../fields/text.component';
import { IconComponent } from '../look/icon.component';
import { IllnessForm, illnessForm } from './illness.form';
import { diagnosisYears, newIllness } from './medical.rules';

const MOST = 4;

/** The illnesses of one person, for a section of any page. */
@Component({
  selector: 'ui-illness-rows',
  imports: [IconComponent, MatButton, SelectComponent, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (illness of illnesses(); track illness) {
      @let fields = illness.controls;
      <div class="thing stack" [attr.data-of]="name() + ', illness ' + ($index + 1)">
        <div class="head">
          <h3>Illness {{ $index + 1 }}</h3>
          <button
            matButton
            type="button"
            [attr.aria-label]="'Remove illness ' + ($index + 1) + ' of ' + name()"
            (click)="form().removeAt($index)"
          >
            <ui-icon matButtonIcon name="trash" />Remove
          </button>
        </div>
        <div class="fields">
          <ui-text class="wide" label="Name of the illness" [control]="fields.nameOfIllness" />
          <div class="pair wide">
            <ui-select
              label="Month diagnosed"
              [options]="months"
              [control]="fields.monthOfDiagnosis"
            />
            <ui-select
              label="Year diagnosed"
              [options]="years"
              [control]="fields.yearOfDiagnosis"
            />
          </div>
          <ui-text label="Medicine (optional)" [control]="fields.medicationDetail" />
          <ui-text
            label="How is it now?"
            hint="Cured, under control or still treated"
            [control]="fields.treatmentOutCome"
          />
        </div>
      </div>
    }
    @if (illnesses().length < most) {
      <button matButton="outlined" type="button" (click)="add()">
        <ui-icon matButtonIcon name="plus" />
        {{ illnesses().length ? 'Add another illness' : 'Add an illness' }}
      </button>
    } @else {
      <p class="small soft">No more than {{ most }} illnesses a person</p>
    }
  `,
  host: { class: 'stack' },
  styles: `
    .head {
      display: flex;
      align-items: center;
      justify-content: space-between;
      margin-block: -8px;
    }
  `,
})
export class IllnessRowsComponent {
  /** Whose illnesses they are. */
  readonly name = input.required<string>();
  /** Made by `illnessRows`. */
  readonly form = input.required<FormArray<IllnessForm>>();

  private readonly rows = controlState(this.form, this.name);
  protected readonly illnesses = computed(() => {
    this.rows.value(); // the form itself is no signal
    return [...this.form().controls];
  });

  protected readonly most = MOST;
  protected readonly years = diagnosisYears(new Date());
  protected readonly months = Array.from({ length: 12 }, (_, month) =>
    format(new Date(2000, month, 1), 'LLLL'),
  );

  protected add(): void {
    this.form().push(illnessForm(newIllness()));
  }
}
