/*
 * Tests the search field through its DOM: which options it lists for a typed text, and what Enter
 * or leaving the field does to the control. Each test calls `search`, which creates the component,
 * types the text and waits for the list. The tests then read the options from `document`, because
 * the list opens in an overlay outside the component's element.
 */
import { TestBed } from '@angular/core/testing';
import { FormControl } from '@angular/forms';
import { SearchSelectComponent } from './search-select.component';

const RELATIVES = ['Aunt', 'Brother in law', 'Father in law', 'Spouse'];
/**
 * Two people share a name, so that only the number tells them apart.
 */
const STAFF = ['Meena Rao (SF204417)', 'Ravi Shah (SF1)', 'Ravi Shah (SF2)'];
/**
 * One more than the 50 options that the list shows at most, so this counts as a long list.
 */
const CITIES = Array.from({ length: 51 }, (_, i) => `City ${i}`);

async function search(options: readonly string[], typed: string, free = false) {
  const fixture = TestBed.createComponent(SearchSelectComponent);
  const control = new FormControl('', { nonNullable: true });
  for (const [input, value] of Object.entries({
    label: 'Relation',
    control,
    options,
    allowsOtherText: free,
  })) {
    // Sets the inputs before the first rendering, because reading a required input without a value
    // throws an error.
    fixture.componentRef.setInput(input, value);
  }
  await fixture.whenStable();
  const field = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  field.focus();
  field.value = typed;
  // Assigning `value` fires no event, so the form control and the list learn of the text only
  // through this one.
  field.dispatchEvent(new Event('input'));
  await fixture.whenStable();
  await new Promise((done) => setTimeout(done)); // the list marks its first option a moment later
  return { control, field };
}

// "wif" finds "Spouse" as a synonym. "spou" finds "Husband" and "Wife" only where no option begins
// with it. Without a match, a short list is shown whole below the message, a long one shows the
// message alone, and an empty one shows nothing.
it.each([
  ['in law', RELATIVES, ['Brother in law', 'Father in law']],
  ['aunt', RELATIVES, ['Aunt']],
  ['wif', RELATIVES, ['Spouse']],
  ['spou', ['Husband', 'Wife'], ['Husband', 'Wife']],
  ['spou', ['Husband', 'Spouse', 'Wife'], ['Spouse']],
  ['carp', RELATIVES, ['No matches found. Choose from the list', ...RELATIVES]],
  ['carp', CITIES, ['No matches found. Try another word']],
  ['carp', [], []],
])('offers the matching options for "%s" in %o', async (typed, options, offered) => {
  await search(options, typed);
  const shown = [...document.querySelectorAll('mat-option')];
  expect(shown.map((option) => option.textContent.trim())).toEqual(offered);
});

it('shows no warning for another text if that is allowed', async () => {
  await search(RELATIVES, '204417', true);
  expect(document.querySelector('mat-option')).toBeNull();
});

it.each([
  ['the first match', 'bro', 'Brother in law', RELATIVES],
  ['nothing before the user types', '', '', RELATIVES],
  ['nothing without a match', 'carp', 'carp', RELATIVES],
  ['an option that was typed completely', 'Aunt', 'Aunt', RELATIVES],
  ['the only synonym', 'wife', 'Spouse', RELATIVES],
  ['nothing if several options may be meant', 'spouse', 'spouse', ['Husband', 'Wife']],
])('chooses %s on Enter, and closes the list', async (_, typed, taken, options) => {
  const { control, field } = await search(options, typed);
  // Angular Material reads `keyCode`, and without `cancelable` the call to `preventDefault` would
  // have no effect.
  const enter = { key: 'Enter', keyCode: 13, cancelable: true };
  const goesOn = () => field.dispatchEvent(new KeyboardEvent('keydown', enter));
  // `dispatchEvent` returns false if the default action was prevented. The first Enter is thus
  // held back once something is typed, while the second goes through because the list is closed.
  expect(goesOn()).toBe(!typed);
  expect(control.value).toBe(taken);
  expect(document.querySelector('mat-option')).toBeNull();
  expect(goesOn()).toBe(true);
});

// "204417" stays, as it is only part of "sf204417", and "Ravi Shah" stays because it fits two
// people. With the number added, the whole text equals one option.
it.each([
  ['204417', '204417'],
  ['sf204417', STAFF[0]],
  [' meena rao', STAFF[0]],
  ['Ravi Shah', 'Ravi Shah'],
  ['ravi shah (sf2)', STAFF[2]],
  ['Meena', 'Meena'],
])('turns "%s" into "%s" on leaving the field, if other texts are allowed', async (typed, left) => {
  const { control, field } = await search(STAFF, typed, true);
  field.dispatchEvent(new Event('blur'));
  expect(control.value).toBe(left);
});

// "ty 50" fits only "City 50". Once that is filled in, the entry is a listed option, and the other
// cities would follow below it if the field no longer counted as being typed in.
it('shows no further options when the user leaves the field', async () => {
  const { control, field } = await search(CITIES, 'ty 50');
  field.dispatchEvent(new Event('blur'));
  await new Promise((done) => setTimeout(done));
  expect(control.value).toBe('City 50');
  expect(document.querySelectorAll('mat-option')).toHaveLength(1);
});
