import {
  createRepositionScrollStrategy,
  FlexibleConnectedPositionStrategy,
  OverlayRef,
  ScrollStrategy,
  ViewportMargin,
} from '@angular/cdk/overlay';
import { Injector } from '@angular/core';

/**
 * Keeps drop-down lists above the quote bar, which covers the bottom of the screen on phones. The bar is measured each
 * time a list opens. Its height is the `top` margin, because the CDK subtracts that margin, not `bottom`, from the
 * space below a field.
 */
export const QUOTE_BAR_MARGIN: ViewportMargin = {
  get top() {
    const quoteBar = document.querySelector('ui-quote-bar');
    if (!quoteBar) return 0;
    const { left, top } = quoteBar.getBoundingClientRect();
    if (left) return 0; // the bar stands beside the page
    const priceLinesHeight = quoteBar.querySelector('.lines')?.clientHeight ?? 0; // when open, they may fill the window
    return Math.max(0, document.documentElement.clientHeight - top - priceLinesHeight);
  },
};

/** Applies `QUOTE_BAR_MARGIN` to a mat-autocomplete, which has no setting for margins. */
export function createQuoteBarScrollStrategy(injector: Injector): ScrollStrategy {
  const repositionStrategy = createRepositionScrollStrategy(injector);
  let overlay: OverlayRef;
  return {
    attach: (openedOverlay) => repositionStrategy.attach((overlay = openedOverlay)),
    enable: () => {
      const positionStrategy = overlay.getConfig()
        .positionStrategy as FlexibleConnectedPositionStrategy;
      positionStrategy
        .withFlexibleDimensions()
        .withGrowAfterOpen()
        .withViewportMargin(QUOTE_BAR_MARGIN);
      repositionStrategy.enable();
    },
    disable: () => repositionStrategy.disable(),
  };
}
