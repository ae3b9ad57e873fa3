import { afterNextRender, ElementRef, inject, Injector } from '@angular/core';

/**
 * Returns a function for buttons that add fields. It calls `showFields`, then moves the focus to the first new field.
 */
export function injectShowAndFocusField(): (showFields: () => void) => void {
  const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const injector = inject(Injector);
  const findFields = () => [...element.querySelectorAll('input')];
  return (showFields) => {
    const fieldsBefore = findFields();
    showFields();
    afterNextRender(
      () =>
        findFields()
          .find((field) => !fieldsBefore.includes(field))
          ?.focus(),
      { injector },
    );
  };
}
