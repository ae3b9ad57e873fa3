/*
 * Gives the shared insured form the settings for a Repayo sale. `createProductFields` adds the
 * nominee's fields and, for the first insured person, the health questions, which the template
 * shows only where they exist. `applyInsuredPeople` writes the entries back to a record, `confirm`
 * compares that record with the saved one in `currentSale`, and `send` requests the price. The
 * answers finally decide whether the illness screen comes next.
 */
import { ChangeDetectionStrategy, Component, inject, Injector } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import { SectionComponent } from '../../common/look/section.component';
import {
  AnswerEntries,
  createAnswerEntries,
  createOutdatedIllnessScreenFinder,
  isIll,
  withAnswers,
} from '../../common/medical/medical.rules';
import { createQuestionForms } from '../../common/medical/question.form';
import { QuestionsComponent } from '../../common/medical/questions.component';
import { confirmEveryoneAnsweredNo } from '../../common/medical/still-to-answer.component';
import {
  InsuredFormComponent,
  InsuredFormSettings,
} from '../../common/proposal/insured-form.component';
import { Insured } from '../../common/proposal/insured.rules';
import { CurrentSale } from '../../common/record/current-sale';
import { Globals } from '../../common/session/globals';
import { getTextForUser } from '../../common/session/text-for-user';
import { AccidentUpdate } from '../../personalaccident-insurance/shared/accident-replies';
import {
  applyInsuredPeople,
  applyQuoteUpdate,
} from '../../personalaccident-insurance/shared/accident.rules';
import { getAgeLimitsForRelation } from '../../personalaccident-insurance/shared/family';
import {
  createNomineeForm,
  InsuredNomineeComponent,
} from '../../personalaccident-insurance/shared/insured-nominee.component';
import {
  getUnansweredHealthQuestions,
  hasCompletedHealthForm,
  HEALTH_QUESTIONS,
  REPAYO_HEALTH,
} from '../questions';
import { Repayo } from '../repayo.model';
import { REPAYO } from '../repayo.product';
import { RepayoService } from '../repayo.service';

