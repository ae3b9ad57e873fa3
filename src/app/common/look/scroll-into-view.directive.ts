import { afterNextRender, Directive, ElementRef, inject } from '@angular/core';

/**
 * Scrolls down until a new element is in view, for example a result below a button. It scrolls no further, so that no
 * other button moves under the user's finger.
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
