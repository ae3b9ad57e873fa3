import {
  ChangeDetectionStrategy,
  Component,
  inject,
  Injector,
  runInInjectionContext,
  signal,
  viewChild,
} from '@angular/core';
import { FormControl, FormGroup, FormRecord } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatDialog } from '@angular/material/dialog';
import { RouterLink } from '@angular/router';
import { assignTo } from '../../common/assign-to';
import { follow } from '../../common/fields/control-state';
import { textControl } from '../../common/fields/text-control';
import { TextComponent } from '../../common/fields/text.component';
import { pan } from '../../common/fields/validators';
import { PolicyTermsComponent } from '../../common/files/policy-terms.component';
import { MessageComponent } from '../../common/look/message.component';
import { onceUncovered } from '../../common/look/once-uncovered';
import { READ_OUT } from '../../common/look/read-out';
import { SectionComponent } from '../../common/look/section.component';
import { DeclinedComponent } from '../../common/medical/declined.component';
import { answerEntries, outdatesIllnesses } from '../../common/medical/medical.rules';
import { QuestionForm, questionForms } from '../../common/medical/question.form';
import { QuestionsComponent } from '../../common/medical/questions.component';
import { isNoMeant, StillToAnswerComponent } from '../../common/medical/still-to-answer.component';
import { PageComponent } from '../../common/page/page.component';
import { QuoteBarComponent } from '../../common/page/quote-bar.component';
import { CityComponent } from '../../common/people/city.component';
import { placeForm } from '../../common/people/city.form';
import { FamilyComponent } from '../../common/people/family.component';
import { Family, familyInWords } from '../../common/people/family.rules';
import { notEmpty } from '../../common/people/members.form';
import { InsuredPeopleComponent } from '../../common/proposal/insured-people.component';
import {
  followSelf,
  peopleForm,
  peopleIn,
  PersonForm,
} from '../../common/proposal/insured-person.form';
import { InsuredQuestions } from '../../common/proposal/insured.rules';
import { leaveSale } from '../../common/record/leave';
import { isLocked } from '../../common/record/locked';
import { openFirst } from '../../common/record/open-first';
import { Step } from '../../common/record/step';
import { Globals } from '../../common/session/globals';
import { forgetJourneys } from '../../common/session/journeys';
import { ModelDataService } from '../../common/session/model-data.service';
import { HealthPremium } from '../../health-insurance/shared/health-replies';
import { takePrice } from '../../health-insurance/varel-topup/varel-topup.rules';
import { VarelTopupService } from '../../health-insurance/varel-topup/varel-topup.service';
import { BANKS_EDITION } from '../../health/banks-edition';
import { ageLimits } from '../../health/family';
import { HealthPolicyModel, newBankInsured } from '../../health/health.model';
import { BANK_HEALTH } from '../../health/questions';
import { FAMILY } from '../family';
import { TAMRIN_TOPUP } from '../tamrin-topup.product';
import {
  answersOf,
  enterInsured,
  FamilyEntries,
  familyEntries,
  joinedIn,
  stampEmployee,
  withBack,
} from './insured.rules';

