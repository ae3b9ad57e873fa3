/*
 * Collects the family, their details, their health answers and the buyer's city and PAN in one
 * form, then asks for the price. The constructor builds the forms from the record and lays a saved
 * draft over them. After that, each change to the family or to who stays runs updateFamilyForms,
 * which replaces the people and answer forms, while personFormsById lives on and supplies the
 * entries. The button submits priceStep, which writes the entries to the record, requests the
 * price and leads to the proposer page.
 */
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
import { assignKnownFields } from '../../common/assign-to';
import { createFormSignal } from '../../common/fields/control-state';
import { textControl } from '../../common/fields/text-control';
import { TextComponent } from '../../common/fields/text.component';
import { panValidator } from '../../common/fields/validators';
import { PolicyTermsComponent } from '../../common/files/policy-terms.component';
import { runAfterBusyOverlay } from '../../common/look/after-busy';
import { DIALOG_ARIA_OPTIONS } from '../../common/look/dialog-description';
import { MessageComponent } from '../../common/look/message.component';
import { SectionComponent } from '../../common/look/section.component';
import { DeclinedComponent } from '../../common/medical/declined.component';
import { createOutdatedIllnessScreenFinder } from '../../common/medical/medical.rules';
import { createQuestionForms, QuestionForm } from '../../common/medical/question.form';
import { QuestionsComponent } from '../../common/medical/questions.component';
import {
  confirmEveryoneAnsweredNo,
  StillToAnswerComponent,
} from '../../common/medical/still-to-answer.component';
import { confirmLeavingSale } from '../../common/navigation/leave';
import { PageComponent } from '../../common/page/page.component';
import { QuoteBarComponent } from '../../common/page/quote-bar.component';
import { CityComponent } from '../../common/people/city.component';
import { createCityForm } from '../../common/people/city.form';
import { FamilyComponent } from '../../common/people/family.component';
import {
  chooseStayingMembers,
  createStayingMembersValidator,
  describeFamily,
  Family,
  reuseOrCreateMembers,
} from '../../common/people/family.rules';
import { familyRequiredValidator } from '../../common/people/members.form';
import { PeopleDrafts } from '../../common/people/people-drafts';
import { StayingMembersComponent } from '../../common/people/staying-members.component';
import { isPlanLocked } from '../../common/product/locked';
import { InsuredPeopleComponent } from '../../common/proposal/insured-people.component';
import {
  createPeopleForm,
  getLabelledPeople,
  PersonForm,
  prefillRelativesFromProposer,
} from '../../common/proposal/insured-person.form';
import { InsuredFieldSettings } from '../../common/proposal/insured.rules';
import { openSaleForFirstForm } from '../../common/record/open-first-form';
import { Step } from '../../common/record/step';
import { clearLastSaleStorage } from '../../common/session/clear-last-sale';
import { Globals } from '../../common/session/globals';
import { ModelDataService } from '../../common/session/model-data.service';
import { HealthPremium } from '../../health-insurance/shared/health-replies';
import { applyPriceAndDates } from '../../health-insurance/varel-topup/varel-topup.rules';
import { VarelTopupService } from '../../health-insurance/varel-topup/varel-topup.service';
import { BANKS_TOP_UP_EDITION } from '../../health/banks-edition';
import { getAgeLimits } from '../../health/family';
import { HealthPolicyModel, newBankTopUpInsured } from '../../health/health.model';
import { BANK_HEALTH } from '../../health/questions';
import { FAMILY_RULES } from '../family';
import { TAMRIN_TOPUP } from '../tamrin-topup.product';
import {
  applyFamilyEntries,
  collectRemovedPeople,
  FamilyEntries,
  findMembersWithoutAnswers,
  getAnswerEntriesForPeople,
  markAsEmployeeSale,
  readFamilyEntries,
} from './insured.rules';

