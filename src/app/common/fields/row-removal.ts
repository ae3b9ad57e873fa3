import { afterNextRender, ElementRef, inject, Injector } from '@angular/core';

/**
 * Returns a function that removes a row and moves the focus to the next row, or to the previous one, or to the first
 * field or button. The row itself takes the focus, because a held Enter key on its "Remove" button would remove all
 * rows. Each row has to be a group with `tabindex="-1"`.
 */
export function injectRemoveRowAndFocus(): (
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