/** Form for the borrower, the nominee and the health questions. */
@Component({
  selector: 'app-insurer-details',
  imports: [InsuredFormComponent, InsuredNomineeComponent, QuestionsComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-insured-form
      [title]="pageTitle"
      [currentSale]="currentSale"
      [formSettings]="insuredFormSettings"
    >
      <ng-template #below let-person>
        <app-insured-nominee [person]="person" />
        @if (person.form.controls.medicalDetails; as answers) {
          <ui-section heading="Health questions" [hint]="questionsHint">
            <ui-questions
              [questions]="healthQuestions"
              [questionForms]="answers"
              [insuredPeople]="[person]"
            />
          </ui-section>
        }
      </ng-template>
    </ui-insured-form>
  `,
})
export default class InsurerDetailsComponent {
  private readonly repayoService = inject(RepayoService);
  /**
   * Passed on explicitly, because `confirm` runs long after construction, when `inject` can no
   * longer be called.
   */
  private readonly injector = inject(Injector);
  /**
   * Used both to create the nominee's form and to apply its entries, so both work with the same
   * relations.
   */
  private readonly nomineeRelations = inject(Globals).Devazu_NomineeRelationShipsList;

  protected readonly pageTitle = getTextForUser('Tell us about yourself', 'Who is the borrower?');
  protected readonly healthQuestions = HEALTH_QUESTIONS.questions;
  protected readonly questionsHint = getTextForUser(
    'The insurer makes its decision based on your answers.',
    'Read the questions to the customer. The insurer makes its decision based on the answers.',
  );
  protected readonly currentSale = new CurrentSale(REPAYO);
  protected readonly insuredFormSettings: InsuredFormSettings<Repayo, AccidentUpdate> = {
    askedFields: ['dateOfBirth', 'gender'],
    getAgeLimits: getAgeLimitsForRelation,
    createProductFields: (person) => this.createNomineeAndHealthFields(person),
    // Returns the record's own objects. `createNomineeAndHealthFields` recognises the first person
    // by identity, so copies would lose the health questions.
    getInsuredPeople: ({ insuredDetails }) => insuredDetails,
    applyInsuredPeople: (record, insuredPeople) =>
      this.applyInsuredPeopleAndHealthAnswers(record, insuredPeople),
    // If the saved quote omits answers, the form shows a default “No”, which the user has to confirm.
    confirm: (record) => {
      // The saved state, in contrast to `record`, which already holds the new entries. Only the
      // saved state can show which answers were missing. A confirmation is needed only if the
      // health form was completed before and still lacks an answer; otherwise the list of people
      // passed below is empty.
      const currentRecord = this.currentSale.value();
      const savedQuoteOmitsAnswers =
        hasCompletedHealthForm(currentRecord) &&
        getUnansweredHealthQuestions(currentRecord).length > 0;
      const peopleWithHealthQuestions = REPAYO_HEALTH.people(record);
      // A copy of the section with just the unanswered questions, so that questions with a saved
      // answer aren't confirmed again.
      const unansweredSection = {
        ...HEALTH_QUESTIONS,
        questions: getUnansweredHealthQuestions(currentRecord),
      };
      return confirmEveryoneAnsweredNo(
        this.injector,
        // Omits the people's `answers`, because they already include a “Yes” that the user has just chosen.
        // `confirmEveryoneAnsweredNo` would treat it as a saved one.
        savedQuoteOmitsAnswers
          ? peopleWithHealthQuestions.map(({ id, name }) => ({ id, name }))
          : [],
        createAnswerEntries([unansweredSection], peopleWithHealthQuestions),
      );
    },
    busyText: 'Getting the price',
    send: (record) => this.repayoService.calculatePremium(record),
    applyReply: applyQuoteUpdate,
    findOutdatedScreen: createOutdatedIllnessScreenFinder(REPAYO_HEALTH),
    // One person with an illness is enough to require the illness screen; otherwise the sale goes
    // straight to the proposer's details.
    next: (record) => {
      const hasIllness = REPAYO_HEALTH.people(record).some((person) =>
        isIll([HEALTH_QUESTIONS], person),
      );
      return `${REPAYO.root}/${hasIllness ? 'additional-medical' : 'proposer-details'}`;
    },
  };

  /**
   * Everyone gets a nominee form, but only the first insured person, the borrower, gets the health
   * questions. The question forms are created first and then filled with the answers in the saved
   * record. `patchValue` accepts entries for only some of the controls, where `setValue` would
   * throw an error.
   */
  private createNomineeAndHealthFields(person: Insured): Record<string, AbstractControl> {
    const nominee = createNomineeForm(person, this.nomineeRelations);
    const record = this.currentSale.value();
    if (person !== record.insuredDetails[0]) return { nominee };
    const peopleWithHealthQuestions = REPAYO_HEALTH.people(record);
    const medicalDetails = createQuestionForms([HEALTH_QUESTIONS], peopleWithHealthQuestions);
    medicalDetails.patchValue(createAnswerEntries([HEALTH_QUESTIONS], peopleWithHealthQuestions));
    return { nominee, medicalDetails };
  }

  private applyInsuredPeopleAndHealthAnswers(
    record: Repayo,
    insuredPeople: readonly Insured[],
  ): void {
    // The answers come from the extra `medicalDetails` group of the first person, which the type
    // `Insured` doesn't declare, hence the cast. The list must not be empty, because destructuring
    // a missing first person throws an error.
    const [{ medicalDetails }] = insuredPeople as unknown as { medicalDetails: AnswerEntries }[];
    // `withAnswers` needs the previous answers to find a new "Yes", so it is called before the record changes.
    const peopleWithAnswers = REPAYO_HEALTH.people(record).map((person) =>
      withAnswers(person, [HEALTH_QUESTIONS], medicalDetails),
    );
    // The people's details are written first, then the answers and illnesses. The last two calls
    // use the list prepared above, so they don't depend on what this call changes in the record.
    applyInsuredPeople(record, insuredPeople, this.nomineeRelations);
    REPAYO_HEALTH.applyAnswers(record, peopleWithAnswers);
    REPAYO_HEALTH.applyIllnesses(record, peopleWithAnswers);
  }
}
