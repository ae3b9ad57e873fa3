/*
 * These tests drive the question whether the entered date of birth is still the eldest member's,
 * through a real form and without a component. A helper builds the form with its controls,
 * restores earlier entries and then connects the question to it. The tests change the family or
 * the date as a user would and read whether the question is enabled, answered or blocking the
 * form. Two tables cover joining and leaving members, the first also after a reload, the second
 * together with the date that is worked out for the remaining family.
 */
import { FormControl, FormGroup } from '@angular/forms';
import { textControl } from '../fields/text-control';
import {
  createIsStillEldestControl,
  findEldestBirthDate,
  setUpStillEldestQuestion,
} from './still-eldest';

/**
 * Derived from the function's second parameter, because the interface behind it isn't exported.
 */
type Known = Parameters<typeof setUpStillEldestQuestion>[1];

/** `typed`: the entries before a reload */
function formOf(known: Omit<Known, 'people'> & Partial<Known>, typed = {}) {
  const { family, birthDate } = known;
  // `toldFor` starts as the recorded family, so that the recorded date counts as entered for
  // exactly these members. With an empty list, it would be filled from the current family instead.
  const form = new FormGroup({
    family: new FormControl(family, { nonNullable: true }),
    staying: new FormControl<string[]>([], { nonNullable: true }),
    birthDate: textControl(),
    toldFor: new FormControl(family, { nonNullable: true }),
    isStillEldest: createIsStillEldestControl(),
  });
  // Must come before the set-up. Afterwards, restoring the date would fire the subscription that
  // overwrites `toldFor`, and the question would be worked out from half-restored entries.
  form.patchValue({ birthDate, ...typed });
  // The first update runs during this call, so the question is already enabled or disabled when
  // the form is returned. `known` is spread last, so that its people, if given, replace the empty
  // list.
  setUpStillEldestQuestion(form, { people: [], ...known });
  return form;
}

it('asks whether the date is still that of the eldest member when a parent joins', () => {
  const form = formOf({ family: ['Self'], birthDate: '14/03/1978' });
  const { family, birthDate, isStillEldest } = form.controls;
  // Without an elder, only Self may be the eldest. Self was there when the date was entered, so a
  // spouse and a son give no reason to ask.
  family.setValue(['Self', 'Spouse', 'Son']);
  expect(form.valid).toBe(true);

  family.setValue(['Self', 'Mother']);
  expect(form.valid).toBe(false);
  // Only 'Yes' passes the validator. After 'No', the user has to enter another date, which then
  // counts for the current family and disables the question.
  isStillEldest.setValue('No');
  expect(form.valid).toBe(false);
  birthDate.setValue('01/02/1955');
  expect(isStillEldest.enabled).toBe(false);

  family.setValue(['Self', 'Father', 'Mother']);
  isStillEldest.setValue('Yes');
  // The son adds no reason: it is still just the father, who joined after the date was entered. So
  // the answer is kept. The mother in law in the next step is a new reason, which resets it.
  family.setValue(['Self', 'Father', 'Mother', 'Son']);
  expect(form.valid).toBe(true);
  family.setValue(['Self', 'Father', 'Mother', 'Mother in Law']);
  expect(isStillEldest.value).toBe(''); // the answer was about another family
  // With the father and the mother in law gone, no reason is left. The question is disabled, and a
  // disabled control doesn't count for the form's validity, so the empty answer no longer blocks
  // it.
  family.setValue(['Self', 'Mother']);
  expect(form.valid).toBe(true);
});

const COUPLE = ['Self', 'Spouse'];

