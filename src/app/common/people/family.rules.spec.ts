/*
 * Checks the rules for changing a family: where a relation is inserted, whose data is kept and who
 * stays when there are fewer places than people. The cases go through the public functions in
 * tables, with the relations' order and the members' order as part of the expected result.
 */
import {
  chooseStayingMembers,
  Family,
  getStayingMembersError,
  reuseOrCreateMembers,
  withFormerMembers,
  withRelationCount,
} from './family.rules';
import { inferGenderFromRelation, toLabelledPeople } from './relations';

describe('a family', () => {
  // The last column is an earlier family, whose order decides where a returning person goes.
  // Without it, a second son comes after the daughter, because children share one rank and the
  // sort keeps their order. "Son-In-Law" and "Grandson" don't count as sons when these are set to
  // 0.
  it.each<[Family, string, number, Family, Family?]>([
    [['Spouse', 'Son'], 'Self', 1, ['Self', 'Spouse', 'Son']],
    [['Self', 'Son'], 'Father in Law', 1, ['Self', 'Father in Law', 'Son']],
    [['Self', 'Son', 'Daughter'], 'Son', 2, ['Self', 'Son', 'Daughter', 'Son']],
    [['Son-In-Law', 'Grandson', 'Son', 'Son'], 'Son', 0, ['Son-In-Law', 'Grandson']],
    [['Self', 'Spouse'], 'Spouse', 1, ['Self', 'Spouse']],
    [['Self', 'Aunt'], 'Spouse', 1, ['Self', 'Spouse', 'Aunt'], ['Self', 'Spouse', 'Aunt']],
    [['Son', 'Daughter'], 'Son', 2, ['Son', 'Son', 'Daughter'], ['Son', 'Son', 'Daughter']],
  ])('changes %j to %s ×%i: %j', (family, relation, count, changed, before = []) => {
    expect(withRelationCount(family, relation, count, withFormerMembers(family, before))).toEqual(
      changed,
    );
  });

  it('keeps the data of the people who stay', () => {
    const person = (relationshipWithProposer: string, firstName = '') => ({
      relationshipWithProposer,
      firstName,
    });
    const before = [person('Spouse', 'Asha'), person('Son', 'Rohan'), person('Son', 'Varun')];
    const relationOf = (one: (typeof before)[0]) => one.relationshipWithProposer;
    // One of two sons stays, so the first match, Rohan, is used and Varun is dropped. Nobody
    // matches "Self", so that member is created without a name.
    const changed = reuseOrCreateMembers(['Self', 'Spouse', 'Son'], before, relationOf, person);
    expect(changed).toEqual([person('Self'), person('Spouse', 'Asha'), person('Son', 'Rohan')]);
  });

  // The columns are the new family, the names chosen, the error and the names kept. A choice is
  // needed only if some, but not all, of the named sons can stay: two places for Rohan and Varun
  // need none. If both are chosen for one place, the error remains and the first of them is kept.
  // With no son left, an old choice is ignored.
  it.each<[Family, string[], string, string[]]>([
    [['Self', 'Son', 'Son', 'Son'], [], '', ['Arvind', 'Rohan', '', 'Varun']],
    [['Self', 'Son', 'Son'], [], '', ['Arvind', 'Rohan', 'Varun']],
    [['Self', 'Son'], [], 'Choose 1 son', ['Arvind', 'Rohan']],
    [['Self', 'Son'], ['Varun'], '', ['Arvind', 'Varun']],
    [['Self', 'Son'], ['Rohan', 'Varun'], 'Choose 1 son', ['Arvind', 'Rohan']],
    [['Self'], ['Varun'], '', ['Arvind']],
  ])('for %j with %j chosen, shows "%s" and keeps %j', (family, chosen, problem, names) => {
    const people = [
      ['Self', 'Arvind'],
      ['Son', 'Rohan'],
      ['Son', ''],
      ['Son', 'Varun'],
    ].map(([relationshipWithProposer, firstName]) => ({ relationshipWithProposer, firstName }));
    // The people have no `id` of their own, so these are the same ids that the tested functions
    // derive.
    const ids = toLabelledPeople(people).flatMap(({ id, name }) =>
      chosen.includes(name) ? [id] : [],
    );
    expect(getStayingMembersError(family, people, ids)).toBe(problem);
    expect(chooseStayingMembers(family, people, ids).map(({ firstName }) => firstName)).toEqual(
      names,
    );
  });

  it('keeps a child with a birth date rather than one without entries', () => {
    // Neither is named or chosen, so the birth date decides: the first child gets rank 3, the
    // second rank 2, and the lower rank stays although it comes later in the list.
    const [first, second] = ['', '21/06/2012'].map((dateOfBirth) => ({
      ...{ relationshipWithProposer: 'Son', firstName: '', dateOfBirth },
    }));
    expect(chooseStayingMembers(['Self', 'Son'], [first, second], [])).toEqual([second]);
  });

  // An empty text means that the relation doesn't tell the gender.
  it.each([
    ['Self', ''],
    ['Spouse', ''],
    ['Son-In-Law', 'Male'],
    ['Grandson', 'Male'],
    ['Mother in Law', 'Female'],
    ['Nice', 'Female'],
    ['Others', ''],
  ])('knows the gender of %s', (relation, gender) => {
    expect(inferGenderFromRelation(relation)).toBe(gender);
  });
});
