import { afterNextRender, ElementRef, inject, Injector } from '@angular/core';

/**
 * Returns a function for buttons that remove their row, which is a group with `tabindex="-1"`. The focus moves to the
 * next row, or to the previous one, or to the first field or button. It goes to the row itself, because on the next
 * "Remove" button a held Enter key would remove all rows.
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
