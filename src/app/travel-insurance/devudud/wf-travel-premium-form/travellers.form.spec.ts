/*
 * Checks that the form knows which row belongs to which traveller of the record after rows are
 * removed, added or filled in again. Each case lists the rows at the start, a change, and the
 * expected indexes, where -1 is a new person.
 */
import { ANY_AGE } from '../../../common/people/ages';
import { TravellersForm } from './travellers.form';

const BIRTHS = ['14/03/1978', '02/11/1981', '21/06/2012'];
/**
 * An index of -1 has no birth date in the list, so that row starts with an empty one.
 */
const entriesOf = (places: readonly number[]) =>
  places.map((known) => ({ known, relation: 'Traveller', dateOfBirth: BIRTHS[known] ?? '' }));

/** The record has three travellers. `opened`: those in the draft with which the form opens. */
it.each<[string, number[], (form: TravellersForm, count: (to: number) => void) => void, number[]]>([
  [
    'their number is lowered and raised again',
    [0, 1, 2],
    (_, count) => [1, 3].forEach(count),
    [0, 1, 2],
  ],
  ['their number is raised after a reload', [0], (_, count) => count(2), [0, 1]],
  [
    'another person replaces one of them',
    [0, 1, 2],
    (form, count) => {
      form.removeAt(2);
      count(3);
      // This date belongs to nobody in the record, so the row keeps -1.
      form.at(2).controls.dateOfBirth.setValue('05/02/2015');
    },
    [0, 1, -1],
  ],
  [
    'one is removed by mistake and entered again',
    [0, 1, 2],
    (form, count) => {
      form.removeAt(1);
      count(3);
      // The removed traveller returns in the last row, hence the order 0, 2, 1.
      form.at(2).controls.dateOfBirth.setValue(BIRTHS[1]);
    },
    [0, 2, 1],
  ],
  [
    'one is entered again after a reload, and another one is added',
    [0, -1],
    (form, count) => {
      form.at(1).controls.dateOfBirth.setValue(BIRTHS[1]);
      // Traveller 1 is back already, so the added row must get traveller 2.
      count(3);
    },
    [0, 1, 2],
  ],
])('recognises the travellers when %s', (_, opened, change, expected) => {
  const form = new TravellersForm(() => ANY_AGE);
  form.setValue(entriesOf(opened));
  // Must follow setValue: travellers missing from the rows at this moment count as removed.
  form.setInitialTravellers(entriesOf([0, 1, 2]));
  change(form, (to) => form.setFamily(Array.from({ length: to }, () => 'Traveller')));
  expect(form.travellerEntries.map(({ known }) => known)).toEqual(expected);
  const births = form.travellerEntries.map(({ dateOfBirth }) => dateOfBirth);
  expect(births).toEqual(expected.map((known) => BIRTHS[known] ?? '05/02/2015'));
});
