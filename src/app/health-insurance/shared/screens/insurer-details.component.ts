import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { assignTo } from '../../../common/assign-to';
import { MessageComponent } from '../../../common/look/message.component';
import { CoveredComponent } from '../../../common/page/covered.component';
import {
  InsuredFormComponent,
  InsuredSettings,
} from '../../../common/proposal/insured-form.component';
import { OpenRecord } from '../../../common/record/open-record';
import { Globals } from '../../../common/session/globals';
import { SellerService } from '../../../common/session/seller.service';
import { priceOrNone } from '../first-price';
import { HEALTH_PEOPLE } from '../health-people';
import { overlap } from '../health-price';
import { HealthPremium } from '../health-replies';
import { BACK_END, PRODUCT, SALE } from '../health-sale';
import { HealthPolicyRecord } from '../health.model';
import { WELLNESS } from '../wellness';

@Component({
  selector: 'app-insurer-details',
  imports: [CoveredComponent, InsuredFormComponent, MessageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-insured-form [record]="record" [settings]="settings">
      @if (overlap(record.value()); as text) {
        <ui-message top kind="warn">{{ text }}</ui-message>
      }
      <ng-template #below let-person>
        @if (person.form.controls.wellness) {
          <ui-covered [product]="wellness" />
        }
      </ng-template>
    </ui-insured-form>
  `,
})
export default class InsurerDetailsComponent {
  private readonly backEnd = inject(BACK_END);
  private readonly sale = inject(SALE);

  protected readonly overlap = overlap;
  protected readonly record = new OpenRecord(inject(PRODUCT));
  private readonly prices = `${this.record.product.root}/${this.record.product.priceScreen}`;
  /** Customers with a link can't choose another term. */
  private readonly seesPrices = inject(SellerService).mayOpen(this.prices);
  /** The extra cover that is chosen here stands alone: below all others, nobody would see it. */
  protected readonly wellness = { name: this.record.product.name, offers: [WELLNESS] };
  protected readonly settings: InsuredSettings<HealthPolicyRecord, HealthPremium> = {
    ...HEALTH_PEOPLE,
    ...this.sale.people,
    enter: ({ insuredDetailsData: members }, people) =>
      members.forEach((one, at) => assignTo(one, people[at])),
    occupations: inject(Globals).Devazu_MasterOccupationsList,
    waiting: 'Getting the price',
    send: (record) =>
      this.seesPrices
        ? priceOrNone(this.record.product, this.backEnd, record)
        : this.backEnd.calculatePremium(record),
    accept: (record, premium) => this.sale.takePrice(record, premium),
    next: (_, { quotes }) =>
      quotes.length ? `${this.record.product.root}/medical-questions` : this.prices,
  };
}
