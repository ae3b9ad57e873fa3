import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { assignTo } from '../../common/assign-to';
import { ChoiceComponent } from '../../common/fields/choice.component';
import { rupees, rupeesInWords } from '../../common/fields/money';
import { PolicyTermsComponent } from '../../common/files/policy-terms.component';
import { SectionComponent } from '../../common/look/section.component';
import { BenefitsButtonComponent } from '../../common/page/benefits-button.component';
import { labelPeople } from '../../common/people/relations';
import { CoverComponent } from '../../common/quote/cover.component';
import { PricePageComponent } from '../../common/quote/price-page.component';
import { QuotePricing } from '../../common/quote/quote-pricing';
import { TermChoiceComponent } from '../../common/quote/term-choice.component';
import { OpenRecord } from '../../common/record/open-record';
import { Globals } from '../../common/session/globals';
import { insuredPeople } from '../brevola.model';
import { BREVOLA } from '../brevola.product';
import { enterMailRecipient, enterRecipient } from '../brevola.rules';
import { BrevolaService } from '../brevola.service';
import { ACCIDENT_SUMS, PersonPlan, PLANS } from '../plans';
import { TermChoice } from './choices';

@Component({
  selector: 'app-calculatepremium',
  imports: [
    ChoiceComponent,
    CoverComponent,
    BenefitsButtonComponent,
    PolicyTermsComponent,
    PricePageComponent,
    SectionComponent,
    TermChoiceComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-price-page title="Choose the plans" pageLinks="covered, terms" [pricing]="pricing">
      <ui-term-choice [pricing]="pricing" />
      <ui-section
        heading="Plans"
        hint="Each person has their own plan. The policy terms explain what each plan pays for"
      >
        <ui-benefits-button [product]="record.product" />
        <ui-policy-terms [document]="record.product.terms!" />
        @for (person of people(); track person.id) {
          <div
            class="thing stack"
            role="group"
            [attr.aria-label]="person.name"
            [attr.data-of]="person.name"
          >
            <strong>{{ person.name }}</strong>
            <ui-choice
              label="Plan"
              [options]="plans"
              [disabled]="pricing.isLocked()"
              [value]="person.chosen.planType"
              (valueChange)="choosePlan($index, { planType: $any($event) })"
            />
            <ui-choice
              label="Cash for each day in hospital"
              [options]="benefitLabels"
              [disabled]="pricing.isLocked()"
              [value]="person.chosen.dailyBenefit ? money(person.chosen.dailyBenefit) : ''"
              (valueChange)="chooseBenefit($index, $event!)"
            />
            <ui-cover
              name="Accident cover"
              [note]="person.accident"
              [value]="person.chosen.isPersonalAccidentOptd === 'Yes'"
              (valueChange)="choosePlan($index, { isPersonalAccidentOptd: $event ? 'Yes' : 'No' })"
            />
          </div>
        }
      </ui-section>
    </ui-price-page>
  `,
})
export default class CalculatepremiumComponent {
  private readonly brevola = inject(BrevolaService);
  private readonly dailyBenefits = inject(Globals).Brevola_DailyBenefits;

  protected readonly money = rupees;
  protected readonly plans = PLANS;
  protected readonly benefitLabels = this.dailyBenefits.map(rupees);
  protected readonly record = new OpenRecord(BREVOLA);
  private readonly termChoice = new TermChoice(this.record.value());
  protected readonly people = computed(() => {
    const { insuredDetails } = this.record.value();
    return labelPeople(insuredPeople({ insuredDetails })).map((person, at) => ({
      ...person,
      chosen: insuredDetails[at],
      accident: `Sum insured: ${rupeesInWords(ACCIDENT_SUMS[insuredDetails[at].planType])}`,
    }));
  });
  protected readonly pricing = new QuotePricing(this.record, {
    priceStep: {
      waiting: 'Getting the price',
      send: (record) => this.brevola.calculatePremium(record),
      accept: (record, price) => this.termChoice.take(record, price),
    },
    term: this.termChoice,
    sharing: {
      enterRecipient: enterRecipient,
      document: {
        productName: 'brevola',
        methods: ['email', 'download'],
        mail: { asksName: true, enterRecipient: enterMailRecipient },
      },
      link: { backEnd: this.brevola },
    },
    next: `${BREVOLA.root}/insureddetails`,
  });

  constructor() {
    if (!this.record.premium()) this.pricing.reprice(); // not every first answer tells the amounts
  }

  protected choosePlan(at: number, chosen: Partial<PersonPlan>): void {
    this.pricing.change(({ insuredDetails }) => void assignTo(insuredDetails[at], chosen));
  }

  protected chooseBenefit(at: number, benefit: string): void {
    this.choosePlan(at, { dailyBenefit: this.dailyBenefits[this.benefitLabels.indexOf(benefit)] });
  }
}
