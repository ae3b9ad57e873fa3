/*
 * Checks how the nominee's entries follow the insured people while these are renamed, reordered,
 * corrected or replaced. The tests share one pattern: they create the form, pass it to the
 * component with `setInput`, wait until the component is stable, then change the relation or the
 * list of people and read the form. Entries that are patched into the form before the component
 * exists stand for a nominee saved on an earlier visit. What matters throughout is which insured
 * person the nominee is matched with, and that a half-typed correction doesn't break the match.
 */
import { FormGroup } from '@angular/forms';
import { TestBed } from '@angular/core/testing';
import { Insured } from './insured.rules';
import { NomineeComponent } from './nominee.component';
import { createNomineeControls } from './nominee.form';

it('shows no errors at fields that were cleared by another relation', async () => {
  const relations = ['Daughter', 'Brother'];
  const form = new FormGroup(createNomineeControls(() => relations));
  const anika = {
    relationshipWithProposer: 'Daughter',
    firstName: 'Anika',
    dateOfBirth: '01/02/2012',
  };
  const screen = TestBed.createComponent(NomineeComponent);
  const inputs = { form, relations, members: [anika as Insured] };
  for (const [name, value] of Object.entries(inputs)) screen.componentRef.setInput(name, value);
  await screen.whenStable();
  // Collects the labels of the fields that are currently marked as wrong.
  const wrong = () =>
    [...(screen.nativeElement as HTMLElement).querySelectorAll<HTMLElement>('.wrong')].map(
      ({ dataset }) => dataset['label'],
    );

  form.controls.relation.setValue('Daughter');
  await screen.whenStable();
  expect(wrong()).toEqual(['Date of birth']); // she is a child
  // No member is a brother, so Anika's date of birth has to go, and the emptied field must not be
  // marked as wrong.
  form.controls.relation.setValue('Brother');
  await screen.whenStable();
  // The first item is the emptied date and the labels of wrong fields would follow it, so ['']
  // means an empty date and no errors.
  expect([form.controls.dateOfBirth.value, ...wrong()]).toEqual(['']);
});

it('updates the nominee while the picked person is corrected, letter by letter', async () => {
  const form = new FormGroup(createNomineeControls(() => ['Spouse', 'Son']));
  const [arun, ravi] = [
    {
      relationshipWithProposer: 'Spouse',
      firstName: 'Arun',
      dateOfBirth: '17/08/1976',
      gender: 'Male',
    },
    { relationshipWithProposer: 'Son', firstName: 'Ravi', dateOfBirth: '02/03/2001' },
  ] as Insured[];
  const screen = TestBed.createComponent(NomineeComponent);
  // Replaces the whole list of people and waits, so that the component handles each call as a
  // separate change. Without the wait, successive corrections could merge into one.
  const show = async (...members: Insured[]) => {
    screen.componentRef.setInput('members', members);
    await screen.whenStable();
    const { firstName, dateOfBirth } = form.getRawValue();
    return [firstName, dateOfBirth];
  };
  screen.componentRef.setInput('form', form);
  screen.componentRef.setInput('relations', ['Spouse', 'Son']);
  await show(arun, ravi);
  form.controls.relation.setValue('Spouse');
  // The name passes through '' and shares no letter with "Arun" at "K", so the match can't depend
  // on the first name alone.
  for (const firstName of ['Ar', '', 'K', 'Kiran']) await show({ ...arun, firstName }, ravi);
  const kiran = { ...arun, firstName: 'Kiran' };
  const followed = ['Kiran', '17/08/1976'];
  expect(await show(kiran, ravi)).toEqual(followed);
  // Now Kiran is second in the list. The nominee must follow the person, not the position.
  expect(await show(ravi, kiran)).toEqual(followed);
  // A correction of the other person, who now stands where the picked one was, must leave the
  // nominee alone.
  expect(await show({ ...ravi, firstName: 'Rohan' }, kiran)).toEqual(followed);
  // Both people get a last name in the same step in which Kiran becomes Karan, so the shared "Rao"
  // can't tell which of them was picked.
  const married = [ravi, { ...kiran, firstName: 'Karan' }].map((one) => ({
    ...one,
    lastName: 'Rao', // both have the same last name
  }));
  expect(await show(...married)).toEqual(['Karan', '17/08/1976']);
  await show(married[0], { ...married[1], gender: 'Female' });
  expect(form.getRawValue()).toMatchObject({ firstName: 'Karan', gender: 'Female' });
  // The name and the date of birth are corrected together.
  await show({ ...kiran, dateOfBirth: '17/08/19' }, ravi);
  // The previous step changed the name back to "Kiran" and left the date half typed as "17/08/19".
  // The nominee must still be linked to her when the complete date arrives.
  const born = { dateOfBirth: '02/11/1981' };
  expect(await show({ ...kiran, ...born }, ravi)).toEqual(['Kiran', '02/11/1981']);
});

