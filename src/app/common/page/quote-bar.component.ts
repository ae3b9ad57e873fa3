import { ChangeDetectionStrategy, Component, input, output, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { IconComponent } from './icon.component';

export interface PriceLine {
  label: string;
  amount: string;
}

@Component({
  selector: 'ui-quote-bar',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, IconComponent],
  template: `
    @if (lines().length) {
      <div class="lines" id="price-lines" [class.open]="open()">
        <h2>{{ heading() }}</h2>
        <dl>
          @for (l of lines(); track l.label) {
            <div>
              <dt>{{ l.label }}</dt>
              <dd>{{ l.amount }}</dd>
            </div>
          }
        </dl>
      </div>
    }
    <div class="row">
      @if (amount()) {
        @if (lines().length) {
          <button
            type="button"
            class="price"
            [attr.aria-expanded]="open()"
            aria-controls="price-lines"
            (click)="open.set(!open())"
          >
            <span class="note">{{ note() }}</span>
            <span class="sum"
              >{{ amount() }} <ui-icon name="caret-down" [class.up]="!open()"
            /></span>
          </button>
        } @else {
          <p class="price">
            <span class="note">{{ note() }}</span
            ><span class="sum">{{ amount() }}</span>
          </p>
        }
      } @else if (note()) {
        <p class="only">{{ note() }}</p>
      }
      <button
        matButton="filled"
        type="submit"
        class="next"
        [disabled]="busy()"
        (click)="next.emit()"
      >
        {{ action() }}
      </button>
    </div>
    <div class="more"><ng-content /></div>
  `,
  host: { role: 'region', 'aria-label': 'Price and next step' },
  styles: `
    :host {
      position: sticky;
      inset-block-end: 0;
      z-index: 5;
      display: block;
      background: var(--ink);
      color: var(--on-ink);
      padding: 10px var(--gutter) calc(10px + env(safe-area-inset-bottom));
      border-radius: 18px 18px 0 0;
      --mat-button-filled-container-color: var(--action);
      --mat-button-filled-label-text-color: var(--on-action);
      --mat-button-filled-state-layer-color: var(--on-action);
      --mat-button-filled-ripple-color: rgb(35 23 0 / 0.15);
      --mat-button-filled-disabled-container-color: #4d6a71;
      --mat-button-filled-disabled-label-text-color: #dbe7e9;
      --mat-button-text-label-text-color: var(--on-ink);
    }
    :focus-visible {
      outline-color: var(--action);
    }
    .row {
      display: flex;
      align-items: center;
      gap: 12px;
      max-inline-size: 656px;
      margin-inline: auto;
    }
    .price {
      all: unset;
      box-sizing: border-box;
      display: grid;
      min-block-size: 52px;
      align-content: center;
      flex: 1;
      min-inline-size: 0;
      cursor: pointer;
    }
    p.price {
      cursor: default;
    }
    .price:focus-visible {
      outline: 3px solid var(--action);
      outline-offset: 2px;
      border-radius: 6px;
    }
    .note {
      font-size: 0.875rem;
      line-height: 1.125rem;
      color: var(--on-ink-soft);
      white-space: nowrap;
      overflow: hidden;
      text-overflow: ellipsis;
    }
    .sum {
      display: flex;
      align-items: center;
      gap: 6px;
      font-size: 1.625rem;
      line-height: 1.875rem;
      font-weight: 700;
      font-variant-numeric: tabular-nums;
      --icon: 18px;
    }
    .up {
      transform: rotate(180deg);
    }
    .only {
      flex: 1;
      color: var(--on-ink-soft);
      font-size: 0.9375rem;
      line-height: 1.25rem;
    }
    .next {
      min-inline-size: 136px;
      --mat-button-filled-container-height: 52px;
      font-size: 1.0625rem;
    }
    .lines {
      display: none;
      max-inline-size: 656px;
      margin-inline: auto;
    }
    .lines.open {
      display: block;
      padding-block: 8px 12px;
      margin-block-end: 10px;
      border-block-end: 1px solid var(--ink-line);
    }
    h2 {
      margin-block-end: 8px;
    }
    dl > div {
      display: flex;
      justify-content: space-between;
      gap: 16px;
      padding-block: 5px;
    }
    dt {
      color: var(--on-ink-soft);
    }
    dd {
      font-variant-numeric: tabular-nums;
      text-align: end;
    }
    .more {
      display: none;
    }
    @media (max-height: 420px) and (max-width: 1023px) {
      :host {
        position: static;
      }
    }
    @media (min-width: 1024px) {
      :host {
        inset-block: 40px auto;
        padding: 24px;
        border-radius: 20px;
      }
      .lines,
      .lines.open {
        display: block;
        padding: 0 0 16px;
        margin: 0 0 16px;
        border-block-end: 1px solid var(--ink-line);
      }
      .row {
        display: grid;
        gap: 16px;
      }
      .price {
        cursor: default;
        pointer-events: none;
      }
      .sum {
        font-size: 2.25rem;
        line-height: 2.5rem;
      }
      .sum ui-icon {
        display: none;
      }
      .next {
        inline-size: 100%;
      }
      .more {
        display: grid;
        margin-block-start: 8px;
      }
      .more:empty {
        display: none;
      }
    }
  `,
})
export class QuoteBarComponent {
  readonly amount = input('');
  readonly note = input('');
  readonly heading = input('Your price');
  readonly action = input.required<string>();
  readonly busy = input(false);
  readonly lines = input<PriceLine[]>([]);
  readonly open = signal(false);
  readonly next = output<void>();
}
