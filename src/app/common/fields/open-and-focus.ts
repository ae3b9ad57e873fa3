import { afterNextRender, ElementRef, inject, Injector } from '@angular/core';

/**
 * Returns a function for buttons that add fields. It calls `showFields`, then moves the focus to the first new field.
 */
export function injectShowAndFocusField(): (showFields: () => void) => void {
  const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const injector = inject(Injector);
  const findInputs = () => [...element.querySelectorAll('input')];
  return (showFields) => {
    const fieldsBefore = findInputs();
    showFields();
    afterNextRender(
      () =>
        findInputs()
          .find((field) => !fieldsBefore.includes(field))
          ?.focus(),
      { injector },
    );
  };
}
