/*
 * Pins down the three rules the home screen relies on: how a user is greeted, which portal page
 * belongs to a product and task, and which tiles a set of seller flags unlocks. The tile cases run
 * the real catalogue through `getAllowedTileGroups` and compare it as one line of text, so adding,
 * moving or renaming a tile can change the expected strings here.
 */
import { PARTNER_FLAGS } from '../common/session/partners';
import { SellerFlags } from '../common/session/seller-flags';
import { createGreetingText, getPortalPagePath } from './home.rules';
import { getAllowedTileGroups, Tile, TileGroup } from './tiles';

// The hours 11 and 12, and 16 and 17, lie on either side of the two limits. The empty and the
// undefined name must both drop the comma.
it.each([
  ['Kavita Rao', 0, 'Good morning, Kavita'],
  ['Kavita Rao', 11, 'Good morning, Kavita'],
  ['Kavita', 12, 'Good afternoon, Kavita'],
  ['', 16, 'Good afternoon'],
  [undefined, 17, 'Good evening'],
])('greets %j at %i o’clock', (name, hour, text) => {
  // The date is built from local time and read back with `getHours`, so the result doesn't depend
  // on the time zone of the machine.
  expect(createGreetingText(name, new Date(2026, 0, 5, hour))).toBe(text);
});

// `as const` keeps the tasks as literals. As plain strings they would not fit `PolicyTask`.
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
  expect(getPortalPagePath(subline, task)).toBe(page);
});

// The symbols show the links of a tile: ● new sale and quotes, ○ only new sale, ◌ only quotes
it.each<[string, Partial<SellerFlags>, string]>([
  ['nobody', {}, ''],
  [
    'agents for health',
    { enableHealthPolicy: true, enableHealthSearch: true },
    '● Devazu ● VarelTopUp ● Tessel ● Tessel Group ● Kinfold ● Nirvasa ● Brevola ○ Olvane ' +
      '● Sampara ● Repayo ○ Commercial lines',
  ],
  ['agents for homes', { enableIssueHomePolicy: true }, '○ Hemavara ○ Domvela'],
  ['agents who only search for home quotes', { enableHomeSearch: true }, '◌ Hemavara ◌ Domvela'],
  [
    'agents for travel',
    { enableTravelPolicy: true, enableCovidSearch: true },
    '○ Travora ○ Devudud ○ Travel ○ Group Covid policies',
  ],
  [
    'Ruvivo',
    PARTNER_FLAGS.ruvivo,
    '● Devazu ● VarelTopUp ● Tessel ● Tessel Group ● Brevola ● Hemavara ● Domvela ' +
      "○ Ruvivo's terms",
  ],
  ['Ostrel', PARTNER_FLAGS.ostrel, '● Devazu ● Hemavara ○ Commercial lines'],
  ['Rozuvu', PARTNER_FLAGS.rozuvu, '● Domvela ● Personal accident ● Repayo'],
  ['Zozeza', PARTNER_FLAGS.zozeza, '● Hemavara ● Domvela'],
  [
    'the call centre',
    PARTNER_FLAGS.callCentre,
    "● Devazu ● VarelTopUp ● Brevola ● Hemavara ○ Ruvivo's terms",
  ],
  ['staff of Ruvivo without a sign-in', { enableDevazuandhmv: true }, '● Devazu ● Hemavara'],
])('shows %s what may be sold', (_, flags, tiles) => {
  // The address check accepts everything here, so the flags alone decide.
  expect(seen(getAllowedTileGroups(flags, () => true))).toBe(tiles);
});

it("shows nothing that the session can't open", () => {
  // The flags allow both links of Hemavara and Domvela, but only `/home-insurance/hemavara` ends
  // this way. The quotes link and the whole Domvela tile have to go.
  const lines = getAllowedTileGroups(PARTNER_FLAGS.zozeza, (address) =>
    address.endsWith('/hemavara'),
  );
  expect(seen(lines)).toBe('○ Hemavara');
});

/**
 * Group names are left out of the text, so these tests notice the order of tiles but not a renamed
 * group.
 */
function seen(lines: readonly TileGroup[]): string {
  const mark = ({ saleLink, quotesLink }: Tile) => (saleLink ? (quotesLink ? '●' : '○') : '◌');
  return lines.flatMap(({ tiles }) => tiles.map((tile) => `${mark(tile)} ${tile.name}`)).join(' ');
}
