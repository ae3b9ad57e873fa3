import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { assignTo } from '../../common/assign-to';
import { ChoiceComponent } from '../../common/fields/choice.component';
import { formatRupees, formatRupeesShort } from '../../common/fields/money';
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
import { applyMailRecipient, applyRecipient } from '../brevola.rules';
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
        <ui-policy-terms [documentName]="record.product.terms!" />
        @for (person of peopleWithPlans(); track person.id) {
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
              [disabled]="pricing.hasLockedPlan()"
              [value]="person.plan.planType"
              (valueChange)="changePersonPlan($index, { planType: $any($event) })"
            />
            <ui-choice
              label="Cash for each day in hospital"
              [options]="dailyBenefitLabels"
              [disabled]="pricing.hasLockedPlan()"
              [value]="person.plan.dailyBenefit ? formatAmount(person.plan.dailyBenefit) : ''"
              (valueChange)="chooseDailyBenefit($index, $event!)"
            />
            <ui-cover
              name="Accident cover"
              [note]="person.accidentNote"
              [value]="person.plan.isPersonalAccidentOptd === 'Yes'"
              (valueChange)="
                changePersonPlan($index, { isPersonalAccidentOptd: $event ? 'Yes' : 'No' })
              "
            />
          </div>
        }
      </ui-section>
    </ui-price-page>
  `,
})
export default class CalculatepremiumComponent {
  private readonly brevolaService = inject(BrevolaService);
  private readonly dailyBenefits = inject(Globals).Brevola_DailyBenefits;

  protected readonly formatAmount = formatRupees;
  protected readonly plans = PLANS;
  protected readonly dailyBenefitLabels = this.dailyBenefits.map(formatRupees);
  protected readonly record = new OpenRecord(BREVOLA);
  private readonly termChoice = new TermChoice(this.record.value());
  protected readonly peopleWithPlans = computed(() => {
    const { insuredDetails } = this.record.value();
    return labelPeople(insuredPeople({ insuredDetails })).map((person, index) => ({
      ...person,
      plan: insuredDetails[index],
      accidentNote: `Sum insured: ${formatRupeesShort(ACCIDENT_SUMS[insuredDetails[index].planType])}`,
    }));
  });
  protected readonly pricing = new QuotePricing(this.record, {
    priceStep: {
      busyText: 'Getting the price',
      send: (record) => this.brevolaService.calculatePremium(record),
      applyReply: (record, price) => this.termChoice.applyAndCachePrice(record, price),
    },
    termChoice: this.termChoice,
    sharing: {
      applyRecipient: applyRecipient,
      document: {
        productName: 'brevola',
        methods: ['email', 'download'],
        mail: { asksName: true, applyRecipient: applyMailRecipient },
      },
      link: { backEnd: this.brevolaService },
    },
    next: `${BREVOLA.root}/insureddetails`,
  });

  constructor() {
    if (!this.record.premium()) this.pricing.updatePrice(); // the first price reply can lack the amounts
  }

  protected changePersonPlan(index: number, changes: Partial<PersonPlan>): void {
    this.pricing.changeAndReprice(
      ({ insuredDetails }) => void assignTo(insuredDetails[index], changes),
    );
  }

  protected chooseDailyBenefit(index: number, benefit: string): void {
    this.changePersonPlan(index, {
      dailyBenefit: this.dailyBenefits[this.dailyBenefitLabels.indexOf(benefit)],
    });
  }
}
