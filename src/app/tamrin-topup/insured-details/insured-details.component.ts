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
import { formSignal } from '../../common/fields/control-state';
import { textControl } from '../../common/fields/text-control';
import { TextComponent } from '../../common/fields/text.component';
import { panValidator } from '../../common/fields/validators';
import { PolicyTermsComponent } from '../../common/files/policy-terms.component';
import { afterBusy } from '../../common/look/after-busy';
import { DIALOG_DESCRIPTION } from '../../common/look/dialog-description';
import { MessageComponent } from '../../common/look/message.component';
import { SectionComponent } from '../../common/look/section.component';
import { DeclinedComponent } from '../../common/medical/declined.component';
import { outdatesIllnesses } from '../../common/medical/medical.rules';
import { QuestionForm, questionForms } from '../../common/medical/question.form';
import { QuestionsComponent } from '../../common/medical/questions.component';
import {
  confirmAllNo,
  StillToAnswerComponent,
} from '../../common/medical/still-to-answer.component';
import { canLeaveSale } from '../../common/navigation/leave';
import { PageComponent } from '../../common/page/page.component';
import { QuoteBarComponent } from '../../common/page/quote-bar.component';
import { CityComponent } from '../../common/people/city.component';
import { cityForm } from '../../common/people/city.form';
import { FamilyComponent } from '../../common/people/family.component';
import {
  Family,
  familyInWords,
  stayingMembers,
  stayingMembersValidator,
  updateMembers,
} from '../../common/people/family.rules';
import { familyRequired } from '../../common/people/members.form';
import { PeopleDrafts } from '../../common/people/people-drafts';
import { StayingMembersComponent } from '../../common/people/staying-members.component';
import { isPlanLocked } from '../../common/product/locked';
import { InsuredPeopleComponent } from '../../common/proposal/insured-people.component';
import {
  labelledPeople,
  peopleForm,
  PersonForm,
  prefillFromProposer,
} from '../../common/proposal/insured-person.form';
import { InsuredQuestions } from '../../common/proposal/insured.rules';
import { openFirstForm } from '../../common/record/open-first-form';
import { Step } from '../../common/record/step';
import { clearLastSale } from '../../common/session/clear-last-sale';
import { Globals } from '../../common/session/globals';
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
  answersOfPresent,
  enterInsured,
  FamilyEntries,
  familyEntries,
  newMembersToAnswer,
  removedPeople,
  setEmployee,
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
    StayingMembersComponent,
    StillToAnswerComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form.controls;
    <ui-page
      title="Who should be covered?"
      intro="Your sum insured is ₹15 lakh. You, or another policy, pay the first ₹2 lakh."
      [record]="record"
    >
      @if (isLocked) {
        <ui-message top>The family can no longer be changed</ui-message>
      }
      <ui-section heading="Family" [hint]="familyRules.hint">
        <ui-family
          [relations]="familyRules.relations"
          [maxChildren]="familyRules.maxChildren"
          [control]="fields.family"
        />
        <ui-staying-members
          [family]="family()"
          [members]="allMembers()"
          [control]="fields.staying"
        />
      </ui-section>

      @for (people of [currentPeopleForm()]; track people) {
        @if (family().length) {
          <ui-section heading="People" hint="Enter the names as written on the identity documents">
            <ui-insured-people [form]="people" [questions]="questions" [edited]="record.edited()" />
          </ui-section>
          @if (newMembers().length) {
            <ui-message kind="warn"><ui-still-to-answer [people]="newMembers()" /></ui-message>
          }
          @for (section of sections; track section.heading) {
            <ui-section [heading]="section.heading">
              <ui-questions
                [questions]="section.questions"
                [form]="fields.answers"
                [people]="currentPeople()"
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
          <button matButton type="button" (click)="startNewQuote()">Start a new quote</button>
        }
        <a matButton routerLink="/health/search-pending-quotes">Find my quote</a>
        <ui-policy-terms document="Annexures_TAMRIN1.pdf" />
      </div>
      <ui-quote-bar
        action="See the price"
        pageLinks="terms"
        [record]="record.edited() ? undefined : record"
        [note]="familyInWords(family())"
        (next)="continueSale()"
      />
    </ui-page>
  `,
})
export default class InsuredDetailsComponent {
  private readonly topUp = inject(VarelTopupService);
  private readonly pageModels = inject(ModelDataService);
  private readonly dialogs = inject(MatDialog);
  private readonly injector = inject(Injector);
  private readonly peopleComponent = viewChild(InsuredPeopleComponent);

  protected readonly record = openFirstForm(TAMRIN_TOPUP);
  private readonly initialRecord = this.createEmployeeRecord();
  protected readonly isLocked = isPlanLocked(this.record);
  protected readonly familyRules = FAMILY;
  protected readonly sections = BANK_HEALTH.sections(this.initialRecord);
  protected readonly familyInWords = familyInWords;
  protected readonly questions: InsuredQuestions = {
    asks: BANKS_EDITION.insuredSettings!.asks!,
    ageLimits,
    occupations: inject(Globals).Devazu_MasterOccupationsList,
  };

  protected readonly form = new FormGroup({
    family: new FormControl<Family>([], {
      nonNullable: true,
      validators: [
        familyRequired,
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
    place: cityForm(),
    panNumber: textControl(panValidator),
  });
  protected readonly currentPeopleForm = signal(this.form.controls.people);
  protected readonly family = formSignal(this.form, ({ controls }) => controls.family.value);
  protected readonly allMembers = formSignal(this.form, () => this.allMemberEntries());
  protected readonly currentPeople = formSignal(this.form, () =>
    labelledPeople(this.currentPeopleForm()),
  );
  protected readonly newMembers = formSignal(this.form, () =>
    newMembersToAnswer(
      this.initialRecord,
      this.currentPeopleForm(),
      !!this.record.notes.isComplete,
    ),
  );

  /** Also of those who have left, by their ids. */
  private readonly formsById = {
    ...peopleForm(this.initialRecord.insuredDetailsData, this.questions).controls,
  };

  private readonly typedPeople = new PeopleDrafts(
    this.record,
    (record) => record.insuredDetailsData,
  );
  private readonly step: Step<HealthPolicyModel, HealthPremium> = {
    waiting: 'Getting the price',
    enter: (record, entries: FamilyEntries) => {
      setEmployee(record, this.pageModels.getPageModel('employeeName'));
      enterInsured(record, entries, this.initialRecord.insuredDetailsData);
    },
    confirm: () =>
      confirmAllNo(this.injector, this.newMembers(), this.form.controls.answers.getRawValue()),
    send: (record) => this.topUp.calculatePremium(record),
    accept: (record, price) => {
      takePrice(record, price);
      const everybody = Object.keys(this.formsById); // whoever was known comes first, in their order
      const places = Object.keys(this.currentPeopleForm().controls).map((id) =>
        everybody.indexOf(id),
      );
      this.typedPeople.updateIds(record, places);
    },
    refused: (reason) => {
      if (reason === 'declined')
        afterBusy(() => this.dialogs.open(DeclinedComponent, DIALOG_DESCRIPTION));
    },
    outdates: outdatesIllnesses(BANK_HEALTH, 'tamrin-topup/proposer-details'),
    next: () => '/tamrin-topup/proposer-details',
  };

  constructor() {
    const { form, record } = this;
    const entries = familyEntries(this.initialRecord);
    this.updateFamily(entries);
    const { answers, people } = form.getRawValue() as FamilyEntries;
    assignTo(entries, { answers, people }); // whoever is there from the start was not entered
    const draft = record.withDraft(entries, form);
    const isFamilyChanged =
      String(draft.family) !== String(entries.family) || Object.keys(draft.left).length > 0;
    const { panNumber, place } = draft;
    const allowedDraft =
      this.isLocked && isFamilyChanged ? { ...entries, panNumber, place } : draft; // see `ui-premium-form`
    const removedEntries = Object.entries(allowedDraft.left).map(
      ([id, one]) => [id, one.entries] as const,
    );
    for (const [id, one] of [...Object.entries(allowedDraft.people), ...removedEntries]) {
      this.formOf(id, one.relationshipWithProposer).patchValue(one);
    }
    this.updateFamily(allowedDraft);
    form.patchValue(allowedDraft);
    const { family, staying } = form.controls;
    staying.addValidators(stayingMembersValidator(() => [family.value, this.allMemberEntries()]));
    staying.updateValueAndValidity({ emitEvent: false }); // a draft may leave it open
    merge(family.valueChanges, staying.valueChanges).subscribe(() =>
      this.updateFamily(form.getRawValue() as FamilyEntries),
    );
    form.valueChanges.subscribe(() => staying.updateValueAndValidity({ emitEvent: false }));
    if (this.isLocked) form.controls.family.disable();
  }

  /** Until the first price the record doesn't tell whose employee buys. */
  private createEmployeeRecord(): HealthPolicyModel {
    const record = structuredClone(this.record.value());
    setEmployee(record);
    return record;
  }

  private allMemberEntries() {
    return Object.entries(this.formsById).map(([id, form]) => ({ id, ...form.getRawValue() }));
  }

  private formOf(id: string, relation: string): PersonForm {
    const { controls } = peopleForm([newBankInsured(relation)], this.questions);
    return (this.formsById[id] ??= Object.values(controls)[0]);
  }

  /** Whoever stays keeps what was typed about them, and so does whoever comes back. */
  private updateFamily(entries: FamilyEntries): void {
    const { form, formsById, sections } = this;
    const { family, staying } = entries;
    const relationOf = (one: { relationshipWithProposer: string }) => one.relationshipWithProposer;
    const members = updateMembers(
      family,
      stayingMembers(family, this.allMemberEntries(), staying),
      relationOf,
      (relation) => {
        const others = this.allMemberEntries().filter((one) => relationOf(one) === relation).length;
        const id = others ? `${relation} ${others + 1}` : relation;
        return { id, ...this.formOf(id, relation).getRawValue() };
      },
    );
    const ids = members.map(({ id }) => id);
    const people = new FormRecord(Object.fromEntries(ids.map((id) => [id, formsById[id]])));
    prefillFromProposer(people, this.initialRecord.insuredDetailsData);
    const questions = questionForms(sections, labelledPeople(people));
    questions.patchValue(answersOfPresent(sections, ids, entries));
    form.setControl('people', people);
    form.setControl('answers', questions);
    form.controls.left.setValue(removedPeople(ids, entries));
    this.currentPeopleForm.set(people);
  }

  protected continueSale(): void {
    const { family, staying } = this.form.controls;
    const isFamily = (family.valid && staying.valid) || this.isLocked;
    if (isFamily && this.peopleComponent()?.openNextIncomplete()) return;
    this.record.submit(this.step, this.form);
  }

  protected async startNewQuote(): Promise<void> {
    if (!(await runInInjectionContext(this.injector, canLeaveSale))) return;
    clearLastSale();
    location.reload();
  }
}
