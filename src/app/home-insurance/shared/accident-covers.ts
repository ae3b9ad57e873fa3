import { COVERS } from '../../../environments/insurer/homes';
import { assignTo } from '../../common/assign-to';
import { rupeesInWords } from '../../common/fields/money';
import { Cover } from '../../common/quote/priced-choice';
import { joinTexts } from '../../common/summary/facts';
import {
  buildingCoversInWords,
  HomePolicyRecord,
  HomeProduct,
  ListPACoverEmployee,
} from './home.model';

type InsuredRelation = 'SELF' | 'SPOUSE';
type InsuredPerson = Pick<ListPACoverEmployee, 'relationshipWithProposer' | 'sumInsured'>;
type Sections = Pick<HomeProduct, 'homeShield' | 'homeContent'>;

const SUM_INSURED = 500000;

/**
 * Personal-accident cover, person by person. It belongs to the contents, if they are insured, unless it is chosen
 * `withBuilding`. Whoever was insured `sectionsBefore` comes back as they were.
 */
export function accidentCovers(
  sectionsBefore: Sections = { homeShield: null, homeContent: null },
  { withBuilding } = { withBuilding: false },
): readonly Cover<HomePolicyRecord>[] {
  const cover = (relation: InsuredRelation, name: string): Cover<HomePolicyRecord> => ({
    name,
    note: () =>
      joinTexts([COVERS['Accident cover'], `Sum insured: ${rupeesInWords(SUM_INSURED)}`], '\n'),
    isOffered: ({ homeProduct }) => !withBuilding || !!homeProduct.homeShield,
    isOn: ({ homeProduct }) => hasAccidentCover(homeProduct, relation),
    setOn: ({ homeProduct }, on) =>
      setAccidentCover(homeProduct, relation, on, sectionsBefore, withBuilding),
  });
  return [
    cover('SELF', 'Accident cover for the proposer'),
    cover('SPOUSE', 'Accident cover for the spouse'),
  ];
}

export const ACCIDENT_COVERS = accidentCovers();

/** All that is covered beside the home itself. `others`: what only this product offers. */
export function extraCovers(
  record: HomePolicyRecord,
  others: readonly Cover<HomePolicyRecord>[],
): readonly string[] {
  const chosen = [...ACCIDENT_COVERS, ...others].filter((cover) => cover.isOn(record));
  return [...buildingCoversInWords(record), ...chosen.map(({ name }) => name)];
}

/** Other channels insure people with the building also where the contents are insured. */
function hasAccidentCover(
  { homeContent, homeShield }: Sections,
  relation: InsuredRelation,
): boolean {
  return !!(
    findPerson(homeShield?.listPAInsuredDetails, relation) ??
    findPerson(homeContent?.listPACoverEmployees, relation)
  );
}

function findPerson<P extends InsuredPerson>(
  people: readonly P[] = [],
  relation: InsuredRelation,
): P | undefined {
  return people.find((one) => one.relationshipWithProposer === relation);
}

/** Nobody is insured twice, and whoever comes back does so where they were. */
function setAccidentCover(
  { homeContent, homeShield }: HomeProduct,
  relation: InsuredRelation,
  on: boolean,
  sectionsBefore: Sections,
  withBuilding: boolean,
): void {
  const buildingPerson = findPerson(sectionsBefore.homeShield?.listPAInsuredDetails, relation);
  const contentsPerson = findPerson(sectionsBefore.homeContent?.listPACoverEmployees, relation);
  const isOfBuilding =
    !homeContent ||
    !!(findPerson(homeShield?.listPAInsuredDetails, relation) ?? buildingPerson) ||
    (withBuilding && !contentsPerson && !findPerson(homeContent.listPACoverEmployees, relation));
  if (homeShield && isOfBuilding) {
    const people = withPerson(homeShield.listPAInsuredDetails, relation, on, buildingPerson);
    homeShield.listPAInsuredDetails = people;
    homeShield.noPACoverInsured = people.length;
    homeShield.paCoverInsured = people.length ? 'yes' : 'no';
    assignTo(homeShield, accidentFlags(people));
  }
  if (homeContent && !(on && isOfBuilding)) {
    const people = withPerson(homeContent.listPACoverEmployees, relation, on, contentsPerson);
    homeContent.listPACoverEmployees = people;
    homeContent.noPACoverEmployees = people.length;
    homeContent.paCoverEmployees = people.length ? 'yes' : 'no';
    assignTo(homeContent, accidentFlags(people));
  }
}

/** Whoever stays keeps what is known about them. The proposer comes first. */
function withPerson<P extends InsuredPerson>(
  people: readonly P[] = [],
  relation: InsuredRelation,
  on: boolean,
  personBefore?: P,
): P[] {
  const others = people.filter((one) => one.relationshipWithProposer !== relation);
  if (!on) return others;
  const newPerson = { relationshipWithProposer: relation, sumInsured: SUM_INSURED } as P;
  const person = findPerson(people, relation) ?? personBefore ?? newPerson;
  return relation === 'SELF' ? [person, ...others] : [...others, person];
}

/** The ticks that go with the people who are insured. */
export function accidentFlags(people: readonly InsuredPerson[]) {
  return {
    paRelationShipSelf: !!findPerson(people, 'SELF'),
    paRelationShipSpouse: !!findPerson(people, 'SPOUSE'),
  };
}
