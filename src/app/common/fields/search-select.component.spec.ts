import { TestBed } from '@angular/core/testing';
import { FormControl } from '@angular/forms';
import { SearchSelectComponent } from './search-select.component';

const RELATIVES = ['Aunt', 'Brother in law', 'Father in law', 'Spouse'];
const STAFF = ['Meena Rao (SF204417)', 'Ravi Shah (SF1)', 'Ravi Shah (SF2)'];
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
    fixture.componentRef.setInput(input, value);
  }
  await fixture.whenStable();
  const field = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  field.focus();
  field.value = typed;
  field.dispatchEvent(new Event('input'));
  await fixture.whenStable();
  await new Promise((done) => setTimeout(done)); // the list marks its first entry a moment later
  return { control, field };
}

it.each([
  ['in law', RELATIVES, ['Brother in law', 'Father in law']],
  ['aunt', RELATIVES, ['Aunt']],
  ['wif', RELATIVES, ['Spouse']],
  ['spou', ['Husband', 'Wife'], ['Husband', 'Wife']],
  ['spou', ['Husband', 'Spouse', 'Wife'], ['Spouse']],
  ['carp', RELATIVES, ['No matches found. Choose from the list', ...RELATIVES]],
  ['carp', CITIES, ['No matches found. Try another word']],
  ['carp', [], []],
])('offers for "%s" in %o', async (typed, options, offered) => {
  await search(options, typed);
  const shown = [...document.querySelectorAll('mat-option')];
  expect(shown.map((option) => option.textContent.trim())).toEqual(offered);
});

it('has nothing against an entry that no list has to know', async () => {
  await search(RELATIVES, '204417', true);
  expect(document.querySelector('mat-option')).toBeNull();
});

it.each([
  ['the first that fits', 'bro', 'Brother in law', RELATIVES],
  ['nothing as long as nothing was typed', '', '', RELATIVES],
  ['nothing when nothing fits', 'carp', 'carp', RELATIVES],
  ['an entry that is whole', 'Aunt', 'Aunt', RELATIVES],
  ['the only one that is meant', 'wife', 'Spouse', RELATIVES],
  ['nothing when it may mean several', 'spouse', 'spouse', ['Husband', 'Wife']],
])('takes with Enter %s, and closes the list', async (_, typed, taken, options) => {
  const { control, field } = await search(options, typed);
  const enter = { key: 'Enter', keyCode: 13, cancelable: true };
  const goesOn = () => field.dispatchEvent(new KeyboardEvent('keydown', enter));
  expect(goesOn()).toBe(!typed);
  expect(control.value).toBe(taken);
  expect(document.querySelector('mat-option')).toBeNull();
  expect(goesOn()).toBe(true);
});

it.each([
  ['204417', '204417'],
  ['sf204417', STAFF[0]],
  [' meena rao', STAFF[0]],
  ['Ravi Shah', 'Ravi Shah'],
  ['ravi shah (sf2)', STAFF[2]],
  ['Meena', 'Meena'],
])('where any text may stay, leaves "%s" as "%s"', async (typed, left) => {
  const { control, field } = await search(STAFF, typed, true);
  field.dispatchEvent(new Event('blur'));
  expect(control.value).toBe(left);
});

it('offers no more on leaving the field than before', async () => {
  const { control, field } = await search(CITIES, 'ty 50');
  field.dispatchEvent(new Event('blur'));
  await new Promise((done) => setTimeout(done));
  expect(control.value).toBe('City 50');
  expect(document.querySelectorAll('mat-option')).toHaveLength(1);
});