// The columns after the title are `asksWhichRelative`, the entries already in the form, and the
// nominee's first name and date of birth after "Son" is chosen. An expected ' ' means that both
// are empty. In the third row "aarav" finds the son despite the small letter and takes over the
// recorded spelling; in the fourth, the different date "1/1/01" is kept rather than replaced by a
// son's.
it.each([
  ['the first son', false, {}, 'Rohan 01/02/2001'],
  ['nobody if the user has to pick', true, {}, ' '],
  ['the son whose name was entered', true, { firstName: 'aarav' }, 'Aarav 03/04/2004'],
  [
    'nobody in place of a son who was entered',
    false,
    { firstName: 'Aarav', dateOfBirth: '1/1/01' },
    'Aarav 1/1/01',
  ],
  ['nobody in place of a stranger if the user has to pick', true, { firstName: 'Om' }, 'Om '],
  [
    'nobody, but clears the wife who was picked before',
    true,
    { firstName: 'Sunita', dateOfBirth: '02/11/1981' },
    ' ',
  ],
])('fills in %s for "Son"', async (_, asksWhich, typed, expected) => {
  const relations = ['Son', 'Spouse'];
  const form = new FormGroup(createNomineeControls(() => relations));
  form.patchValue(typed);
  const members = [
    ['Spouse', 'Sunita', '02/11/1981'],
    ['Son', 'Rohan', '01/02/2001'],
    ['Son', 'Aarav', '03/04/2004'],
  ].map(([relationshipWithProposer, firstName, dateOfBirth]) => ({
    ...{ relationshipWithProposer, firstName, dateOfBirth },
  }));
  const screen = TestBed.createComponent(NomineeComponent);
  const inputs = { form, relations, members, asksWhichRelative: asksWhich };
  for (const [name, value] of Object.entries(inputs)) screen.componentRef.setInput(name, value);
  await screen.whenStable();
  // The form is read right after this line, without another wait, so the entries must be filled in
  // synchronously when the relation changes.
  form.controls.relation.setValue('Son');
  const { firstName, dateOfBirth } = form.getRawValue();
  expect(`${firstName} ${dateOfBirth}`).toBe(expected);
});

it('updates a nominee who was picked before the page was reopened', async () => {
  const form = new FormGroup(createNomineeControls(() => ['Spouse']));
  const sunita = { firstName: 'Sunita', dateOfBirth: '02/11/1981' };
  // The relation is set before the component exists, so the component sees no change of it and has
  // to find the member by the saved entries.
  form.patchValue({ ...sunita, relation: 'Spouse' });
  const member = { relationshipWithProposer: 'Spouse', ...sunita } as Insured;
  const screen = TestBed.createComponent(NomineeComponent);
  const inputs = { form, relations: ['Spouse'], members: [member] };
  for (const [name, value] of Object.entries(inputs)) screen.componentRef.setInput(name, value);
  await screen.whenStable();
  screen.componentRef.setInput('members', [{ ...member, firstName: 'Sunitha' }]);
  await screen.whenStable();
  expect(form.controls.firstName.value).toBe('Sunitha');
});

