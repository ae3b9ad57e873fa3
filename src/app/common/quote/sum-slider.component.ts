import { LiveAnnouncer } from '@angular/cdk/a11y';
import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  model,
  untracked,
  viewChild,
} from '@angular/core';
import { FormControl } from '@angular/forms';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatSlider, MatSliderThumb } from '@angular/material/slider';
import { createFormSignal } from '../fields/control-state';
import { formatRupeesShort } from '../fields/money';
import { IconComponent } from '../look/icon.component';

/**
 * Slider for a sum insured. While no sum is chosen, a button offers the previous choice, or else the lowest sum. To
 * allow sums that aren't on the slider, add a `ui-text` with the same control.
 */
@Component({
  selector: 'ui-sum-slider',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIconButton, MatSlider, MatSliderThumb, IconComponent],
  template: `
    @if (selectedSum()) {
      <!-- Not announced, because it changes with each key. The slider announces its value itself. -->
      <output aria-live="off">{{ shownSumText() }}</output>
    } @else {
      <button
        matButton="outlined"
        type="button"
        class="keep"
        (click)="selectSum(sums()[selectedSumIndex()]); thumb.focus()"
      >
        {{ lastSelectedSum() ? 'Keep' : 'Choose' }} {{ shownSumText() }}
      </button>
    }
    <div class="line">
      <!-- Not for the keyboard, because the slider has arrow keys. -->
      <button
        matIconButton
        type="button"
        tabindex="-1"
        [attr.aria-label]="'Lower: ' + label()"
        disabledInteractive
        [disabled]="disabled() || !nextLowerSum()"
        (click)="selectAndAnnounceSum(nextLowerSum())"
      >
        <ui-icon name="minus" />
      </button>
      <mat-slider
        min="0"
        [max]="sums().length - 1"
        step="1"
        [disabled]="disabled()"
        [displayWith]="formatSumAt"
      >
        <input
          #thumb
          matSliderThumb
          [value]="selectedSumIndex()"
          (valueChange)="selectSum(sums()[$event])"
          (input)="sliderPosition.set(+thumb.value)"
          [attr.aria-label]="label()"
        />
      </mat-slider>
      <button
        matIconButton
        type="button"
        tabindex="-1"
        [attr.aria-label]="'Higher: ' + label()"
        disabledInteractive
        [disabled]="disabled() || !nextHigherSum()"
        (click)="selectAndAnnounceSum(nextHigherSum())"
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
      line-height: 3rem;
      font-weight: 700;
      text-align: center;
    }
    .keep {
      justify-self: center;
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
    .line button {
      border: 1px solid var(--edge);
      border-radius: 50%;
      background: var(--panel);
      --mat-icon-button-icon-color: var(--accent);
    }
    .line button ui-icon {
      --icon: 20px;
    }
  `,
})
export class SumSliderComponent {
  readonly label = input('Sum insured');
  readonly sums = input.required<readonly number[]>();
  /** The form control that holds the sum as text, or ''. Outside a form, use `value` instead. */
  readonly control = input<FormControl<string>>();
  readonly value = model('');
  readonly disabled = input(false);
  readonly formatAmount = input<(amount: number | string) => string>(formatRupeesShort);

  protected readonly selectedSum = createFormSignal(
    this.control,
    (control) => control?.value ?? this.value(),
  );
  protected readonly lastSelectedSum = linkedSignal<string, string>({
    source: this.selectedSum,
    computation: (value, previous) => value || previous?.value || '',
  });
  private readonly selectedOrLowestSum = computed(
    () => Number(this.lastSelectedSum()) || this.sums()[0],
  );
  /**
   * The chosen sum's position on the slider. If the slider doesn't have this sum, the position of the next lower sum.
   */
  protected readonly selectedSumIndex = computed(() =>
    Math.max(
      this.sums().filter((offeredSum) => offeredSum <= this.selectedOrLowestSum()).length - 1,
      0,
    ),
  );
  protected readonly nextLowerSum = computed(() =>
    this.sums()
      .filter((offeredSum) => offeredSum < this.selectedOrLowestSum())
      .at(-1),
  );
  protected readonly nextHigherSum = computed(() =>
    this.sums().find((offeredSum) => offeredSum > this.selectedOrLowestSum()),
  );
  /**
   * The slider's position, which changes while the user drags the slider. `value` changes only when the user lets go.
   */
  protected readonly sliderPosition = linkedSignal(() => this.selectedSumIndex());
  protected readonly shownSumText = computed(() => this.formatSumAt(this.sliderPosition()));
  private readonly sliderThumb = viewChild.required(MatSliderThumb);
  private readonly announcer = inject(LiveAnnouncer);

  constructor() {
    // The slider updates its text for screen readers only when its value is set, so set the value again when the sums
    // change.
    afterRenderEffect(() => {
      this.sums();
      this.sliderThumb().value = untracked(this.selectedSumIndex);
    });
  }

  protected readonly formatSumAt = (index: number): string => {
    const exactSelectedSum = index === this.selectedSumIndex() && this.lastSelectedSum();
    return this.formatAmount()(exactSelectedSum || (this.sums()[index] ?? 0));
  };

  protected selectAndAnnounceSum(sum?: number): void {
    if (this.disabled()) return;
    this.selectSum(sum);
    void this.announcer.announce(this.shownSumText());
  }

  protected selectSum(sum?: number): void {
    if (!sum) return;
    this.control()?.setValue(String(sum));
    this.value.set(String(sum));
  }
}
