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
export const ABOVE_BAR: ViewportMargin = {
  get top() {
    const bar = document.querySelector('ui-quote-bar');
    if (!bar) return 0;
    const { left, top } = bar.getBoundingClientRect();
    if (left) return 0; // it stands beside the page
    const lines = bar.querySelector('.lines')?.clientHeight ?? 0; // open, they may fill the window
    return Math.max(0, document.documentElement.clientHeight - top - lines);
  },
};

/** For the list of suggestions, which has no setting for that. */
export function aboveBar(injector: Injector): ScrollStrategy {
  const scrolling = createRepositionScrollStrategy(injector);
  let list: OverlayRef;
  return {
    attach: (opened) => scrolling.attach((list = opened)),
    enable: () => {
      const place = list.getConfig().positionStrategy as FlexibleConnectedPositionStrategy;
      place.withFlexibleDimensions().withGrowAfterOpen().withViewportMargin(ABOVE_BAR);
      scrolling.enable();
    },
    disable: () => scrolling.disable(),
  };
}
