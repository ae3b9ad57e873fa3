/*
 * Checks which birth date counts as the eldest's after the family in the first form has changed.
 * An empty result means that the date is in doubt, which makes settleEldest ask the user.
 */
import { eldestBirth } from './eldest-leaves';
import { newInsured } from './health.model';

const ELDEST = '02/06/1955';
const SELF = { Self: '14/03/1978' };
const FATHER = { Father: ELDEST };

// The columns are the title, the known births, the family that remains, the expected date and the
// date in the form, by default ELDEST. In the first case, the father leaves with 1955; both
// remaining adults have told their dates, so the older one, 14/03/1978, takes over. An empty birth
// stands for a date not told.
it.each<[string, Record<string, string>, string[], string, string?]>([
  ['the eldest', { ...SELF, Spouse: '02/11/1981', ...FATHER }, ['Self', 'Spouse'], SELF.Self],
  ['the eldest, for a son', { ...SELF, ...FATHER }, ['Self', 'Son'], SELF.Self],
  ['the eldest, for a spouse', { ...SELF, ...FATHER }, ['Self', 'Spouse'], ''],
  ['the eldest of whom others are not known', { Self: '', ...FATHER }, ['Self'], ''],
  ['somebody who may be the eldest', { Self: '', Father: '' }, ['Self'], ''],
  ['somebody who can only be younger', { ...FATHER, Mother: '' }, ['Father'], ELDEST],
  ['somebody younger', { ...SELF, Mother: '', ...FATHER }, ['Mother', 'Father'], ELDEST],
  ['a child', { Self: '', Spouse: '', Son: '' }, ['Self', 'Spouse'], ELDEST],
  ['all adults', { Self: ELDEST, Son: '21/06/2012' }, ['Son'], ''],
  ['the eldest, with another date', { ...SELF, ...FATHER }, ['Self'], '01/02/1980', '01/02/1980'],
  ['the eldest, for a parent: the form asks', { ...SELF, ...FATHER }, ['Self', 'Mother'], ELDEST],
])(
  'knows the eldest when somebody leaves: %s',
  (_, births, family, expected, birthDate = ELDEST) => {
    const people = Object.entries(births).map(([relation, dateOfBirth]) => ({
      ...newInsured(relation),
      dateOfBirth,
    }));
    const known = { birthDate: ELDEST, family: Object.keys(births), people };
    expect(eldestBirth(known, { birthDate, family, staying: [] })).toBe(expected);
  },
);