/** The first page of VarelTopUp for employees of Tamrin. It asks for everything that the price depends on. */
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
    @let fields = familyForm.controls;
    <ui-page
      title="Who should be covered?"
      intro="Your sum insured is ₹15 lakh. You, or another policy, pay the first ₹2 lakh."
      [currentSale]="currentSale"
    >
      @if (isFamilyLocked) {
        <ui-message top>The family can no longer be changed</ui-message>
      }
      <ui-section heading="Family" [hint]="familyRules.hint">
        <ui-family
          [selectableRelations]="familyRules.relations"
          [maxChildren]="familyRules.maxChildren"
          [control]="fields.family"
        />
        <ui-staying-members
          [family]="chosenFamily()"
          [members]="currentAndRemovedMembers()"
          [control]="fields.staying"
        />
      </ui-section>

      @for (people of [currentPeopleForm()]; track people) {
        @if (chosenFamily().length) {
          <ui-section heading="People" hint="Enter the names as written on the identity documents">
            <ui-insured-people
              [form]="people"
              [fieldSettings]="insuredFieldSettings"
              [hasUnsavedEntries]="currentSale.hasFormChanges()"
            />
          </ui-section>
          @if (membersWithoutAnswers().length) {
            <ui-message kind="warn"
              ><ui-still-to-answer [peopleStillToAnswer]="membersWithoutAnswers()"
            /></ui-message>
          }
          @for (section of healthQuestionSections; track section.heading) {
            <ui-section [heading]="section.heading">
              <ui-questions
                [questions]="section.questions"
                [questionForms]="fields.answers"
                [insuredPeople]="currentPeople()"
              />
            </ui-section>
          }
        }
      }

      <ui-section heading="You">
        <div class="fields">
          <ui-city [form]="fields.place" />
          <ui-text label="PAN (optional)" isUppercase [control]="fields.panNumber" />
        </div>
      </ui-section>

      <div class="stack">
        @if (currentSale.wasRestoredFromStorage) {
          <button matButton type="button" (click)="startNewQuote()">Start a new quote</button>
        }
        <a matButton routerLink="/health/search-pending-quotes">Find my quote</a>
        <ui-policy-terms documentName="Annexures_TAMRIN1.pdf" />
      </div>
      <ui-quote-bar
        buttonLabel="See the price"
        linksShownOnPage="terms"
        [currentSale]="currentSale.hasFormChanges() ? undefined : currentSale"
        [priceNote]="getFamilyText(chosenFamily())"
        (buttonClicked)="showIncompletePersonOrSubmit()"
      />
    </ui-page>
  `,
})
export default class InsuredDetailsComponent {
  private readonly varelTopUpService = inject(VarelTopupService);
  private readonly pageModels = inject(ModelDataService);
  private readonly dialogService = inject(MatDialog);
  /**
   * Needed for dialogs that are opened after construction, when inject no longer works without a
   * context supplied by hand.
   */
  private readonly injector = inject(Injector);
  /**
   * Undefined while the family is empty, because the people section isn't rendered then. Callers
   * must allow for that.
   */
  private readonly insuredPeopleComponent = viewChild(InsuredPeopleComponent);

  protected readonly currentSale = openSaleForFirstForm(TAMRIN_TOPUP);
  /**
   * Must come right after currentSale and before the fields that read it, such as the question
   * sections and the person forms. It is a snapshot: later changes to the sale don't reach it.
   */
  private readonly initialRecord = this.copyRecordForEmployee();
  protected readonly isFamilyLocked = isPlanLocked(this.currentSale);
  protected readonly familyRules = FAMILY_RULES;
  protected readonly healthQuestionSections = BANK_HEALTH.sections(this.initialRecord);
  protected readonly getFamilyText = describeFamily;
  protected readonly insuredFieldSettings: InsuredFieldSettings = {
    askedFields: BANKS_TOP_UP_EDITION.insuredSettings!.askedFields!,
    getAgeLimits,
    occupations: inject(Globals).Devazu_MasterOccupationsList,
  };

  /**
   * The controls people and answers start empty and are replaced as a whole by updateFamilyForms,
   * so don't keep a reference to either. The control left has no field on the page. It holds the
   * entries of removed people, which makes them part of the form's value and so of the draft.
   */
  protected readonly familyForm = new FormGroup({
    family: new FormControl<Family>([], {
      nonNullable: true,
      validators: [
        familyRequiredValidator,
        ({ value }) => {
          // An empty text means that there is no problem. Otherwise the text itself becomes the
          // value of the error.
          const problemText = FAMILY_RULES.findTamrinFamilyProblem(value as Family);
          return problemText ? { rule: problemText } : null;
        },
      ],
    }),
    staying: new FormControl<string[]>([], { nonNullable: true }),
    people: new FormRecord<PersonForm>({}),
    answers: new FormRecord<QuestionForm>({}),
    left: new FormControl<FamilyEntries['left']>({}, { nonNullable: true }),
    place: createCityForm(),
    panNumber: textControl(panValidator),
  });
  /**
   * Holds the people form in use, because setControl swaps the object in familyForm. The template
   * loops over a list of just this form and tracks it by identity, so a new form makes Angular
   * build the people and question sections anew, and no component stays bound to the old form.
   */
  protected readonly currentPeopleForm = signal(this.familyForm.controls.people);
  protected readonly chosenFamily = createFormSignal(
    this.familyForm,
    ({ controls }) => controls.family.value,
  );
  protected readonly currentAndRemovedMembers = createFormSignal(this.familyForm, () =>
    this.getAllMemberEntries(),
  );
  protected readonly currentPeople = createFormSignal(this.familyForm, () =>
    getLabelledPeople(this.currentPeopleForm()),
  );
  protected readonly membersWithoutAnswers = createFormSignal(this.familyForm, () =>
    findMembersWithoutAnswers(
      this.initialRecord,
      this.currentPeopleForm(),
      !!this.currentSale.localState.isComplete,
    ),
  );

  /** Removed people keep their form, so that their entries are restored if they are added again. */
  private readonly personFormsById = {
    ...createPeopleForm(this.initialRecord.insuredDetailsData, this.insuredFieldSettings).controls,
  };

  private readonly peopleDrafts = new PeopleDrafts(
    this.currentSale,
    (record) => record.insuredDetailsData,
  );
  private readonly priceStep: Step<HealthPolicyModel, HealthPremium> = {
    busyText: 'Getting the price',
    // Marks the sale's own record, as initialRecord is only a marked copy. That copy also supplies
    // the people as they were when the page opened, because writes to the record don't reach it.
    applyEntries: (record, entries: FamilyEntries) => {
      markAsEmployeeSale(record, this.pageModels.getPageModel('employeeName'));
      applyFamilyEntries(record, entries, this.initialRecord.insuredDetailsData);
    },
    confirm: () =>
      confirmEveryoneAnsweredNo(
        this.injector,
        this.membersWithoutAnswers(),
        this.familyForm.controls.answers.getRawValue(),
      ),
    send: (record) => this.varelTopUpService.calculatePremium(record),
    applyReply: (record, premium) => {
      applyPriceAndDates(record, premium);
      const knownPersonIds = Object.keys(this.personFormsById); // known people come first, in the order of the record
      // Gives, for each person now covered, the position among all known people. If Self, Spouse
      // and Son are known and the spouse was removed, the result is [0, 2]. Someone added on this
      // page comes after the recorded people, because new forms are added at the end of
      // personFormsById.
      const previousIndexes = Object.keys(this.currentPeopleForm().controls).map((id) =>
        knownPersonIds.indexOf(id),
      );
      this.peopleDrafts.updateDraftPersonIds(record, previousIndexes);
    },
    // Reasons other than 'declined' lead to no action here.
    onRefusal: (reason) => {
      if (reason === 'declined')
        runAfterBusyOverlay(() => this.dialogService.open(DeclinedComponent, DIALOG_ARIA_OPTIONS));
    },
    findOutdatedScreen: createOutdatedIllnessScreenFinder(
      BANK_HEALTH,
      'tamrin-topup/proposer-details',
    ),
    next: () => '/tamrin-topup/proposer-details',
  };

  /**
   * The order of the steps matters. The forms are built from the record first, since the draft is
   * compared with those entries. Then the draft fills the person forms, and the family is rebuilt
   * from it. The listeners come last, so that this preparation doesn't set them off.
   */
  constructor() {
    const { familyForm, currentSale } = this;
    const entries = readFamilyEntries(this.initialRecord);
    this.updateFamilyForms(entries);
    // Works only after updateFamilyForms, which creates the controls that are read here. Before
    // that call both groups are empty.
    const { answers, people } = familyForm.getRawValue() as FamilyEntries;
    assignKnownFields(entries, { answers, people }); // so that default values don't count as entries
    const draft = currentSale.restoreAndTrackDraft(entries, familyForm);
    // String joins a list with commas, so families are compared by content and order, not by
    // reference. Removed people count too, because the list can look unchanged: if a second Son is
    // added and the first one is then removed, it is 'Self,Son' as before, but left isn't empty.
    const hasFamilyDraft =
      String(draft.family) !== String(entries.family) || Object.keys(draft.left).length > 0;
    // The city and the PAN stay editable when the family is locked, so both are taken from the
    // draft in either case.
    const { panNumber, place } = draft;
    const draftToShow =
      this.isFamilyLocked && hasFamilyDraft ? { ...entries, panNumber, place } : draft; // a locked family ignores its draft
    const removedEntries = Object.entries(draftToShow.left).map(
      ([id, removedPerson]) => [id, removedPerson.entries] as const,
    );
    // The person forms must hold the draft's entries before updateFamilyForms runs, because it
    // chooses the staying people from them. A person from the record already has a form, which
    // just gets the draft's values; for others a form is created.
    for (const [id, personEntries] of [...Object.entries(draftToShow.people), ...removedEntries]) {
      this.getOrCreatePersonForm(id, personEntries.relationshipWithProposer).patchValue(
        personEntries,
      );
    }
    this.updateFamilyForms(draftToShow);
    // patchValue skips names that have no control. The draft's people and answers arrive only
    // because the line before has built the forms for its family.
    familyForm.patchValue(draftToShow);
    const { family, staying } = familyForm.controls;
    // Added here rather than where the control is created, because the check needs the family
    // control and the person forms. It gets a function, so that it sees the current values each
    // time and not those at the start.
    staying.addValidators(
      createStayingMembersValidator(() => [family.value, this.getAllMemberEntries()]),
    );
    staying.updateValueAndValidity({ emitEvent: false }); // the draft can lack the answer who stays
    // A control emits before its parent's value is updated, so familyForm.value would still hold
    // the old family here. getRawValue reads the controls themselves and also includes a disabled
    // family.
    merge(family.valueChanges, staying.valueChanges).subscribe(() =>
      this.updateFamilyForms(familyForm.getRawValue() as FamilyEntries),
    );
    // Who may stay depends on other controls, so the check is repeated after every change to the
    // form. Without emitEvent: false, the update would make the form emit again and this listener
    // would run endlessly.
    familyForm.valueChanges.subscribe(() => staying.updateValueAndValidity({ emitEvent: false }));
    // Angular leaves a disabled control out of the form's value and doesn't count it as valid.
    // That is why the code reads raw values and why showIncompletePersonOrSubmit asks for
    // isFamilyLocked separately.
    if (this.isFamilyLocked) familyForm.controls.family.disable();
  }

  /**
   * Returns a copy of the record that is marked as an employee's purchase. The record itself is marked when the user
   * asks for the price.
   */
  private copyRecordForEmployee(): HealthPolicyModel {
    // A deep copy is needed, because a shallow one would share its nested objects with the sale.
    // structuredClone throws if the record holds a function.
    const record = structuredClone(this.currentSale.value());
    markAsEmployeeSale(record);
    return record;
  }

  /**
   * Includes removed people as well as the current family, since it lists everyone who has a form.
   * The id is added to the entries so that members can be matched to their forms.
   */
  private getAllMemberEntries() {
    return Object.entries(this.personFormsById).map(([id, form]) => ({
      id,
      ...form.getRawValue(),
    }));
  }

  private getOrCreatePersonForm(id: string, relation: string): PersonForm {
    const { controls } = createPeopleForm(
      [newBankTopUpInsured(relation)],
      this.insuredFieldSettings,
    );
    // An existing form wins and keeps its entries; the one just created is then dropped.
    // createPeopleForm got a list of one person, so its first control is that person's form.
    return (this.personFormsById[id] ??= Object.values(controls)[0]);
  }

  /** Rebuilds the forms for the current family. People who stay or are added again keep their entries. */
  private updateFamilyForms(entries: FamilyEntries): void {
    const { familyForm, personFormsById, healthQuestionSections } = this;
    const { family, staying: stayingMemberIds } = entries;
    const getRelation = (person: { relationshipWithProposer: string }) =>
      person.relationshipWithProposer;
    // The candidates for staying include removed people, not only those now covered. The function
    // at the end supplies a member for a relation that needs a new one.
    const members = reuseOrCreateMembers(
      family,
      chooseStayingMembers(family, this.getAllMemberEntries(), stayingMemberIds),
      getRelation,
      (relation) => {
        // Counts removed people too, so that a new person doesn't take over the form of someone
        // who left. With no Son known the id is 'Son', with one it is 'Son 2', and with two it is
        // 'Son 3'.
        const sameRelationCount = this.getAllMemberEntries().filter(
          (memberEntry) => getRelation(memberEntry) === relation,
        ).length;
        const id = sameRelationCount ? `${relation} ${sameRelationCount + 1}` : relation;
        // Stores the new form at once, so the next count includes it. Two children with the same
        // relation who are added together therefore get different ids.
        return { id, ...this.getOrCreatePersonForm(id, relation).getRawValue() };
      },
    );
    const memberIds = members.map(({ id }) => id);
    // Puts the existing form objects into a new record, so entries needn't be copied. Each form's
    // parent is now this record, no longer the previous one.
    const peopleForm = new FormRecord(
      Object.fromEntries(memberIds.map((id) => [id, personFormsById[id]])),
    );
    // Comes before the question forms are created, because those are built from the people as they
    // stand in this form.
    prefillRelativesFromProposer(peopleForm, this.initialRecord.insuredDetailsData);
    const answersForm = createQuestionForms(healthQuestionSections, getLabelledPeople(peopleForm));
    // Unlike the person forms, the question forms are new each time, so answers given earlier have
    // to be copied in.
    answersForm.patchValue(getAnswerEntriesForPeople(healthQuestionSections, memberIds, entries));
    // setControl makes familyForm emit, but not the controls family and staying, which are the
    // ones that trigger this method. A rebuild therefore doesn't start another one.
    familyForm.setControl('people', peopleForm);
    familyForm.setControl('answers', answersForm);
    familyForm.controls.left.setValue(collectRemovedPeople(memberIds, entries));
    // Set last, so that the page switches to the new people form when the answers and the removed
    // people already match it.
    this.currentPeopleForm.set(peopleForm);
  }

  protected showIncompletePersonOrSubmit(): void {
    const { family, staying: stayingControl } = this.familyForm.controls;
    // A locked family control is disabled, and valid is false for a disabled control. Without the
    // second condition, a locked family would skip the check for incomplete people.
    const isFamilyValid = (family.valid && stayingControl.valid) || this.isFamilyLocked;
    // Stops before submitting if the people section has an incomplete person to show. If the
    // family itself has a problem, this check is skipped and submit gets the form as it is.
    if (isFamilyValid && this.insuredPeopleComponent()?.showIncompletePersonIfAny()) return;
    this.currentSale.submit(this.priceStep, this.familyForm);
  }

  protected async startNewQuote(): Promise<void> {
    // If the user decides to stay, nothing is cleared and the page remains as it is.
    if (!(await runInInjectionContext(this.injector, confirmLeavingSale))) return;
    // Must happen before the reload, which starts the page afresh and could otherwise restore the
    // last sale from storage.
    clearLastSaleStorage();
    location.reload();
  }
}
