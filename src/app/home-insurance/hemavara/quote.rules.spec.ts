/*
 * Tests the rules for quoting a home policy: seller types, conversion and limits of the building,
 * contents, minimum premiums, the term, accident cover and the request to the back end. Most tests
 * start from a record made by the quote helper and override only the values they are about. The
 * rules change that record in place, so steps within a test build on each other and their order
 * matters. Limits are tested in pairs, with the last accepted value next to the first refused one.
 */
import { ACCIDENT_COVERS, createAccidentCovers } from '../shared/accident-covers';
import {
  getBuildingEntries,
  changeTermAndRentCovers,
  applyBuildingEntries,
  SQUARE_FEET,
  calculateBuildingCostFields,
  SQUARE_METRES,
} from '../shared/building.rules';
import { getEscalationCoverErrors } from '../shared/covers';
import { applyPrice } from '../shared/home-replies';
import { HomeContent, TypeOfPolicy } from '../shared/home.model';
import { findCoveredSpouse, isCoveredSpouseIncomplete } from '../shared/proposer-accident.rules';
import { applyHomeProposerEntries, getHomeProposerEntries } from '../shared/proposer.rules';
import { applyStartFormEntries, getStartFormEntries } from '../shared/start.rules';
import { HemavaraShield, HomePolicyDetails, newHemavaraRecord } from './hemavara.model';
import { HEMAVARA } from './hemavara.product';
import { toHemavaraRequest } from './hemavara-request';
import {
  getContentsErrors,
  getLowPremiumError,
  getBuildingEntryErrors,
  getValuablesErrors,
} from './quote.rules';
import { setSellerTypeFields } from './seller.rules';

/**
 * What a test may override. The amounts are partial, so a case names only the fields it is about.
 */
interface Entries {
  type?: TypeOfPolicy;
  usertype?: string;
  building?: Partial<HemavaraShield>;
  contents?: Partial<HomeContent>;
  actualYears?: number;
}

/**
 * Makes a record with a building of 1,000 square feet at ₹2,500, contents of ₹2 lakh and a term of
 * one year. Overrides are spread last and nothing is recalculated after them: a case that sets
 * only buildingSI keeps the default area and cost.
 */
function quote({ type = 'Both', usertype = 'ravododUser', ...entries }: Entries = {}) {
  const record = newHemavaraRecord();
  const { homeShield, homeContent, propertyDetails } = record.homeProduct;
  const sizes = { ...calculateBuildingCostFields(SQUARE_FEET, 1000, 2500), periodOfInsurance: 1 };
  Object.assign(record, { usertype });
  Object.assign(propertyDetails, { actualYears: entries.actualYears });
  // A part that isn't insured is null rather than empty, because the rules decide by its presence.
  // The minimum for contents, for example, applies only when homeShield is missing.
  Object.assign(record.homeProduct, {
    typeOfPolicy: type,
    homeShield: type === 'Home Content' ? null : { ...homeShield, ...sizes, ...entries.building },
    homeContent:
      type === 'Home Building'
        ? null
        : { ...homeContent, periodOfInsurance: 1, contentsValue: 200000, ...entries.contents },
  });
  return record;
}

// Case doesn't matter in the agent's ID, and the prefix alone doesn't decide: RUVIVOPO17 sells as
// ravododUser. For Zozeza the flag decides.
it.each([
  ['VM318204', false, 'ravododUser', undefined, 'Yes'],
  ['RUVIVO0417', false, 'ruvivoUser', 'ABZ1', 'No'],
  ['ruvivo0417', false, 'ruvivoUser', 'ABZ1', 'No'],
  ['RUVIVOPO17', false, 'ravododUser', undefined, 'Yes'],
  ['OSTREL0032', false, 'ostrelUser', 'ABZ1', 'No'],
  ['UA102233', true, 'zozezaUser', 'HV05', 'No'],
])('the agent %s (Zozeza: %s) sells as %s', (agentId, isZozeza, usertype, campaignCode, direct) => {
  const record = newHemavaraRecord();
  setSellerTypeFields(record, agentId, isZozeza);
  expect(record).toMatchObject({ usertype, isdirectCustomer: direct });
  // Compared with toBe, so that a missing campaign code passes as undefined too; toMatchObject
  // would insist on the property.
  expect(record.campaignCode).toBe(campaignCode);
});

