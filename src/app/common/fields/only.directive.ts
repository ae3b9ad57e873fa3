import { Directive, input } from '@angular/core';

const ALLOWED = {
  digits: /^\d*$/,
  amount: /^[\d.]*$/,
  letters: /^[A-Za-z. ]*$/,
  'letters-digits': /^[A-Za-z0-9]*$/,
};

/** Keeps other characters out while somebody types. Pasting is never blocked: the validators judge it. */
@Directive({
  selector: 'input[uiOnly]',
  host: { '(beforeinput)': 'filter($event)' },
})
export class OnlyDirective {
  readonly uiOnly = input<keyof typeof ALLOWED | ''>('');

  protected filter(event: InputEvent): void {
    const allowed = this.uiOnly();
    if (allowed && event.inputType === 'insertText' && !ALLOWED[allowed].test(event.data ?? '')) {
      event.preventDefault();
    }
  }
}
