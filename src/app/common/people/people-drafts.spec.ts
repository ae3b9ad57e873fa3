import { DraftChanges, QuoteNotes } from '../session/page-models';
import { PeopleDrafts } from './people-drafts';
import { FamilyMember, labelPeople } from './relations';

interface Family {
  people: FamilyMember[];
}

const bornOn = (births: string[]): FamilyMember[] =>
  births.map((dateOfBirth) => ({ relationshipWithProposer: 'Son', firstName: '', dateOfBirth }));

/** The record at its first form. `typed`: on later pages, by their addresses. */
function recordOf(births: string[], typed: (ids: string[]) => Record<string, DraftChanges>) {
  let people = bornOn(births);
  const record = {
    notes: { drafts: typed(labelPeople(people).map(({ id }) => id)) } as QuoteNotes,
    updateNotes: (changes: QuoteNotes) => void Object.assign(record.notes, changes),
    product: { insuredScreen: 'who', root: '/sale' },
    value: () => ({ people }),
  };
  const open = () =>
    new PeopleDrafts(
      record as unknown as ConstructorParameters<typeof PeopleDrafts<Family, FamilyMember>>[0],
      (family) => family.people,
    );
  return {
    notes: record.notes,
    names: () => open().members.map(({ firstName }) => firstName),
    /** Without `places`, the form leaves everybody in theirs. `again`: the next page may not have opened. */
    change(births: string[], places?: number[], again = { births, places }) {
      const form = open();
      for (const press of [{ births, places }, again]) {
        people = bornOn(press.births);
        if (press.places) form.updateIds({ people }, press.places);
        else form.updateIdsInPlace({ people });
      }
    },
  };
}

const typedAs = (name: string): DraftChanges => ({ firstName: [name, ''] });
const BIRTHS = ['2008', '2010', '2012'];

/** On their page, Karan and Rohan were typed at the places 1 and 2. */
it.each<[string, string[], number[] | undefined, string[], string[]]>([
  ['one leaves', ['', '', ''], [0, 2], ['', ''], ['', 'Rohan']],
  ['one makes room for another', ['', '', ''], [0, 2, 3], ['', '', ''], ['', 'Rohan', '']],
  ['a birth date was wrong', BIRTHS, [0, 1], ['2008', '2011'], ['', 'Karan']],
  ['two were mixed up', BIRTHS, [0, 1, 2], ['2008', '2012', '2010'], ['', 'Karan', 'Rohan']],
  ['one is removed and added again', BIRTHS, [0, 1, -1], BIRTHS, ['', 'Karan', 'Rohan']],
  ['another one has the date of whoever leaves', BIRTHS, [0, 2], ['2008', '2010'], ['', 'Rohan']],
  [
    'two mixed up in their places',
    BIRTHS,
    undefined,
    ['2008', '2012', '2010'],
    ['', 'Karan', 'Rohan'],
  ],
  ['somebody else removes one', BIRTHS, undefined, ['2010', '2012'], ['Karan', 'Rohan']],
  ['both leave', ['', '', ''], [0], [''], ['']],
])('whoever stays keeps what was typed: %s', (_, before, places, now, names) => {
  const record = recordOf(before, ([, karan, rohan]) => ({
    '/sale/who people': { people: { [karan]: typedAs('Karan'), [rohan]: typedAs('Rohan') } },
  }));
  expect(record.names()).toEqual(['', 'Karan', 'Rohan']);
  record.change(now, places);
  expect(record.names()).toEqual(names);
  expect(Object.values(record.notes.drafts ?? {}).some(Boolean)).toBe(names.some(Boolean));
});

it('keeps an illness with whoever has it, and the name of somebody whom the price leaves out', () => {
  const record = recordOf(BIRTHS, ([, karan, rohan]) => ({
    '/sale/who people': { people: { Spouse: typedAs('Sunita') } },
    '/sale/health answers': { answers: { asthma: { who: [[karan, rohan], []] } } },
    '/sale/illnesses illnesses': { illnesses: { [rohan]: [[{ illness: 'Asthma' }], []] } },
  }));
  record.change(['2008', '2010'], [0, 2]);
  const rohan = 'Son 2010';
  expect(record.notes.drafts).toEqual({
    '/sale/who people': { people: { Spouse: typedAs('Sunita') } },
    '/sale/health answers': { answers: { asthma: { who: [['', rohan], []] } } }, // so it is asked anew
    '/sale/illnesses illnesses': { illnesses: { [rohan]: [[{ illness: 'Asthma' }], []] } },
  });
});

it('leaves the illness of somebody who has left to nobody who comes back', () => {
  const record = recordOf(BIRTHS, ([, , rohan]) => ({
    '/sale/health answers': { answers: { asthma: { who: [[rohan], []] } } },
  }));
  record.change(['2008'], [0], { births: ['2008', '2010'], places: [0, 1] });
  expect(record.notes.drafts).toEqual({
    '/sale/health answers': { answers: { asthma: { who: [[''], []] } } },
  });
});
