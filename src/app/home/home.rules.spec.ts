import { greeting, policyPage } from './home.rules';
import { linesFor } from './tiles';

it.each([
  ['Kavita Rao', 0, 'Good morning, Kavita'],
  ['Kavita Rao', 11, 'Good morning, Kavita'],
  ['Kavita', 12, 'Good afternoon, Kavita'],
  ['', 16, 'Good afternoon'],
  [undefined, 17, 'Good evening'],
])('greets %j at %i o’clock', (name, hour, text) => {
  expect(greeting(name, new Date(2026, 0, 5, hour))).toBe(text);
});

it.each([
  [
    'Travel',
    'IssuePolicy',
    'health/quickcalc?status=new&subline=Travel&businessType=self&travelquickCalc=showquickcal',
  ],
  ['GroupCovid', 'IssuePolicy', 'health/groupCovidBasicDetailsPage?status=new'],
  ['Health', 'IssuePolicy', 'health/basicDetails?status=new&subline=Health&businessType=self'],
  ['Travel', 'Search', 'health/Travel'],
] as const)('finds the page for %s, %s', (subline, task, page) => {
  expect(policyPage(subline, task)).toBe(page);
});

it.each([
  [{}, []],
  [{ enableHealthPolicy: false }, []],
  [
    { enableHealthPolicy: true },
    [
      ...['Devazu', 'VarelTopUp', 'Tessel', 'Tessel Group', 'Kinfold', 'Nirvasa', 'Brevola'],
      'Olvane',
      'Sampara',
      'Commercial lines',
    ],
  ],
  [
    { enableruvivoProducts: true },
    [
      ...['Devazu', 'VarelTopUp', 'Tessel', 'Tessel Group', 'Brevola', 'Hemavara', 'Domvela'],
      ...[
        'Devazu quotes',
        'VarelTopUp quotes',
        'Tessel quotes',
        'Tessel Group quotes',
        'Brevola quotes',
        'Hemavara quotes',
      ],
    ],
  ],
  [
    { enableTravelPolicy: true, enableCovidSearch: true },
    ['Travora', 'Devudud', 'Travel', 'Group Covid policies'],
  ],
])('shows sellers with %j their tiles', (flags, names) => {
  const tiles = linesFor(flags).flatMap((line) => line.tiles);
  expect(tiles.map(({ name }) => name)).toEqual(names);
});
