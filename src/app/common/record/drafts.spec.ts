/*
 * Checks how a user's unsaved entries survive when the record changes underneath them. On the
 * usual path, findDraftChanges turns earlier and typed entries into a draft, and withDraftChanges
 * lays that over what the record holds now. Where people were corrected on another page,
 * updateNomineesInLocalState rewrites the draft in between.
 */
import { findDraftChanges, updateNomineesInLocalState, withDraftChanges } from './drafts';

const ASTHMA = {
  nameOfIllness: 'Asthma',
  medicationDetail: 'Inhaler',
  treatmentOutCome: 'Treated',
};
const MIGRAINE = { ...ASTHMA, nameOfIllness: 'Migraine' };
const SELF = { relation: 'Self', dateOfBirth: '14/03/1978' };
const SON = { relation: 'Son', dateOfBirth: '03/05/2012' };

const ARJUN = { relation: 'Son', firstName: 'Arjun' };
const MOHAN = { relation: 'Brother', firstName: 'Mohan' };

// The comparison ignores punctuation, so asharao counts as the draft's asha_rao after a save, and
// the saved spelling stays.
it('keeps a newer value that differs from the draft only in punctuation', () => {
  const changes = findDraftChanges([{ emailId: 'old@x.in' }], { emailId: 'asha_rao@x.in' });
  const now = { emailId: 'asharao@x.in' };
  expect(withDraftChanges(now, changes)).toEqual(now);
});

describe('after Suneeta was renamed Sunita, the form shows', () => {
  // The city isn't among the details that pickPersonalDetails copies, so a corrected name has to
  // leave it alone.
  const SUNEETA = {
    relation: 'Spouse',
    firstName: 'Suneeta',
    lastName: 'Rao',
    dateOfBirth: '02/11/1981',
    city: '',
  };
  const SUNITA = { ...SUNEETA, firstName: 'Sunita' };
  const SUNITHA = { ...SUNEETA, firstName: 'Sunitha' };
  const NOBODY = { relation: '', firstName: '', lastName: '', dateOfBirth: '', city: '' };

  // After the title come the nominee that the form first knew, the one the user entered, the one
  // in the record now, and the one to show. In the fourth row the record says Mohan and the draft
  // Arjun, so the merge conflicts and the record wins.
  it.each([
    ['her new name if she was picked as the nominee', NOBODY, SUNEETA, NOBODY, SUNITA],
    ['another spelling that the user has entered', SUNEETA, SUNITHA, SUNITA, SUNITHA],
    ['another nominee whom the user has entered', SUNEETA, ARJUN, SUNITA, ARJUN],
    ['another nominee whom another user has entered since', SUNEETA, ARJUN, MOHAN, MOHAN],
    [
      'her new name with the city that the user has entered',
      SUNEETA,
      { ...SUNEETA, city: 'Pune' },
      SUNITA,
      { ...SUNITA, city: 'Pune' },
    ],
  ])('%s', (_, known, entered, now, expected) => {
    // One changed detail stores the whole nominee, so the draft is [entered, known]. The known one
    // needs the correction, too: in the second row it becomes Sunita, equals the record, and lets
    // the typed Sunitha through. Left as Suneeta, it would make the rename look like a newer
    // choice in the record.
    const drafts = { form: findDraftChanges([{ nominee: known }], { nominee: entered }) };
    const asPerson = (one: object) => ({ ...one, relationshipWithProposer: 'Spouse', own: [] });
    const localState = { drafts, people: [asPerson(SUNEETA)] };
    const { form } = updateNomineesInLocalState(localState, [asPerson(SUNITA)]).drafts!;
    expect(withDraftChanges({ nominee: now }, form)).toEqual({ nominee: expected });
  });
});

