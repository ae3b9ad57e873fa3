import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { FormGroup, Validators } from '@angular/forms';
import { ChoiceComponent } from '../../common/fields/choice.component';
import { formSignal } from '../../common/fields/control-state';
import { DateComponent } from '../../common/fields/date.component';
import { SearchSelectComponent } from '../../common/fields/search-select.component';
import { textControl } from '../../common/fields/text-control';
import { TextComponent } from '../../common/fields/text.component';
import { dateValidator, required, validator } from '../../common/fields/validators';
import { PolicyTermsComponent } from '../../common/files/policy-terms.component';
import { SectionComponent } from '../../common/look/section.component';
import { BenefitsButtonComponent } from '../../common/page/benefits-button.component';
import { ageValidator, birthDateRange } from '../../common/people/ages';
import { occupationControl, otherOccupationControl } from '../../common/people/occupation';
import { OtherOccupationComponent } from '../../common/people/other-occupation.component';
import { FirstFormPageComponent } from '../../common/quote/first-form-page.component';
import { SumSliderComponent } from '../../common/quote/sum-slider.component';
import { openFirstForm } from '../../common/record/open-first-form';
import { Step } from '../../common/record/step';
import { Globals } from '../../common/session/globals';
import { ModelDataService } from '../../common/session/model-data.service';
import { SellerService } from '../../common/session/seller.service';
import { textForUser } from '../../common/session/text-for-user';
import { AccidentUpdate } from '../../personalaccident-insurance/shared/accident-replies';
import { DEFAULT_SUM } from '../../personalaccident-insurance/shared/accident-sale-settings';
import { takeFirstPrice } from '../../personalaccident-insurance/shared/accident.rules';
import { ageLimits } from '../../personalaccident-insurance/shared/family';
import { REPAYO_SALE_SETTINGS, SUMS_INSURED } from '../repayo-sale';
import { Repayo } from '../repayo.model';
import { REPAYO } from '../repayo.product';
import { borrowerEntries, enterBorrower, MAX_SUM, MIN_SUM, setSeller } from '../repayo.rules';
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
    @let fields = form.controls;
    <ui-first-form-page
      [intro]="about"
      [record]="record"
      [family]="family()"
      (next)="record.submit(step, form)"
    >
      <ui-section heading="Borrower">
        <div class="fields">
          <ui-date
            birth
            label="Date of birth"
            [hint]="ages.hint"
            [min]="birthDateLimits.first"
            [max]="birthDateLimits.last"
            [control]="fields.dateOfBirth"
          />
          <ui-choice label="Gender" [options]="['Male', 'Female']" [control]="fields.gender" />
          <ui-search-select
            label="Occupation"
            [options]="occupations"
            [control]="fields.occupation"
          />
          <ui-other-occupation
            [occupation]="occupation()"
            [label]="occupationLabel"
            [control]="fields.occupationDesc"
          />
        </div>
      </ui-section>
      <ui-section heading="Sum insured" hint="You can also enter a lower amount, from ₹5,000">
        <ui-sum-slider [sums]="sums" [control]="fields.sumInsured" />
        <ui-text label="Sum in rupees" only="digits" [control]="fields.sumInsured" />
      </ui-section>
      <div class="stack">
        <ui-benefits-button [product]="record.product" />
        <ui-policy-terms [document]="record.product.terms!" />
      </div>
    </ui-first-form-page>
  `,
})
export default class GetQuoteComponent {
  private readonly repayo = inject(RepayoService);
  private readonly seller = inject(SellerService);

  protected readonly about = REPAYO_SALE_SETTINGS.landing.about;
  protected readonly sums = SUMS_INSURED;
  protected readonly ages = ageLimits('Self');
  protected readonly birthDateLimits = birthDateRange(this.ages, new Date());
  protected readonly occupationLabel = textForUser(
    'What is your occupation?',
    'What is the borrower’s occupation?',
  );
  protected readonly occupations = [...inject(Globals).EMI_OccupationList].sort();
  protected readonly record = openFirstForm(REPAYO);
  private readonly entriesBefore = borrowerEntries(
    this.record.value(),
    inject(ModelDataService).getPageModel(REPAYO_SALE_SETTINGS.landing.key)?.product?.sumInsured ??
      DEFAULT_SUM,
  );
  protected readonly family = computed(() =>
    this.record.value().insuredDetails.map((one) => one.relationshipWithProposer),
  );

  protected readonly form = new FormGroup({
    sumInsured: textControl(
      required('Enter the Sum Insured Value'),
      validator(
        (sum) => +sum >= MIN_SUM && +sum <= MAX_SUM,
        'Enter an amount from ₹5,000 to ₹5 lakh',
      ),
    ),
    dateOfBirth: textControl(
      Validators.required,
      dateValidator,
      ageValidator(() => this.ages),
    ),
    gender: textControl(required('Choose the gender')),
    // What was chosen before stays, whatever is listed now.
    occupation: occupationControl(() => [...this.occupations, this.entriesBefore.occupation]),
    occupationDesc: otherOccupationControl(),
  });
  protected readonly occupation = formSignal(
    this.form,
    ({ controls }) => controls.occupation.value,
  );
  protected readonly step: Step<Repayo, AccidentUpdate> = {
    waiting: 'Getting the price',
    enter: enterBorrower,
    prepare: (record) => {
      setSeller(record, this.seller);
      return [];
    },
    send: (record) => this.repayo.calculateFirstPrice(record),
    accept: takeFirstPrice,
    next: () => `${REPAYO.root}/policy-selection`,
  };
  constructor() {
    this.form.setValue(this.record.withDraft(this.entriesBefore, this.form));
  }
}
