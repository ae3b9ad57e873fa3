import { afterNextRender, Directive, ElementRef, inject } from '@angular/core';

/**
 * Scrolls down until an element that has just appeared is in view, for example an answer below a button. It scrolls no
 * further, so that no other button moves under the user's finger.
 */
@Directive({ selector: '[uiScrollIntoView]' })
export class ScrollIntoViewDirective {
  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(() => {
      const hiddenHeight = element.getBoundingClientRect().bottom - innerHeight;
      if (hiddenHeight > 0) scrollBy(0, hiddenHeight);
    });
  }
}
