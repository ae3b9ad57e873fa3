import { InputModalityDetector } from '@angular/cdk/a11y';
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { rupees } from '../fields/money';
import { PolicyTermsComponent } from '../files/policy-terms.component';
import { IconComponent } from '../look/icon.component';
import { yearInWords } from '../record/describe';
import { OpenRecord } from '../record/open-record';
import { CoveredComponent } from './covered.component';
import { PriceLinesComponent } from './price-lines.component';
import { SECOND_TAP } from './second-tap';

/** “What is covered” and the policy terms, where the page shows them itself. */
export type PageLinks = '' | 'covered' | 'terms' | 'covered, terms';

/** Dialogs and menus stand there. */
const WINDOWS = '.cdk-overlay-container';

/** The price, and the one next step. Before there is a price, it says what is chosen. */
@Component({
  selector: 'ui-quote-bar',
  imports: [CoveredComponent, IconComponent, MatButton, PolicyTermsComponent, PriceLinesComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div class="row">
      <div class="told">
        <div role="status">
          @if (lines().length) {
            <button
              type="button"
              class="price"
              aria-controls="price-lines"
              [attr.aria-expanded]="open()"
              (click)="open.set(!open())"
            >
              <span class="note">{{ text() }}</span>
              <span class="sum" [class.old]="unpriced()" [attr.aria-hidden]="unpriced() || null"
                >{{ money(price()) }} <ui-icon name="caret-down" [class.up]="!open()"
              /></span>
            </button>
          } @else if (price()) {
            <p class="price">
              <span class="note">{{ text() }}</span>
              <span class="sum" [class.old]="unpriced()" [attr.aria-hidden]="unpriced() || null">{{
                money(price())
              }}</span>
            </p>
          } @else if (news()) {
            <p class="only">{{ news() }}</p>
          }
        </div>
        @if (!price() && !news() && text()) {
          <p class="only">{{ text() }}</p>
        }
      </div>
      @if (lines().length) {
        <div class="lines" id="price-lines" [class.open]="open()">
          <h2>Your price</h2>
          <ui-price-lines [lines]="lines()" />
          @if (year()) {
            <p class="year">{{ year() }}</p>
          }
          @let product = record()!.toRead();
          <div class="about">
            @if (product.offers) {
              <ui-covered [class.phone]="pageLinks().includes('covered')" [product]="product" />
            }
            @if (product.terms) {
              <ui-policy-terms
                [class.phone]="pageLinks().includes('terms')"
                [document]="product.terms"
              />
            }
          </div>
        </div>
      }
      <button
        matButton="filled"
        type="button"
        class="next"
        disabledInteractive
        [disabled]="isOff()"
        [aria-disabled]="isOff() || !isOpen()"
        (click)="press()"
      >
        {{ canRetry() ? 'Try again' : action() }}
      </button>
    </div>
    <div class="more"><ng-content /></div>
  `,
  host: {
    role: 'region',
    'aria-label': 'Price and next step',
    '(document:focusin)': 'uncover($event.target)',
  },
  styleUrl: './quote-bar.component.css',
})
export class QuoteBarComponent {
  /** What the button does: "See prices" */
  readonly action = input.required<string>();
  readonly record = input<OpenRecord<object>>();
  /** In place of the term, or of what is chosen before there is a price. */
  readonly note = input('');
  /** Something is still to be chosen first; the note says what. */
  readonly disabled = input(false);
  /** On a desktop, the price stands beside the page: they would show there once more. */
  readonly pageLinks = input<PageLinks>('');
  readonly next = output<void>();

  private readonly bar = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly input = inject(InputModalityDetector);
  protected readonly money = rupees;
  protected readonly open = signal(false);
  protected readonly price = computed(() => this.record()?.premium() ?? 0);
  protected readonly unpriced = computed(() => this.record()?.priced() === false);
  /** The price was refused, or no answer came. */
  protected readonly canRetry = computed(
    () => this.unpriced() && !this.disabled() && !this.record()!.busy(),
  );
  protected readonly isOff = computed(
    () => this.disabled() || (this.unpriced() && !this.canRetry()),
  );
  /** The second of two quick taps was meant for the screen before, whose button stood here too. */
  protected readonly isOpen = signal(false);
  /** What becomes of the price. Read out, unlike what the user has just chosen. */
  protected readonly news = computed(() => {
    if (!this.unpriced()) return '';
    return this.record()!.busy() || (this.disabled() ? '' : 'This price is out of date');
  });
  protected readonly text = computed(() => {
    const record = this.record();
    const term = this.price() && record ? record.product.term(record.value()) : '';
    return this.news() || this.note() || term;
  });
  protected readonly lines = computed(() => {
    const record = this.record();
    return (this.price() && record?.product.priceLines?.(record.value())) || [];
  });

  protected readonly year = computed(() => {
    const record = this.record();
    return record ? yearInWords(record.product, record.value()) : '';
  });

  constructor() {
    afterNextRender(() => setTimeout(() => this.isOpen.set(true), SECOND_TAP));
  }

  /**
   * The open lines would cover the fields that are left. Under a finger or a mouse, nothing may move, and whoever opens a
   * window from here comes back. `next`: where the focus is now.
   */
  protected uncover(next: EventTarget | null): void {
    const isOnPage = next instanceof Element && !this.bar.contains(next) && !next.closest(WINDOWS);
    if (isOnPage && this.input.mostRecentModality === 'keyboard') this.open.set(false);
  }

  protected press(): void {
    if (this.canRetry()) this.record()!.askAgain();
    else if (!this.isOff()) this.next.emit();
  }
}
