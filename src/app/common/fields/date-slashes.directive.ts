import { Directive, ElementRef, inject } from '@angular/core';

/**
 * Makes dates easier to type. Adds each "/" automatically, because number keyboards lack that key. If the field has a
 * complete date, the first typed digit replaces the whole date, or only one digit if the user has moved the caret.
 */
@Directive({
  selector: 'input[uiDateSlashes]',
  host: {
    '(focus)': 'isJustFocused = true',
    '(keydown)': 'clearJustFocusedOnCaretMove($event)',
    '(beforeinput)': 'insertSlashesAndReplaceDigits($event)',
  },
})
export class DateSlashesDirective {
  private readonly inputElement = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  protected isJustFocused = false;

  protected clearJustFocusedOnCaretMove({ key }: KeyboardEvent): void {
    if (/^(Arrow|Home|End)/.test(key)) this.isJustFocused = false;
  }

  protected insertSlashesAndReplaceDigits(event: InputEvent): void {
    const { data, inputType } = event;
    const { placeholder, value } = this.inputElement;
    const [rangeStart, rangeEnd] = [
      this.inputElement.selectionStart!,
      this.inputElement.selectionEnd!,
    ];
    const wasJustFocused = this.isJustFocused;
    this.isJustFocused = false;
    if (inputType === 'insertFromPaste' && data) {
      const lengthAfterPaste = value.length - (rangeEnd - rangeStart) + data.length;
      if (lengthAfterPaste > placeholder.length)
        this.replaceTextRange(event, 0, value.length, data);
    }
    if (inputType !== 'insertText' || !/^\d$/.test(data ?? '') || rangeStart !== rangeEnd) return;

    if (value.length < placeholder.length) {
      const hasMoreParts = value.split('/').length < placeholder.split('/').length;
      const needsSlash = rangeStart === value.length && hasMoreParts && /(^|\/)\d\d$/.test(value);
      if (needsSlash) this.replaceTextRange(event, rangeStart, rangeStart, `/${data}`);
    } else if (wasJustFocused) this.replaceTextRange(event, 0, value.length, data!);
    else {
      const nextDigitIndex = rangeStart + value.slice(rangeStart).search(/\d/);
      if (nextDigitIndex >= rangeStart)
        this.replaceTextRange(event, nextDigitIndex, nextDigitIndex + 1, data!);
    }
  }

  /**
   * Replaces a range of the field's text, instead of the browser's own change. `text` has to include the typed digit,
   * because Safari would lose it otherwise.
   */
  private replaceTextRange(event: InputEvent, start: number, end: number, text: string): void {
    event.preventDefault();
    this.inputElement.setRangeText(text, start, end, 'end');
    for (const type of ['input', 'change']) {
      this.inputElement.dispatchEvent(new Event(type, { bubbles: true }));
    }
  }
}