describe('with insured people who have no names yet', () => {
  // With empty first names, relation and date of birth are all that distinguishes these people.
  const [SUNITA, ISHA, ANIKA] = [
    ['Spouse', '02/11/1981'],
    ['Daughter', '21/06/2012'],
    ['Daughter', '11/09/2014'],
  ].map(([relationshipWithProposer, dateOfBirth]) => ({
    ...{ relationshipWithProposer, firstName: '', dateOfBirth },
  }));

  /** Opens the component with these people. `shown` changes the people and returns the nominee's entries. */
  async function open(known: object, ...people: readonly object[]) {
    const relations = ['Spouse', 'Daughter', 'Brother'];
    const form = new FormGroup(createNomineeControls(() => relations));
    form.patchValue(known);
    const screen = TestBed.createComponent(NomineeComponent);
    screen.componentRef.setInput('form', form);
    screen.componentRef.setInput('relations', relations);
    // An empty first name leaves two spaces in the returned text, as in "Spouse  02/11/1981".
    const shown = async (...members: object[]) => {
      screen.componentRef.setInput('members', members);
      await screen.whenStable();
      const { relation, firstName, dateOfBirth } = form.getRawValue();
      return `${relation} ${firstName} ${dateOfBirth}`;
    };
    // Shows the initial people first, so that later calls of `shown` count as corrections of them.
    await shown(...people);
    return { form, shown };
  }

  it('fills in the birth date of the only match, and clears it after a change of the relation', async () => {
    const { form, shown } = await open({}, SUNITA, ISHA, ANIKA);
    form.controls.relation.setValue('Spouse');
    expect(await shown(SUNITA, ISHA, ANIKA)).toBe('Spouse  02/11/1981');
    // Two daughters match, so no date is filled in, and the spouse's date must not remain.
    form.controls.relation.setValue('Daughter');
    expect(await shown(SUNITA, ISHA, ANIKA)).toBe('Daughter  ');
  });

  it('keeps a daughter’s birth date when that of her twin is corrected', async () => {
    const isha = { relation: 'Daughter', firstName: 'Isha', dateOfBirth: ISHA.dateOfBirth };
    // Both twins are the same object, so nothing tells them apart until one date changes. The
    // other twin still has the nominee's date, which therefore stays.
    const { shown } = await open(isha, ISHA, ISHA);
    expect(await shown({ ...ISHA, dateOfBirth: '21/06/2010' }, ISHA)).toBe(
      'Daughter Isha 21/06/2012',
    );
  });

  it('tells a couple with the same birth date apart by their relations', async () => {
    const sunita = { relation: 'Spouse', firstName: 'Sunita', dateOfBirth: SUNITA.dateOfBirth };
    const arvind = { ...SUNITA, relationshipWithProposer: 'Self' };
    const { shown } = await open(sunita, arvind, SUNITA);
    const corrected = { dateOfBirth: '03/11/1981' };
    expect(await shown({ ...arvind, ...corrected }, SUNITA)).toBe('Spouse Sunita 02/11/1981');
    // His date returns to the old value in the same step in which hers changes. The nominee is a
    // spouse, so her date is the one to follow.
    expect(await shown(arvind, { ...SUNITA, ...corrected })).toBe('Spouse Sunita 03/11/1981');
  });

  // In the second row the nominee is a "Brother", but the only person with the same birth date is
  // recorded as "Spouse". The date is followed all the same, and the nominee's relation stays.
  it.each([
    ['updates the spouse, who is found by the birth date', 'Spouse', 'Spouse Sunita 03/11/1981'],
    [
      'updates the only person with that birth date, whatever the relation',
      'Brother',
      'Brother Sunita 03/11/1981',
    ],
  ])('%s, also after the page is reopened', async (_, relation, expected) => {
    const sunita = { relation, firstName: 'Sunita', dateOfBirth: SUNITA.dateOfBirth };
    const { shown } = await open(sunita, SUNITA);
    // An incomplete date comes in between, as it does during typing, and must not cut the link to
    // the nominee.
    await shown({ ...SUNITA, dateOfBirth: '0/11/1981' });
    expect(await shown({ ...SUNITA, dateOfBirth: '03/11/1981' })).toBe(expected);
    // The person gets a first letter of a name only now. It must not replace the "Sunita" that was
    // entered for the nominee.
    const named = { ...SUNITA, firstName: 'S', dateOfBirth: '03/11/1981' };
    expect(await shown(named)).toBe(expected);
  });
});

it('changes the relation to "Mother" when the mother replaces the father', async () => {
  const relations = ['Father', 'Mother'];
  const form = new FormGroup(createNomineeControls(() => relations));
  const arvind = { firstName: 'Arvind', dateOfBirth: '14/03/1978', gender: 'Male' };
  form.patchValue({ ...arvind, relation: 'Father' });
  const screen = TestBed.createComponent(NomineeComponent);
  const father = { ...arvind, relationshipWithProposer: 'Father' };
  const divya = { ...father, firstName: 'Divya' };
  const mother = { ...divya, gender: 'Female', relationshipWithProposer: 'Mother' };
  screen.componentRef.setInput('form', form);
  screen.componentRef.setInput('relations', relations);
  // The father is first renamed to Divya, and then the gender and the relation change together,
  // while the date of birth stays the same throughout. The last step corrects the name once more,
  // to show that the nominee is still followed after the relation has changed.
  for (const one of [father, divya, mother, { ...mother, firstName: 'Diya' }]) {
    screen.componentRef.setInput('members', [one]);
    await screen.whenStable();
  }
  expect(form.getRawValue()).toMatchObject({ relation: 'Mother', firstName: 'Diya' });
});

it('keeps the nominee’s relation when the same person’s relation to the proposer is corrected', async () => {
  const relations = ['Son', 'Grandson'];
  const form = new FormGroup(createNomineeControls(() => relations));
  const rohan = { relation: 'Son', firstName: 'Rohan', dateOfBirth: '02/03/2010', gender: 'Male' };
  form.patchValue(rohan);
  const screen = TestBed.createComponent(NomineeComponent);
  for (const [name, value] of Object.entries({ form, relations, members: [] })) {
    screen.componentRef.setInput(name, value);
  }
  // The relations serve as successive corrections: the traveller is first a "Son", like the
  // nominee, and then a "Grandson". Name, date of birth and gender stay the same.
  for (const relation of relations) {
    const traveller = { ...rohan, relation, relationshipWithProposer: relation };
    screen.componentRef.setInput('peopleWithUnknownRelation', [traveller]);
    await screen.whenStable();
  }
  // Here the person is still the same, unlike the mother who replaced the father above, so the
  // relation entered for the nominee is kept.
  expect(form.controls.relation.value).toBe('Son');
});
