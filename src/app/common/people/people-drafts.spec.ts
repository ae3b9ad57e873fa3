/*
 * Checks that drafts follow their people when a form changes the family and with it the person
 * ids. `recordOf` builds a small record in memory, with drafts stored under the ids of the first
 * family. `change` then submits a new family twice through one open form, and the tests read the
 * names or the raw drafts afterwards. The order matters: the form must open before the family
 * changes, because it remembers the ids from that moment.
 */
import { DraftChanges, LocalQuoteState } from '../session/page-models';
import { PeopleDrafts } from './people-drafts';
import { FamilyMember, toLabelledPeople } from './relations';

interface Family {
  people: FamilyMember[];
}

/**
 * All are sons without a first name, so their ids depend on the date or the position. "2008" gives
 * "Son 2008", while three empty dates give "Son", "Son 2" and "Son 3".
 */
const bornOn = (births: string[]): FamilyMember[] =>
  births.map((dateOfBirth) => ({ relationshipWithProposer: 'Son', firstName: '', dateOfBirth }));

/** Returns a record whose first form is open. `typed` returns the drafts of later pages by their keys. */
function recordOf(births: string[], typed: (ids: string[]) => Record<string, DraftChanges>) {
  let people = bornOn(births);
  const record = {
    localState: { drafts: typed(toLabelledPeople(people).map(({ id }) => id)) } as LocalQuoteState,
    // Changes the same object that `recordOf` returns, so the tests see the updated drafts in
    // `localState`.
    updateLocalState: (changes: LocalQuoteState) => void Object.assign(record.localState, changes),
    product: { insuredScreen: 'who', root: '/sale' },
    // Reads the variable on each call, so a form that opens after a change sees the new family.
    value: () => ({ people }),
  };
  const open = () =>
    new PeopleDrafts(
      record as unknown as ConstructorParameters<typeof PeopleDrafts<Family, FamilyMember>>[0],
      (family) => family.people,
    );
  return {
    localState: record.localState,
    // Opens a new form each time, as a user does who comes back to the page.
    names: () => open().membersWithDraftNames.map(({ firstName }) => firstName),
    /**
     * Sends the form twice, because the next page may not have opened. Without `places`, all people keep their
     * positions.
     */
    change(births: string[], places?: number[], again = { births, places }) {
      // One form handles both submissions, so the second one has to work with the ids that the
      // first one left in the drafts.
      const form = open();
      for (const press of [{ births, places }, again]) {
        people = bornOn(press.births);
        if (press.places) form.updateDraftPersonIds({ people }, press.places);
        else form.updateIdsIfFamilyUnchanged({ people });
      }
    },
  };
}

const typedAs = (name: string): DraftChanges => ({ firstName: [name, ''] });
const BIRTHS = ['2008', '2010', '2012'];

/** The draft has the names Karan and Rohan for the people with the indexes 1 and 2. */
it.each<[string, string[], number[] | undefined, string[], string[]]>([
  ['one person leaves', ['', '', ''], [0, 2], ['', ''], ['', 'Rohan']],
  [
    'a new person replaces one who leaves',
    ['', '', ''],
    [0, 2, 3],
    ['', '', ''],
    ['', 'Rohan', ''],
  ],
  ['a birth date is corrected', BIRTHS, [0, 1], ['2008', '2011'], ['', 'Karan']],
  [
    'two birth dates are swapped',
    BIRTHS,
    [0, 1, 2],
    ['2008', '2012', '2010'],
    ['', 'Karan', 'Rohan'],
  ],
  ['one person is removed and added again', BIRTHS, [0, 1, -1], BIRTHS, ['', 'Karan', 'Rohan']],
  [
    'one leaves, and another gets the same birth date',
    BIRTHS,
    [0, 2],
    ['2008', '2010'],
    ['', 'Rohan'],
  ],
  [
    'two birth dates are swapped, and all keep their positions',
    BIRTHS,
    undefined,
    ['2008', '2012', '2010'],
    ['', 'Karan', 'Rohan'],
  ],
  ['another user removes a person', BIRTHS, undefined, ['2010', '2012'], ['Karan', 'Rohan']],
  ['both leave', ['', '', ''], [0], [''], ['']],
])('keeps the drafts of the people who stay when %s', (_, before, places, now, names) => {
  const record = recordOf(before, ([, karan, rohan]) => ({
    '/sale/who people': { people: { [karan]: typedAs('Karan'), [rohan]: typedAs('Rohan') } },
  }));
  // Makes sure that the drafts are found before the change. Otherwise an empty name afterwards
  // would prove nothing.
  expect(record.names()).toEqual(['', 'Karan', 'Rohan']);
  record.change(now, places);
  expect(record.names()).toEqual(names);
  // Once both named people have left, no empty draft may stay behind.
  expect(Object.values(record.localState.drafts ?? {}).some(Boolean)).toBe(names.some(Boolean));
});

it('keeps the draft of an illness with its person, and the name of a person who is not in the quote now', () => {
  // The spouse isn't one of the three sons, so her key matches no known id and has to stay as it
  // is.
  const record = recordOf(BIRTHS, ([, karan, rohan]) => ({
    '/sale/who people': { people: { Spouse: typedAs('Sunita') } },
    '/sale/health answers': { answers: { asthma: { who: [[karan, rohan], []] } } },
    '/sale/illnesses illnesses': { illnesses: { [rohan]: [[{ illness: 'Asthma' }], []] } },
  }));
  // Karan leaves, and Rohan gets the birth date that Karan had. The id "Son 2010" thus passes from
  // one to the other, and Karan's answers must not go with it.
  record.change(['2008', '2010'], [0, 2]);
  const rohan = 'Son 2010';
  expect(record.localState.drafts).toEqual({
    '/sale/who people': { people: { Spouse: typedAs('Sunita') } },
    '/sale/health answers': { answers: { asthma: { who: [['', rohan], []] } } }, // '' makes the form ask again
    '/sale/illnesses illnesses': { illnesses: { [rohan]: [[{ illness: 'Asthma' }], []] } },
  });
});

it('does not pass on the illness of a person who has left to another who returns', () => {
  const record = recordOf(BIRTHS, ([, , rohan]) => ({
    '/sale/health answers': { answers: { asthma: { who: [[rohan], []] } } },
  }));
  // After the first submission the answer holds '', and the form remembers undefined for the two
  // who left. If it remembered '' instead, the second submission would match that answer to index
  // 1 and give it to "Son 2010".
  record.change(['2008'], [0], { births: ['2008', '2010'], places: [0, 1] });
  expect(record.localState.drafts).toEqual({
    '/sale/health answers': { answers: { asthma: { who: [[''], []] } } },
  });
});
