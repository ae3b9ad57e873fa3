import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { rupees } from '../../../common/fields/money';
import { SectionComponent } from '../../../common/look/section.component';
import { CoverComponent } from '../../../common/quote/cover.component';
import { PriceDesk } from '../../../common/quote/price-desk';
import { SumSliderComponent } from '../../../common/quote/sum-slider.component';
import { chosenQuote } from '../../shared/health-price';
import { paysInParts } from '../../shared/price-choices';
import { offersTopUp, TOP_UP } from '../../shared/sold-along';
import { DevazuPolicyModel, topUpPremium } from '../devazu.model';
import { addTopUp, dropTopUp, EXISTING_DISEASES } from './top-up.rules';

/** A second policy that is sold along with Devazu. */
@Component({
  selector: 'app-top-up',
  imports: [CoverComponent, SectionComponent, SumSliderComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (offered() || sum()) {
      <ui-section heading="Top-up policy">
        @if (inParts()) {
          <p class="soft">{{ topUp.name }} is only sold with one payment a year</p>
        } @else {
          <div>
            <ui-cover
              [name]="topUp.name"
              [note]="offered() ? topUp.note : tooLate"
              [price]="price()"
              [value]="!!sum()"
              (valueChange)="$event ? add(smallest) : drop()"
            >
              @if (offered() && sum()) {
                <ui-sum-slider
                  label="Sum insured of the top-up"
                  [sums]="topUp.sums"
                  [value]="sum()"
                  (valueChange)="add($event)"
                />
              }
            </ui-cover>
            @if (offered() && sum()) {
              <ui-cover
                [name]="diseases.name"
                [note]="diseases.note(record())"
                [price]="desk().addedBy(diseases)"
                [value]="diseases.isOn(record())"
                (valueChange)="desk().turn(diseases, $event)"
              />
            }
          </div>
        }
      </ui-section>
    }
  `,
})
export class TopUpComponent {
  readonly desk = input.required<PriceDesk<DevazuPolicyModel>>();

  protected readonly record = computed(() => this.desk().record.value());
  protected readonly topUp = TOP_UP;
  protected readonly diseases = EXISTING_DISEASES;
  protected readonly tooLate =
    'This top-up is no longer available for this family. Switch it off to continue';
  protected readonly smallest = String(TOP_UP.sums[0]);
  protected readonly offered = computed(() => offersTopUp(this.record(), new Date()));
  protected readonly inParts = computed(() => paysInParts(this.record()));
  protected readonly sum = computed(() => {
    const { isVTUOpted, calculatePremiumData } = this.record();
    return isVTUOpted === 'Yes' ? String(calculatePremiumData.vtuSumInsured ?? '') : '';
  });
  protected readonly price = computed(() => {
    const quote = chosenQuote(this.record());
    const premium = this.sum() && quote ? topUpPremium(quote) : 0;
    return premium ? `+ ${rupees(Math.round(premium))}` : '';
  });

  protected add(sum: string): void {
    this.desk().change((record) => addTopUp(record, sum));
  }

  protected drop(): void {
    const desk = this.desk();
    if (desk.record.priced()) desk.changeAtKnownPrice(dropTopUp);
    else desk.change(dropTopUp);
  }
}
