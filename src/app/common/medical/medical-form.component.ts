import { ChangeDetectionStrategy, Component, computed, inject, input, OnInit } from '@angular/core';
import { FormGroup, FormRecord } from '@angular/forms';
import { MatDialog } from '@angular/material/dialog';
import { AdditionMedicalDetail } from '../common.model';
import { SectionComponent } from '../look/section.component';
import { PageComponent } from '../page/page.component';
import { QuoteBarComponent } from '../page/quote-bar.component';
import { Named, peopleOf } from '../people/relations';
import { OpenRecord } from '../record/open-record';
import { Step } from '../record/step';
import { DeclinedComponent } from './declined.component';
import {
  Answers,
  answersOf,
  enterAnswers,
  isIll,
  prepareIllnesses,
  QuestionSection,
} from './medical.rules';
import { QuestionComponent } from './question.component';
import { QuestionForm, questionForm } from './question.form';

export interface MedicalSettings<R, M, T> extends Omit<
  Step<R, T>,
  'enter' | 'prepare' | 'refused'
> {
  sections: readonly QuestionSection<R, M>[];
  members(record: R): M[];
  /** The list in the member's record, started where it is missing. */
  illnesses(member: M): AdditionMedicalDetail[];
}

/** Questions about the health and the habits of the family. */
@Component({
  selector: 'ui-medical-questions',
  imports: [PageComponent, QuestionComponent, QuoteBarComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page
      [record]="record()"
      title="Health questions"
      lead="Read them out. An honest answer keeps the claim safe."
    >
      @for (section of sections(); track section.heading) {
        <ui-section [heading]="section.heading">
          @for (question of section.questions; track question.answer) {
            <ui-question
              [question]="question"
              [form]="answers.controls[question.answer]"
              [people]="people()"
            />
          }
        </ui-section>
      }
      <ui-quote-bar [record]="record()" action="Continue" (next)="submit()" />
    </ui-page>
  `,
  styles: `
    ui-question + ui-question {
      border-block-start: 1px solid var(--line);
      padding-block-start: 16px;
    }
  `,
})
export class MedicalFormComponent<R extends object, M extends Named, T> implements OnInit {
  readonly record = input.required<OpenRecord<R>>();
  readonly settings = input.required<MedicalSettings<R, M, T>>();

  private readonly dialogs = inject(MatDialog);
  private readonly form = new FormGroup({ answers: new FormRecord<QuestionForm>({}) });
  protected readonly answers = this.form.controls.answers;
  protected readonly people = computed(() =>
    peopleOf(this.settings().members(this.record().value())),
  );
  protected readonly sections = computed(() =>
    this.settings().sections.filter(({ isAsked }) => isAsked?.(this.record().value()) ?? true),
  );

  ngOnInit(): void {
    const record = this.record();
    for (const question of this.sections().flatMap(({ questions }) => questions)) {
      this.answers.addControl(question.answer, questionForm(question, this.people()));
    }
    const members = this.settings().members(structuredClone(record.value()));
    const answers = answersOf(this.sections(), members);
    this.form.patchValue(record.draft({ answers }, this.form));
  }

  protected submit(): void {
    this.record().take(this.step(), this.form);
  }

  private step(): Step<R, T> {
    const { sections, members, illnesses, ...step } = this.settings();
    return {
      ...step,
      refused: (reason) => {
        if (reason === 'declined') this.dialogs.open(DeclinedComponent);
      },
      enter: (record, { answers }: { answers: Answers }) => {
        enterAnswers(sections, members(record), answers);
        for (const member of members(record)) {
          prepareIllnesses(illnesses(member), isIll(sections, member));
        }
      },
    };
  }
}
