import { afterNextRender, ElementRef, inject, Injector } from '@angular/core';

/** For a button that opens fields in its component: the focus goes to the first of them. */
export function injectOpenAndFocus(): (showFields: () => void) => void {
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
