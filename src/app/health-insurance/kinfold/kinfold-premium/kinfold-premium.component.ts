import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { SUM_INSURED } from '../../../../environments/insurer/health';
import { SectionComponent } from '../../../common/look/section.component';
import { CoveredComponent } from '../../../common/page/covered.component';
import { CoversComponent } from '../../../common/quote/covers.component';
import {
  enterMoving,
  MovingComponent,
  movingEntries,
  movingForm,
} from '../../../common/quote/moving.component';
import { PriceDesk } from '../../../common/quote/price-desk';
import { PricePageComponent } from '../../../common/quote/price-page.component';
import { PricedChoiceComponent } from '../../../common/quote/priced-choice.component';
import { PricedSumComponent } from '../../../common/quote/priced-sum.component';
import { TermsComponent } from '../../../common/quote/terms.component';
import { isLocked } from '../../../common/record/locked';
import { OpenRecord } from '../../../common/record/open-record';
import { Globals } from '../../../common/session/globals';
import { joined } from '../../../common/summary/facts';
import { COVERS, spellCovers } from '../covers';
import { KINFOLD } from '../kinfold.product';
import { enterRecipient } from '../kinfold.rules';
import { KinfoldService } from '../kinfold.service';
import { lacksPrice, PAYMENTS, sumChoice, takePrice, TERM } from '../price.rules';

@Component({
  selector: 'app-kinfold-premium',
  imports: [
    CoveredComponent,
    CoversComponent,
    MovingComponent,
    PricedChoiceComponent,
    PricedSumComponent,
    PricePageComponent,
    SectionComponent,
    TermsComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-price-page
      title="Choose the cover"
      pageLinks="covered"
      [desk]="desk"
      [note]="record.premium() ? '' : 'No price for this term'"
    >
      <ui-covered [product]="record.product" />
      <ui-priced-sum [hint]="sumHint" [desk]="desk" [choice]="sum" [disabled]="desk.locked()" />
      <ui-terms [desk]="desk" />
      <ui-covers [desk]="desk" [covers]="covers" [disabled]="desk.locked()" />
      <ui-priced-choice heading="Payments a year" [desk]="desk" [choice]="payments" />

      <ui-section heading="Previous insurer">
        <ui-moving [form]="form" />
      </ui-section>
    </ui-price-page>
  `,
})
export default class KinfoldPremiumComponent {
  private readonly kinfold = inject(KinfoldService);

  protected readonly sumHint = joined([SUM_INSURED, 'For the whole family'], '\n');
  protected readonly sum = sumChoice(inject(Globals).Kinfold_SumsInsured);
  protected readonly covers = COVERS;
  protected readonly payments = PAYMENTS;
  protected readonly record = new OpenRecord(KINFOLD);
  protected readonly form = movingForm();

  protected readonly desk = new PriceDesk(this.record, {
    price: {
      waiting: 'Getting the prices',
      enter: enterMoving,
      prepare: (record) => {
        spellCovers(record);
        return [];
      },
      send: (record) => this.kinfold.proceedPremium(record),
      accept: (record, price) => {
        takePrice(record, price);
        delete record.recipient; // the quote goes out with this price
      },
    },
    lookUp: (record) => this.kinfold.lookUpPrices(record),
    problem: (record) => {
      if (!lacksPrice(record)) return '';
      return isLocked(this.record)
        ? 'No price is available for this family and term. You can still change the family'
        : 'No price is available for this term. Choose another term, or change the family';
    },
    term: TERM,
    form: this.form,
    sharing: {
      address: enterRecipient,
      document: { productName: 'kinfold', ways: ['email', 'download'] },
      link: {
        backEnd: this.kinfold,
        price: (record) => this.kinfold.proceedPremium({ ...record, sendLinkToCustomer: 'Yes' }),
        proposal: ({ isOfflinePaymentDone, quoteStatus }) => ({
          isOfflinePaymentDone,
          referralStatus: quoteStatus,
        }),
      },
    },
    next: `${KINFOLD.root}/insured-details`,
  });

  constructor() {
    const { form, record } = this;
    form.setValue(record.draft(movingEntries(record.value()), form));
    // A saved quote has one price. With a link out, it is the only one that counts.
    if (record.value().premiumQuoteDetails.length < 3 && !this.desk.locked()) this.desk.reprice();
  }
}
