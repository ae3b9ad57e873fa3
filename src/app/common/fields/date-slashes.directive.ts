import { Directive, ElementRef, inject } from '@angular/core';

/**
 * Adds the "/" of the placeholder before the next digit, because number keyboards have no such key. In a complete date,
 * the first digit after entering the field starts a new date, wherever the caret is. After an arrow key, a selection or
 * a deletion, digits replace those behind the caret. A pasted date replaces the old one if there is no room for both.
 */
@Directive({
  selector: 'input[uiDateSlashes]',
  host: {
    '(focus)': 'isJustFocused = true',
    '(keydown)': 'detectCaretMove($event)',
    '(beforeinput)': 'replaceDateDigits($event)',
  },
})
export class DateSlashesDirective {
  private readonly inputElement = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  protected isJustFocused = false;

  protected detectCaretMove({ key }: KeyboardEvent): void {
    if (/^(Arrow|Home|End)/.test(key)) this.isJustFocused = false;
  }

  protected replaceDateDigits(event: InputEvent): void {
    const { data, inputType } = event;
    const { placeholder, value } = this.inputElement;
    const [start, end] = [this.inputElement.selectionStart!, this.inputElement.selectionEnd!];
    const wasJustFocused = this.isJustFocused;
    this.isJustFocused = false;
    if (inputType === 'insertFromPaste' && data) {
      const length = value.length - (end - start) + data.length;
      if (length > placeholder.length) this.replaceTextRange(event, 0, value.length, data);
    }
    if (inputType !== 'insertText' || !/^\d$/.test(data ?? '') || start !== end) return;

    if (value.length < placeholder.length) {
      const hasMoreParts = value.split('/').length < placeholder.split('/').length;
      const needsSlash = start === value.length && hasMoreParts && /(^|\/)\d\d$/.test(value);
      if (needsSlash) this.replaceTextRange(event, start, start, `/${data}`);
    } else if (wasJustFocused) this.replaceTextRange(event, 0, value.length, data!);
    else {
      const nextDigitIndex = start + value.slice(start).search(/\d/);
      if (nextDigitIndex >= start)
        this.replaceTextRange(event, nextDigitIndex, nextDigitIndex + 1, data!);
    }
  }

  /** Replaces the browser's default action, because Safari loses the key if the field changes before it. */
  private replaceTextRange(event: InputEvent, start: number, end: number, text: string): void {
    event.preventDefault();
    this.inputElement.setRangeText(text, start, end, 'end');
    for (const type of ['input', 'change']) {
      this.inputElement.dispatchEvent(new Event(type, { bubbles: true }));
    }
  }
}
