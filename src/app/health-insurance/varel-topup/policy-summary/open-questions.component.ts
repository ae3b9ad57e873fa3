/*
 * Collects the missing answers on the summary and saves them in the quote. When the component
 * starts, it builds one form from the insured people, the answers so far and any draft. While the
 * customer types, `illPeople` is derived from the answers and decides whose illness rows are shown
 * and enabled. On saving, the answers and the rows of these people go into the record, the policy
 * is updated, and the summary is refreshed.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, OnInit } from '@angular/core';
import { FormGroup, FormRecord } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { assignKnownFields } from '../../../common/assign-to';
import { createFormSignal } from '../../../common/fields/control-state';
import { SectionComponent } from '../../../common/look/section.component';
import { IllnessRowsComponent } from '../../../common/medical/illness-rows.component';
import {
  IllnessEntries,
  IllnessRows,
  toIllness,
  toIllnessEntries,
} from '../../../common/medical/illness.form';
import {
  AnswerEntries,
  createAnswerEntries,
  newIllness,
} from '../../../common/medical/medical.rules';
import { createQuestionForms, QuestionForm } from '../../../common/medical/question.form';
import { QuestionsComponent } from '../../../common/medical/questions.component';
import { CurrentSale } from '../../../common/record/current-sale';
import { saveSummaryEntry } from '../../../common/summary/save-entry';
import { SummaryState } from '../../../common/summary/summary-state';
import {
  applyFirstTwoHealthAnswers,
  findMissingAnswerFields,
  FIRST_TWO_HEALTH_QUESTIONS,
  TOP_UP_HEALTH,
} from '../questions';
import { VarelTopUpPolicyModel } from '../varel-topup.model';
import { VarelTopupService } from '../varel-topup.service';

/**
 * The shape of the form's raw value. The illnesses are stored by the person's ID, the same key
 * that the answers use to say who is ill.
 */
interface OpenQuestionsEntries {
  answers: AnswerEntries;
  illnesses: Record<string, IllnessEntries[]>;
}

