/*
 * Lets the user choose a plan, daily hospital cash and accident cover for each insured person, and
 * asks for a new price after a change. A choice in the template reaches changePersonPlan, which
 * hands the quote editor a function that alters the record. The price reply then goes through the
 * term choice, which writes it into the record and remembers it for comparison with other terms.
 * The page, the editor and the term choice all work on the record of the same current sale, and
 * people are addressed by their position in insuredDetails.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { assignKnownFields } from '../../common/assign-to';
import { ChoiceComponent } from '../../common/fields/choice.component';
import { formatRupees, formatRupeesShort } from '../../common/fields/money';
import { PolicyTermsComponent } from '../../common/files/policy-terms.component';
import { SectionComponent } from '../../common/look/section.component';
import { BenefitsButtonComponent } from '../../common/page/benefits-button.component';
import { toLabelledPeople } from '../../common/people/relations';
import { CoverComponent } from '../../common/quote/cover.component';
import { PricePageComponent } from '../../common/quote/price-page.component';
import { QuoteEditor } from '../../common/quote/quote-editor';
import { TermChoiceComponent } from '../../common/quote/term-choice.component';
import { CurrentSale } from '../../common/record/current-sale';
import { Globals } from '../../common/session/globals';
import { getInsuredPeople } from '../brevola.model';
import { BREVOLA } from '../brevola.product';
import { applyDocumentRecipient, applyRecipientToProposer } from '../brevola.rules';
import { BrevolaService } from '../brevola.service';
import { ACCIDENT_SUMS, PersonPlan, PLANS } from '../plans';
import { TermChoice } from './choices';

/**
 * The handlers receive $index, so the loop must show the people in the order of insuredDetails. A
 * person without a daily benefit gets '' as the selected value instead of a formatted amount, so
 * no amount appears to be chosen.
 */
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
    <ui-price-page
      title="Choose the plans"
      linksOnPage="covered, terms"
      [quoteEditor]="quoteEditor"
    >
      <ui-term-choice [quoteEditor]="quoteEditor" />
      <ui-section
        heading="Plans"
        hint="Each person has their own plan. The policy terms explain what each plan pays for"
      >
        <ui-benefits-button [product]="currentSale.product" />
        <ui-policy-terms [documentName]="currentSale.product.terms!" />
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
              [options]="planOptions"
              [disabled]="quoteEditor.hasLockedPlan()"
              [value]="person.plan.planType"
              (valueChange)="changePersonPlan($index, { planType: $any($event) })"
            />
            <ui-choice
              label="Cash for each day in hospital"
              [options]="dailyBenefitLabels"
              [disabled]="quoteEditor.hasLockedPlan()"
              [value]="person.plan.dailyBenefit ? formatAmount(person.plan.dailyBenefit) : ''"
              (valueChange)="chooseDailyBenefit($index, $event!)"
            />
            <ui-cover
              name="Accident cover"
              [coverHint]="person.accidentNote"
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
  /**
   * These amounts and dailyBenefitLabels are parallel lists: chooseDailyBenefit finds the amount
   * by the position of its label. This field must be initialized before the labels, which are
   * derived from it.
   */
  private readonly dailyBenefits = inject(Globals).Brevola_DailyBenefits;

  protected readonly formatAmount = formatRupees;
  protected readonly planOptions = PLANS;
  /**
   * The template formats the selected amount with the same function, because the value has to
   * equal one of these labels to show as selected.
   */
  protected readonly dailyBenefitLabels = this.dailyBenefits.map(formatRupees);
  protected readonly currentSale = new CurrentSale(BREVOLA);
  /**
   * Starts the price cache with the term and price that the record has when the page opens, so the
   * user can return to that term while the plans are unchanged. It reads currentSale, which
   * therefore has to be declared above.
   */
  private readonly termChoice = new TermChoice(this.currentSale.value());
  /**
   * Joins two lists by index: the labelled people supply the names, insuredDetails the plans.
   * Filtering or sorting only one of them would show a plan under the wrong person. The accident
   * note follows the plan type, so it changes together with the plan.
   */
  protected readonly peopleWithPlans = computed(() => {
    const { insuredDetails } = this.currentSale.value();
    return toLabelledPeople(getInsuredPeople({ insuredDetails })).map((person, index) => ({
      ...person,
      plan: insuredDetails[index],
      accidentNote: `Sum insured: ${formatRupeesShort(ACCIDENT_SUMS[insuredDetails[index].planType])}`,
    }));
  });
  protected readonly quoteEditor = new QuoteEditor(this.currentSale, {
    priceStep: {
      busyText: 'Getting the price',
      send: (record) => this.brevolaService.calculatePremium(record),
      // The cache key is the JSON text of all insured details. If 1 year is priced and then 2
      // years with the same plans, both prices stay available. If one person's plan changes before
      // the next reply, the key differs, and the cache starts again with just the new price.
      applyReply: (record, price) => this.termChoice.applyAndCachePrice(record, price),
    },
    termChoice: this.termChoice,
    sharing: {
      applyRecipient: applyRecipientToProposer,
      document: {
        productName: 'brevola',
        methods: ['email', 'download'],
        mail: { asksName: true, applyRecipient: applyDocumentRecipient },
      },
      link: { backEnd: this.brevolaService },
    },
    next: `${BREVOLA.root}/insureddetails`,
  });

  /**
   * Field initializers run before this body, so the editor and the term choice are ready. A record
   * that already has a premium is shown without another request.
   */
  constructor() {
    if (!this.currentSale.premium()) this.quoteEditor.updatePrice(); // the first price reply can lack the amounts
  }

  /**
   * Hands over just the changed properties, so a new plan type leaves the daily benefit and
   * accident cover as they were. The change also alters the cache key in TermChoice: after a plan
   * change at 1 year, the 2-year and 3-year options show no price until they are priced again.
   * `void` drops the result of assignKnownFields, so the callback returns nothing.
   */
  protected changePersonPlan(personIndex: number, planChanges: Partial<PersonPlan>): void {
    this.quoteEditor.changeAndReprice(
      ({ insuredDetails }) => void assignKnownFields(insuredDetails[personIndex], planChanges),
    );
  }

  /**
   * Turns the label back into its amount: the label at index 2 selects the amount at index 2.
   * Labels have to be distinct, because indexOf returns the first match. A label outside the list
   * gives index -1 and therefore undefined.
   */
  protected chooseDailyBenefit(personIndex: number, benefitLabel: string): void {
    this.changePersonPlan(personIndex, {
      dailyBenefit: this.dailyBenefits[this.dailyBenefitLabels.indexOf(benefitLabel)],
    });
  }
}
