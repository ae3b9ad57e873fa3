import { ChangeDetectionStrategy, Component, computed, input, OnInit } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormArray, FormControl, FormGroup, FormRecord, ValidatorFn } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { format } from 'date-fns';
import { AdditionMedicalDetail } from '../common.model';
import { SelectComponent } from '../fields/select.component';
import { TextComponent } from '../fields/text.component';
import { filled } from '../fields/validators';
import { IconComponent } from '../look/icon.component';
import { SectionComponent } from '../look/section.component';
import { PageComponent } from '../page/page.component';
import { QuoteBarComponent } from '../page/quote-bar.component';
import { Named, peopleOf } from '../people/relations';
import { OpenRecord } from '../record/open-record';
import { Step } from '../record/step';
import { diagnosisYears, newIllness } from './medical.rules';

export interface IllnessSettings<R, M, T> extends Omit<Step<R, T>, 'enter' | 'prepare'> {
  members(record: R): M[];
  isIll(member: M): boolean;
  /** The list in the member's record, started where it is missing. */
  illnesses(member: M): AdditionMedicalDetail[];
}

type IllnessForm = FormGroup<{ [K in keyof AdditionMedicalDetail]: FormControl<string> }>;

const MOST = 4;

/** The illnesses behind the health questions that somebody has answered with "Yes". */
@Component({
  selector: 'ui-illness-rows',
  imports: [
    IconComponent,
    MatButton,
    PageComponent,
    QuoteBarComponent,
    SectionComponent,
    SelectComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page
      [record]="record()"
      title="Tell us more about the illnesses"
      lead="A few words are enough. The doctor's papers help."
    >
      @for (person of people(); track person.id) {
        <ui-section [heading]="person.name">
          @for (illness of person.illnesses; track illness) {
            @let fields = illness.controls;
            <div class="thing stack" [attr.data-of]="person.name + ', illness ' + ($index + 1)">
              <div class="head">
                <h3>Illness {{ $index + 1 }}</h3>
                <button
                  matButton
                  type="button"
                  [attr.aria-label]="'Remove illness ' + ($index + 1) + ' of ' + person.name"
                  (click)="remove(person.id, $index)"
                >
                  <ui-icon matButtonIcon name="trash" />Remove
                </button>
              </div>
              <div class="fields">
                <ui-text
                  class="wide"
                  label="Name of the illness"
                  [control]="fields.nameOfIllness"
                />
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
          @if (person.illnesses.length < most) {
            <button matButton="outlined" type="button" (click)="add(person.id)">
              <ui-icon matButtonIcon name="plus" />
              {{ person.illnesses.length ? 'Add another illness' : 'Add an illness' }}
            </button>
          } @else {
            <p class="small soft">No more than {{ most }} illnesses a person</p>
          }
        </ui-section>
      } @empty {
        <p>Nobody has an illness to describe.</p>
      }
      <ui-quote-bar [record]="record()" action="Continue" (next)="submit()" />
    </ui-page>
  `,
  styles: `
    .head {
      display: flex;
      align-items: center;
      justify-content: space-between;
      margin-block: -8px;
    }
  `,
})
export class IllnessRowsComponent<R extends object, M extends Named, T> implements OnInit {
  readonly record = input.required<OpenRecord<R>>();
  readonly settings = input.required<IllnessSettings<R, M, T>>();

  private readonly form = new FormGroup({
    illnesses: new FormRecord<FormArray<IllnessForm>>({}),
  });
  private readonly lists = this.form.controls.illnesses;
  private readonly typed = toSignal(this.form.valueChanges);

  protected readonly most = MOST;
  protected readonly years = diagnosisYears(new Date());
  protected readonly months = Array.from({ length: 12 }, (_, month) =>
    format(new Date(2000, month, 1), 'LLLL'),
  );

  protected readonly people = computed(() => {
    this.typed(); // the form itself is no signal
    return peopleOf(this.settings().members(this.record().value()))
      .filter(({ id }) => this.lists.contains(id))
      .map((person) => ({ ...person, illnesses: [...this.lists.controls[person.id].controls] }));
  });

  ngOnInit(): void {
    const { members, isIll, illnesses } = this.settings();
    const all = members(structuredClone(this.record().value()));
    const concerned = peopleOf(all)
      .map(({ id }, i) => ({ id, rows: illnesses(all[i]), ill: isIll(all[i]) }))
      .filter(({ rows, ill }) => ill || rows.length);
    const entries = Object.fromEntries(concerned.map(({ id, rows }) => [id, rows]));
    const recalled = this.record().draft({ illnesses: entries }, this.form).illnesses;
    for (const { id } of concerned) {
      this.lists.addControl(id, new FormArray(recalled[id].map(illnessForm)));
    }
  }

  protected add(id: string): void {
    this.lists.controls[id].push(illnessForm(newIllness()));
  }

  protected remove(id: string, row: number): void {
    this.lists.controls[id].removeAt(row);
  }

  protected submit(): void {
    this.record().take(this.step(), this.form);
  }

  private step(): Step<R, T> {
    const { members, illnesses, ...step } = this.settings();
    return {
      ...step,
      enter: (record, entries: { illnesses: Record<string, AdditionMedicalDetail[]> }) => {
        const all = members(record);
        peopleOf(all).forEach(({ id }, i) => {
          const rows = illnesses(all[i]);
          rows.splice(0, rows.length, ...(entries.illnesses[id] ?? []));
        });
      },
    };
  }
}

function illnessForm(illness: AdditionMedicalDetail): IllnessForm {
  const text = (value: string, ...validators: ValidatorFn[]) =>
    new FormControl(value ?? '', { nonNullable: true, validators });
  return new FormGroup({
    nameOfIllness: text(illness.nameOfIllness, filled('Enter the name of the illness')),
    monthOfDiagnosis: text(illness.monthOfDiagnosis, filled('Choose the month')),
    yearOfDiagnosis: text(illness.yearOfDiagnosis, filled('Choose the year')),
    medicationDetail: text(illness.medicationDetail),
    treatmentOutCome: text(illness.treatmentOutCome, filled('Enter how it is now')),
  });
}
