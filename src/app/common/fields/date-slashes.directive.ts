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

  /** Replaces the browser's default action, because Safari loses the key if the field changes before it. */
  private replaceText(event: InputEvent, start: number, end: number, text: string): void {
    event.preventDefault();
    this.field.setRangeText(text, start, end, 'end');
    for (const type of ['input', 'change']) {
      this.field.dispatchEvent(new Event(type, { bubbles: true }));
    }
  }
}
