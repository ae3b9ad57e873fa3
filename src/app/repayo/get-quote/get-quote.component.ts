import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { FormGroup, Validators } from '@angular/forms';
import { ChoiceComponent } from '../../common/fields/choice.component';
import { follow } from '../../common/fields/control-state';
import { DateComponent } from '../../common/fields/date.component';
import { SearchSelectComponent } from '../../common/fields/search-select.component';
import { textControl } from '../../common/fields/text-control';
import { TextComponent } from '../../common/fields/text.component';
import { filled, realDate, rule } from '../../common/fields/validators';
import { PolicyTermsComponent } from '../../common/files/policy-terms.component';
import { SectionComponent } from '../../common/look/section.component';
import { CoveredComponent } from '../../common/page/covered.component';
import { ageWithin, birthDates } from '../../common/people/ages';
import { occupationControl, otherOccupationControl } from '../../common/people/occupation';
import { OtherOccupationComponent } from '../../common/people/other-occupation.component';
import { FirstPricePageComponent } from '../../common/quote/first-price-page.component';
import { SumSliderComponent } from '../../common/quote/sum-slider.component';
import { openFirst } from '../../common/record/open-first';
import { Step } from '../../common/record/step';
import { Globals } from '../../common/session/globals';
import { ModelDataService } from '../../common/session/model-data.service';
import { toReader } from '../../common/session/reader';
import { SellerService } from '../../common/session/seller.service';
import { AccidentQuote } from '../../personalaccident-insurance/shared/accident-replies';
import { USUAL_SUM } from '../../personalaccident-insurance/shared/accident-sale';
import { takeFirstPrice } from '../../personalaccident-insurance/shared/accident.rules';
import { ageLimits } from '../../personalaccident-insurance/shared/family';
import { REPAYO_SALE, SUMS } from '../repayo-sale';
import { Repayo } from '../repayo.model';
import { REPAYO } from '../repayo.product';
import { borrowerEntries, enterBorrower, LEAST_SUM, MOST_SUM, stampSale } from '../repayo.rules';
import { RepayoService } from '../repayo.service';

@Component({
  selector: 'app-get-quote',
  imports: [
    ChoiceComponent,
    CoveredComponent,
    DateComponent,
    FirstPricePageComponent,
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
    <ui-first-price-page
      [lead]="about"
      [record]="record"
      [family]="family()"
      (next)="record.take(step, form)"
    >
      <ui-section heading="Borrower">
        <div class="fields">
          <ui-date
            birth
            label="Date of birth"
            [hint]="ages.hint"
            [min]="births.first"
            [max]="births.last"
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
            [label]="whatTheyDo"
            [control]="fields.occupationDesc"
          />
        </div>
      </ui-section>
      <ui-section heading="Sum insured" hint="You can also enter a lower amount, from ₹5,000">
        <ui-sum-slider [sums]="sums" [control]="fields.sumInsured" />
        <ui-text label="Sum in rupees" only="digits" [control]="fields.sumInsured" />
      </ui-section>
      <div class="stack">
        <ui-covered [product]="record.product" />
        <ui-policy-terms [document]="record.product.terms!" />
      </div>
    </ui-first-price-page>
  `,
})
export default class GetQuoteComponent {
  private readonly repayo = inject(RepayoService);
  private readonly seller = inject(SellerService);

  protected readonly about = REPAYO_SALE.landing.about;
  protected readonly sums = SUMS;
  protected readonly ages = ageLimits('Self');
  protected readonly births = birthDates(this.ages, new Date());
  protected readonly whatTheyDo = toReader(
    'What is your occupation?',
    'What is the borrower’s occupation?',
  );
  protected readonly occupations = [...inject(Globals).EMI_OccupationList].sort();
  protected readonly record = openFirst(REPAYO);
  private readonly before = borrowerEntries(
    this.record.value(),
    inject(ModelDataService).getPageModel(REPAYO_SALE.landing.key)?.product?.sumInsured ??
      USUAL_SUM,
  );
  protected readonly family = computed(() =>
    this.record.value().insuredDetails.map((one) => one.relationshipWithProposer),
  );

  protected readonly form = new FormGroup({
    sumInsured: textControl(
      filled('Enter the Sum Insured Value'),
      rule(
        (sum) => +sum >= LEAST_SUM && +sum <= MOST_SUM,
        'Enter an amount from ₹5,000 to ₹5 lakh',
      ),
    ),
    dateOfBirth: textControl(
      Validators.required,
      realDate,
      ageWithin(() => this.ages),
    ),
    gender: textControl(filled('Choose the gender')),
    // What was chosen before stays, whatever is listed now.
    occupation: occupationControl(() => [...this.occupations, this.before.occupation]),
    occupationDesc: otherOccupationControl(),
  });
  protected readonly occupation = follow(this.form, ({ controls }) => controls.occupation.value);
  protected readonly step: Step<Repayo, AccidentQuote> = {
    waiting: 'Getting the price',
    enter: enterBorrower,
    prepare: (record) => {
      stampSale(record, this.seller);
      return [];
    },
    send: (record) => this.repayo.firstPrice(record),
    accept: takeFirstPrice,
    next: () => `${REPAYO.root}/policy-selection`,
  };
  constructor() {
    this.form.setValue(this.record.draft(this.before, this.form));
  }
}
