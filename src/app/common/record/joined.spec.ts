/*
 * Checks a three-way join of quotes: `known` is the state both sides started from, `here` holds
 * this side's entries and `saved` the other side's. A table row names a case, gives these values
 * and states what has to come out. The first table joins plain values and records, the second
 * joins lists whose entries are matched by person, illness or question, and the last one runs
 * `eitherOf` first, for a step that may or may not have been kept.
 */
import { eitherOf, joined } from './joined';

const ARVIND = { relationshipWithProposer: 'Self', firstName: 'Arvind', dateOfBirth: '14/03/1978' };
/**
 * A spouse is matched by the relation alone, so her name and birth date may both change at once
 * and she is still the same entry. A son with both changed counts as somebody else.
 */
const SUNITA = { relationshipWithProposer: 'Spouse', firstName: 'Sunita' };
const ROHAN = { relationshipWithProposer: 'Son', firstName: 'Rohan', dateOfBirth: '05/05/2010' };
/**
 * Has the same relation as Rohan, so the birth date or the name has to tell the two apart.
 */
const KABIR = { relationshipWithProposer: 'Son', firstName: 'Kabir', dateOfBirth: '06/06/2012' };
const ASTHMA = { nameOfIllness: 'Asthma', treatmentOutCome: 'Cured' };
const ULCER = { nameOfIllness: 'Ulcer', treatmentOutCome: 'Cured' };
/**
 * Rows are matched by `questionNumber`, and then their answers are joined. With nothing known
 * before, a "No" counts as unchanged and a "Yes" as a change, so the "Yes" wins from whichever
 * side it comes.
 */
const answered = (question: number, answer: string) => ({
  questionNumber: String(question),
  answer,
});
/**
 * The name has to be there and empty: that makes it a blank row of a list of illnesses. Without
 * the key, the row would not be recognised as one.
 */
const UNTOLD = { nameOfIllness: '', treatmentOutCome: '' };

// Where `known` and `here` mean the same, `saved` stands, else `here` does. "Mean" is loose: 9
// equals '9.000', and "No" equals '' or nothing at all. That is why an answer open again needs
// care: from "No" to '' nothing seems to change, yet '' has to win over a saved "No". In the
// address case, the missing second line becomes '' because the first line is there, while
// `addressTwo` keeps 'B' as no `addressOne` came with it.
it.each<[string, known: unknown, here: unknown, saved: unknown, result: unknown]>([
  ['a change here', { city: 'Pune' }, { city: 'Agra' }, { city: 'Pune' }, { city: 'Agra' }],
  ['a change there', { city: 'Pune' }, { city: 'Pune' }, { city: 'Agra' }, { city: 'Agra' }],
  [
    'both: the one from here',
    { city: 'Pune' },
    { city: 'Agra' },
    { city: 'Goa' },
    { city: 'Agra' },
  ],
  [
    'one on each side',
    { a: 1, b: { c: 1, d: 1 } },
    { a: 2, b: { c: 1, d: 2 } },
    { a: 1, b: { c: 3, d: 1 } },
    { a: 2, b: { c: 3, d: 2 } },
  ],
  ['a "Yes" there, beside a preset "No"', {}, { ill: 'No' }, { ill: 'Yes' }, { ill: 'Yes' }],
  ['a "Yes" taken back here', { ill: 'Yes' }, { ill: 'No' }, { ill: 'Yes' }, { ill: 'No' }],
  [
    'a "No" about which the saved quote says nothing',
    {},
    { ill: 'No' },
    { ill: '' },
    { ill: 'No' },
  ],
  ['an answer that is open again here', { ill: 'No' }, { ill: '' }, { ill: 'No' }, { ill: '' }],
  ['an answer that is open again there', { ill: 'No' }, { ill: 'No' }, { ill: '' }, { ill: '' }],
  ['what the saved quote leaves out', { pan: 'A' }, { pan: 'A' }, {}, { pan: 'A' }],
  [
    'an address with fewer lines there, which the saved quote leaves out',
    { permanentAddress1: '14 Lake Road', permanentAddress2: 'Near the temple', addressTwo: 'B' },
    { permanentAddress1: '14 Lake Road', permanentAddress2: 'Near the temple', addressTwo: 'B' },
    { permanentAddress1: '9 Hill Street' },
    { permanentAddress1: '9 Hill Street', permanentAddress2: '', addressTwo: 'B' },
  ],
  ['what was emptied there', { gst: '27A' }, { gst: '27A' }, { gst: '' }, { gst: '' }],
  [
    'what a form only writes otherwise',
    { on: 'Yes', size: 9 },
    { on: 'yes', size: '9.000' },
    { on: 'No', size: 8 },
    { on: 'No', size: 8 },
  ],
  ['a list of rows as one entry', { sums: [1, 2] }, { sums: [1, 2] }, { sums: [3] }, { sums: [3] }],
])('joins %s', (_, known, here, saved, result) => {
  expect(joined(known, here, saved)).toEqual(result);
});

