/*
 * Shows the top-up on the price screen: a switch, a slider for the sum insured and, once the
 * top-up is on, the cover for existing diseases. It keeps no copy of the quote: what it shows is
 * computed from the current record of the editor it receives, and changes go back through that
 * editor. Adding or resizing the top-up asks for a new price, while removing it can reuse the
 * known prices.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { formatRupees } from '../../../common/fields/money';
import { SectionComponent } from '../../../common/look/section.component';
import { CoverComponent } from '../../../common/quote/cover.component';
import { QuoteEditor } from '../../../common/quote/quote-editor';
import { SumSliderComponent } from '../../../common/quote/sum-slider.component';
import { getChosenTermPrice } from '../../shared/health-price';
import { paysInInstalments } from '../../shared/price-choices';
import { canBuyTopUp, TOP_UP } from '../../shared/top-up-offer';
import { DevazuPolicyModel, getTopUpPremium } from '../devazu.model';
import { addTopUpAndClearDefaultAnswers, EXISTING_DISEASES, removeTopUp } from './top-up.rules';

/** Offers the top-up policy VarelTopUp, which can be sold together with a Devazu policy. */
@Component({
  selector: 'app-top-up',
  imports: [CoverComponent, SectionComponent, SumSliderComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (canBuyTopUp() || topUpSumInsured()) {
      <ui-section heading="Top-up policy">
        @if (paysInInstalments()) {
          <p class="soft">{{ topUpOffer.name }} is only sold with one payment a year</p>
        } @else {
          <div>
            <ui-cover
              [name]="topUpOffer.name"
              [coverHint]="canBuyTopUp() ? topUpOffer.note : topUpUnavailableNote"
              [price]="topUpPriceText()"
              [value]="!!topUpSumInsured()"
              (valueChange)="$event ? selectTopUp(smallestTopUpSum) : deselectTopUp()"
            >
              @if (canBuyTopUp() && topUpSumInsured()) {
                <ui-sum-slider
                  label="Sum insured of the top-up"
                  [sums]="topUpOffer.sums"
                  [value]="topUpSumInsured()"
                  (valueChange)="selectTopUp($event)"
                />
              }
            </ui-cover>
            @if (canBuyTopUp() && topUpSumInsured()) {
              <ui-cover
                [name]="existingDiseasesCover.name"
                [coverHint]="existingDiseasesCover.getHint(currentRecord())"
                [price]="quoteEditor().formatCoverPrice(existingDiseasesCover)"
                [value]="existingDiseasesCover.isOn(currentRecord())"
                (valueChange)="quoteEditor().switchCover(existingDiseasesCover, $event)"
              />
            }
          </div>
        }
      </ui-section>
    }
  `,
})
export class TopUpComponent {
  readonly quoteEditor = input.required<QuoteEditor<DevazuPolicyModel>>();

  protected readonly currentRecord = computed(() => this.quoteEditor().currentSale.value());
  protected readonly topUpOffer = TOP_UP;
  /**
   * removeTopUp switches off this same cover, so it can't stay on without the top-up.
   */
  protected readonly existingDiseasesCover = EXISTING_DISEASES;
  /**
   * Shown when the record still has a top-up that can't be bought now. The section then stays
   * visible so that the user can switch it off.
   */
  protected readonly topUpUnavailableNote =
    'This top-up is no longer available for this family. Switch it off to continue';
  /**
   * Is the smallest sum only as long as TOP_UP.sums is in ascending order.
   */
  protected readonly smallestTopUpSum = String(TOP_UP.sums[0]);
  /**
   * The date is no signal, so it is read again only when the record signal changes.
   */
  protected readonly canBuyTopUp = computed(() => canBuyTopUp(this.currentRecord(), new Date()));
  protected readonly paysInInstalments = computed(() => paysInInstalments(this.currentRecord()));
  /**
   * An empty string means "no top-up" and serves the template as the off state. A sum left in a
   * record with "No" is ignored.
   */
  protected readonly topUpSumInsured = computed(() => {
    const { isVTUOpted, calculatePremiumData } = this.currentRecord();
    return isVTUOpted === 'Yes' ? String(calculatePremiumData.vtuSumInsured ?? '') : '';
  });
  /**
   * Stays empty without a top-up, a price for the chosen term or a premium. A premium of 1234.56
   * is rounded to 1235 before formatting.
   */
  protected readonly topUpPriceText = computed(() => {
    const termPrice = getChosenTermPrice(this.currentRecord());
    const premium = this.topUpSumInsured() && termPrice ? getTopUpPremium(termPrice) : 0;
    return premium ? `+ ${formatRupees(Math.round(premium))}` : '';
  });

  /**
   * Handles both the switch and the slider. Default health answers are cleared only when the
   * top-up was off, so moving the slider keeps them.
   */
  protected selectTopUp(sum: string): void {
    this.quoteEditor().changeAndReprice((record) => addTopUpAndClearDefaultAnswers(record, sum));
  }

  /**
   * removeTopUp subtracts the top-up from the known prices: 11800 with a top-up of 1800 becomes
   * 10000. That result is only usable if those prices still match the record; otherwise a new
   * price is requested.
   */
  protected deselectTopUp(): void {
    const quoteEditor = this.quoteEditor();
    if (quoteEditor.currentSale.isPriceCurrent()) quoteEditor.changeWithoutRepricing(removeTopUp);
    else quoteEditor.changeAndReprice(removeTopUp);
  }
}
