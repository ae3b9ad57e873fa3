/*
 * Collects the family, the occupations, the sum insured and the proposer's income, and requests
 * the first price. The constructor fills the form from the saved record, lays the draft over it
 * and links the fields whose validity depends on each other. On submission, the entries go into
 * the record, the plan's defaults are added, the price is requested, and its reply is applied
 * before the next screen opens. Occupations arrive separately from the back end, so the form has
 * to work before they are there and is validated again afterwards.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { AbstractControl, FormControl, FormGroup, ValidationErrors } from '@angular/forms';
import { tap } from 'rxjs';
import { emitNoReplyThenLateReply } from '../../../common/backend/short-timeout';
import { ChoiceComponent } from '../../../common/fields/choice.component';
import { createFormSignal } from '../../../common/fields/control-state';
import { createErrorTextValidator } from '../../../common/fields/problem-validator';
import { SearchSelectComponent } from '../../../common/fields/search-select.component';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { required } from '../../../common/fields/validators';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { SectionComponent } from '../../../common/look/section.component';
import { MembersComponent } from '../../../common/people/members.component';
import { MembersForm } from '../../../common/people/members.form';
import { createOccupationControl } from '../../../common/people/occupation';
import { getPreviousIndexes, PeopleDrafts } from '../../../common/people/people-drafts';
import { UNKNOWN_CHILD } from '../../../common/people/relations';
import { FirstFormPageComponent } from '../../../common/quote/first-form-page.component';
import { SumSliderComponent } from '../../../common/quote/sum-slider.component';
import { isProposer } from '../../../common/record-people/people';
import { MessageService } from '../../../common/record/message.service';
import { openSaleForFirstForm } from '../../../common/record/open-first-form';
import { Step } from '../../../common/record/step';
import { ModelDataService } from '../../../common/session/model-data.service';
import { SellerService } from '../../../common/session/seller.service';
import { ACCIDENT_PLAN } from '../accident-plan';
import { AccidentUpdate } from '../accident-replies';
import { DEFAULT_SUM_INSURED, SALE_SETTINGS } from '../accident-sale-settings';
import { applyFirstPrice } from '../accident.rules';
import { getAgeLimitsForRelation } from '../family';
import { PersonalaccidentInsuranceService } from '../personalaccident-insurance.service';
import { CalculatePremiumRequest } from '../plan.model';
import {
  applyFamilyEntries,
  applyTermAndCampaignDefaults,
  FamilyEntries,
  readFamilyEntries,
} from '../plan.rules';
import {
  formatOccupation,
  getIncomeError,
  getOccupationsForAgent,
  getSumInsuredError,
  SUMS_INSURED,
} from '../sums';

@Component({
  selector: 'app-get-quote',
  imports: [
    ChoiceComponent,
    FirstFormPageComponent,
    MembersComponent,
    PolicyTermsComponent,
    SearchSelectComponent,
    SectionComponent,
    SumSliderComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-first-form-page
      [currentSale]="currentSale"
      [family]="insuredRelations()"
      (nextClicked)="currentSale.submit(priceSubmission, familyForm)"
    >
      <ui-section heading="Family" [hint]="accidentPlan.familyRules.hint">
        <ui-members
          [form]="membersForm"
          [selectableRelations]="relationOptions"
          [maxChildren]="accidentPlan.familyRules.maxChildren"
          [previousMembers]="peopleDrafts.membersWithDraftNames"
          [stayingMembersControl]="familyForm.controls.staying"
        >
          <ng-template let-person>
            <ui-search-select
              class="wide"
              label="Occupation"
              [options]="allowedOccupations()"
              [formatOption]="formatOccupation"
              [control]="person.form.controls.occupation"
            />
          </ng-template>
        </ui-members>
        <ui-choice
          label="Gender of the proposer"
          [options]="['Male', 'Female']"
          [control]="familyForm.controls.genderOfSelf"
        />
      </ui-section>

      <ui-section heading="Sum insured" hint="You can also enter a higher amount">
        <ui-sum-slider [sums]="sumInsuredOptions" [control]="familyForm.controls.sumInsured" />
        <div class="fields">
          <ui-text
            label="Sum in rupees"
            format="digits"
            [control]="familyForm.controls.sumInsured"
          />
          <ui-text
            label="Yearly income in rupees"
            format="digits"
            hint="Income of the proposer"
            [control]="familyForm.controls.yearlyIncome"
          />
        </div>
      </ui-section>

      <ui-policy-terms [documentName]="currentSale.product.terms!" />
    </ui-first-form-page>
  `,
  host: { '(focusin)': 'loadOccupations()' },
})
export default class GetQuoteComponent {
  private readonly accidentService = inject(PersonalaccidentInsuranceService);
  private readonly sellerService = inject(SellerService);
  private readonly messageService = inject(MessageService);
  /**
   * Undefined if there is no login data. It affects both the limits for the sum insured and the
   * choice of occupations.
   */
  private readonly agentId = this.sellerService.getAuthData()?.agentId;
  protected readonly accidentPlan = inject(ACCIDENT_PLAN);

  protected readonly sumInsuredOptions = SUMS_INSURED;
  protected readonly formatOccupation = formatOccupation;
  protected readonly currentSale = openSaleForFirstForm(this.accidentPlan.product);
  /** The insured people when the form opened. The form refers to them by index. */
  protected readonly initialInsuredPeople = this.currentSale.value().insuredDetails;
  /**
   * The relationships to choose from. Includes `UNKNOWN_CHILD` if another sales app has saved a child without a gender.
   * Otherwise, the user couldn't remove this child.
   */
  protected readonly relationOptions = [
    ...this.accidentPlan.familyRules.relations,
    ...(this.initialInsuredPeople.some(
      (person) => person.relationshipWithProposer === UNKNOWN_CHILD,
    )
      ? [UNKNOWN_CHILD]
      : []),
  ];
  /**
   * True while a request is running, so that moving quickly between fields doesn't start several
   * requests.
   */
  private isLoadingOccupations = false;
  /**
   * Empty until the list has loaded. loadOccupations treats an empty list as "not loaded yet".
   */
  protected readonly allowedOccupations = signal<readonly string[]>([]);

  /**
   * Creates the extra controls for each member's row. The value -1 can't be an index of the
   * initial people, so a new row refers to none of them. The occupations are passed as a function,
   * because the list usually loads after the rows exist and must be read afresh at each
   * validation.
   */
  protected readonly membersForm = new MembersForm(getAgeLimitsForRelation, () => ({
    known: new FormControl(-1, { nonNullable: true }),
    // Accepts the occupations in the record even if the back end's list no longer has them.
    occupation: createOccupationControl(() => [
      ...this.allowedOccupations(),
      ...this.initialInsuredPeople.map(({ occupation = '' }) => occupation),
    ]),
  }));
  /**
   * Angular runs validators as soon as a control is created. The validators here read the members'
   * form, the sale and the initial people, so those fields must be declared above this one.
   */
  protected readonly familyForm = new FormGroup({
    members: this.membersForm,
    staying: new FormControl<string[]>([], { nonNullable: true }),
    genderOfSelf: textControl(required('Choose the gender')),
    sumInsured: textControl(
      required('Enter the Sum Insured Value'),
      createErrorTextValidator((sum) =>
        getSumInsuredError(Number(sum), this.agentId, this.getChosenOccupations()),
      ),
    ),
    yearlyIncome: textControl((control): ValidationErrors | null => this.validateIncome(control)),
  });
  protected readonly insuredRelations = createFormSignal(
    this.familyForm,
    () => this.membersForm.family,
  );
  protected readonly peopleDrafts = new PeopleDrafts(
    this.currentSale,
    ({ insuredDetails }) => insuredDetails,
  );
  protected readonly priceSubmission: Step<CalculatePremiumRequest, AccidentUpdate> = {
    busyText: 'Getting the price',
    // Uses the people from when the form opened, not the record's current list, because the
    // indexes in the form's rows refer to that earlier list.
    applyEntries: (record, entries: FamilyEntries) =>
      applyFamilyEntries(record, entries, this.initialInsuredPeople),
    // Adds only defaults and returns an empty list, so this step reports no problems of its own.
    prepareAndValidate: (record) => {
      applyTermAndCampaignDefaults(record, this.accidentPlan, this.sellerService);
      return [];
    },
    send: (record) => this.accidentService.calculateFirstPrice(record),
    // The price reply goes into the record first, so the ids in the draft are updated from the
    // record as it is after the reply. The indexes come from the form, whose rows still describe
    // who was who before.
    applyReply: (record, price) => {
      applyFirstPrice(record, price);
      this.peopleDrafts.updateDraftPersonIds(record, getPreviousIndexes(this.membersForm));
    },
    next: () => `${this.accidentPlan.product.root}/${this.accidentPlan.product.priceScreen}`,
  };

  constructor() {
    const { familyForm, membersForm, currentSale } = this;
    const { sumInsured, yearlyIncome } = familyForm.controls;
    const chosen = inject(ModelDataService).getPageModel(
      inject(SALE_SETTINGS).landingSettings.pageModelKey,
    );
    // A sum chosen on the landing page takes precedence. The default applies only if that sum is
    // null or undefined.
    const defaultSum = chosen?.product?.sumInsured ?? DEFAULT_SUM_INSURED;
    const savedEntries = readFamilyEntries(currentSale.value(), defaultSum);
    familyForm.setValue(savedEntries); // creates rows for all saved people, so that people who were removed in the draft can be restored
    // The second pass puts the draft's entries over the saved ones and starts tracking changes. It
    // gets the saved entries as well, as the starting point for the draft.
    familyForm.setValue(currentSale.restoreAndTrackDraft(savedEntries, familyForm));
    // Angular doesn't validate a control again when its sibling changes, so the dependencies are
    // linked by hand. A new occupation revalidates the sum insured, and this in turn revalidates
    // the income through the next subscription. The chain ends there, because neither update
    // changes the members' form.
    membersForm.valueChanges.subscribe(() => sumInsured.updateValueAndValidity());
    sumInsured.valueChanges.subscribe(() => yearlyIncome.updateValueAndValidity());
    this.loadOccupations();
  }

  /**
   * Loads the list of occupations. Called again whenever a field gets the focus, in case the first request has failed.
   */
  protected loadOccupations(): void {
    // Does nothing while a request is running or once there are occupations. After a failure or an
    // empty list, the next focus tries again.
    if (this.isLoadingOccupations || this.allowedOccupations().length) return;
    this.isLoadingOccupations = true;
    this.accidentService
      .getOccupationList()
      .pipe(
        tap((outcome) => outcome.ok || this.messageService.show(...outcome.messages)),
        emitNoReplyThenLateReply(),
      )
      .subscribe((outcome) => {
        // Reset before the outcome is checked, because a failed request must also allow another
        // attempt.
        this.isLoadingOccupations = false;
        if (!outcome.ok) return;
        this.allowedOccupations.set(getOccupationsForAgent(outcome.value, this.agentId));
        // Setting a signal doesn't make Angular run validators. Without this loop, rows filled in
        // before the list arrived would keep a validity based on the old list, so it must come
        // after the signal is set.
        for (const { controls } of this.membersForm.controls) {
          Object.values(controls).forEach((control) => control.updateValueAndValidity());
        }
      });
  }

  /**
   * Keeps the order of the rows, and validateIncome takes the first entry as the proposer's. The
   * raw value also includes disabled controls, so that no row drops out and shifts the others.
   */
  private getChosenOccupations(): readonly string[] {
    return this.membersForm
      .getRawValue()
      .map((member) => (member as FamilyEntries['members'][0]).occupation);
  }

  /**
   * Validates the yearly income. Saved quotes omit it, so users needn't enter it again unless the sum insured, the
   * proposer or the proposer's occupation has changed.
   */
  private validateIncome({
    parent,
    value: income,
  }: AbstractControl<string>): ValidationErrors | null {
    const { product, quoteId, yearlyIncome } = this.currentSale.value();
    // The control has no parent while it is being created. The sum is then an empty string, which
    // Number turns into 0.
    const sumInsured: string = parent?.get('sumInsured')?.value ?? '';
    if (!income) {
      // For example, a reopened quote over 500000 without a stored income accepts an empty field
      // as long as the sum stays 500000. Changing it to 1000000 makes the income required again.
      const isReopenedWithSameSum =
        quoteId && !yearlyIncome && Number(sumInsured) === product.sumInsured;
      const [occupation] = this.getChosenOccupations();
      // Comparing occupations alone would miss a new proposer with the same occupation, so
      // possibly replaced people are checked too.
      const hasProposerChanged =
        occupation !== this.initialInsuredPeople[0]?.occupation ||
        this.currentSale.findPossiblyReplacedPeople().some(({ current }) => isProposer(current));
      return isReopenedWithSameSum && !hasProposerChanged
        ? null
        : { rule: 'Enter the yearly income' };
    }
    // An entered income is checked against the sum even for an unchanged quote. The entry "0" gets
    // here as well, because a string that isn't empty is truthy.
    const incomeError = getIncomeError(Number(sumInsured), Number(income));
    return incomeError ? { rule: incomeError } : null;
  }
}