/** Everything that the price depends on, on one page. */
@Component({
  selector: 'app-insured-details',
  imports: [
    CityComponent,
    FamilyComponent,
    InsuredPeopleComponent,
    MatButton,
    MessageComponent,
    PageComponent,
    PolicyTermsComponent,
    QuestionsComponent,
    QuoteBarComponent,
    RouterLink,
    SectionComponent,
    StillToAnswerComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form.controls;
    <ui-page
      title="Who should be covered?"
      lead="Your sum insured is ₹15 lakh. You, or another policy, pay the first ₹2 lakh."
      [record]="record"
    >
      @if (locked) {
        <ui-message top>The family stays as it is</ui-message>
      }
      <ui-section heading="Family" [hint]="rules.hint">
        <ui-family
          [relations]="rules.relations"
          [maxChildren]="rules.maxChildren"
          [control]="fields.family"
        />
      </ui-section>

      @for (people of [people()]; track people) {
        @if (family().length) {
          <ui-section heading="People" hint="As written on their identity papers">
            <ui-insured-people [form]="people" [questions]="questions" [edited]="record.edited()" />
          </ui-section>
          @if (joined().length) {
            <ui-message kind="warn"><ui-still-to-answer [people]="joined()" /></ui-message>
          }
          @for (section of sections; track section.heading) {
            <ui-section [heading]="section.heading">
              <ui-questions
                [questions]="section.questions"
                [form]="fields.answers"
                [people]="persons()"
              />
            </ui-section>
          }
        }
      }

      <ui-section heading="You">
        <div class="fields">
          <ui-city [form]="fields.place" />
          <ui-text label="PAN (optional)" capitals [control]="fields.panNumber" />
        </div>
      </ui-section>

      <div class="stack">
        @if (record.wasStored) {
          <button matButton type="button" (click)="startAnew()">Start a new quote</button>
        }
        <a matButton routerLink="/health/search-pending-quotes">Find my quote</a>
        <ui-policy-terms document="Annexures_TAMRIN1.pdf" />
      </div>
      <ui-quote-bar
        action="See the price"
        [record]="record.edited() ? undefined : record"
        [note]="inWords(family())"
        (next)="goOn()"
      />
    </ui-page>
  `,
})
export default class InsuredDetailsComponent {
  private readonly topUp = inject(VarelTopupService);
  private readonly pages = inject(ModelDataService);
  private readonly dialogs = inject(MatDialog);
  private readonly injector = inject(Injector);
  private readonly panels = viewChild(InsuredPeopleComponent);

  protected readonly record = openFirst(TAMRIN_TOPUP);
  private readonly stored = this.employeesRecord();
  protected readonly locked = isLocked(this.record);
  protected readonly rules = FAMILY;
  protected readonly sections = BANK_HEALTH.sections(this.stored);
  protected readonly inWords = familyInWords;
  protected readonly questions: InsuredQuestions = {
    asks: BANKS_EDITION.people!.asks!,
    ageLimits,
    occupations: inject(Globals).Devazu_MasterOccupationsList,
  };

  protected readonly form = new FormGroup({
    family: new FormControl<Family>([], {
      nonNullable: true,
      validators: [
        notEmpty,
        ({ value }) => {
          const problem = FAMILY.problem(value as Family);
          return problem ? { rule: problem } : null;
        },
      ],
    }),
    people: new FormRecord<PersonForm>({}),
    answers: new FormRecord<QuestionForm>({}),
    place: placeForm(),
    panNumber: textControl(pan),
  });
  protected readonly people = signal(this.form.controls.people);
  protected readonly family = follow(this.form, ({ controls }) => controls.family.value);
  protected readonly persons = follow(this.form, () => peopleIn(this.people()));
  protected readonly joined = follow(this.form, () =>
    joinedIn(this.record.value(), this.people(), !!this.record.notes.isComplete),
  );

  private readonly step: Step<HealthPolicyModel, HealthPremium> = {
    waiting: 'Getting the price',
    enter: (record, entries: FamilyEntries) => {
      stampEmployee(record, this.pages.getPageModel('employeeName'));
      enterInsured(record, entries);
    },
    confirm: () =>
      isNoMeant(this.injector, this.joined(), this.form.controls.answers.getRawValue()),
    send: (record) => this.topUp.calculatePremium(record),
    accept: takePrice,
    refused: (reason) => {
      if (reason === 'declined')
        onceUncovered(() => this.dialogs.open(DeclinedComponent, READ_OUT));
    },
    outdates: outdatesIllnesses(BANK_HEALTH, 'tamrin-topup/proposer-details'),
    next: () => '/tamrin-topup/proposer-details',
  };

  constructor() {
    const { form, record } = this;
    const entries = familyEntries(this.stored);
    this.choose(entries.family, entries);
    const { answers, people } = form.getRawValue() as FamilyEntries;
    assignTo(entries, { answers, people }); // whoever is there from the start was not entered
    const draft = record.draft(entries, form);
    // See `ui-premium-form`. Whoever was taken out there took their answers along.
    const isOther = this.locked && String(draft.family) !== String(entries.family);
    const fixed = isOther && { answers: entries.answers, family: entries.family };
    const typed = { ...draft, ...fixed };
    this.choose(typed.family, typed);
    form.patchValue(typed);
    form.controls.family.valueChanges.subscribe((family) =>
      this.choose(family, form.getRawValue() as FamilyEntries),
    );
    if (this.locked) form.controls.family.disable();
  }

  /** Until the first price the record doesn't tell whose employee buys. */
  private employeesRecord(): HealthPolicyModel {
    const record = structuredClone(this.record.value());
    stampEmployee(record);
    return record;
  }

  /** Whoever stays keeps what was typed about them. */
  private choose(family: Family, { answers }: Pick<FamilyEntries, 'answers'>): void {
    const { controls } = this.form;
    const known = [...this.stored.insuredDetailsData];
    const members = family.map((relation) => {
      const at = known.findIndex((one) => one.relationshipWithProposer === relation);
      return at < 0 ? newBankInsured(relation) : known.splice(at, 1)[0];
    });
    const forms = Object.entries(peopleForm(members, this.questions).controls);
    const people = new FormRecord<PersonForm>(
      Object.fromEntries(forms.map(([id, form]) => [id, controls.people.controls[id] ?? form])),
    );
    followSelf(people, members);
    const persons = peopleIn(people);
    const questions = questionForms(this.sections, persons);
    const told = BANK_HEALTH.people({ ...this.stored, insuredDetailsData: members });
    const back = answerEntries(
      this.sections,
      told.filter(({ id }) => !(id in controls.people.controls)),
    );
    questions.patchValue(withBack(answersOf(persons, answers), back));
    this.form.setControl('people', people);
    this.form.setControl('answers', questions);
    this.people.set(people);
  }

  protected goOn(): void {
    const isFamily = this.form.controls.family.valid || this.locked;
    if (isFamily && this.panels()?.goOn()) return;
    this.record.take(this.step, this.form);
  }

  protected async startAnew(): Promise<void> {
    if (!(await runInInjectionContext(this.injector, leaveSale))) return;
    forgetJourneys();
    location.reload();
  }
}
