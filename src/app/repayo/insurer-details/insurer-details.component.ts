import { ChangeDetectionStrategy, Component, inject, Injector } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import { SectionComponent } from '../../common/look/section.component';
import {
  AnswerEntries,
  answerEntries,
  isIll,
  outdatesIllnesses,
  withAnswers,
} from '../../common/medical/medical.rules';
import { questionForms } from '../../common/medical/question.form';
import { QuestionsComponent } from '../../common/medical/questions.component';
import { confirmAllNo } from '../../common/medical/still-to-answer.component';
import {
  InsuredFormComponent,
  InsuredSettings,
} from '../../common/proposal/insured-form.component';
import { Insured } from '../../common/proposal/insured.rules';
import { OpenRecord } from '../../common/record/open-record';
import { Globals } from '../../common/session/globals';
import { textForUser } from '../../common/session/text-for-user';
import { AccidentUpdate } from '../../personalaccident-insurance/shared/accident-replies';
import { enterInsured, takePrice } from '../../personalaccident-insurance/shared/accident.rules';
import { ageLimits } from '../../personalaccident-insurance/shared/family';
import {
  InsuredNomineeComponent,
  nomineeForm,
} from '../../personalaccident-insurance/shared/insured-nominee.component';
import { hasAnswered, HEALTH_QUESTIONS, REPAYO_HEALTH, unansweredQuestions } from '../questions';
import { Repayo } from '../repayo.model';
import { REPAYO } from '../repayo.product';
import { RepayoService } from '../repayo.service';

/** Who the borrower is, who receives the money, and how healthy the borrower is. */
@Component({
  selector: 'app-insurer-details',
  imports: [InsuredFormComponent, InsuredNomineeComponent, QuestionsComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-insured-form [title]="title" [record]="record" [settings]="settings">
      <ng-template #below let-person>
        <app-insured-nominee [person]="person" />
        @if (person.form.controls.medicalDetails; as answers) {
          <ui-section heading="Health questions" [hint]="questionsHint">
            <ui-questions [questions]="questions" [form]="answers" [people]="[person]" />
          </ui-section>
        }
      </ng-template>
    </ui-insured-form>
  `,
})
export default class InsurerDetailsComponent {
  private readonly repayo = inject(RepayoService);
  private readonly injector = inject(Injector);
  private readonly relations = inject(Globals).Devazu_NomineeRelationShipsList;

  protected readonly title = textForUser('Tell us about yourself', 'Who is the borrower?');
  protected readonly questions = HEALTH_QUESTIONS.questions;
  protected readonly questionsHint = textForUser(
    'The insurer makes its decision based on your answers.',
    'Read the questions to the customer. The insurer makes its decision based on the answers.',
  );
  protected readonly record = new OpenRecord(REPAYO);
  protected readonly settings: InsuredSettings<Repayo, AccidentUpdate> = {
    asks: ['dateOfBirth', 'gender'],
    ageLimits,
    productFields: (person) => this.ownFields(person),
    entries: ({ insuredDetails }) => insuredDetails,
    enter: (record, people) => this.enter(record, people),
    // A saved quote may keep answers to itself: then a “No” that stands there from the start is none.
    confirm: (record) => {
      const before = this.record.value();
      const lacksSavedAnswers = hasAnswered(before) && unansweredQuestions(before).length > 0;
      const people = REPAYO_HEALTH.people(record);
      const asked = { ...HEALTH_QUESTIONS, questions: unansweredQuestions(before) };
      return confirmAllNo(
        this.injector,
        lacksSavedAnswers ? people : [],
        answerEntries([asked], people),
      );
    },
    waiting: 'Getting the price',
    send: (record) => this.repayo.calculatePremium(record),
    accept: takePrice,
    outdates: outdatesIllnesses(REPAYO_HEALTH),
    next: (record) => {
      const isSick = REPAYO_HEALTH.people(record).some((one) => isIll([HEALTH_QUESTIONS], one));
      return `${REPAYO.root}/${isSick ? 'additional-medical' : 'proposer-details'}`;
    },
  };

  private ownFields(person: Insured): Record<string, AbstractControl> {
    const nominee = nomineeForm(person, this.relations);
    const record = this.record.value();
    if (person !== record.insuredDetails[0]) return { nominee };
    const people = REPAYO_HEALTH.people(record);
    const medicalDetails = questionForms([HEALTH_QUESTIONS], people);
    medicalDetails.patchValue(answerEntries([HEALTH_QUESTIONS], people));
    return { nominee, medicalDetails };
  }

  private enter(record: Repayo, people: readonly Insured[]): void {
    const [{ medicalDetails }] = people as unknown as { medicalDetails: AnswerEntries }[];
    // Before the form's entries replace the answers: only a further "Yes" asks for one more illness.
    const health = REPAYO_HEALTH.people(record).map((one) =>
      withAnswers(one, [HEALTH_QUESTIONS], medicalDetails),
    );
    enterInsured(record, people, this.relations);
    REPAYO_HEALTH.enterAnswers(record, health);
    REPAYO_HEALTH.enterIllnesses(record, health);
  }
}