// Columns: name, recorded family, recorded date, steps, and whether the question is enabled at the
// end. For example, when Self returns after '1/1/81' was entered, that date was given for
// ['Spouse'] only, so Self counts as new and the question is asked. Without the new date, it still
// belongs to the couple, and nothing is asked.
it.each<[string, string[], string, (string[] | string)[], boolean]>([
  ['a mother joins before a date is entered', [], '', [['Self', 'Mother']], false],
  ['a mother joins', ['Self'], '14/03/1978', [['Self', 'Mother']], true],
  [
    'a mother joins, and her date is entered',
    ['Self'],
    '14/03/1978',
    [['Self', 'Mother'], '01/02/1955'],
    false,
  ],
  ['Self leaves and returns', COUPLE, '14/03/1978', [['Spouse'], COUPLE], false],
  [
    'Self returns after another date was entered',
    COUPLE,
    '14/03/1978',
    [['Spouse'], '1/1/81', COUPLE],
    true,
  ],
  ['Self joins', ['Spouse'], '02/11/1981', [COUPLE], true],
  ['Self joins a parent', ['Mother'], '01/02/1955', [['Self', 'Mother']], false],
  ['the family is entered after the date', [], '', ['14/03/1978', ['Self']], false],
])('knows whether to ask, also after a reload: %s', (_, family, birthDate, steps, isAsked) => {
  const form = formOf({ family, birthDate });
  for (const step of steps) {
    // A string is a new date and a list is a new family. Patching one control at a time keeps the
    // order of the steps, on which the result depends.
    form.patchValue(typeof step === 'string' ? { birthDate: step } : { family: step });
  }
  expect(form.controls.isStillEldest.enabled).toBe(isAsked);
  // The raw value also contains disabled controls. The record stays the same, so what the user did
  // before the reload can only come from these entries, above all from `toldFor`.
  const reloaded = formOf({ family, birthDate }, form.getRawValue());
  expect(reloaded.controls.isStillEldest.enabled).toBe(isAsked);
});

/**
 * Serves as the recorded date in each case, even where no person has it, and as the typed date
 * unless a case gives another one.
 */
const ELDEST = '02/06/1955';
const SELF = { Self: '14/03/1978' };
const FATHER = { Father: ELDEST };

// Columns: name, recorded dates by relation, remaining family, expected date, typed date. When the
// father of 1955 leaves Self (1978) and Spouse (1981), both adult dates are known and the earlier
// one, 14/03/1978, is expected. When a spouse replaces him, one date is known for two adults, so
// the result is ''. A son in that place doesn't matter, because children aren't counted.
it.each<[string, Record<string, string>, string[], string, string?]>([
  ['the eldest', { ...SELF, Spouse: '02/11/1981', ...FATHER }, ['Self', 'Spouse'], SELF.Self],
  ['the eldest, replaced by a son', { ...SELF, ...FATHER }, ['Self', 'Son'], SELF.Self],
  ['the eldest, replaced by a spouse', { ...SELF, ...FATHER }, ['Self', 'Spouse'], ''],
  ['the eldest, while the other dates are not known', { Self: '', ...FATHER }, ['Self'], ''],
  ['a person without a date who may be the eldest', { Self: '', Father: '' }, ['Self'], ''],
  ['a person without a date who must be younger', { ...FATHER, Mother: '' }, ['Father'], ELDEST],
  ['a younger person', { ...SELF, Mother: '', ...FATHER }, ['Mother', 'Father'], ELDEST],
  ['a child', { Self: '', Spouse: '', Son: '' }, ['Self', 'Spouse'], ELDEST],
  ['all adults', { Self: ELDEST, Son: '21/06/2012' }, ['Son'], ''],
  [
    'the eldest, and another date is entered',
    { ...SELF, ...FATHER },
    ['Self'],
    '01/02/1980',
    '01/02/1980',
  ],
])('finds the eldest when somebody leaves: %s', (_, births, family, expected, typed = ELDEST) => {
  const people = Object.entries(births).map(([relationshipWithProposer, dateOfBirth]) => ({
    ...{ relationshipWithProposer, dateOfBirth },
    firstName: '',
  }));
  const known = { birthDate: ELDEST, family: Object.keys(births), people };
  expect(findEldestBirthDate(known, { birthDate: typed, family, staying: [] })).toBe(expected);
  const form = formOf(known);
  form.patchValue({ family, birthDate: typed });
  // An empty result means that the eldest may have left and no date can replace the entered one.
  // Only then is the question asked here, since no case adds an elder.
  expect(form.controls.isStillEldest.enabled).toBe(!expected);
});
