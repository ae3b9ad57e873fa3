import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DateSlashesDirective } from './date-slashes.directive';

@Component({
  selector: 'ui-any',
  imports: [DateSlashesDirective],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<input uiDateSlashes placeholder="dd/mm/yyyy" />',
})
class FieldComponent {}

/**
 * Presses a key as Safari does, which fixes the place of the change before the `beforeinput` event. "<" is Backspace,
 * "^" is Home.
 */
function enter(field: HTMLInputElement, text: string): void {
  const key = text === '^' ? 'Home' : text;
  if (!field.dispatchEvent(new KeyboardEvent('keydown', { key, cancelable: true }))) return;
  if (key === 'Home') return field.setSelectionRange(0, 0);
  const [start, end] = [field.selectionStart!, field.selectionEnd!];
  const [inputType, data, from] =
    text === '<'
      ? ['deleteContentBackward', null, end - 1]
      : [text.length > 1 ? 'insertFromPaste' : 'insertText', text, start];
  const event = new InputEvent('beforeinput', { inputType, data, cancelable: true });
  if (field.dispatchEvent(event)) field.setRangeText(data ?? '', from, end, 'end');
}

it.each<[string, Iterable<string>, string]>([
  // An empty or incomplete field
  ['|', '14031978', '14/03/1978'],
  ['|', '14/3/1978', '14/3/1978'],
  ['14/03/|', '1978', '14/03/1978'],
  // A new date, wherever the caret is
  ['14/03/1978|', '02081968', '02/08/1968'],
  ['14/0|3/1978', '02081968', '02/08/1968'],
  ['|14/03/1978', '02081968', '02/08/1968'],
  // Corrections
  ['14/03/1978|', '^12', '12/03/1978'],
  ['14/[03]/1978', '08', '14/08/1978'],
  ['14/03|/1978', '<<08', '14/08/1978'],
  ['14/03/197|8', '<69', '14/03/1969'],
  ['14/03|/1978', '<8196', '14/08/1968'],
  ['14/03/1978|', '<<68', '14/03/1968'],
  // A digit too many stays, because nobody knows which one is wrong
  ['|', '150319978', '15/03/19978'],
  // Pasted dates
  ['14/0|3/1978', ['02/08/1968'], '02/08/1968'],
  ['14/[03]/1978', ['02/08/1968'], '02/08/1968'],
  ['14/03/|', ['1968'], '14/03/1968'],
])('turns %s with the keys %s into %s', (before, keys, after) => {
  const fixture = TestBed.createComponent(FieldComponent);
  document.body.append(fixture.nativeElement);
  const field = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  const places = [...before.matchAll(/[[\]|]/g)].map(({ index }, at) => index - at);
  field.value = before.replace(/[[\]|]/g, '');
  field.focus();
  field.setSelectionRange(places[0], places.at(-1)!);
  for (const key of keys) enter(field, key);
  expect(field.value).toBe(after);
});
