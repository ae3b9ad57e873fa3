import { Directive, ElementRef, inject } from '@angular/core';

/** Puts the "/" into a date while its digits are typed. */
@Directive({ selector: 'input[uiSlashes]', host: { '(input)': 'complete($event)' } })
export class SlashesDirective {
  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;

  protected complete(event: Event): void {
    const { value, selectionEnd } = this.field;
    const typing = (event as InputEvent).inputType === 'insertText';
    if (!typing || selectionEnd !== value.length || !/^\d{2}(\/\d{2})?$/.test(value)) return;
    this.field.value = `${value}/`;
    this.field.dispatchEvent(new Event('input', { bubbles: true }));
  }
}