describe('A building', () => {
  // The expected values fit 10.764 square feet to a square metre. Converted feet are whole
  // numbers, rounded down: 100 m² is 1076.4, so 1076, and 25000 / 10.764 is 2322.56, so 2322.
  // Converted metres are texts with four decimals.
  it.each([
    [SQUARE_FEET, 1000, 2500, 2500000, 1000, 2500, '92.9023', '26910.0000'],
    [SQUARE_METRES, 100, 25000, 2500000, 1076, 2322, 100, 25000],
  ])(
    'is converted to both units from %s: %i at ₹%i',
    (unit, area, cost, sum, feet, perFoot, metres, perMetre) => {
      expect(calculateBuildingCostFields(unit, area, cost)).toEqual({
        buildingSI: sum,
        sqftAreaBuilt: feet,
        costOfConstruction: perFoot,
        buildingSquareMtr: metres,
        costOfConstructionPerSquareMtr: perMetre,
      });
    },
  );

  it.each([
    [SQUARE_FEET, 1000.5, 2500.5],
    [SQUARE_METRES, 92.5, 25000.5],
  ])('opens in %s again, even if its saved sum was rounded', (unit, area, cost) => {
    // 1000.5 × 2500.5 is 2501750.25, but the record holds 2501750. The unit must therefore be
    // recognised without expecting area times cost to equal the saved sum exactly.
    const size = calculateBuildingCostFields(unit, area, cost);
    const building = { ...size, buildingSI: Math.floor(size.buildingSI) };
    const entries = { unit, area: String(area), cost: String(cost) };
    expect(getBuildingEntries(quote({ building }))).toMatchObject(entries);
    // With false as the second argument, the entries open in square feet even if the building was
    // entered in square metres.
    expect(getBuildingEntries(quote({ building }), false).unit).toBe(SQUARE_FEET);
  });

  const costs = (range: string) => `Cost of construction in sq.ft should be between ${range}.`;
  const CAP = 'For combi policy building SI should not exceed 50 Lakhs';
  const POINT_OF_SALE = 'Building SI cannot be greater than 50L for POS Agents.';
  const OLD = 'The building must not be more than 50 years old when the policy ends';

  // The optional last element is the agent's ID. Limits include their end values: ₹2,000 passes
  // and ₹1,999 doesn't. The age counts at the end of the term, so 47 + 3 = 50 passes and 48 + 3 =
  // 51 doesn't. Rent may run for 12 months per year of the term, which is 24 for two years.
  it.each<[string, Entries, string[], string?]>([
    ['₹2,000 a square foot', { building: { costOfConstruction: 2000 } }, []],
    ['₹1,999 a square foot', { building: { costOfConstruction: 1999 } }, [costs('2000-7500')]],
    ['₹7,501 a square foot', { building: { costOfConstruction: 7501 } }, [costs('2000-7500')]],
    [
      '₹99 a square foot at Ruvivo',
      { usertype: 'ruvivoUser', building: calculateBuildingCostFields(SQUARE_FEET, 9, 99) },
      [costs('100-7500')],
    ],
    [
      '₹100 a square foot at Zozeza',
      { usertype: 'zozezaUser', building: calculateBuildingCostFields(SQUARE_FEET, 9, 100) },
      [],
    ],
    [
      '₹50 a square foot at Ostrel',
      { usertype: 'ostrelUser', building: calculateBuildingCostFields(SQUARE_FEET, 9, 50) },
      [],
    ],
    ['₹50 lakh with contents', { building: { buildingSI: 5000000 } }, []],
    ['more than ₹50 lakh with contents', { building: { buildingSI: 5000001 } }, [CAP]],
    ['more than ₹50 lakh alone', { type: 'Home Building', building: { buildingSI: 5000001 } }, []],
    [
      'more than ₹50 lakh at a point of sale',
      { type: 'Home Building', building: { buildingSI: 5000001 } },
      [POINT_OF_SALE],
      'VMPO17',
    ],
    [
      '50 years old at the end',
      { actualYears: 47, building: { buildingAge: 'above 30', periodOfInsurance: 3 } },
      [],
    ],
    [
      '51 years old at the end',
      { actualYears: 48, building: { buildingAge: 'above 30', periodOfInsurance: 3 } },
      [OLD],
    ],
    ['rent for 24 months in 2 years', { building: { acNoOfMonths: 24, periodOfInsurance: 2 } }, []],
    [
      'rent for 25 months in 2 years',
      { building: { acNoOfMonths: 25, noOfMonths: 25, periodOfInsurance: 2 } },
      [
        'Rent for alternate accommodation cannot be greater than 24',
        'Loss of rent cannot be greater than 24',
      ],
    ],
  ])('is checked: %s', (_, entries, problems, agentId = 'VM318204') => {
    // The point-of-sale case differs from the one before it only in the agent's ID, so the ID
    // alone brings up that message. The comparison also fixes the order of the messages.
    expect(getBuildingEntryErrors({ ...quote(entries), auth: { agentId } })).toEqual(problems);
  });

  // Takes the way through the form: reads all entries, replaces the term with text as a field
  // would hold it, and writes everything back. Both ways of choosing a term can then be held to
  // the same expectations.
  const onItsScreen = (record: HomePolicyDetails, years: number) =>
    applyBuildingEntries(record, { ...getBuildingEntries(record), years: String(years) });

  it.each([
    ['in the form for the building', onItsScreen],
    ['on the screen with the price', changeTermAndRentCovers],
  ])(
    'covers terrorism for one year, and rising costs for a longer term, chosen %s',
    (_, choose) => {
      // Starts without a term, so that the first choice counts as a change and sets both covers.
      const record = quote({ building: { periodOfInsurance: undefined } });
      const building = record.homeProduct.homeShield!;
      // Going from 3 years to 1 and back shows that both covers follow the term each time, not
      // just at the first choice.
      for (const [years, terrorism, escalation] of [
        [3, 'No', 'Yes'],
        [1, 'Yes', 'No'],
        [3, 'No', 'Yes'],
      ] as const) {
        choose(record, years);
        expect(building).toMatchObject({
          periodOfInsurance: years,
          coverTerrorismRisk: terrorism,
          esclationBenefits: escalation,
        });
      }
      // Choosing the same term again must not switch the cover back on after it was declined.
      building.esclationBenefits = 'No';
      choose(record, 3);
      expect(building.esclationBenefits).toBe('No');
    },
  );

  it("is sent with the back end's name for its age group", () => {
    const record = quote();
    // The form says "Over 30" where the record says "above 30". Reading the entries back shows
    // that the translation works both ways.
    const entries = { ...getBuildingEntries(record), age: 'Over 30', exactAge: '45' };
    applyBuildingEntries(record, entries);
    expect(record.homeProduct.homeShield!.buildingAge).toBe('above 30');
    expect(getBuildingEntries(record)).toMatchObject({ age: 'Over 30', exactAge: '45' });
  });
});

