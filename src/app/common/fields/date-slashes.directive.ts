import { Directive, ElementRef, inject } from '@angular/core';

/**
 * Puts the "/" where the field's placeholder has it, before the next digit is typed: number keyboards have
 * none. Whoever enters a field with a whole date and types a digit begins a new one, wherever the caret stands.
 * After an arrow key, a selection or a deletion, digits correct it: they replace those behind the caret.
 * What is pasted replaces all when there is no room for both.
 */
@Directive({
  selector: 'input[uiDateSlashes]',
  host: {
    '(focus)': 'isJustFocused = true',
    '(keydown)': 'detectCaretMove($event)',
    '(beforeinput)': 'handleInput($event)',
  },
})
export class DateSlashesDirective {
  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  protected isJustFocused = false;

  protected detectCaretMove({ key }: KeyboardEvent): void {
    if (/^(Arrow|Home|End)/.test(key)) this.isJustFocused = false;
  }

  protected handleInput(event: InputEvent): void {
    const { data, inputType } = event;
    const { placeholder, value } = this.field;
    const [start, end] = [this.field.selectionStart!, this.field.selectionEnd!];
    const wasJustFocused = this.isJustFocused;
    this.isJustFocused = false;
    if (inputType === 'insertFromPaste' && data) {
      const length = value.length - (end - start) + data.length;
      if (length > placeholder.length) this.replaceText(event, 0, value.length, data);
    }
    if (inputType !== 'insertText' || !/^\d$/.test(data ?? '') || start !== end) return;

    if (value.length < placeholder.length) {
      const hasMoreParts = value.split('/').length < placeholder.split('/').length;
      const needsSlash = start === value.length && hasMoreParts && /(^|\/)\d\d$/.test(value);
      if (needsSlash) this.replaceText(event, start, start, `/${data}`);
    } else if (wasJustFocused) this.replaceText(event, 0, value.length, data!);
    else {
      const nextDigitIndex = start + value.slice(start).search(/\d/);
      if (nextDigitIndex >= start)
        this.replaceText(event, nextDigitIndex, nextDigitIndex + 1, data!);
    }
  }

  /** In the browser's place: Safari loses the key when the field changes before it. */
  private replaceText(event: InputEvent, start: number, end: number, text: string): void {
    event.preventDefault();
    this.field.setRangeText(text, start, end, 'end');
    for (const type of ['input', 'change']) {
      this.field.dispatchEvent(new Event(type, { bubbles: true }));
    }
  }
}