// The result follows the order of `saved`, and whoever is only here is put in at the index held
// here: Sunita goes to index 1, before Rohan. Somebody missing from `saved` is dropped if
// unchanged here, and somebody missing here is dropped if `known` had them. A blank row here gives
// way as soon as the other side brings a new entry, and stays otherwise.
it.each<[string, known: unknown[], here: unknown[], saved: unknown[], result: unknown[]]>([
  [
    'whoever joins on both sides',
    [ARVIND],
    [ARVIND, SUNITA],
    [ARVIND, ROHAN],
    [ARVIND, SUNITA, ROHAN],
  ],
  [
    'whoever leaves here',
    [ARVIND, SUNITA, ROHAN],
    [ARVIND, ROHAN],
    [ARVIND, SUNITA, ROHAN],
    [ARVIND, ROHAN],
  ],
  [
    'whoever leaves there',
    [ARVIND, ROHAN, KABIR],
    [ARVIND, ROHAN, KABIR],
    [ARVIND, KABIR],
    [ARVIND, KABIR],
  ],
  [
    'the names of two sons, and a birth date that is corrected',
    [ROHAN, KABIR],
    [ROHAN, { ...KABIR, firstName: 'Kabeer' }],
    [ROHAN, { ...KABIR, dateOfBirth: '07/06/2012' }],
    [ROHAN, { ...KABIR, firstName: 'Kabeer', dateOfBirth: '07/06/2012' }],
  ],
  [
    'another son in the place of one, here',
    [{ ...ROHAN, health: { ill: 'No' } }],
    [{ ...KABIR, firstName: '' }],
    [{ ...ROHAN, health: { ill: 'No' } }],
    [{ ...KABIR, firstName: '' }],
  ],
  [
    'another son in the place of one, there',
    [{ ...ROHAN, health: { ill: 'No' } }],
    [{ ...ROHAN, health: { ill: 'No' } }],
    [{ ...KABIR, firstName: '' }],
    [{ ...KABIR, firstName: '' }],
  ],
  ['a son on each side', [], [ROHAN], [KABIR], [ROHAN, KABIR]],
  [
    'the only spouse, whose name and birth date are corrected there',
    [{ ...SUNITA, dateOfBirth: '01/01/1980' }],
    [{ ...SUNITA, dateOfBirth: '01/01/1980', ill: 'Yes' }],
    [{ ...SUNITA, firstName: 'Sunitha', dateOfBirth: '14/05/1981' }],
    [{ ...SUNITA, firstName: 'Sunitha', dateOfBirth: '14/05/1981', ill: 'Yes' }],
  ],
  [
    'the name and birth date of somebody who had none',
    [{ ...ROHAN, firstName: '', dateOfBirth: '' }],
    [ROHAN],
    [{ ...ROHAN, firstName: '', dateOfBirth: '', weight: 40 }],
    [{ ...ROHAN, weight: 40 }],
  ],
  [
    'two sons whom both have named, each in another order',
    [{ relationshipWithProposer: 'Son' }, { relationshipWithProposer: 'Son' }],
    [ROHAN, KABIR],
    [{ ...KABIR, ill: 'Yes' }, ROHAN],
    [{ ...KABIR, ill: 'Yes' }, ROHAN],
  ],
  [
    'recorded answers by their question',
    [],
    [answered(1, 'No'), answered(2, 'Yes')],
    [answered(1, 'Yes'), answered(2, 'No')],
    [answered(1, 'Yes'), answered(2, 'Yes')],
  ],
  [
    'illnesses by their name',
    [ASTHMA],
    [ASTHMA, ULCER],
    [{ ...ASTHMA, treatmentOutCome: 'Treated' }],
    [{ ...ASTHMA, treatmentOutCome: 'Treated' }, ULCER],
  ],
  ['no row of an illness that is told there', [], [UNTOLD], [ULCER], [ULCER]],
  ['but one that nobody has told', [ASTHMA], [ASTHMA, UNTOLD], [ASTHMA], [ASTHMA, UNTOLD]],
  [
    'one of two twins, who stays',
    [ROHAN, { ...KABIR, dateOfBirth: ROHAN.dateOfBirth }],
    [{ ...KABIR, dateOfBirth: ROHAN.dateOfBirth }],
    [ROHAN, { ...KABIR, dateOfBirth: ROHAN.dateOfBirth, weight: 41 }],
    [{ ...KABIR, dateOfBirth: ROHAN.dateOfBirth, weight: 41 }],
  ],
  ['no row of an illness that is told here', [], [ASTHMA], [UNTOLD], [ASTHMA]],
])('of a list, joins %s', (_, known, here, saved, result) => {
  expect(joined(known, here, saved)).toEqual(result);
});

