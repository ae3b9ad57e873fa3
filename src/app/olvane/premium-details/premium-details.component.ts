/*
 * Asks the health questions and decides whether the sale may go on. The constructor fills the form
 * from the record and its draft, and submitHealthAnswers hands the form to CurrentSale with
 * callbacks that copy the answers into the record, check them and handle the reply. With only "No"
 * answers, a price is requested and the proposer details come next. Otherwise no request is made,
 * the sale is marked as declined and the contact numbers appear.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { of } from 'rxjs';
import { environment } from '../../../environments/environment';
import { assignKnownFields } from '../../common/assign-to';
import { ChoiceComponent } from '../../common/fields/choice.component';
import { textControl } from '../../common/fields/text-control';
import { Fact, FactsComponent } from '../../common/look/facts.component';
import { IconComponent } from '../../common/look/icon.component';
import { MessageComponent } from '../../common/look/message.component';
import { SectionComponent } from '../../common/look/section.component';
import { PageComponent } from '../../common/page/page.component';
import { QuoteBarComponent } from '../../common/page/quote-bar.component';
import { CurrentSale } from '../../common/record/current-sale';
import { HealthAnswers } from '../olvane.model';
import { OLVANE } from '../olvane.product';
import { applyPriceAndUpdateConsent } from '../olvane.rules';
import { OlvaneService } from '../olvane.service';
import { hasOnlyNoAnswers, HEALTH_QUESTIONS } from '../questions';

const DECLINED_MESSAGE =
  'The medical conditions as declared by you need further scrutiny at our end and hence you will not be able to purchase this policy now. Request you to get in touch with our team on the below numbers for more details regarding this.';

/** Form with the health questions. Students can buy the policy only if they answer "No" to all of them. */
@Component({
  selector: 'app-premium-details',
  imports: [
    ChoiceComponent,
    FactsComponent,
    IconComponent,
    MatButton,
    MessageComponent,
    PageComponent,
    QuoteBarComponent,
    SectionComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page
      title="Is the student healthy?"
      [intro]="'Quote ' + currentSale.value().quoteId"
      [currentSale]="currentSale"
    >
      @if (isSaleDeclined()) {
        <ui-message top>
          <p>Contact</p>
          @for (contact of healthContactNumbers; track contact) {
            <p>
              <a matButton [href]="'tel:' + contact.replace(nonDigitPattern, '')">
                <ui-icon matButtonIcon name="phone" />{{ contact }}
              </a>
            </p>
          }
        </ui-message>
      }
      <ui-section heading="Cover">
        <ui-facts [facts]="getStudentFacts()" />
      </ui-section>
      <ui-section heading="Health questions">
        @for (question of healthQuestions; track question.answerField) {
          <ui-choice
            class="line"
            [label]="question.ask"
            [hint]="question.hint ?? ''"
            [control]="healthAnswersForm.controls[question.answerField]"
          />
        }
      </ui-section>
      <ui-quote-bar
        buttonLabel="Continue"
        [currentSale]="currentSale"
        (buttonClicked)="submitHealthAnswers()"
      />
    </ui-page>
  `,
})
export default class PremiumDetailsComponent {
  private readonly olvaneService = inject(OlvaneService);

  protected readonly currentSale = new CurrentSale(OLVANE);
  protected readonly healthQuestions = HEALTH_QUESTIONS;
  /**
   * The template reads this signal, so setting it from the send callback refreshes the view even
   * with OnPush.
   */
  protected readonly isSaleDeclined = signal(false);
  protected readonly healthContactNumbers = environment.olvane.healthContacts;
  /**
   * The g flag makes replace drop every character that isn't a digit, not just the first one:
   * "1800 123-456" becomes "tel:1800123456". The link text keeps the number as written.
   */
  protected readonly nonDigitPattern = /\D/g;
  /**
   * The control names must equal the answerField values in HEALTH_QUESTIONS, because the template
   * looks up each control by that name.
   */
  protected readonly healthAnswersForm = new FormGroup({
    undergoneInvestigation1: textControl(),
    isOMTreatment1: textControl(),
    consultedDoctor1: textControl(),
  });

  constructor() {
    const record = this.currentSale.value();
    // A missing or empty answer becomes "No", while a stored "Yes" stays. Without a draft, a
    // student who changes nothing therefore submits "No" to each question.
    const answers = {
      undergoneInvestigation1: record.undergoneInvestigation1 || 'No',
      isOMTreatment1: record.isOMTreatment1 || 'No',
      consultedDoctor1: record.consultedDoctor1 || 'No',
    };
    // setValue throws if a key is missing or unknown, so a new question needs an entry here, in
    // the form group and in HEALTH_QUESTIONS.
    this.healthAnswersForm.setValue(
      this.currentSale.restoreAndTrackDraft(answers, this.healthAnswersForm),
    );
  }

  /**
   * coverText and customer are taken off OLVANE and called on their own, so neither may depend on
   * OLVANE being its this value.
   */
  protected getStudentFacts(): Fact[] {
    const { coverText, customer } = OLVANE;
    const record = this.currentSale.value();
    const { firstName, lastName } = customer(record);
    return [
      ['Student', `${firstName} ${lastName}`],
      ['Sum insured', coverText(record)],
    ];
  }

  protected submitHealthAnswers(): void {
    // Hides the contact numbers of an earlier attempt, so that they don't stay on screen after a
    // "Yes" was changed to "No".
    this.isSaleDeclined.set(false);
    this.currentSale.submit(
      {
        busyText: 'Checking the answers',
        // The void operator discards the result of assignKnownFields, so submit gets undefined
        // from this callback.
        applyEntries: (record, answers) => void assignKnownFields(record, answers as HealthAnswers),
        // The check reads the answers from the record and not from the form, so it depends on
        // applyEntries having copied them there first.
        send: (record) => {
          if (hasOnlyNoAnswers(record))
            return this.olvaneService.getCalculatePreminumService(record, 'accepted');
          this.currentSale.storeRecord(); // so that a "Yes" still stops the sale after the user has left this screen
          this.isSaleDeclined.set(true);
          // A refusal has the shape of a failed reply and is wrapped in an observable, so submit
          // can handle it like an answer from the service, though nothing was sent.
          return of({ ok: false, messages: [DECLINED_MESSAGE] });
        },
        applyReply: applyPriceAndUpdateConsent,
        next: () => `${OLVANE.root}/proposer-details`,
      },
      this.healthAnswersForm,
    );
  }
}