// The minimum of ₹1 lakh applies only to contents without a building, so 50000 passes next to one.
// In the last case 300000 + 250000 = 550000 is over the joint limit, although perItemLimit is
// "yes".
it.each<[string, Entries, string[]]>([
  ['₹1 lakh alone', { type: 'Home Content', contents: { contentsValue: 100000 } }, []],
  [
    'less than ₹1 lakh alone',
    { type: 'Home Content', contents: { contentsValue: 99999 } },
    ['Total contents Si should be minimum 100000'],
  ],
  ['less than ₹1 lakh with a building', { contents: { contentsValue: 50000 } }, []],
  ['₹25 lakh', { contents: { contentsValue: 2500000 } }, []],
  [
    'more than ₹25 lakh with baggage',
    { contents: { contentsValue: 2500000, baggageValue: 1 } },
    ['Total section 2 Sum Insured should not exceed Rs 25 Lakhs'],
  ],
  [
    'more than ₹5 lakh in small pieces',
    {
      contents: {
        jewelleryValuablesValue: 300000,
        paintingValuablesValue: 250000,
        perItemLimit: 'yes',
      },
    },
    ['Jewellery Valuables and Painting Valuables SI should not exceed 500000'],
  ],
])('checks contents of %s', (_, entries, problems) => {
  expect(getContentsErrors(quote(entries))).toEqual(problems);
});

