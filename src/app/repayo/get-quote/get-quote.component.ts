/*
 * Asks for the borrower's birth date, gender, occupation and sum insured, and gets the first price
 * for them. The form starts with entries read from the sale's record, combined with any draft that
 * `currentSale` restores. On "next", `currentSale.submit` receives the form and `firstPriceStep`,
 * whose functions copy the entries into the record, complete it, request the price, apply the
 * reply and name the next screen. The fields of the class build on one another, so their order
 * matters.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { FormGroup, Validators } from '@angular/forms';
import { ChoiceComponent } from '../../common/fields/choice.component';
import { createFormSignal } from '../../common/fields/control-state';
import { DateComponent } from '../../common/fields/date.component';
import { SearchSelectComponent } from '../../common/fields/search-select.component';
import { textControl } from '../../common/fields/text-control';
import { TextComponent } from '../../common/fields/text.component';
import { createValidator, dateValidator, required } from '../../common/fields/validators';
import { PolicyTermsComponent } from '../../common/files/policy-terms.component';
import { SectionComponent } from '../../common/look/section.component';
import { BenefitsButtonComponent } from '../../common/page/benefits-button.component';
import { createAgeValidator, getBirthDateRange } from '../../common/people/ages';
import {
  createOccupationControl,
  createOtherOccupationControl,
} from '../../common/people/occupation';
import { OtherOccupationComponent } from '../../common/people/other-occupation.component';
import { FirstFormPageComponent } from '../../common/quote/first-form-page.component';
import { SumSliderComponent } from '../../common/quote/sum-slider.component';
import { openSaleForFirstForm } from '../../common/record/open-first-form';
import { Step } from '../../common/record/step';
import { Globals } from '../../common/session/globals';
import { ModelDataService } from '../../common/session/model-data.service';
import { SellerService } from '../../common/session/seller.service';
import { getTextForUser } from '../../common/session/text-for-user';
import { AccidentUpdate } from '../../personalaccident-insurance/shared/accident-replies';
import { DEFAULT_SUM_INSURED } from '../../personalaccident-insurance/shared/accident-sale-settings';
import { applyFirstPrice } from '../../personalaccident-insurance/shared/accident.rules';
import { getAgeLimitsForRelation } from '../../personalaccident-insurance/shared/family';
import { REPAYO_SALE_SETTINGS, SLIDER_SUMS_INSURED } from '../repayo-sale';
import { Repayo } from '../repayo.model';
import { REPAYO } from '../repayo.product';
import {
  addMissingBankDetails,
  applyBorrowerEntries,
  MAX_SUM_INSURED,
  MIN_SUM_INSURED,
  readBorrowerEntries,
} from '../repayo.rules';
import { RepayoService } from '../repayo.service';

@Component({
  selector: 'app-get-quote',
  imports: [
    ChoiceComponent,
    BenefitsButtonComponent,
    DateComponent,
    FirstFormPageComponent,
    OtherOccupationComponent,
    PolicyTermsComponent,
    SearchSelectComponent,
    SectionComponent,
    SumSliderComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = borrowerForm.controls;
    <ui-first-form-page
      [intro]="productDescription"
      [currentSale]="currentSale"
      [family]="insuredRelations()"
      (nextClicked)="currentSale.submit(firstPriceStep, borrowerForm)"
    >
      <ui-section heading="Borrower">
        <div class="fields">
          <ui-date
            isBirthDate
            label="Date of birth"
            [hint]="borrowerAgeLimits.hint"
            [min]="borrowerBirthDateRange.first"
            [max]="borrowerBirthDateRange.last"
            [control]="fields.dateOfBirth"
          />
          <ui-choice label="Gender" [options]="['Male', 'Female']" [control]="fields.gender" />
          <ui-search-select
            label="Occupation"
            [options]="occupationOptions"
            [control]="fields.occupation"
          />
          <ui-other-occupation
            [occupation]="chosenOccupation()"
            [label]="otherOccupationLabel"
            [control]="fields.occupationDesc"
          />
        </div>
      </ui-section>
      <ui-section heading="Sum insured" hint="You can also enter a lower amount, from ₹5,000">
        <ui-sum-slider [sums]="sliderSumsInsured" [control]="fields.sumInsured" />
        <ui-text label="Sum in rupees" format="digits" [control]="fields.sumInsured" />
      </ui-section>
      <div class="stack">
        <ui-benefits-button [product]="currentSale.product" />
        <ui-policy-terms [documentName]="currentSale.product.terms!" />
      </div>
    </ui-first-form-page>
  `,
})
export default class GetQuoteComponent {
  private readonly repayoService = inject(RepayoService);
  private readonly sellerService = inject(SellerService);

  protected readonly productDescription = REPAYO_SALE_SETTINGS.landingSettings.introText;
  protected readonly sliderSumsInsured = SLIDER_SUMS_INSURED;
  /**
   * The borrower is the person insured as "Self". These limits feed the hint, the date range and
   * the validator, so the three agree.
   */
  protected readonly borrowerAgeLimits = getAgeLimitsForRelation('Self');
  /**
   * Uses the limits above, so it has to be declared after them. The range is worked out once, for
   * the day on which the page is opened.
   */
  protected readonly borrowerBirthDateRange = getBirthDateRange(this.borrowerAgeLimits, new Date());
  protected readonly otherOccupationLabel = getTextForUser(
    'What is your occupation?',
    'What is the borrower’s occupation?',
  );
  /**
   * Sorts a copy, because `sort` changes the array it is called on and the list in `Globals` is
   * shared.
   */
  protected readonly occupationOptions = [...inject(Globals).EMI_OccupationList].sort();
  protected readonly currentSale = openSaleForFirstForm(REPAYO);
  /**
   * The sum passed on is the one in the landing page's model, or the default if there is none.
   * `??` replaces only null and undefined, so an empty text or 0 in the model would be kept.
   */
  private readonly initialBorrowerEntries = readBorrowerEntries(
    this.currentSale.value(),
    inject(ModelDataService).getPageModel(REPAYO_SALE_SETTINGS.landingSettings.pageModelKey)
      ?.product?.sumInsured ?? DEFAULT_SUM_INSURED,
  );
  /**
   * Follows the record rather than the form: it gives one relation per insured person and changes
   * when the sale's value changes.
   */
  protected readonly insuredRelations = computed(() =>
    this.currentSale.value().insuredDetails.map((insured) => insured.relationshipWithProposer),
  );

  /**
   * The slider and the text field share the `sumInsured` control, so a change in one shows in the
   * other. Its value is text, which `+sum` converts: "abc" becomes NaN and fails both comparisons.
   * Both limits are themselves allowed. The amounts in the error message and in the section's hint
   * are written out, so they have to be changed together with the constants.
   */
  protected readonly borrowerForm = new FormGroup({
    sumInsured: textControl(
      required('Enter the Sum Insured Value'),
      createValidator(
        (sum) => +sum >= MIN_SUM_INSURED && +sum <= MAX_SUM_INSURED,
        'Enter an amount from ₹5,000 to ₹5 lakh',
      ),
    ),
    dateOfBirth: textControl(
      Validators.required,
      dateValidator,
      createAgeValidator(() => this.borrowerAgeLimits),
    ),
    gender: textControl(required('Choose the gender')),
    // Accepts the saved occupation even if it isn't in the list any more.
    occupation: createOccupationControl(() => [
      ...this.occupationOptions,
      this.initialBorrowerEntries.occupation,
    ]),
    occupationDesc: createOtherOccupationControl(),
  });
  /**
   * Turns the control's value into a signal, so that the template passes the new occupation to the
   * field for other occupations as soon as the user chooses one.
   */
  protected readonly chosenOccupation = createFormSignal(
    this.borrowerForm,
    ({ controls }) => controls.occupation.value,
  );
  protected readonly firstPriceStep: Step<Repayo, AccidentUpdate> = {
    busyText: 'Getting the price',
    applyEntries: applyBorrowerEntries,
    // Changes the record itself by adding the missing bank details, for which it needs the
    // seller's session. The empty list means that this step reports no problems; the entries are
    // checked by the form's validators.
    prepareAndValidate: (record) => {
      addMissingBankDetails(record, this.sellerService);
      return [];
    },
    send: (record) => this.repayoService.calculateFirstPrice(record),
    applyReply: applyFirstPrice,
    next: () => `${REPAYO.root}/policy-selection`,
  };
  /**
   * Runs after all the fields above have been set, since it needs the sale, the initial entries
   * and the form. `setValue` throws an error if a control has no value or a value has no control,
   * so a control added to the form also needs an entry in `readBorrowerEntries`.
   */
  constructor() {
    this.borrowerForm.setValue(
      this.currentSale.restoreAndTrackDraft(this.initialBorrowerEntries, this.borrowerForm),
    );
  }
}