it('keeps the birth date of a nominee who is no longer insured, and whose sister has no name yet', () => {
  const sisters = ['21/06/2012', '11/09/2014'].map((dateOfBirth) => ({
    ...{ relationshipWithProposer: 'Daughter', firstName: '', dateOfBirth },
  }));
  const isha = { relation: 'Daughter', firstName: 'Isha', dateOfBirth: '21/06/2012' };
  const drafts = { form: findDraftChanges([{ nominee: {} }], { nominee: isha }) };
  // The younger sister now stands first. If she were matched by position, she would pass for the
  // elder one, and Isha could get 11/09/2014.
  const localState = updateNomineesInLocalState({ drafts, people: sisters }, sisters.slice(1));
  expect(localState.drafts).toEqual(drafts);
});

it("corrects the birth date of a proposer without a name who is a nominee, but not of the proposer's own nominee", () => {
  const names = { firstName: '', lastName: '' };
  const arvind = { relationshipWithProposer: 'Self', ...names, dateOfBirth: '02/11/1981' };
  // The group names matter: below "Self" the updater leaves out the proposer, below "Son" it
  // doesn't.
  const formOf = (self: object, son: object) => ({
    people: { Self: { nominee: self }, Son: { nominee: son } },
  });
  // Both nominees have the proposer's old birth date, so only their form group tells them apart.
  // The father moves from 02/11/1981 to 14/03/1978, and Sunita keeps her date.
  const [sunita, father] = ['Sunita', 'Arvind'].map((firstName) => ({ ...arvind, firstName }));
  const known = formOf({}, {});
  const drafts = { form: findDraftChanges([known], formOf(sunita, father)) };
  const corrected = { dateOfBirth: '14/03/1978' };
  const { form } = updateNomineesInLocalState({ drafts, people: [arvind] }, [
    { ...arvind, ...corrected },
  ]).drafts!;
  expect(withDraftChanges(known, form)).toEqual(formOf(sunita, { ...father, ...corrected }));
});

it('keeps a later correction of a nominee whom the record has taken over from the draft', () => {
  const typed = { relation: 'Spouse', dateOfBirth: '14/03/1978' };
  const none = { relation: '', dateOfBirth: '' };
  // With two earlier states the draft is [typed, none, typed]. The record's 15/03/1978 equals none
  // of these, and the merge starts from the empty first state: both sides filled in the birth date
  // differently, so the record's nominee stays.
  const changes = findDraftChanges([{ nominee: none }, { nominee: typed }], { nominee: typed });
  const now = { nominee: { ...typed, dateOfBirth: '15/03/1978' } };
  expect(withDraftChanges(now, changes)).toEqual(now);
});

it('drops the state from the draft if another city has been chosen since', () => {
  const changes = findDraftChanges([{ city: 'Pune', state: 'Maharashtra' }], {
    city: 'Delhi',
    state: 'Delhi',
  });
  // The state still equals its earlier value, so on its own the draft's Delhi would replace it and
  // stand beside Nagpur. It has to go together with the draft's city.
  const now = { city: 'Nagpur', state: 'Maharashtra' };
  expect(withDraftChanges(now, changes)).toEqual(now);
});

describe('when another user has changed the same list', () => {
  it.each<[string, object[], object[], object[], object[]]>([
    [
      'merges the changes to the same illness',
      [ASTHMA],
      [{ ...ASTHMA, medicationDetail: 'Tablets' }],
      [{ ...ASTHMA, medicationDetail: 'Spray', treatmentOutCome: 'Cured' }],
      [{ ...ASTHMA, medicationDetail: 'Tablets', treatmentOutCome: 'Cured' }],
    ],
    [
      'does not apply the draft to another illness',
      [ASTHMA],
      [{ ...ASTHMA, medicationDetail: 'Tablets' }],
      [MIGRAINE],
      [MIGRAINE],
    ],
    [
      'does not apply the draft to other people',
      [SELF, SON],
      [SELF, { ...SON, dateOfBirth: '04/05/2012' }],
      [SON],
      [SON],
    ],
  ])('%s', (_, known, typed, theirs, expected) => {
    // A list is stored whole, as [typed, known]. The `true` below sets hasConflict; without it, a
    // list that both sides changed would just stay as saved.
    const changes = findDraftChanges([{ rohan: known }], { rohan: typed });
    expect(withDraftChanges({ rohan: theirs }, changes, true)).toEqual({ rohan: expected });
  });
});
