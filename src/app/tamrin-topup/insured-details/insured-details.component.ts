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
import { merge } from 'rxjs';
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
import { outdatesIllnesses } from '../../common/medical/medical.rules';
import { QuestionForm, questionForms } from '../../common/medical/question.form';
import { QuestionsComponent } from '../../common/medical/questions.component';
import { isNoMeant, StillToAnswerComponent } from '../../common/medical/still-to-answer.component';
import { PageComponent } from '../../common/page/page.component';
import { QuoteBarComponent } from '../../common/page/quote-bar.component';
import { CityComponent } from '../../common/people/city.component';
import { placeForm } from '../../common/people/city.form';
import { FamilyComponent } from '../../common/people/family.component';
import {
  Family,
  familyInWords,
  membersOf,
  stayersChosen,
  stayersOf,
} from '../../common/people/family.rules';
import { notEmpty } from '../../common/people/members.form';
import { StayersComponent } from '../../common/people/stayers.component';
import { TypedPeople } from '../../common/people/typed-people';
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
  leftOf,
  stampEmployee,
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
    StayersComponent,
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
        <ui-message top>The family can no longer be changed</ui-message>
      }
      <ui-section heading="Family" [hint]="rules.hint">
        <ui-family
          [relations]="rules.relations"
          [maxChildren]="rules.maxChildren"
          [control]="fields.family"
        />
        <ui-stayers [family]="family()" [members]="known()" [control]="fields.staying" />
      </ui-section>

      @for (people of [people()]; track people) {
        @if (family().length) {
          <ui-section heading="People" hint="Enter the names as written on the identity documents">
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
        pageLinks="terms"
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
    staying: new FormControl<string[]>([], { nonNullable: true }),
    people: new FormRecord<PersonForm>({}),
    answers: new FormRecord<QuestionForm>({}),
    left: new FormControl<FamilyEntries['left']>({}, { nonNullable: true }),
    place: placeForm(),
    panNumber: textControl(pan),
  });
  protected readonly people = signal(this.form.controls.people);
  protected readonly family = follow(this.form, ({ controls }) => controls.family.value);
  protected readonly known = follow(this.form, () => this.everybody());
  protected readonly persons = follow(this.form, () => peopleIn(this.people()));
  protected readonly joined = follow(this.form, () =>
    joinedIn(this.stored, this.people(), !!this.record.notes.isComplete),
  );

  /** Also of those who have left, by their ids. */
  private readonly forms = {
    ...peopleForm(this.stored.insuredDetailsData, this.questions).controls,
  };

  private readonly typed = new TypedPeople(this.record, (record) => record.insuredDetailsData);
  private readonly step: Step<HealthPolicyModel, HealthPremium> = {
    waiting: 'Getting the price',
    enter: (record, entries: FamilyEntries) => {
      stampEmployee(record, this.pages.getPageModel('employeeName'));
      enterInsured(record, entries, this.stored.insuredDetailsData);
    },
    confirm: () =>
      isNoMeant(this.injector, this.joined(), this.form.controls.answers.getRawValue()),
    send: (record) => this.topUp.calculatePremium(record),
    accept: (record, price) => {
      takePrice(record, price);
      const everybody = Object.keys(this.forms); // whoever was known comes first, in their order
      const places = Object.keys(this.people().controls).map((id) => everybody.indexOf(id));
      this.typed.keep(record, places);
    },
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
    this.choose(entries);
    const { answers, people } = form.getRawValue() as FamilyEntries;
    assignTo(entries, { answers, people }); // whoever is there from the start was not entered
    const draft = record.draft(entries, form);
    const isOther =
      String(draft.family) !== String(entries.family) || Object.keys(draft.left).length > 0;
    const { panNumber, place } = draft;
    const typed = this.locked && isOther ? { ...entries, panNumber, place } : draft; // see `ui-premium-form`
    const leavers = Object.entries(typed.left).map(([id, one]) => [id, one.entries] as const);
    for (const [id, one] of [...Object.entries(typed.people), ...leavers]) {
      this.formOf(id, one.relationshipWithProposer).patchValue(one);
    }
    this.choose(typed);
    form.patchValue(typed);
    const { family, staying } = form.controls;
    staying.addValidators(stayersChosen(() => [family.value, this.everybody()]));
    staying.updateValueAndValidity({ emitEvent: false }); // a draft may leave it open
    merge(family.valueChanges, staying.valueChanges).subscribe(() =>
      this.choose(form.getRawValue() as FamilyEntries),
    );
    form.valueChanges.subscribe(() => staying.updateValueAndValidity({ emitEvent: false }));
    if (this.locked) form.controls.family.disable();
  }

  /** Until the first price the record doesn't tell whose employee buys. */
  private employeesRecord(): HealthPolicyModel {
    const record = structuredClone(this.record.value());
    stampEmployee(record);
    return record;
  }

  private everybody() {
    return Object.entries(this.forms).map(([id, form]) => ({ id, ...form.getRawValue() }));
  }

  private formOf(id: string, relation: string): PersonForm {
    const { controls } = peopleForm([newBankInsured(relation)], this.questions);
    return (this.forms[id] ??= Object.values(controls)[0]);
  }

  /** Whoever stays keeps what was typed about them, and so does whoever comes back. */
  private choose(entries: FamilyEntries): void {
    const { form, forms, sections } = this;
    const { family, staying } = entries;
    const relationOf = (one: { relationshipWithProposer: string }) => one.relationshipWithProposer;
    const members = membersOf(
      family,
      stayersOf(family, this.everybody(), staying),
      relationOf,
      (relation) => {
        const others = this.everybody().filter((one) => relationOf(one) === relation).length;
        const id = others ? `${relation} ${others + 1}` : relation;
        return { id, ...this.formOf(id, relation).getRawValue() };
      },
    );
    const ids = members.map(({ id }) => id);
    const people = new FormRecord(Object.fromEntries(ids.map((id) => [id, forms[id]])));
    followSelf(people, this.stored.insuredDetailsData);
    const questions = questionForms(sections, peopleIn(people));
    questions.patchValue(answersOf(sections, ids, entries));
    form.setControl('people', people);
    form.setControl('answers', questions);
    form.controls.left.setValue(leftOf(ids, entries));
    this.people.set(people);
  }

  protected goOn(): void {
    const { family, staying } = this.form.controls;
    const isFamily = (family.valid && staying.valid) || this.locked;
    if (isFamily && this.panels()?.goOn()) return;
    this.record.take(this.step, this.form);
  }

  protected async startAnew(): Promise<void> {
    if (!(await runInInjectionContext(this.injector, leaveSale))) return;
    forgetJourneys();
    location.reload();
  }
}
