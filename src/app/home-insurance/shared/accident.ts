import { COVERS } from '../../../environments/insurer/homes';
import { assignTo } from '../../common/assign-to';
import { rupeesInWords } from '../../common/fields/money';
import { Cover } from '../../common/quote/priced-choice';
import { joined } from '../../common/summary/facts';
import {
  coversWithBuilding,
  HomePolicyRecord,
  HomeProduct,
  ListPACoverEmployee,
} from './home.model';

type Who = 'SELF' | 'SPOUSE';
type Insured = Pick<ListPACoverEmployee, 'relationshipWithProposer' | 'sumInsured'>;
type Sections = Pick<HomeProduct, 'homeShield' | 'homeContent'>;

const SUM_INSURED = 500000;

/**
 * Personal-accident cover, person by person. It belongs to the contents, if they are insured, unless it is chosen
 * `withBuilding`. Whoever was insured `before` comes back as they were.
 */
export function accidentCovers(
  before: Sections = { homeShield: null, homeContent: null },
  { withBuilding } = { withBuilding: false },
): readonly Cover<HomePolicyRecord>[] {
  const cover = (who: Who, name: string): Cover<HomePolicyRecord> => ({
    name,
    note: () =>
      joined([COVERS['Accident cover'], `Sum insured: ${rupeesInWords(SUM_INSURED)}`], '\n'),
    isOffered: ({ homeProduct }) => !withBuilding || !!homeProduct.homeShield,
    isOn: ({ homeProduct }) => isInsured(homeProduct, who),
    turn: ({ homeProduct }, on) => insure(homeProduct, who, on, before, withBuilding),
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
  return [...coversWithBuilding(record), ...chosen.map(({ name }) => name)];
}

/** Other channels insure people with the building also where the contents are insured. */
function isInsured({ homeContent, homeShield }: Sections, who: Who): boolean {
  return !!(
    personIn(homeShield?.listPAInsuredDetails, who) ??
    personIn(homeContent?.listPACoverEmployees, who)
  );
}

function personIn<P extends Insured>(people: readonly P[] = [], who: Who): P | undefined {
  return people.find((one) => one.relationshipWithProposer === who);
}

/** Nobody is insured twice, and whoever comes back does so where they were. */
function insure(
  { homeContent, homeShield }: HomeProduct,
  who: Who,
  on: boolean,
  before: Sections,
  withBuilding: boolean,
): void {
  const withHome = personIn(before.homeShield?.listPAInsuredDetails, who);
  const withContents = personIn(before.homeContent?.listPACoverEmployees, who);
  const isOfBuilding =
    !homeContent ||
    !!(personIn(homeShield?.listPAInsuredDetails, who) ?? withHome) ||
    (withBuilding && !withContents && !personIn(homeContent.listPACoverEmployees, who));
  if (homeShield && isOfBuilding) {
    const people = withPerson(homeShield.listPAInsuredDetails, who, on, withHome);
    homeShield.listPAInsuredDetails = people;
    homeShield.noPACoverInsured = people.length;
    homeShield.paCoverInsured = people.length ? 'yes' : 'no';
    assignTo(homeShield, accidentChoices(people));
  }
  if (homeContent && !(on && isOfBuilding)) {
    const people = withPerson(homeContent.listPACoverEmployees, who, on, withContents);
    homeContent.listPACoverEmployees = people;
    homeContent.noPACoverEmployees = people.length;
    homeContent.paCoverEmployees = people.length ? 'yes' : 'no';
    assignTo(homeContent, accidentChoices(people));
  }
}

/** Whoever stays keeps what is known about them. The proposer comes first. */
function withPerson<P extends Insured>(
  people: readonly P[] = [],
  who: Who,
  on: boolean,
  before?: P,
): P[] {
  const others = people.filter((one) => one.relationshipWithProposer !== who);
  if (!on) return others;
  const anew = { relationshipWithProposer: who, sumInsured: SUM_INSURED } as P;
  const person = personIn(people, who) ?? before ?? anew;
  return who === 'SELF' ? [person, ...others] : [...others, person];
}

/** The ticks that go with the people who are insured. */
export function accidentChoices(people: readonly Insured[]) {
  return {
    paRelationShipSelf: !!personIn(people, 'SELF'),
    paRelationShipSpouse: !!personIn(people, 'SPOUSE'),
  };
}