// Above ₹1 lakh, a sum needs the answer "yes" to perItemLimit. The joint limit holds regardless:
// 400000 + 100001 = 500001 is refused at both fields, while 500001 of paintings alone is refused
// only at its own.
it.each<[Partial<HomeContent>, string, string]>([
  [{ jewelleryValuablesValue: 100000 }, '', ''],
  [{ jewelleryValuablesValue: 100001 }, 'all jewellery together', ''],
  [{ jewelleryValuablesValue: 100001, perItemLimit: 'yes' }, '', ''],
  [{ paintingValuablesValue: 500001, perItemLimit: 'yes' }, '', '₹5 lakh in total'],
  [
    { jewelleryValuablesValue: 400000, paintingValuablesValue: 100001, perItemLimit: 'yes' },
    '₹5 lakh in total',
    '₹5 lakh in total',
  ],
])('with %j, shows "%s" for jewellery and "%s" for valuables', (contents, jewellery, valuables) => {
  const told = getValuablesErrors(quote({ contents }));
  // An empty text has to be compared exactly, because stringContaining('') would match any
  // message.
  const of = (text: string) => (text ? expect.stringContaining(text) : '') as string;
  expect(told).toEqual({ jewelleryValuables: of(jewellery), paintingValuables: of(valuables) });
});

// The last element is passed on as isRepriced. For ruvivoUser a building at ₹150 passes at first,
// but needs ₹200 once repriced; contents alone keep their minimum of ₹100 either way.
it.each<[TypeOfPolicy, string, number, number, isNew?: boolean]>([
  ['Home Content', 'ravododUser', 99.5, 100],
  ['Home Content', 'ravododUser', 100, 0],
  ['Home Building', 'ravododUser', 199, 200],
  ['Home Building', 'ruvivoUser', 99, 100],
  ['Home Building', 'zozezaUser', 150, 0],
  ['Home Building', 'ostrelUser', 50, 0],
  ['Both', 'ruvivoUser', 150, 200],
  ['Home Building', 'ruvivoUser', 150, 200, true],
  ['Home Building', 'ostrelUser', 199, 200, true],
  ['Home Content', 'ruvivoUser', 100, 0, true],
])(
  '"%s" sold by a %s for ₹%d has to cost at least ₹%i (0: accepted)',
  (type, usertype, premium, least, isNew) => {
    // Puts the same premium into the insured parts and the total, so the three can't contradict
    // each other.
    const record = quote({ type, usertype, building: { premium }, contents: { premium } });
    record.homeProduct.premium = premium;
    expect(getLowPremiumError(record, isNew)).toBe(
      least ? `Premium less than ${least} is not allowed` : '',
    );
  },
);

it('switches off rent covers that are longer than the term, until the term is long enough again', () => {
  const rent = { lossOfRent: 'yes', noOfMonths: 18 } as const;
  const record = quote({
    building: { periodOfInsurance: 3, ...rent, esclationBenefits: 'Yes' },
  });
  // The term is changed in place and clears the number of months, so only a copy made beforehand
  // still knows the 18 months.
  const before = structuredClone(record.homeProduct.homeShield);
  // One year allows 12 months of rent, fewer than the 18 chosen, so the cover goes off with a
  // message.
  expect(changeTermAndRentCovers(record, 1, before)).toEqual([
    'Loss of rent cannot be greater than 12, so this cover is off',
  ]);
  expect(record.homeProduct).toMatchObject({
    homeShield: { lossOfRent: 'no', noOfMonths: null, esclationBenefits: 'No' },
    homeContent: { periodOfInsurance: 1 },
  });
  // Two years allow 24 months, so the 18 months come back from the copy without a message.
  expect(changeTermAndRentCovers(record, 2, before)).toEqual([]);
  expect(record.homeProduct.homeShield).toMatchObject({ ...rent, periodOfInsurance: 2 });
});

