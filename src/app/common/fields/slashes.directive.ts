import { Directive, ElementRef, inject } from '@angular/core';

/** Puts the "/" into a date before the next digit is typed: number keyboards have none. */
@Directive({ selector: 'input[uiSlashes]', host: { '(beforeinput)': 'complete($event)' } })
export class SlashesDirective {
  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;

  protected complete({ inputType, data }: InputEvent): void {
    const { value, selectionStart } = this.field;
    const isDigitAtEnd =
      inputType === 'insertText' && /^\d$/.test(data ?? '') && selectionStart === value.length;
    if (isDigitAtEnd && /^(\d\d?\/)?\d\d$/.test(value)) this.field.value = `${value}/`;
  }
}
