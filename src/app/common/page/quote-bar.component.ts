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
import { paymentsInWords } from '../product/describe';
import { OpenRecord } from '../record/open-record';
import { BenefitsButtonComponent } from './benefits-button.component';
import { PriceLinesComponent } from './price-lines.component';
import { SECOND_TAP_MS } from './second-tap';

/** “What is covered” and the policy terms, where the page shows them itself. */
export type PageLinks = '' | 'covered' | 'terms' | 'covered, terms';

/** Dialogs and menus stand there. */
const OVERLAYS = '.cdk-overlay-container';

/** The price, and the one next step. Before there is a price, it says what is chosen. */
@Component({
  selector: 'ui-quote-bar',
  imports: [
    BenefitsButtonComponent,
    IconComponent,
    MatButton,
    PolicyTermsComponent,
    PriceLinesComponent,
  ],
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
              [attr.aria-expanded]="isExpanded()"
              (click)="isExpanded.set(!isExpanded())"
            >
              <span class="note">{{ text() }}</span>
              <span
                class="sum"
                [class.old]="isPriceOutdated()"
                [attr.aria-hidden]="isPriceOutdated() || null"
                >{{ money(price()) }} <ui-icon name="caret-down" [class.up]="!isExpanded()"
              /></span>
            </button>
          } @else if (price()) {
            <p class="price">
              <span class="note">{{ text() }}</span>
              <span
                class="sum"
                [class.old]="isPriceOutdated()"
                [attr.aria-hidden]="isPriceOutdated() || null"
                >{{ money(price()) }}</span
              >
            </p>
          } @else if (priceStatus()) {
            <p class="only">{{ priceStatus() }}</p>
          }
        </div>
        @if (!price() && !priceStatus() && text()) {
          <p class="only">{{ text() }}</p>
        }
      </div>
      @if (lines().length) {
        <div class="lines" id="price-lines" [class.open]="isExpanded()">
          <h2>Your price</h2>
          <ui-price-lines [lines]="lines()" />
          @if (yearlyPayments()) {
            <p class="year">{{ yearlyPayments() }}</p>
          }
          @let product = record()!.termsAndOffers();
          <div class="about">
            @if (product.offers) {
              <ui-benefits-button
                [class.phone]="pageLinks().includes('covered')"
                [product]="product"
              />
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
        [disabled]="isDisabled()"
        [aria-disabled]="isDisabled() || !acceptsClicks()"
        (click)="retryOrContinue()"
      >
        {{ canRetry() ? 'Try again' : action() }}
      </button>
    </div>
    <div class="more"><ng-content /></div>
  `,
  host: {
    role: 'region',
    'aria-label': 'Price and next step',
    '(document:focusin)': 'collapseFor($event.target)',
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

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly inputModality = inject(InputModalityDetector);
  protected readonly money = rupees;
  protected readonly isExpanded = signal(false);
  protected readonly price = computed(() => this.record()?.premium() ?? 0);
  protected readonly isPriceOutdated = computed(() => this.record()?.isPriceCurrent() === false);
  /** The price was refused, or no answer came. */
  protected readonly canRetry = computed(
    () => this.isPriceOutdated() && !this.disabled() && !this.record()!.busy(),
  );
  protected readonly isDisabled = computed(
    () => this.disabled() || (this.isPriceOutdated() && !this.canRetry()),
  );
  /** The second of two quick taps was meant for the screen before, whose button stood here too. */
  protected readonly acceptsClicks = signal(false);
  /** What becomes of the price. Read out, unlike what the user has just chosen. */
  protected readonly priceStatus = computed(() => {
    if (!this.isPriceOutdated()) return '';
    return this.record()!.busy() || (this.disabled() ? '' : 'This price is out of date');
  });
  protected readonly text = computed(() => {
    const record = this.record();
    const term = this.price() && record ? record.product.term(record.value()) : '';
    return this.priceStatus() || this.note() || term;
  });
  protected readonly lines = computed(() => {
    const record = this.record();
    return (this.price() && record?.product.priceLines?.(record.value())) || [];
  });

  protected readonly yearlyPayments = computed(() => {
    const record = this.record();
    return record ? paymentsInWords(record.product, record.value()) : '';
  });

  constructor() {
    afterNextRender(() => setTimeout(() => this.acceptsClicks.set(true), SECOND_TAP_MS));
  }

  /**
   * The open lines would cover the fields that are left. Under a finger or a mouse, nothing may move, and whoever opens a
   * window from here comes back. `next`: where the focus is now.
   */
  protected collapseFor(next: EventTarget | null): void {
    const isOnPage =
      next instanceof Element && !this.element.contains(next) && !next.closest(OVERLAYS);
    if (isOnPage && this.inputModality.mostRecentModality === 'keyboard')
      this.isExpanded.set(false);
  }

  protected retryOrContinue(): void {
    if (this.canRetry()) this.record()!.retryPricing();
    else if (!this.isDisabled()) this.next.emit();
  }
}
