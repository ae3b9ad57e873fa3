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
import { formSignal } from '../fields/control-state';
import { rupeesInWords } from '../fields/money';
import { IconComponent } from '../look/icon.component';

/**
 * A sum insured, by slider or step by step. While none is chosen, the last one can be kept, if any is known. Where other
 * sums can be typed, a ui-text beside it has the same control.
 */
@Component({
  selector: 'ui-sum-slider',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIconButton, MatSlider, MatSliderThumb, IconComponent],
  template: `
    @if (current()) {
      <!-- It follows each key: of the slider, which tells it itself, or of a field beside it. -->
      <output aria-live="off">{{ text() }}</output>
    } @else {
      <button
        matButton="outlined"
        type="button"
        class="keep"
        (click)="select(sums()[index()]); thumb.focus()"
      >
        {{ lastValue() ? 'Keep' : 'Choose' }} {{ text() }}
      </button>
    }
    <div class="line">
      <!-- On a keyboard, the slider has its arrow keys. -->
      <button
        matIconButton
        type="button"
        tabindex="-1"
        [attr.aria-label]="'Lower: ' + label()"
        disabledInteractive
        [disabled]="disabled() || !lower()"
        (click)="stepTo(lower())"
      >
        <ui-icon name="minus" />
      </button>
      <mat-slider
        min="0"
        [max]="sums().length - 1"
        step="1"
        [disabled]="disabled()"
        [displayWith]="textAt"
      >
        <input
          #thumb
          matSliderThumb
          [value]="index()"
          (valueChange)="select(sums()[$event])"
          (input)="shownIndex.set(+thumb.value)"
          [attr.aria-label]="label()"
        />
      </mat-slider>
      <button
        matIconButton
        type="button"
        tabindex="-1"
        [attr.aria-label]="'Higher: ' + label()"
        disabledInteractive
        [disabled]="disabled() || !higher()"
        (click)="stepTo(higher())"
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
  /** In a form, the control; elsewhere the value. As the records hold it; '' while none is chosen. */
  readonly control = input<FormControl<string>>();
  readonly value = model('');
  readonly disabled = input(false);
  /** How an amount reads. */
  readonly inWords = input<(amount: number | string) => string>(rupeesInWords);

  protected readonly current = formSignal(
    this.control,
    (control) => control?.value ?? this.value(),
  );
  protected readonly lastValue = linkedSignal<string, string>({
    source: this.current,
    computation: (value, previous) => value || previous?.value || '',
  });
  private readonly sum = computed(() => Number(this.lastValue()) || this.sums()[0]);
  /** A sum that was typed, or is offered no more, stands between its neighbours. */
  protected readonly index = computed(() =>
    Math.max(this.sums().filter((offered) => offered <= this.sum()).length - 1, 0),
  );
  protected readonly lower = computed(() =>
    this.sums()
      .filter((offered) => offered < this.sum())
      .at(-1),
  );
  protected readonly higher = computed(() => this.sums().find((offered) => offered > this.sum()));
  /** The amount follows while the slider is dragged; the value is where it is let go. */
  protected readonly shownIndex = linkedSignal(() => this.index());
  protected readonly text = computed(() => this.textAt(this.shownIndex()));
  private readonly thumb = viewChild.required(MatSliderThumb);
  private readonly announcer = inject(LiveAnnouncer);

  constructor() {
    // The slider asks for its amount in words only when it moves, not when it stands for another sum
    afterRenderEffect(() => {
      this.sums();
      this.thumb().value = untracked(this.index);
    });
  }

  protected readonly textAt = (at: number): string => {
    const isChosen = at === this.index() && this.lastValue();
    return this.inWords()(isChosen || (this.sums()[at] ?? 0));
  };

  protected stepTo(sum?: number): void {
    if (this.disabled()) return;
    this.select(sum);
    void this.announcer.announce(this.text());
  }

  protected select(sum?: number): void {
    if (!sum) return;
    this.control()?.setValue(String(sum));
    this.value.set(String(sum));
  }
}
