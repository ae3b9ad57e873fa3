import {
  createRepositionScrollStrategy,
  FlexibleConnectedPositionStrategy,
  OverlayRef,
  ScrollStrategy,
  ViewportMargin,
} from '@angular/cdk/overlay';
import { Injector } from '@angular/core';

/**
 * Keeps lists of options above the quote bar, which covers the foot of the window on a phone. The height is measured
 * each time that a list is positioned. The CDK subtracts the `top` margin from the room below the field.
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

/** Applies `QUOTE_BAR_MARGIN` to the list of a mat-autocomplete, which has no setting for it. */
export function quoteBarScrollStrategy(injector: Injector): ScrollStrategy {
  const strategy = createRepositionScrollStrategy(injector);
  let overlay: OverlayRef;
  return {
    attach: (openedOverlay) => strategy.attach((overlay = openedOverlay)),
    enable: () => {
      const positionStrategy = overlay.getConfig()
        .positionStrategy as FlexibleConnectedPositionStrategy;
      positionStrategy
        .withFlexibleDimensions()
        .withGrowAfterOpen()
        .withViewportMargin(QUOTE_BAR_MARGIN);
      strategy.enable();
    },
    disable: () => strategy.disable(),
  };
}
