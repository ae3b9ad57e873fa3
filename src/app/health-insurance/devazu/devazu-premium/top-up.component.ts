import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { formatRupees } from '../../../common/fields/money';
import { SectionComponent } from '../../../common/look/section.component';
import { CoverComponent } from '../../../common/quote/cover.component';
import { QuotePricing } from '../../../common/quote/quote-pricing';
import { SumSliderComponent } from '../../../common/quote/sum-slider.component';
import { chosenPrice } from '../../shared/health-price';
import { paysInInstalments } from '../../shared/price-choices';
import { canBuyTopUp, TOP_UP } from '../../shared/top-up-offer';
import { DevazuPolicyModel, topUpPremium } from '../devazu.model';
import { addTopUp, dropTopUp, EXISTING_DISEASES } from './top-up.rules';

/** Offers a second policy that is sold together with Devazu. */
@Component({
  selector: 'app-top-up',
  imports: [CoverComponent, SectionComponent, SumSliderComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (canBuyTopUp() || topUpSum()) {
      <ui-section heading="Top-up policy">
        @if (paysInInstalments()) {
          <p class="soft">{{ topUp.name }} is only sold with one payment a year</p>
        } @else {
          <div>
            <ui-cover
              [name]="topUp.name"
              [note]="canBuyTopUp() ? topUp.note : notOfferedNote"
              [price]="topUpPriceText()"
              [value]="!!topUpSum()"
              (valueChange)="$event ? selectTopUp(smallestSum) : deselectTopUp()"
            >
              @if (canBuyTopUp() && topUpSum()) {
                <ui-sum-slider
                  label="Sum insured of the top-up"
                  [sums]="topUp.sums"
                  [value]="topUpSum()"
                  (valueChange)="selectTopUp($event)"
                />
              }
            </ui-cover>
            @if (canBuyTopUp() && topUpSum()) {
              <ui-cover
                [name]="diseasesCover.name"
                [note]="diseasesCover.note(record())"
                [price]="pricing().coverPriceInWords(diseasesCover)"
                [value]="diseasesCover.isOn(record())"
                (valueChange)="pricing().switchCover(diseasesCover, $event)"
              />
            }
          </div>
        }
      </ui-section>
    }
  `,
})
export class TopUpComponent {
  readonly pricing = input.required<QuotePricing<DevazuPolicyModel>>();

  protected readonly record = computed(() => this.pricing().record.value());
  protected readonly topUp = TOP_UP;
  protected readonly diseasesCover = EXISTING_DISEASES;
  protected readonly notOfferedNote =
    'This top-up is no longer available for this family. Switch it off to continue';
  protected readonly smallestSum = String(TOP_UP.sums[0]);
  protected readonly canBuyTopUp = computed(() => canBuyTopUp(this.record(), new Date()));
  protected readonly paysInInstalments = computed(() => paysInInstalments(this.record()));
  protected readonly topUpSum = computed(() => {
    const { isVTUOpted, calculatePremiumData } = this.record();
    return isVTUOpted === 'Yes' ? String(calculatePremiumData.vtuSumInsured ?? '') : '';
  });
  protected readonly topUpPriceText = computed(() => {
    const termPrice = chosenPrice(this.record());
    const premium = this.topUpSum() && termPrice ? topUpPremium(termPrice) : 0;
    return premium ? `+ ${formatRupees(Math.round(premium))}` : '';
  });

  protected selectTopUp(sum: string): void {
    this.pricing().changeRecord((record) => addTopUp(record, sum));
  }

  protected deselectTopUp(): void {
    const pricing = this.pricing();
    if (pricing.record.isPriceCurrent()) pricing.changeAtKnownPrice(dropTopUp);
    else pricing.changeRecord(dropTopUp);
  }
}
