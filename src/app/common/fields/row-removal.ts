import { afterNextRender, ElementRef, inject, Injector } from '@angular/core';

/**
 * For a button that removes its row, a group with `tabindex="-1"`. The focus goes to the row that moves up,
 * else to the one above, else to what adds one. It goes to the row itself: on the next such button, a held
 * Enter would remove them all.
 */
export function injectRemoveRow(): (
  rows: { removeAt(index: number): void },
  index: number,
) => void {
  const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const injector = inject(Injector);
  return (rows, index) => {
    rows.removeAt(index);
    const focusRow = () => {
      const remainingRows = element.querySelectorAll<HTMLElement>('[role="group"][tabindex="-1"]');
      (
        remainingRows[index] ??
        remainingRows[index - 1] ??
        element.querySelector('input, button')
      )?.focus();
    };
    afterNextRender(focusRow, { injector });
  };
}
