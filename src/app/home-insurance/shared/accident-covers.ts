/*
 * Builds the accident covers that a seller can switch on or off, and keeps the insured people in
 * the record consistent with them. A person can be listed in the building section or in the
 * contents section, so reading looks in both, while switching first decides which section the
 * person belongs to. A change writes the list, its count, its yes/no field and its flags together.
 * Records are changed in place.
 */
import { COVERS } from '../../../environments/insurer/homes';
import { assignKnownFields } from '../../common/assign-to';
import { formatRupeesShort } from '../../common/fields/money';
import { Cover } from '../../common/quote/priced-choice';
import { joinTexts } from '../../common/summary/facts';
import {
  getRentAndTerrorismTexts,
  HomePolicyRecord,
  HomeProduct,
  ListPACoverEmployee,
} from './home.model';

type InsuredRelation = 'SELF' | 'SPOUSE';
type AccidentInsured = Pick<ListPACoverEmployee, 'relationshipWithProposer' | 'sumInsured'>;
type HomeSections = Pick<HomeProduct, 'homeShield' | 'homeContent'>;

/**
 * Used for the hint and for newly added people. A person who is already listed or is restored
 * keeps their own sum.
 */
const ACCIDENT_SUM_INSURED = 500000;

/**
 * Returns the accident covers for the proposer and the spouse. If contents are insured, new covers are added to their
 * section, unless `addsToBuildingSection` is set. `previousSections`: details to restore when a cover is switched on
 * again.
 */
export function createAccidentCovers(
  previousSections: HomeSections = { homeShield: null, homeContent: null },
  { addsToBuildingSection } = { addsToBuildingSection: false },
): readonly Cover<HomePolicyRecord>[] {
  const createCover = (relation: InsuredRelation, name: string): Cover<HomePolicyRecord> => ({
    name,
    getHint: () =>
      joinTexts(
        [COVERS['Accident cover'], `Sum insured: ${formatRupeesShort(ACCIDENT_SUM_INSURED)}`],
        '\n',
      ),
    // Covers that go to the building are offered only while a building is insured. The others are
    // offered regardless.
    isOffered: ({ homeProduct }) => !addsToBuildingSection || !!homeProduct.homeShield,
    isOn: ({ homeProduct }) => hasAccidentCover(homeProduct, relation),
    setOn: ({ homeProduct }, isOn) =>
      setAccidentCover(homeProduct, relation, isOn, previousSections, addsToBuildingSection),
  });
  return [
    createCover('SELF', 'Accident cover for the proposer'),
    createCover('SPOUSE', 'Accident cover for the spouse'),
  ];
}

/**
 * Suits any product for reading, because `isOn` depends neither on the previous sections nor on
 * the target section. Its `setOn` has no earlier details to restore.
 */
export const ACCIDENT_COVERS = createAccidentCovers();

export function getChosenExtraCoverTexts(
  record: HomePolicyRecord,
  productCovers: readonly Cover<HomePolicyRecord>[],
): readonly string[] {
  const chosenCovers = [...ACCIDENT_COVERS, ...productCovers].filter((cover) => cover.isOn(record));
  return [...getRentAndTerrorismTexts(record), ...chosenCovers.map(({ name }) => name)];
}

/**
 * Both sections are searched, because a person can be listed with the building even when contents
 * are insured.
 */
function hasAccidentCover(
  { homeContent, homeShield }: HomeSections,
  relation: InsuredRelation,
): boolean {
  return !!(
    findInsuredByRelation(homeShield?.listPAInsuredDetails, relation) ??
    findInsuredByRelation(homeContent?.listPACoverEmployees, relation)
  );
}

/**
 * The default list stands in for undefined, as when a section is missing, but not for null.
 */
function findInsuredByRelation<P extends AccidentInsured>(
  people: readonly P[] = [],
  relation: InsuredRelation,
): P | undefined {
  return people.find((person) => person.relationshipWithProposer === relation);
}

