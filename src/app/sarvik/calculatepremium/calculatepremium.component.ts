import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { assignTo } from '../../common/assign-to';
import { ChoiceComponent } from '../../common/fields/choice.component';
import { rupees, rupeesInWords } from '../../common/fields/money';
import { PolicyTermsComponent } from '../../common/files/policy-terms.component';
import { SectionComponent } from '../../common/look/section.component';
import { CoveredComponent } from '../../common/page/covered.component';
import { peopleOf } from '../../common/people/relations';
import { CoverComponent } from '../../common/quote/cover.component';
import { PriceDesk } from '../../common/quote/price-desk';
import { PricePageComponent } from '../../common/quote/price-page.component';
import { TermsComponent } from '../../common/quote/terms.component';
import { OpenRecord } from '../../common/record/open-record';
import { Globals } from '../../common/session/globals';
import { insuredIn } from '../brevola.model';
import { BREVOLA } from '../brevola.product';
import { enterMailed, enterRecipient } from '../brevola.rules';
import { BrevolaService } from '../brevola.service';
import { ACCIDENT_SUMS, Chosen, PLANS } from '../plans';
import { TermChoice } from './choices';

@Component({
  selector: 'app-calculatepremium',
  imports: [
    ChoiceComponent,
    CoverComponent,
    CoveredComponent,
    PolicyTermsComponent,
    PricePageComponent,
    SectionComponent,
    TermsComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-price-page title="Choose the plans" pageLinks="covered, terms" [desk]="desk">
      <ui-terms [desk]="desk" />
      <ui-section
        heading="Plans"
        hint="Each person has their own plan. The policy terms explain what each plan pays for"
      >
        <ui-covered [product]="record.product" />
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
              [disabled]="desk.locked()"
              [value]="person.chosen.planType"
              (valueChange)="choose($index, { planType: $any($event) })"
            />
            <ui-choice
              label="Cash for each day in hospital"
              [options]="benefits"
              [disabled]="desk.locked()"
              [value]="person.chosen.dailyBenefit ? money(person.chosen.dailyBenefit) : ''"
              (valueChange)="chooseBenefit($index, $event!)"
            />
            <ui-cover
              name="Accident cover"
              [note]="person.accident"
              [value]="person.chosen.isPersonalAccidentOptd === 'Yes'"
              (valueChange)="choose($index, { isPersonalAccidentOptd: $event ? 'Yes' : 'No' })"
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
  protected readonly benefits = this.dailyBenefits.map(rupees);
  protected readonly record = new OpenRecord(BREVOLA);
  private readonly term = new TermChoice(this.record.value());
  protected readonly people = computed(() => {
    const { insuredDetails } = this.record.value();
    return peopleOf(insuredIn({ insuredDetails })).map((person, at) => ({
      ...person,
      chosen: insuredDetails[at],
      accident: `Sum insured: ${rupeesInWords(ACCIDENT_SUMS[insuredDetails[at].planType])}`,
    }));
  });
  protected readonly desk = new PriceDesk(this.record, {
    price: {
      waiting: 'Getting the price',
      send: (record) => this.brevola.calculatePremium(record),
      accept: (record, price) => this.term.take(record, price),
    },
    term: this.term,
    sharing: {
      address: enterRecipient,
      document: {
        productName: 'brevola',
        ways: ['email', 'download'],
        mail: { asksName: true, address: enterMailed },
      },
      link: { backEnd: this.brevola },
    },
    next: `${BREVOLA.root}/insureddetails`,
  });

  constructor() {
    if (!this.record.premium()) this.desk.reprice(); // not every first answer tells the amounts
  }

  protected choose(at: number, chosen: Partial<Chosen>): void {
    this.desk.change(({ insuredDetails }) => void assignTo(insuredDetails[at], chosen));
  }

  protected chooseBenefit(at: number, benefit: string): void {
    this.choose(at, { dailyBenefit: this.dailyBenefits[this.benefits.indexOf(benefit)] });
  }
}
