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
import { formatRupees } from '../fields/money';
import { PolicyTermsComponent } from '../files/policy-terms.component';
import { IconComponent } from '../look/icon.component';
import { describeInstalments } from '../product/describe';
import { CurrentSale } from '../record/current-sale';
import { BenefitsButtonComponent } from './benefits-button.component';
import { PriceLinesComponent } from './price-lines.component';
import { SECOND_TAP_MS } from './second-tap';

/** The links that the page itself shows: “What is covered”, the policy terms, or both. */
export type PageLinks = '' | 'covered' | 'terms' | 'covered, terms';

const OVERLAY_SELECTOR = '.cdk-overlay-container';

/** Shows the price and the button for the next step. Until there is a price, the bar shows a short text instead. */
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
          @if (priceLines().length) {
            <button
              type="button"
              class="price"
              aria-controls="price-lines"
              [attr.aria-expanded]="arePriceLinesOpen()"
              (click)="arePriceLinesOpen.set(!arePriceLinesOpen())"
            >
              <span class="note">{{ priceCaption() }}</span>
              <span
                class="sum"
                [class.old]="isPriceOutdated()"
                [attr.aria-hidden]="isPriceOutdated() || null"
                >{{ formatRupees(price()) }}
                <ui-icon name="caret-down" [class.up]="!arePriceLinesOpen()"
              /></span>
            </button>
          } @else if (price()) {
            <p class="price">
              <span class="note">{{ priceCaption() }}</span>
              <span
                class="sum"
                [class.old]="isPriceOutdated()"
                [attr.aria-hidden]="isPriceOutdated() || null"
                >{{ formatRupees(price()) }}</span
              >
            </p>
          } @else if (priceStatusText()) {
            <p class="only">{{ priceStatusText() }}</p>
          }
        </div>
        @if (!price() && !priceStatusText() && priceCaption()) {
          <p class="only">{{ priceCaption() }}</p>
        }
      </div>
      @if (priceLines().length) {
        <div class="lines" id="price-lines" [class.open]="arePriceLinesOpen()">
          <h2>Your price</h2>
          <ui-price-lines [priceLines]="priceLines()" />
          @if (instalmentText()) {
            <p class="year">{{ instalmentText() }}</p>
          }
          @let product = currentSale()!.productWithTermsAndOffers();
          <div class="about">
            @if (product.offers) {
              <ui-benefits-button
                [class.phone]="linksShownOnPage().includes('covered')"
                [product]="product"
              />
            }
            @if (product.terms) {
              <ui-policy-terms
                [class.phone]="linksShownOnPage().includes('terms')"
                [documentName]="product.terms"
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
        [disabled]="isButtonDisabled()"
        [aria-disabled]="isButtonDisabled() || !acceptsButtonClicks()"
        (click)="retryPriceOrContinue()"
      >
        {{ canRetryPrice() ? 'Try again' : buttonLabel() }}
      </button>
    </div>
    <div class="more"><ng-content /></div>
  `,
  host: {
    role: 'region',
    'aria-label': 'Price and next step',
    '(document:focusin)': 'closePriceLinesOnTabOut($event.target)',
  },
  styleUrl: './quote-bar.component.css',
})
export class QuoteBarComponent {
  readonly buttonLabel = input.required<string>();
  readonly currentSale = input<CurrentSale<object>>();
  /** A short text above the price. By default, the term of the policy. */
  readonly priceNote = input('');
  /** Disables the button, for example until the user has chosen a plan. */
  readonly disabled = input(false);
  /** Links that the page itself shows. On a desktop, the bar next to the page doesn't repeat them. */
  readonly linksShownOnPage = input<PageLinks>('');
  readonly buttonClicked = output<void>();

  private readonly barElement = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly inputModality = inject(InputModalityDetector);
  protected readonly formatRupees = formatRupees;
  protected readonly arePriceLinesOpen = signal(false);
  protected readonly price = computed(() => this.currentSale()?.premium() ?? 0);
  protected readonly isPriceOutdated = computed(
    () => this.currentSale()?.isPriceCurrent() === false,
  );
  /** Whether the last price request has failed. The button then repeats it. */
  protected readonly canRetryPrice = computed(
    () => this.isPriceOutdated() && !this.disabled() && !this.currentSale()!.busyText(),
  );
  protected readonly isButtonDisabled = computed(
    () => this.disabled() || (this.isPriceOutdated() && !this.canRetryPrice()),
  );
  /**
   * Whether the button reacts to clicks. False for the first half second, so that a double tap on the previous screen
   * doesn't press this button, too.
   */
  protected readonly acceptsButtonClicks = signal(false);
  protected readonly priceStatusText = computed(() => {
    if (!this.isPriceOutdated()) return '';
    return this.currentSale()!.busyText() || (this.disabled() ? '' : 'This price is out of date');
  });
  protected readonly priceCaption = computed(() => {
    const currentSale = this.currentSale();
    const termText =
      this.price() && currentSale ? currentSale.product.termText(currentSale.value()) : '';
    return this.priceStatusText() || this.priceNote() || termText;
  });
  protected readonly priceLines = computed(() => {
    const currentSale = this.currentSale();
    return (this.price() && currentSale?.product.priceLines?.(currentSale.value())) || [];
  });

  protected readonly instalmentText = computed(() => {
    const currentSale = this.currentSale();
    return currentSale ? describeInstalments(currentSale.product, currentSale.value()) : '';
  });

  constructor() {
    afterNextRender(() => setTimeout(() => this.acceptsButtonClicks.set(true), SECOND_TAP_MS));
  }

  /**
   * Closes the price lines when a keyboard user leaves the bar, because the lines could cover the focused field. A tap
   * or click elsewhere doesn't close them, so that nothing moves under the user's finger.
   */
  protected closePriceLinesOnTabOut(focusedElement: EventTarget | null): void {
    const isOutsideBar =
      focusedElement instanceof Element &&
      !this.barElement.contains(focusedElement) &&
      !focusedElement.closest(OVERLAY_SELECTOR);
    if (isOutsideBar && this.inputModality.mostRecentModality === 'keyboard')
      this.arePriceLinesOpen.set(false);
  }

  protected retryPriceOrContinue(): void {
    if (this.canRetryPrice()) this.currentSale()!.retryPriceRequest();
    else if (!this.isButtonDisabled()) this.buttonClicked.emit();
  }
}
