import { ChangeDetectionStrategy, Component, inject, Injector } from '@angular/core';
import { FormGroup, FormRecord } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { assignTo } from '../../../common/assign-to';
import { SectionComponent } from '../../../common/look/section.component';
import { tellDeclined } from '../../../common/medical/declined.component';
import { PageComponent } from '../../../common/page/page.component';
import { QuoteBarComponent } from '../../../common/page/quote-bar.component';
import { peopleOf } from '../../../common/people/relations';
import { OpenRecord } from '../../../common/record/open-record';
import { Step } from '../../../common/record/step';
import { toReader } from '../../../common/session/reader';
import { HealthPremium } from '../../shared/health-replies';
import { isAccepted } from '../acceptance';
import { isOtherwiseIll, nameConditions } from '../questions';
import { CONDITIONS, conditionsOf, isDeclared, newReadings, readingsOf } from '../readings';
import { TesselInsured, ThpPolicyModel } from '../thp.model';
import { THP } from '../thp.product';
import { takePrice } from '../thp.rules';
import { ThpserviceService } from '../thp.service';
import { ConditionComponent, ConditionForm, conditionForm } from './condition.component';

/** By condition. */
type Told = Record<string, { has: string; bands: Record<string, string> }>;
/** By person. */
interface Entries {
  people: Record<string, Told>;
}

/** Who has asthma, high blood pressure, high cholesterol or diabetes tells how severe it is. */
@Component({
  selector: 'app-subquestions',
  imports: [ConditionComponent, PageComponent, QuoteBarComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page [record]="record" title="Which illness is it?" [lead]="lead">
      @for (person of people; track person.id) {
        <ui-section
          [heading]="person.name"
          [attr.data-of]="person.name"
          hint="Choose at least one illness"
        >
          @for (condition of conditions; track condition.name) {
            <app-condition
              [condition]="condition"
              [form]="form.controls.people.controls[person.id].controls[condition.name]"
            />
          }
        </ui-section>
      }
      <ui-quote-bar [record]="record" action="Continue" (next)="record.take(step, form)" />
    </ui-page>
  `,
})
export default class SubquestionsComponent {
  private readonly thp = inject(ThpserviceService);
  private readonly injector = inject(Injector);

  /** The form that has to know it first: `afterReadings` */
  private readonly wanted = inject(ActivatedRoute).snapshot.queryParamMap.get('then');
  protected readonly lead =
    (this.wanted
      ? 'The saved proposal doesn’t say how severe the illness is. We need this before you can change anything. '
      : '') +
    toReader(
      'Enter the latest values. You can get them from your doctor.',
      'Enter the latest values. The customer can get them from their doctor.',
    );
  protected readonly conditions = CONDITIONS;
  protected readonly record = new OpenRecord(THP);
  protected readonly people = peopleOf(this.record.value().insuredDetailsData).filter(
    (_, at) =>
      this.record.value().insuredDetailsData[at].medicalDetails?.medicalQuestionSix === 'Yes',
  );
  protected readonly form = new FormGroup({
    people: new FormRecord(
      Object.fromEntries(
        this.people.map(({ id }) => [
          id,
          new FormRecord<ConditionForm>(
            Object.fromEntries(CONDITIONS.map((one) => [one.name, conditionForm(one)])),
          ),
        ]),
      ),
    ),
  });
  protected readonly step: Step<ThpPolicyModel, HealthPremium> = {
    waiting: 'Getting the price',
    enter: (record, { people }: Entries) => {
      peopleOf(record.insuredDetailsData).forEach(({ id }, at) => {
        if (people[id]) enterReadings(record.insuredDetailsData[at], people[id]);
      });
    },
    prepare: ({ insuredDetailsData: all }) =>
      peopleOf(all).flatMap(({ name }, at) =>
        all[at].medicalDetails?.medicalQuestionSix === 'Yes' && !conditionsOf(all[at]).length
          ? `Choose at least one condition for ${name}, or answer “No” to the last health question`
          : [],
      ),
    // Asked once: with the health questions, if there was anything else.
    confirm: async (record) => isOtherwiseIll(record) || isAccepted(this.injector, record),
    send: (record) => this.thp.calculatePremium(record),
    accept: takePrice,
    refused: tellDeclined(),
    next: () => {
      if (!this.wanted) return `${THP.root}/additional-medical`;
      this.record.note({ isUnsaved: true }); // the summary saves it, whatever becomes of that form
      // Without a query, a complete sale would pass the form.
      return `${THP.root}/${this.wanted}?after=subquestions`;
    },
  };

  constructor() {
    const { form, record } = this;
    const members = record.value().insuredDetailsData;
    const people = Object.fromEntries(
      peopleOf(members)
        .map(({ id }, at) => [id, toldBy(members[at])] as const)
        .filter(([id]) => id in form.controls.people.controls),
    );
    form.patchValue(record.draft<Entries>({ people }, form));
  }
}

function toldBy(person: TesselInsured): Told {
  const readings = readingsOf(person);
  const told = CONDITIONS.map(({ name, readings: places }) => [
    name,
    {
      has: isDeclared(readings, places) ? 'Yes' : 'No',
      bands: Object.fromEntries(places.map((at) => [at, readings[at]?.value ?? ''])),
    },
  ]);
  return Object.fromEntries(told) as Told;
}

function enterReadings(person: TesselInsured, told: Told): void {
  const before = conditionsOf(person);
  const readings = newReadings();
  for (const { name, readings: places } of CONDITIONS) {
    const { has, bands } = told[name];
    if (has !== 'Yes') continue;
    for (const at of places) assignTo(readings[at], { answer: 'Yes', value: bands[at] });
  }
  person.MedicalQuestionAndAnswer![5].medicalQuestionSubQuestions = readings;
  nameConditions(person, before);
}
