import { ChangeDetectionStrategy, Component, computed, input, model } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatSlider, MatSliderThumb } from '@angular/material/slider';
import { IconComponent } from '../page/icon.component';

/** "₹10 lakh", "₹1.5 crore" */
export const rupeesShort = (n: number) => (n >= 1e7 ? `₹${n / 1e7} crore` : `₹${n / 1e5} lakh`);

@Component({
  selector: 'ui-sum-slider',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIconButton, MatSlider, MatSliderThumb, IconComponent],
  template: `
    <output>{{ text() }}</output>
    <div class="line">
      <button
        matIconButton
        type="button"
        aria-label="Lower sum insured"
        [disabled]="at() === 0"
        (click)="step(-1)"
      >
        <ui-icon name="minus" />
      </button>
      <mat-slider min="0" [max]="sums().length - 1" step="1"
        ><input
          matSliderThumb
          [value]="at()"
          (valueChange)="value.set(sums()[$event])"
          [attr.aria-label]="label()"
          [attr.aria-valuetext]="text()"
      /></mat-slider>
      <button
        matIconButton
        type="button"
        aria-label="Higher sum insured"
        [disabled]="at() === sums().length - 1"
        (click)="step(1)"
      >
        <ui-icon name="plus" />
      </button>
    </div>
  `,
  styles: `
    :host {
      display: grid;
      gap: 4px;
    }
    output {
      font-size: 1.625rem;
      line-height: 2rem;
      font-weight: 700;
      text-align: center;
    }
    .line {
      display: flex;
      align-items: center;
      gap: 12px;
    }
    mat-slider {
      flex: 1;
      min-inline-size: 0;
    }
    button {
      border: 1px solid var(--edge);
      border-radius: 50%;
      background: var(--panel);
      --mat-icon-button-icon-color: var(--accent);
    }
    button ui-icon {
      --icon: 20px;
    }
  `,
})
export class SumSliderComponent {
  readonly label = input('Sum insured');
  readonly sums = input.required<number[]>();
  readonly value = model.required<number>();
  protected readonly at = computed(() => this.sums().indexOf(this.value()));
  protected readonly text = computed(() => rupeesShort(this.value()));
  protected step(by: number) {
    this.value.set(this.sums()[this.at() + by]);
  }
}