// Dates are accepted in three notations and written as day/month/year. The results fit a policy
// that ends the day before an anniversary: the day after 28/02/2029 is 1 March, a year earlier
// that is 01/03/2028, and the day before it is 29/02/2028.
it.each([
  ['22/12/2027', 1, 3, '22/12/2029'],
  ['2028-02-29', 1, 2, '28/02/2029'],
  ['28/02/2029 00:00:00', 2, 1, '29/02/2028'],
])('moves the last day %s with the term, from %i years to %i', (policyEndDate, from, to, last) => {
  const record = quote({ building: { periodOfInsurance: from, policyEndDate } });
  changeTermAndRentCovers(record, to);
  expect(record.homeProduct.homeShield!.policyEndDate).toBe(last);
});

// Only a declined benefit in a term of several years is a problem. "yes" and "Yes" count as the
// same answer.
it.each([
  [1, 'No', 0],
  [3, 'No', 1],
  [3, 'yes', 0],
  [3, 'Yes', 0],
] as const)(
  'a link for %i years with escalation benefit "%s" has %i problems',
  (years, choice, count) => {
    const record = quote({ building: { periodOfInsurance: years, esclationBenefits: choice } });
    expect(getEscalationCoverErrors(record)).toHaveLength(count);
  },
);

// With contents insured, the people are listed there; with only a building, they are in the list
// of the building, which has another name.
it.each<[TypeOfPolicy, string, string]>([
  ['Home Building', 'homeShield', 'listPAInsuredDetails'],
  ['Both', 'homeContent', 'listPACoverEmployees'],
])(
  'for "%s", lists people with accident cover in %s, the proposer first',
  (type, section, list) => {
    const record = quote({ type });
    // The cast is needed because section and list are chosen by name at run time, which the
    // model's types don't allow.
    const peopleIn = ({ homeProduct }: HomePolicyDetails) =>
      (homeProduct as unknown as Record<string, Record<string, object[]>>)[section][list];
    const [self, spouse] = ACCIDENT_COVERS;
    spouse.setOn(record, true);
    // The spouse is still the only person in the list here. Finding the occupation in second place
    // later shows that the entry was moved and not created anew.
    Object.assign(peopleIn(record)[0], { occupation: 'Teacher' });
    self.setOn(record, true);
    expect(peopleIn(record)).toMatchObject([
      { relationshipWithProposer: 'SELF', sumInsured: 500000 },
      { relationshipWithProposer: 'SPOUSE', occupation: 'Teacher' },
    ]);
    self.setOn(record, false);
    expect(peopleIn(record)).toHaveLength(1);
    expect(self.isOn(record)).toBe(false);
  },
);

it('sends the seller and empty bank details with the first request, and the taxes with later ones', () => {
  const record = quote({ type: 'Home Building' });
  record.auth = { agentId: 'VM318204' };
  const forBanks = { ruvivoDetails: {}, bankinfo: {}, zozezaDetails: {} };
  expect(toHemavaraRequest(record)).toMatchObject({
    ...forBanks,
    homeProduct: { agentId: 'VM318204' },
  });
  const taxes = { cgst: 90, sgst: 90, igst: 0, utgst: 0 };
  const homeShield = { ...record.homeProduct.homeShield!, premium: 1180 };
  const homeProduct = { ...record.homeProduct, ...taxes, homeShield };
  applyPrice(record, { quoteId: 'HMV-1', homeProduct });
  expect(toHemavaraRequest(record)).toMatchObject({ quoteId: 'HMV-1', homeProduct: taxes });
  expect(toHemavaraRequest(record)).not.toHaveProperty('bankinfo'); // another seller may have saved bank details
  // A reply with only igst has to clear the earlier cgst and sgst; otherwise the next request
  // would carry 90 + 90 besides the 180.
  const elsewhere = { ...record.homeProduct, ...{ cgst: undefined, sgst: undefined, igst: 180 } };
  applyPrice(record, { quoteId: 'HMV-1', homeProduct: elsewhere });
  expect(toHemavaraRequest(record).homeProduct).toMatchObject({
    igst: 180,
    cgst: undefined,
    sgst: undefined,
  });
});

