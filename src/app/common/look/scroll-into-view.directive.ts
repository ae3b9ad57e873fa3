import { afterNextRender, Directive, ElementRef, inject } from '@angular/core';

/**
 * For an answer that appears below a button, perhaps below the window's edge. It scrolls no further than to show it:
 * nothing else to press may come under the finger.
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