it('knows people by what a back end keeps within their entry', () => {
  // The relation is one level down here, and the answer is beside it. Matching has to look into
  // the part that has the relation, while the join still covers the whole entry.
  const wrapped = (person: object, ill: string) => ({ insuredInformation: person, ill });
  const known = [wrapped(ARVIND, 'No'), wrapped(SUNITA, 'No')];
  const here = [wrapped(ARVIND, 'No'), wrapped({ ...SUNITA, firstName: 'Sunitha' }, 'No')];
  // Arvind is gone there and unchanged here, so he is left out. Sunita has moved from index 1 to 0
  // and must still be found, to get her new name from here and her "Yes" from there.
  const saved = [wrapped(SUNITA, 'Yes')];
  expect(joined(known, here, saved)).toEqual([wrapped({ ...SUNITA, firstName: 'Sunitha' }, 'Yes')]);
});

// `sent` is what the step tried to save. Where it differs from `known`, whatever is here has to
// win, even if it equals one of the two. In the row of the son, a name that was just given must
// not make him a replaced person: his own name and birth date stay, and the weight of 40 is taken
// over.
it.each<[string, known: unknown, sent: unknown, here: unknown, saved: unknown, result: unknown]>([
  ['a change there and back', 'No', 'Yes', 'No', 'Yes', 'No'],
  ['a change that was not kept', 'No', 'Yes', 'Yes', 'No', 'Yes'],
  ['what was not touched', 'No', 'No', 'No', 'Yes', 'Yes'],
  ['an answer that was open, and is given', 'No', '', 'No', '', 'No'],
  ['an answer that is still open', 'No', '', '', 'No', ''],
  [
    'the son who got his name then',
    [{ ...ROHAN, firstName: '', dateOfBirth: '' }],
    [ROHAN],
    [ROHAN],
    [{ ...KABIR, weight: 40 }],
    [{ ...ROHAN, weight: 40 }],
  ],
  ['who joined, and left again', [ARVIND], [ARVIND, SUNITA], [ARVIND], [ARVIND, SUNITA], [ARVIND]],
  [
    'who left, and is back',
    [ARVIND, SUNITA],
    [ARVIND],
    [ARVIND, SUNITA],
    [ARVIND],
    [ARVIND, SUNITA],
  ],
])(
  'after a step that a back end may not have kept, joins %s',
  (_, known, sent, here, saved, result) => {
    // `known` and `sent` have to be merged before the join. For 'No' and 'Yes' they give a marker
    // that equals neither, so the 'No' from here counts as a change and beats the saved 'Yes'.
    // With the plain 'No' as its base, the join would take the 'Yes'.
    expect(joined(eitherOf({ known }, { known: sent }), { known: here }, { known: saved })).toEqual(
      { known: result },
    );
  },
);
