/*
 * Collects the health readings of the people who answered "Yes" to the last health question, and
 * requests a new price with them. The fields build on each other in their order: the sale gives
 * the people, and the people give the form. The constructor then fills the form with the saved
 * readings or a draft. On submission, `priceStep` writes the entries to the record, which also
 * updates the list of illnesses, and decides which screen comes next.
 */
import { ChangeDetectionStrategy, Component, inject, Injector } from '@angular/core';
import { FormGroup, FormRecord } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { assignKnownFields } from '../../../common/assign-to';
import { SectionComponent } from '../../../common/look/section.component';
import { injectDeclinedDialogOpener } from '../../../common/medical/declined.component';
import { PageComponent } from '../../../common/page/page.component';
import { QuoteBarComponent } from '../../../common/page/quote-bar.component';
import { toLabelledPeople } from '../../../common/people/relations';
import { CurrentSale } from '../../../common/record/current-sale';
import { Step } from '../../../common/record/step';
import { getTextForUser } from '../../../common/session/text-for-user';
import { HealthPremium } from '../../shared/health-replies';
import { askToConfirmYesAnswers } from '../confirm-answers';
import { hasYesBeforeLastQuestion, updateIllnessRows } from '../questions';
import {
  conditionNames,
  getMedicalReadings,
  hasCondition,
  HEALTH_CONDITIONS,
  newReadings,
} from '../readings';
import { TesselInsured, ThpPolicyModel } from '../thp.model';
import { THP } from '../thp.product';
import { applyTesselPriceAndDates } from '../thp.rules';
import { ThpserviceService } from '../thp.service';
import { ConditionComponent, ConditionForm, createConditionForm } from './condition.component';

/** The entries for one person, by the name of the condition. */
type ConditionEntries = Record<string, { has: string; bands: Record<string, string> }>;
/** The entries of the whole form, by the id of the insured person. */
interface SubquestionsEntries {
  people: Record<string, ConditionEntries>;
}

