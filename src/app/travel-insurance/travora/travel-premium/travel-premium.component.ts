import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { COVERS as WORDS } from '../../../../environments/insurer/travel';
import { assignTo } from '../../../common/assign-to';
import { rupees } from '../../../common/fields/money';
import { CoversComponent } from '../../../common/quote/covers.component';
import { PriceDesk } from '../../../common/quote/price-desk';
import { PricePageComponent } from '../../../common/quote/price-page.component';
import { Cover, PricedChoice } from '../../../common/quote/priced-choice';
import { PricedSumComponent } from '../../../common/quote/priced-sum.component';
import { hasDraft } from '../../../common/record/drafts';
import { OpenRecord } from '../../../common/record/open-record';
import { joined } from '../../../common/summary/facts';
import { isComplete } from '../../shared/travellers';
import { COVER_KEYS, COVERS, isOn, sumOf, turn } from '../covers';
import { coversOf } from '../plans';
import { SUM_FIELDS, SUMS } from '../sums';
import { TravoraModel } from '../travora.model';
import { TRAVORA } from '../travora.product';
import { takePrice, travellersIn } from '../travora.rules';
import { TravoraService } from '../travora.service';

const CHOICES = SUM_FIELDS.map((field) => {
  const choice: PricedChoice<TravoraModel, number> = {
    options: () => SUMS[field].steps,
    of: ({ product }) => String(product[field] ?? ''),
    choose: ({ product }, sum) => {
      product[field] = Number(sum);
    },
  };
  return { ...SUMS[field], choice };
});

const OFFERED = COVER_KEYS.map((key): Cover<TravoraModel> => ({
  name: COVERS[key].name,
  note: ({ product }) => joined([WORDS[key], `Sum insured: ${rupees(sumOf(product, key))}`], '\n'),
  isOffered: ({ product }) => coversOf(product).includes(key),
  isOn: ({ product }) => isOn(product, key),
  turn: ({ product }, on) => turn(product, key, on),
}));

@Component({
  selector: 'app-travel-premium',
  imports: [CoversComponent, PricedSumComponent, PricePageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-price-page title="Choose the cover" [desk]="desk">
      @for (sum of sums; track sum.heading) {
        <ui-priced-sum
          [heading]="sum.heading"
          [hint]="sum.hint"
          [desk]="desk"
          [choice]="sum.choice"
        />
      }
      @if (coversOf(record.value().product).length) {
        <ui-covers [desk]="desk" [covers]="covers" />
      }
    </ui-price-page>
  `,
})
export default class TravelPremiumComponent {
  private readonly travora = inject(TravoraService);

  protected readonly sums = CHOICES;
  protected readonly covers = OFFERED;
  protected readonly coversOf = coversOf;
  protected readonly record = new OpenRecord(TRAVORA);
  protected readonly desk = new PriceDesk(this.record, {
    price: {
      waiting: 'Getting the price',
      send: (record) => this.travora.calculatePremium(record),
      accept: takePrice,
    },
    // The trip is the only term: with its price, the desk finds out what each cover adds.
    term: {
      options: (record) => [{ years: '', price: TRAVORA.premium(record), note: '' }],
      of: () => '',
      choose: () => undefined,
    },
    sharing: {
      address: ({ proposerDetails }, { mobile: mobileNumber, email: emailId }) =>
        assignTo(proposerDetails, { mobileNumber, emailId }),
      link: {
        backEnd: this.travora,
        prepare: (record) => {
          record.processType = 'calculatePremium';
          return [];
        },
      },
    },
    next: nextOf(this.record),
  });
}

/** Whoever comes from the proposer to change a sum goes back there. */
function nextOf({ notes, value }: OpenRecord<TravoraModel>): string {
  const travellers = `${TRAVORA.root}/insured-details`;
  const isDone = travellersIn(value()).every(isComplete);
  return isDone && !hasDraft(notes, travellers) ? `${TRAVORA.root}/proposer-details` : travellers;
}
