import { afterNextRender, ElementRef, inject, Injector } from '@angular/core';

/**
 * Returns a function that removes a row of a form and moves the focus to the next or previous row. The row gets the
 * focus, not its "Remove" button, because holding down Enter would then remove all rows. Each row needs `role="group"`
 * and `tabindex="-1"`.
 */
export function injectRemoveRowAndMoveFocus(): (
  rows: { removeAt(index: number): void },
  index: number,
) => void {
  const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const injector = inject(Injector);
  return (rows, index) => {
    rows.removeAt(index);
    const focusNearestRow = () => {
      const remainingRows = element.querySelectorAll<HTMLElement>('[role="group"][tabindex="-1"]');
      (
        remainingRows[index] ??
        remainingRows[index - 1] ??
        element.querySelector('input, button')
      )?.focus();
    };
    afterNextRender(focusNearestRow, { injector });
  };
}