/** Adds or removes a person's accident cover. A cover that is switched on again returns to its previous section. */
function setAccidentCover(
  { homeContent, homeShield }: HomeProduct,
  relation: InsuredRelation,
  isOn: boolean,
  previousSections: HomeSections,
  addsToBuildingSection: boolean,
): void {
  const previousBuildingPerson = findInsuredByRelation(
    previousSections.homeShield?.listPAInsuredDetails,
    relation,
  );
  const previousContentsPerson = findInsuredByRelation(
    previousSections.homeContent?.listPACoverEmployees,
    relation,
  );
  // The building is chosen if there are no contents, if the person is or was listed there, or if
  // new covers go there and the person has no place in the contents, now or before. For example,
  // with both parts insured and the flag set, a new spouse goes to the building, but a spouse
  // previously listed in the contents returns there.
  const belongsToBuildingSection =
    !homeContent ||
    !!(
      findInsuredByRelation(homeShield?.listPAInsuredDetails, relation) ?? previousBuildingPerson
    ) ||
    (addsToBuildingSection &&
      !previousContentsPerson &&
      !findInsuredByRelation(homeContent.listPACoverEmployees, relation));
  if (homeShield && belongsToBuildingSection) {
    const people = addOrRemoveInsuredPerson(
      homeShield.listPAInsuredDetails,
      relation,
      isOn,
      previousBuildingPerson,
    );
    // The four assignments describe the same list and must stay together. With the proposer and
    // the spouse covered, the count is 2, the answer "yes" and both flags true; with an empty list
    // they are 0, "no" and false.
    homeShield.listPAInsuredDetails = people;
    homeShield.noPACoverInsured = people.length;
    homeShield.paCoverInsured = people.length ? 'yes' : 'no';
    assignKnownFields(homeShield, getAccidentCoverFlags(people));
  }
  // Switching on in the building leaves the contents alone, so the person isn't added to both.
  // Switching off still comes through here, because a person listed in both sections must be
  // removed from both, or the cover would still read as on.
  if (homeContent && !(isOn && belongsToBuildingSection)) {
    const people = addOrRemoveInsuredPerson(
      homeContent.listPACoverEmployees,
      relation,
      isOn,
      previousContentsPerson,
    );
    homeContent.listPACoverEmployees = people;
    homeContent.noPACoverEmployees = people.length;
    homeContent.paCoverEmployees = people.length ? 'yes' : 'no';
    assignKnownFields(homeContent, getAccidentCoverFlags(people));
  }
}

/**
 * Returns the list with the proposer or the spouse added or removed. `previousPerson`: details to restore when adding.
 */
function addOrRemoveInsuredPerson<P extends AccidentInsured>(
  people: readonly P[] = [],
  relation: InsuredRelation,
  isCovered: boolean,
  previousPerson?: P,
): P[] {
  // The person is taken out first and put back below if covered, so switching on twice doesn't
  // create a duplicate.
  const otherPeople = people.filter((person) => person.relationshipWithProposer !== relation);
  if (!isCovered) return otherPeople;
  const newPerson = { relationshipWithProposer: relation, sumInsured: ACCIDENT_SUM_INSURED } as P;
  // Current details win over previous ones, and the standard sum is the last resort. A spouse
  // restored with a sum of 300000 therefore keeps it instead of getting 500000.
  const person = findInsuredByRelation(people, relation) ?? previousPerson ?? newPerson;
  // The proposer goes first and the spouse last: adding SELF to a list with SPOUSE gives SELF,
  // SPOUSE.
  return relation === 'SELF' ? [person, ...otherPeople] : [...otherPeople, person];
}

export function getAccidentCoverFlags(people: readonly AccidentInsured[]) {
  return {
    paRelationShipSelf: !!findInsuredByRelation(people, 'SELF'),
    paRelationShipSpouse: !!findInsuredByRelation(people, 'SPOUSE'),
  };
}
