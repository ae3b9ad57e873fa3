import { ChangeDetectionStrategy, Component, computed, input, OnInit } from '@angular/core';
import { rupeesInWords } from '../../common/fields/money';
import { PolicyTermsComponent } from '../../common/files/policy-terms.component';
import { Fact, FactsComponent } from '../../common/look/facts.component';
import { SectionComponent } from '../../common/look/section.component';
import { CoversComponent } from '../../common/quote/covers.component';
import { PriceDesk } from '../../common/quote/price-desk';
import { PricePageComponent } from '../../common/quote/price-page.component';
import { Cover, PricedChoice } from '../../common/quote/priced-choice';
import { PricedChoiceComponent } from '../../common/quote/priced-choice.component';
import { ACCIDENT_COVERS } from './accident';
import { chooseTerm } from './building.rules';
import {
  coversWithBuilding,
  HomePolicyRecord,
  sumInsuredOfContents,
  termOf,
  TERMS,
} from './home.model';

/** What the home is insured for, and for how long, with the price in view. */
@Component({
  selector: 'app-home-plan',
  imports: [
    CoversComponent,
    FactsComponent,
    PolicyTermsComponent,
    PricedChoiceComponent,
    PricePageComponent,
    SectionComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-price-page title="Your plan and its price" [desk]="desk()">
      <ui-section heading="What is insured">
        <ui-facts [facts]="sums()" />
      </ui-section>
      <ui-priced-choice heading="For how many years?" [desk]="desk()" [choice]="term" />
      <ui-covers [desk]="desk()" [covers]="allCovers()" />
      <ui-policy-terms [document]="desk().record.product.terms!" />
      <ng-content />
    </ui-price-page>
  `,
})
export class HomePlanComponent<R extends HomePolicyRecord> implements OnInit {
  readonly desk = input.required<PriceDesk<R>>();
  /** Beside the accident covers, which both home products have. */
  readonly covers = input.required<readonly Cover<R>[]>();

  protected readonly term: PricedChoice<R> = {
    options: () => TERMS,
    of: (record) => String(termOf(record)),
    choose: (record, years) => chooseTerm(record, Number(years)),
  };
  protected readonly sums = computed(() => sumsInsured(this.desk().record.value()));
  protected readonly allCovers = computed(() => [...ACCIDENT_COVERS, ...this.covers()]);

  ngOnInit(): void {
    const { record } = this.desk();
    // A link that failed has left this behind.
    record.change((copy) => {
      copy.sendLinkToCustomer = 'No';
    });
    record.save();
  }
}

function sumsInsured(record: HomePolicyRecord): Fact[] {
  const { homeShield: building, homeContent: contents } = record.homeProduct;
  const also = coversWithBuilding(record).join(', ');
  const facts: [string, number][] = [
    ['Building', building?.buildingSI ?? 0],
    ['Compound wall', building?.compoundwallSI ?? 0],
    ['Landscape', building?.landscapeSI ?? 0],
    ['Contents', contents ? sumInsuredOfContents(contents) : 0],
  ];
  return [
    ...facts.filter(([, sum]) => sum).map(([name, sum]): Fact => [name, rupeesInWords(sum)]),
    ...(also ? [['Also covered', also] satisfies Fact] : []),
  ];
}