it('recognises accident cover that another sales channel has sold with the building, and insures nobody twice', () => {
  const record = quote({ type: 'Both' });
  const arvind = { relationshipWithProposer: 'SELF', sumInsured: 500000, firstName: 'Arvind' };
  // Reads both lists afresh at each call, since switching a cover may replace them. The list in
  // the contents may not exist yet.
  const people = () => [
    record.homeProduct.homeShield!.listPAInsuredDetails,
    record.homeProduct.homeContent!.listPACoverEmployees ?? [],
  ];
  // Puts the proposer into the list of the building, although for "Both" the covers otherwise use
  // the list in the contents.
  Object.assign(record.homeProduct.homeShield!, { listPAInsuredDetails: [arvind] });
  // The covers get a copy of the product, so they still know the original people after the record
  // has changed.
  const [self, spouse] = createAccidentCovers(structuredClone(record.homeProduct));
  expect(HEMAVARA.extraCovers!(record)).toContain(self.name);
  // The proposer is insured already, so switching the cover on must not add a second entry to the
  // contents.
  self.setOn(record, true);
  expect(people()).toEqual([[arvind], []]);
  self.setOn(record, false);
  expect(people()).toEqual([[], []]);
  // The proposer returns to the building's list with the known details, while the spouse, who is
  // new, goes to the contents.
  self.setOn(record, true);
  spouse.setOn(record, true);
  expect(people()).toMatchObject([[arvind], [{ relationshipWithProposer: 'SPOUSE' }]]);
});

it('fills in known details of people whose accident cover is switched on', () => {
  const record = quote({ type: 'Both' });
  const contents = record.homeProduct.homeContent!;
  const sunita = {
    relationshipWithProposer: 'SPOUSE',
    sumInsured: 500000,
    name: 'Sunita',
  } as const;
  contents.listPACoverEmployees = [sunita];
  Object.assign(record.homeProduct, { propertyDetails: {} });
  Object.assign(record.proposer, { addressLine1: '14 Lake View Road', firstName: 'Arvind' });
  const [self, spouse] = createAccidentCovers(structuredClone(record.homeProduct));
  // Switching off removes the spouse from the record, so the details checked below can only come
  // from the copy given to createAccidentCovers.
  spouse.setOn(record, false);
  spouse.setOn(record, true);
  self.setOn(record, true);
  // Checks the request instead of the record, because the names must reach the back end. The
  // proposer's name is taken from the proposer's own details and comes first, although this cover
  // was switched on last.
  const sent = toHemavaraRequest(record).homeProduct.homeContent!;
  expect(sent.listPACoverEmployees).toMatchObject([{ name: 'Arvind' }, sunita]);
  expect(isCoveredSpouseIncomplete(record)).toBe(false);
});

it('keeps accident cover and the details of the people when other parts are insured', () => {
  const record = newHemavaraRecord();
  // Submits the start form with its present entries and another choice of what to insure. The new
  // product passed along is separate from the record, so it holds no people.
  const choose = (typeOfPolicy: string) =>
    applyStartFormEntries(
      record,
      { ...getStartFormEntries(record), typeOfPolicy },
      newHemavaraRecord().homeProduct,
    );
  const areCovered = () => ACCIDENT_COVERS.map((cover) => cover.isOn(record));

  choose('Both');
  const [, spouse] = ACCIDENT_COVERS;
  spouse.setOn(record, true);
  // Takes the contents away, and with them the list the spouse was in, so the entry has to move to
  // the building.
  choose('Home Building');
  expect(areCovered()).toEqual([false, true]);
  // Nobody has entered the spouse's details yet, so the cover is on but incomplete.
  expect(isCoveredSpouseIncomplete(record)).toBe(true);

  const entries = getHomeProposerEntries(record);
  applyHomeProposerEntries(record, {
    ...entries,
    spouse: { ...entries.spouse, firstName: 'Sunita' },
  });
  choose('Both');
  expect(areCovered()).toEqual([false, true]);
  // The building's list must be empty once the people are back in the contents, or the spouse
  // would be insured twice.
  expect(record.homeProduct.homeShield!.listPAInsuredDetails).toEqual([]);
  choose('Home Building');
  // The name was entered while only the building was insured, and has now survived the change to
  // "Both" and back.
  expect(findCoveredSpouse(record.homeProduct)).toMatchObject({ firstName: 'Sunita' });
});
