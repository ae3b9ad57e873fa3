import { ChangeDetectionStrategy, Component, computed, input, OnInit } from '@angular/core';
import { formatRupeesShort } from '../../common/fields/money';
import { PolicyTermsComponent } from '../../common/files/policy-terms.component';
import { Fact, FactsComponent } from '../../common/look/facts.component';
import { SectionComponent } from '../../common/look/section.component';
import { BenefitsButtonComponent } from '../../common/page/benefits-button.component';
import { CoversComponent } from '../../common/quote/covers.component';
import { QuoteEditor } from '../../common/quote/quote-editor';
import { PricePageComponent } from '../../common/quote/price-page.component';
import { Cover, PricedChoice } from '../../common/quote/priced-choice';
import { PricedChoiceComponent } from '../../common/quote/priced-choice.component';
import { changeTermAndRentCovers } from './building.rules';
import {
  HomePolicyRecord,
  HomeShield,
  getContentsSumInsured,
  getTermInYears,
  COVERS_BY_TERM_HINT,
  TERM_OPTIONS,
} from './home.model';

/** Page with the plan and its price, where the user can change the term and the extra covers. */
@Component({
  selector: 'app-home-plan',
  imports: [
    BenefitsButtonComponent,
    CoversComponent,
    FactsComponent,
    PolicyTermsComponent,
    PricePageComponent,
    PricedChoiceComponent,
    SectionComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-price-page
      title="Your plan and its price"
      linksOnPage="covered, terms"
      [quoteEditor]="quoteEditor()"
    >
      <ui-section heading="What is insured">
        <ui-facts [facts]="planFacts()" />
        <ui-benefits-button [product]="quoteEditor().currentSale.product" />
        <ui-policy-terms [documentName]="quoteEditor().currentSale.product.terms!" />
      </ui-section>
      <ui-priced-choice
        heading="For how many years?"
        [hint]="quoteEditor().currentSale.value().homeProduct.homeShield ? coversByTermHint : ''"
        [quoteEditor]="quoteEditor()"
        [pricedChoice]="termChoice"
      />
      <ui-covers [quoteEditor]="quoteEditor()" [covers]="covers()" />
      <ng-content />
    </ui-price-page>
  `,
})
export class HomePlanComponent<R extends HomePolicyRecord> implements OnInit {
  readonly quoteEditor = input.required<QuoteEditor<R>>();
  readonly covers = input.required<readonly Cover<R>[]>();

  protected readonly coversByTermHint = COVERS_BY_TERM_HINT;
  protected readonly termChoice: PricedChoice<R> = {
    options: () => TERM_OPTIONS,
    selection: (record) => String(getTermInYears(record)),
    choose: (record, years) =>
      changeTermAndRentCovers(record, Number(years), this.initialBuildingSection),
  };
  /** Name of the plan, such as "Gold". Empty if the product has only one plan. */
  readonly planName = input('');

  /** The building section when this page opened, for restoring rent covers if the term gets longer again. */
  private initialBuildingSection: HomeShield | null = null;
  protected readonly planFacts = computed(() => {
    const { product, value } = this.quoteEditor().currentSale;
    const record = value();
    const offeredCovers = this.covers().filter((cover) => cover.isOffered?.(record) ?? true);
    const otherCoverTexts = (product.extraCovers?.(record) ?? []).filter(
      (name) => !offeredCovers.some((cover) => cover.name === name),
    );
    const facts: Fact[] = [
      ['Plan', this.planName()],
      ...getSumInsuredFacts(record),
      ['Also covered', otherCoverTexts.join(', ')],
    ];
    return facts.filter(([, text]) => text);
  });

  ngOnInit(): void {
    const { currentSale } = this.quoteEditor();
    this.initialBuildingSection = currentSale.value().homeProduct.homeShield;
    const wasLinkSent = currentSale.value().sendLinkToCustomer === 'Yes';
    // Notes that the customer may have the link, so that later requests don't overwrite the customer's changes.
    if (wasLinkSent) currentSale.updateLocalState({ isPerhapsSent: true });
    // Resets `sendLinkToCustomer`, because it stays "Yes" even if the link couldn't be sent.
    currentSale.editRecord((copy) => {
      copy.sendLinkToCustomer = 'No';
    });
    currentSale.storeRecord();
    if (wasLinkSent) currentSale.refreshMergeBaseAndCheckPaid().subscribe(); // the route guard did this, too, but before the record changed
  }
}

function getSumInsuredFacts(record: HomePolicyRecord): Fact[] {
  const { homeShield: building, homeContent: contents } = record.homeProduct;
  const sums: [string, number][] = [
    ['Building', building?.buildingSI ?? 0],
    ['Compound wall', building?.compoundwallSI ?? 0],
    ['Landscape', building?.landscapeSI ?? 0],
    ['Contents', contents ? getContentsSumInsured(contents) : 0],
  ];
  return sums.map(([name, sum]) => [name, sum ? formatRupeesShort(sum) : '']);
}
