import { afterNextRender, Directive, ElementRef, inject } from '@angular/core';

/**
 * Scrolls down just far enough to show a new element, for example a result below a button. Scrolling further could move
 * another button under the user's finger.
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
