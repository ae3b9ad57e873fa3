import {
  createRepositionScrollStrategy,
  FlexibleConnectedPositionStrategy,
  OverlayRef,
  ScrollStrategy,
  ViewportMargin,
} from '@angular/cdk/overlay';
import { Injector } from '@angular/core';

/**
 * What a list leaves free at the foot of the window: on a phone, the price and the next step stand there. It is measured
 * anew whenever the list finds its place. The CDK takes what is free at the `top` off the room below the field.
 */
export const QUOTE_BAR_MARGIN: ViewportMargin = {
  get top() {
    const quoteBar = document.querySelector('ui-quote-bar');
    if (!quoteBar) return 0;
    const { left, top } = quoteBar.getBoundingClientRect();
    if (left) return 0; // it stands beside the page
    const priceLinesHeight = quoteBar.querySelector('.lines')?.clientHeight ?? 0; // open, they may fill the window
    return Math.max(0, document.documentElement.clientHeight - top - priceLinesHeight);
  },
};

/** For the list of suggestions, which has no setting for that. */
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