/** Asks which people have asthma, high blood pressure, high cholesterol or diabetes, and how severe the illness is. */
@Component({
  selector: 'app-subquestions',
  imports: [ConditionComponent, PageComponent, QuoteBarComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page [currentSale]="currentSale" title="Which illness is it?" [intro]="introText">
      @for (person of peopleNeedingReadings; track person.id) {
        <ui-section
          [heading]="person.name"
          [attr.data-of]="person.name"
          hint="Choose at least one illness"
        >
          @for (condition of healthConditions; track condition.name) {
            <app-condition
              [condition]="condition"
              [conditionForm]="
                readingsForm.controls.people.controls[person.id].controls[condition.name]
              "
            />
          }
        </ui-section>
      }
      <ui-quote-bar
        [currentSale]="currentSale"
        buttonLabel="Continue"
        (buttonClicked)="currentSale.submit(priceStep, readingsForm)"
      />
    </ui-page>
  `,
})
export default class SubquestionsComponent {
  private readonly thpService = inject(ThpserviceService);
  /**
   * `askToConfirmYesAnswers` runs during the submission, when `inject` no longer works, so it gets
   * the injector from here.
   */
  private readonly injector = inject(Injector);

  /** The screen that the user wanted to open when `readingsGuard` opened this screen instead. */
  private readonly returnScreen = inject(ActivatedRoute).snapshot.queryParamMap.get('then');
  protected readonly introText =
    (this.returnScreen
      ? 'The saved proposal doesn’t say how severe the illness is. We need this before you can change anything. '
      : '') +
    getTextForUser(
      'Enter the latest values. You can get them from your doctor.',
      'Enter the latest values. The customer can get them from their doctor.',
    );
  protected readonly healthConditions = HEALTH_CONDITIONS;
  protected readonly currentSale = new CurrentSale(THP);
  /**
   * The filter looks up each person by index, so `toLabelledPeople` has to keep the order and
   * number of the insured people. The list is made once and doesn't follow later changes to the
   * sale.
   */
  protected readonly peopleNeedingReadings = toLabelledPeople(
    this.currentSale.value().insuredDetailsData,
  ).filter(
    (_, index) =>
      this.currentSale.value().insuredDetailsData[index].medicalDetails?.medicalQuestionSix ===
      'Yes',
  );
  /**
   * The nesting matches `SubquestionsEntries`: the person's id, then the name of the condition,
   * then `has` and `bands`.
   */
  protected readonly readingsForm = new FormGroup({
    people: new FormRecord(
      Object.fromEntries(
        this.peopleNeedingReadings.map(({ id }) => [
          id,
          new FormRecord<ConditionForm>(
            Object.fromEntries(
              HEALTH_CONDITIONS.map((condition) => [
                condition.name,
                createConditionForm(condition),
              ]),
            ),
          ),
        ]),
      ),
    ),
  });
  protected readonly priceStep: Step<ThpPolicyModel, HealthPremium> = {
    busyText: 'Getting the price',
    applyEntries: (record, { people }: SubquestionsEntries) => {
      toLabelledPeople(record.insuredDetailsData).forEach(({ id }, index) => {
        // People without a form have no entries here, and their answers and illnesses stay as they
        // are.
        if (people[id]) applyConditionEntries(record.insuredDetailsData[index], people[id]);
      });
    },
    // The form itself accepts "No" for all four conditions, so this check has to catch it. It
    // looks at the readings in the record, which means that the entries must have been applied
    // before. `flatMap` drops the empty arrays, so the result has one message for each person
    // without a condition.
    prepareAndValidate: ({ insuredDetailsData: insuredPeople }) =>
      toLabelledPeople(insuredPeople).flatMap(({ name }, index) =>
        insuredPeople[index].medicalDetails?.medicalQuestionSix === 'Yes' &&
        !conditionNames(insuredPeople[index]).length
          ? `Choose at least one illness for ${name}, or answer “No” to the last health question`
          : [],
      ),
    // If somebody answered "Yes" to another health question, the previous screen has already asked for confirmation.
    confirm: async (record) =>
      hasYesBeforeLastQuestion(record) || askToConfirmYesAnswers(this.injector, record),
    send: (record) => this.thpService.calculatePremium(record),
    applyReply: applyTesselPriceAndDates,
    onRefusal: injectDeclinedDialogOpener(),
    next: () => {
      // Without a screen to return to, the user goes on to the illnesses, where conditions added
      // by `updateIllnessRows` still need a date of diagnosis.
      if (!this.returnScreen) return `${THP.root}/additional-medical`;
      this.currentSale.updateLocalState({ isUnsaved: true }); // the summary saves the readings, even if that form is never submitted
      // The query parameter makes the app open the form even if the sale is complete. Otherwise, the summary would
      // open.
      return `${THP.root}/${this.returnScreen}?after=subquestions`;
    },
  };

  constructor() {
    const { readingsForm, currentSale } = this;
    const members = currentSale.value().insuredDetailsData;
    // Leaves out people who have no form on this screen.
    const people = Object.fromEntries(
      toLabelledPeople(members)
        .map(({ id }, index) => [id, readConditionEntries(members[index])] as const)
        .filter(([id]) => id in readingsForm.controls.people.controls),
    );
    readingsForm.patchValue(
      currentSale.restoreAndTrackDraft<SubquestionsEntries>({ people }, readingsForm),
    );
  }
}

function readConditionEntries(person: TesselInsured): ConditionEntries {
  const readings = getMedicalReadings(person);
  // One "Yes" is enough for `has`. If a saved quote has only the diastolic reading, with "Below
  // 100", the entries are "Yes" and the ranges { 1: "Below 100", 2: "" }, so the user sees the
  // condition as chosen and the systolic range as open.
  const entries = HEALTH_CONDITIONS.map(({ name, readingIndexes: indexes }) => [
    name,
    {
      has: hasCondition(readings, indexes) ? 'Yes' : 'No',
      bands: Object.fromEntries(indexes.map((index) => [index, readings[index]?.value ?? ''])),
    },
  ]);
  return Object.fromEntries(entries) as ConditionEntries;
}

function applyConditionEntries(person: TesselInsured, entries: ConditionEntries): void {
  // Has to come before the new readings are stored, because `updateIllnessRows` compares the
  // earlier conditions with the current ones to find the rows to add or remove.
  const conditionsBefore = conditionNames(person);
  // Starts from readings that are all "No" and without a value, so a condition that the user has
  // switched to "No" leaves no old range behind.
  const readings = newReadings();
  for (const { name, readingIndexes: indexes } of HEALTH_CONDITIONS) {
    const { has: conditionAnswer, bands: chosenBands } = entries[name];
    if (conditionAnswer !== 'Yes') continue;
    // High blood pressure sets the readings 1 and 2 to "Yes", each with its own range.
    for (const index of indexes)
      assignKnownFields(readings[index], { answer: 'Yes', value: chosenBands[index] });
  }
  // Needs the six recorded answers that `TESSEL_HEALTH.applyAnswers` creates, and throws an error
  // if the person has none.
  person.MedicalQuestionAndAnswer![5].medicalQuestionSubQuestions = readings;
  updateIllnessRows(person, conditionsBefore);
}