/** Asks the two health questions that can still be open if the quote was made as the top-up of another policy. */
@Component({
  selector: 'app-open-questions',
  imports: [IllnessRowsComponent, MatButton, QuestionsComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-section
      heading="Two health questions have not been answered yet"
      hint="The policy can’t be issued without the answers"
    >
      <ui-questions
        [questions]="firstTwoHealthQuestions.questions"
        [questionForms]="missingAnswersForm.controls.answers"
        [insuredPeople]="insuredPeople()"
      />
      @for (person of illPeople(); track person.id) {
        <strong>Illnesses of {{ person.name }}</strong>
        <ui-illness-rows
          [personName]="person.name"
          [illnessRows]="missingAnswersForm.controls.illnesses.controls[person.id]"
        />
      }
      <button matButton="filled" type="button" (click)="submitmedicalquestions()">
        Save the answers
      </button>
    </ui-section>
  `,
})
export class OpenQuestionsComponent implements OnInit {
  readonly currentSale = input.required<CurrentSale<VarelTopUpPolicyModel>>();

  private readonly varelTopUpService = inject(VarelTopupService);
  private readonly summaryState = inject(SummaryState);
  protected readonly firstTwoHealthQuestions = FIRST_TWO_HEALTH_QUESTIONS;
  /**
   * Both groups start empty because the required input `currentSale` can't be read yet when the
   * fields are initialized. `ngOnInit` fills them.
   */
  protected readonly missingAnswersForm = new FormGroup({
    answers: new FormRecord<QuestionForm>({}),
    illnesses: new FormRecord<IllnessRows>({}),
  });
  protected readonly insuredPeople = computed(() =>
    TOP_UP_HEALTH.people(this.currentSale().value()),
  );
  /** People with a "Yes" to one of the two questions. The form also asks for their illnesses. */
  protected readonly illPeople = createFormSignal(this.missingAnswersForm, ({ controls }) => {
    const answers = Object.values(controls.answers.controls).map(({ value }) => value);
    // A "No", or a "Yes" that names nobody, adds an empty list, which `flatMap` drops. If one
    // answer is "Yes" for persons 1 and 2 and the other is "No", the result is 1 and 2. An ID
    // named in both answers appears twice, which doesn't matter for `includes`.
    const illPersonIds = answers.flatMap((answer) => (answer.answer === 'Yes' && answer.who) || []);
    return this.insuredPeople().filter(({ id }) => illPersonIds.includes(id));
  });

  /**
   * The order matters: the controls have to exist before values are patched into them, the draft
   * comes after the record's own values so that it wins, and the rows are enabled last, when the
   * answers are final.
   */
  ngOnInit(): void {
    const people = this.insuredPeople();
    this.missingAnswersForm.setControl(
      'answers',
      createQuestionForms([FIRST_TWO_HEALTH_QUESTIONS], people),
    );
    const missingAnswerFields = findMissingAnswerFields(this.currentSale().value());
    this.missingAnswersForm.controls.answers.patchValue(
      createAnswerEntries([FIRST_TWO_HEALTH_QUESTIONS], people, missingAnswerFields),
    );
    // Everyone gets rows in advance, not only ill people, because the template looks up the rows
    // by ID as soon as someone is marked as ill.
    for (const { id, illnesses } of people) {
      // Someone without recorded illnesses gets one new row, so there is something to fill in
      // after a "Yes".
      const illnessesToShow = illnesses.length ? illnesses : [newIllness()];
      const illnessRows = new IllnessRows(illnessesToShow.map(toIllnessEntries), true);
      // Angular leaves disabled controls out of validation, so the unused rows of healthy people
      // don't make the form invalid.
      illnessRows.disable();
      this.missingAnswersForm.controls.illnesses.addControl(id, illnessRows);
    }
    // `getRawValue` also includes the disabled rows, which `value` would leave out.
    this.missingAnswersForm.patchValue(
      this.currentSale().restoreAndTrackDraft(
        this.missingAnswersForm.getRawValue(),
        this.missingAnswersForm,
      ),
    );
    // Called once by hand, because the patches above were made before the subscription below
    // exists.
    this.updateEnabledIllnessRows();
    this.missingAnswersForm.valueChanges.subscribe(() => this.updateEnabledIllnessRows()); // of the whole form, like `illPeople`
  }

  private updateEnabledIllnessRows(): void {
    const illPersonIds = this.illPeople().map(({ id }) => id);
    for (const [id, rows] of Object.entries(this.missingAnswersForm.controls.illnesses.controls)) {
      // Skips rows that are already in the right state: enabled for an ill person, or disabled for
      // anyone else.
      if (illPersonIds.includes(id) === rows.enabled) continue;
      // This runs while the form reports a change. Without `emitEvent: false`, each switch would
      // report another change and call this method again in the middle of the loop.
      if (rows.enabled) rows.disable({ emitEvent: false });
      else rows.enable({ emitEvent: false });
    }
  }

  protected submitmedicalquestions(): void {
    this.currentSale().sendRequest(
      {
        busyText: 'Saving the answers',
        send: () =>
          saveSummaryEntry(this.currentSale(), {
            applyEntry: (record) => this.applyAnswersAndIllnesses(record),
            save: (record) => this.varelTopUpService.updatepolicy(record),
          }),
        // Takes over the fields from the reply, so the open record matches what was saved. `void`
        // discards the return value.
        applyReply: (record, updatedRecord) => void assignKnownFields(record, updatedRecord),
        next: () => this.summaryState.refresh(), // the customer agrees to these answers, too
      },
      this.missingAnswersForm,
    );
  }

  private applyAnswersAndIllnesses(record: VarelTopUpPolicyModel): void {
    const { answers, illnesses } = this.missingAnswersForm.getRawValue() as OpenQuestionsEntries;
    // Limits the illnesses to people who are ill according to the current answers. The raw value
    // has rows for everyone, so if only person 2 has a "Yes", the rows of person 1 are left out
    // here, even if they were filled in before the answer changed.
    const illnessesByPerson = this.illPeople().map(({ id }) => [id, illnesses[id].map(toIllness)]);
    applyFirstTwoHealthAnswers(record, answers, Object.fromEntries(illnessesByPerson));
  }
}
