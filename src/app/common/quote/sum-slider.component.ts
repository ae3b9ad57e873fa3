import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  input,
  linkedSignal,
  model,
  untracked,
  viewChild,
} from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatSlider, MatSliderThumb } from '@angular/material/slider';
import { rupeesInWords } from '../fields/money';
import { IconComponent } from '../look/icon.component';

/** A sum insured, by slider or step by step. While none is chosen, the last one can be kept. */
@Component({
  selector: 'ui-sum-slider',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIconButton, MatSlider, MatSliderThumb, IconComponent],
  template: `
    @if (value()) {
      <output aria-live="polite">{{ text() }}</output>
    } @else {
      <button matButton="outlined" type="button" class="keep" (click)="choose(at()); thumb.focus()">
        Keep {{ text() }}
      </button>
    }
    <div class="line">
      <button
        matIconButton
        type="button"
        [attr.aria-label]="'Lower: ' + label()"
        disabledInteractive
        [disabled]="at() === 0"
        (click)="choose(at() - 1)"
      >
        <ui-icon name="minus" />
      </button>
      <mat-slider min="0" [max]="sums().length - 1" step="1" [displayWith]="inWords">
        <input
          #thumb
          matSliderThumb
          [value]="at()"
          (valueChange)="choose($event)"
          (input)="shown.set(+thumb.value)"
          [attr.aria-label]="label()"
        />
      </mat-slider>
      <button
        matIconButton
        type="button"
        [attr.aria-label]="'Higher: ' + label()"
        disabledInteractive
        [disabled]="at() === sums().length - 1"
        (click)="choose(at() + 1)"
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
  /** In rupees, as the records hold it; '' while none is chosen. */
  readonly value = model.required<string>();

  private readonly last = linkedSignal<string, string>({
    source: this.value,
    computation: (value, previous) => value || previous?.value || '',
  });
  /** An older quote can hold a sum that is offered no more: it stands between its neighbours. */
  protected readonly at = computed(() => {
    const sum = Number(this.last());
    return Math.max(this.sums().filter((offered) => offered <= sum).length - 1, 0);
  });
  /** The amount follows while the slider is dragged; the value is where it is let go. */
  protected readonly shown = linkedSignal(() => this.at());
  protected readonly text = computed(() => this.inWords(this.shown()));
  private readonly thumb = viewChild.required(MatSliderThumb);

  constructor() {
    // The slider asks for its amount in words only when it moves, not when it stands for another sum
    afterRenderEffect(() => {
      this.sums();
      this.thumb().value = untracked(this.at);
    });
  }

  protected readonly inWords = (at: number): string => {
    const isChosen = at === this.at() && this.last();
    return rupeesInWords(isChosen || (this.sums()[at] ?? 0));
  };

  protected choose(at: number): void {
    if (at in this.sums()) this.value.set(String(this.sums()[at]));
  }
}
