import { afterNextRender, ElementRef, inject, Injector } from '@angular/core';

/** For a button that opens fields in its component: the focus goes to the first of them. */
export function injectOpenAndFocus(): (open: () => void) => void {
  const component = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const injector = inject(Injector);
  const fields = () => [...component.querySelectorAll('input')];
  return (open) => {
    const before = fields();
    open();
    afterNextRender(
      () =>
        fields()
          .find((field) => !before.includes(field))
          ?.focus(),
      { injector },
    );
  };
}
