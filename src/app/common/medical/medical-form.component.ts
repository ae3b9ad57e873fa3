/*
 * Shows the health questions for all insured people on one page and writes the answers into the
 * sale's record. What differs between products comes from the `HealthPart` in `formSettings`: the
 * sections, the people and the functions that write. `ngOnInit` builds the question forms and
 * fills them from the recorded answers and the draft. From then on the form holds the entries,
 * until `submitAnswers` hands the sale a `Step` whose `applyEntries` splits them into answers for
 * each person.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  Injector,
  input,
  OnInit,
} from '@angular/core';
import { FormGroup, FormRecord } from '@angular/forms';
import { MessageComponent } from '../look/message.component';
import { SectionComponent } from '../look/section.component';
import { PageComponent } from '../page/page.component';
import { QuoteBarComponent } from '../page/quote-bar.component';
import { CurrentSale } from '../record/current-sale';
import { Step } from '../record/step';
import { getTextForUser } from '../session/text-for-user';
import { injectDeclinedDialogOpener } from './declined.component';
import {
  AnswerEntries,
  createAnswerEntries,
  createOutdatedIllnessScreenFinder,
  findPeopleStillToAnswer,
  HealthPart,
  withAnswers,
} from './medical.rules';
import { createQuestionForms, QuestionForm } from './question.form';
import { QuestionsComponent } from './questions.component';
import { confirmEveryoneAnsweredNo, StillToAnswerComponent } from './still-to-answer.component';

/**
 * Callers can't supply the omitted members. The component sets `applyEntries` and `onRefusal`
 * itself.
 */
export interface MedicalFormSettings<R, T> extends Omit<
  Step<R, T>,
  'applyEntries' | 'prepareAndValidate' | 'onRefusal'
> {
  health: HealthPart<R>;
}

@Component({
  selector: 'ui-medical-form',
  imports: [
    MessageComponent,
    PageComponent,
    QuestionsComponent,
    QuoteBarComponent,
    SectionComponent,
    StillToAnswerComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page [currentSale]="currentSale()" title="Health questions" [intro]="intro">
      @if (peopleStillToAnswer().length) {
        <ui-message top kind="warn"
          ><ui-still-to-answer [peopleStillToAnswer]="peopleStillToAnswer()"
        /></ui-message>
      }
      @for (section of questionSections(); track section.heading) {
        <ui-section [heading]="section.heading">
          <ui-questions
            [questions]="section.questions"
            [questionForms]="form.controls.answers"
            [insuredPeople]="insuredPeople()"
          />
        </ui-section>
      }
      <ui-quote-bar
        [currentSale]="currentSale()"
        buttonLabel="Continue"
        (buttonClicked)="submitAnswers()"
      />
    </ui-page>
  `,
})
export class MedicalFormComponent<R extends object, T> implements OnInit {
  readonly currentSale = input.required<CurrentSale<R>>();
  readonly formSettings = input.required<MedicalFormSettings<R, T>>();

  private readonly injector = inject(Injector);
  private readonly openDialogIfDeclined = injectDeclinedDialogOpener();
  protected readonly intro = getTextForUser(
    'The insurer makes its decision based on your answers.',
    'Read the questions to the customer. The insurer makes its decision based on the answers.',
  );
  /**
   * Starts with an empty record, because required inputs can't be read while the fields are
   * initialized. `ngOnInit` puts the real question forms in. The computed signals below may refer
   * to the inputs, since they don't run until they are first read.
   */
  protected readonly form = new FormGroup({ answers: new FormRecord<QuestionForm>({}) });
  protected readonly questionSections = computed(() =>
    this.formSettings().health.sections(this.currentSale().value()),
  );
  protected readonly insuredPeople = computed(() =>
    this.formSettings().health.people(this.currentSale().value()),
  );
  /**
   * `isComplete` stands in for "the family has answered". Without it, nobody would be listed once
   * the people who had answers are removed and others take their place.
   */
  protected readonly peopleStillToAnswer = computed(() =>
    findPeopleStillToAnswer(
      this.insuredPeople(),
      this.questionSections(),
      this.currentSale().localState.isComplete,
    ),
  );

  ngOnInit(): void {
    // If the product has no `missingAnswers`, this is undefined, and `createAnswerEntries` falls
    // back to an empty list: each question without a "Yes" is then preset to "No".
    const unansweredQuestions = this.formSettings().health.missingAnswers?.(
      this.currentSale().value(),
    );
    const answers = createAnswerEntries(
      this.questionSections(),
      this.insuredPeople(),
      unansweredQuestions,
    );
    // Must come before `patchValue`, which skips keys that have no control: with the empty record
    // still in place, the answers would be dropped without an error.
    this.form.setControl(
      'answers',
      createQuestionForms(this.questionSections(), this.insuredPeople()),
    );
    this.form.patchValue(this.currentSale().restoreAndTrackDraft({ answers }, this.form));
    const personIds = this.insuredPeople().map(({ id }) => id);
    // One unknown id is enough to reset the whole choice: with the people A and B, a draft with A
    // and C loses A as well. An empty choice passes the check and stays as it is.
    for (const { controls } of Object.values(this.form.controls.answers.controls)) {
      // Some person ids contain the birth date. If that has changed since the draft was saved, the user has to choose
      // again whom the “Yes” is about.
      if (!controls.who.value.every((id) => personIds.includes(id))) controls.who.reset();
    }
  }

  protected submitAnswers(): void {
    this.currentSale().submit(this.createAnswerStep(), this.form);
  }

  private createAnswerStep(): Step<R, T> {
    // `confirm` is taken out because it is wrapped below, and `health` because it isn't a member
    // of `Step`.
    const { confirm, health, ...step } = this.formSettings();
    return {
      ...step,
      // The component's own question comes first. If the user doesn't confirm it, the product's
      // `confirm` isn't called; if the product has none, the first result decides.
      confirm: async (record) => {
        const { answers } = this.form.getRawValue();
        const isConfirmed = await confirmEveryoneAnsweredNo(
          this.injector,
          this.peopleStillToAnswer(),
          answers,
        );
        return isConfirmed && (!confirm || (await confirm(record)));
      },
      onRefusal: this.openDialogIfDeclined,
      findOutdatedScreen: createOutdatedIllnessScreenFinder(health),
      applyEntries: (record, { answers }: { answers: AnswerEntries }) => {
        // The sections and people are both read before anything is written, so the two `apply…`
        // calls work from the same list, in the order that `people` returned.
        const sections = health.sections(record);
        const people = health
          .people(record)
          .map((person) => withAnswers(person, sections, answers));
        // Illnesses are written on this page too, because `withAnswers` may have added an empty
        // row after a new "Yes" or cleared the list after the last "No".
        health.applyIllnesses(record, people);
        health.applyAnswers(record, people); // last, because the answers may add illnesses
      },
    };
  }
}
