import { ChangeDetectionStrategy, Component, computed, input, OnInit } from '@angular/core';
import { rupeesInWords } from '../../common/fields/money';
import { PolicyTermsComponent } from '../../common/files/policy-terms.component';
import { Fact, FactsComponent } from '../../common/look/facts.component';
import { SectionComponent } from '../../common/look/section.component';
import { CoveredComponent } from '../../common/page/covered.component';
import { CoversComponent } from '../../common/quote/covers.component';
import { PriceDesk } from '../../common/quote/price-desk';
import { PricePageComponent } from '../../common/quote/price-page.component';
import { Cover, PricedChoice } from '../../common/quote/priced-choice';
import { PricedChoiceComponent } from '../../common/quote/priced-choice.component';
import { chooseTerm } from './building.rules';
import {
  HomePolicyRecord,
  HomeShield,
  sumInsuredOfContents,
  termOf,
  TERM_HINT,
  TERMS,
} from './home.model';

/** What the home is insured for, and for how long, with the price in view. */
@Component({
  selector: 'app-home-plan',
  imports: [
    CoveredComponent,
    CoversComponent,
    FactsComponent,
    PolicyTermsComponent,
    PricePageComponent,
    PricedChoiceComponent,
    SectionComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-price-page title="Your plan and its price" pageLinks="covered, terms" [desk]="desk()">
      <ui-section heading="What is insured">
        <ui-facts [facts]="facts()" />
        <ui-covered [product]="desk().record.product" />
        <ui-policy-terms [document]="desk().record.product.terms!" />
      </ui-section>
      <ui-priced-choice
        heading="For how many years?"
        [hint]="desk().record.value().homeProduct.homeShield ? termHint : ''"
        [desk]="desk()"
        [choice]="term"
      />
      <ui-covers [desk]="desk()" [covers]="covers()" />
      <ng-content />
    </ui-price-page>
  `,
})
export class HomePlanComponent<R extends HomePolicyRecord> implements OnInit {
  readonly desk = input.required<PriceDesk<R>>();
  readonly covers = input.required<readonly Cover<R>[]>();

  protected readonly termHint = TERM_HINT;
  protected readonly term: PricedChoice<R> = {
    options: () => TERMS,
    of: (record) => String(termOf(record)),
    choose: (record, years) => chooseTerm(record, Number(years), this.buildingBefore),
  };
  /** "Gold", where there are several */
  readonly plan = input('');

  /** As this screen was opened. */
  private buildingBefore: HomeShield | null = null;
  protected readonly facts = computed(() => {
    const { product, value } = this.desk().record;
    const record = value();
    const switches = this.covers().filter((cover) => cover.isOffered?.(record) ?? true);
    const others = (product.extraCovers?.(record) ?? []).filter(
      (name) => !switches.some((cover) => cover.name === name),
    );
    const facts: Fact[] = [
      ['Plan', this.plan()],
      ...sumsInsured(record),
      ['Also covered', others.join(', ')],
    ];
    return facts.filter(([, text]) => text);
  });

  ngOnInit(): void {
    const { record } = this.desk();
    this.buildingBefore = record.value().homeProduct.homeShield;
    const isLinked = record.value().sendLinkToCustomer === 'Yes';
    // The customer may have a link all the same: nothing of theirs is written over.
    if (isLinked) record.note({ isPerhapsSent: true });
    // A link that failed has left this behind.
    record.change((copy) => {
      copy.sendLinkToCustomer = 'No';
    });
    record.save();
    if (isLinked) record.begin().subscribe(); // the door has looked at the record as it was before
  }
}

function sumsInsured(record: HomePolicyRecord): Fact[] {
  const { homeShield: building, homeContent: contents } = record.homeProduct;
  const sums: [string, number][] = [
    ['Building', building?.buildingSI ?? 0],
    ['Compound wall', building?.compoundwallSI ?? 0],
    ['Landscape', building?.landscapeSI ?? 0],
    ['Contents', contents ? sumInsuredOfContents(contents) : 0],
  ];
  return sums.map(([name, sum]) => [name, sum ? rupeesInWords(sum) : '']);
}
