import { afterNextRender, ElementRef, inject, Injector } from '@angular/core';

/**
 * For a button that removes its row, a group with `tabindex="-1"`. The focus goes to the row that moves up,
 * else to the one above, else to what adds one. It goes to the row itself: on the next such button, a held
 * Enter would remove them all.
 */
export function injectRowRemoval(): (rows: { removeAt(at: number): void }, at: number) => void {
  const component = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const injector = inject(Injector);
  return (rows, at) => {
    rows.removeAt(at);
    const focusRow = () => {
      const remainingRows = component.querySelectorAll<HTMLElement>(
        '[role="group"][tabindex="-1"]',
      );
      (
        remainingRows[at] ??
        remainingRows[at - 1] ??
        component.querySelector('input, button')
      )?.focus();
    };
    afterNextRender(focusRow, { injector });
  };
}
