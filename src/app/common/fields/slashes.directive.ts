import { Directive, ElementRef, inject } from '@angular/core';

/**
 * Puts the "/" where the field's placeholder has it, before the next digit is typed: number keyboards have
 * none. Whoever enters a field with a whole date and types a digit at its end begins a new one.
 */
@Directive({
  selector: 'input[uiSlashes]',
  host: { '(focus)': 'isEntered = true', '(beforeinput)': 'complete($event)' },
})
export class SlashesDirective {
  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  protected isEntered = false;

  protected complete({ inputType, data }: InputEvent): void {
    const { placeholder, selectionStart, value } = this.field;
    const isFirstKey = this.isEntered;
    this.isEntered = false;
    const isDigit = inputType === 'insertText' && /^\d$/.test(data ?? '');
    if (!isDigit || selectionStart !== value.length) return;
    const isWhole = value.replace(/\d/g, '0') === placeholder.replace(/\w/g, '0');
    const mayGoOn = value.split('/').length < placeholder.split('/').length;
    if (isFirstKey && isWhole) this.field.value = '';
    else if (mayGoOn && /(^|\/)\d\d$/.test(value)) this.field.value += '/';
  }
}
