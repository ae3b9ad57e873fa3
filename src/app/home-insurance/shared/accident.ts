import { COVERS } from '../../../environments/insurer/homes';
import { assignTo } from '../../common/assign-to';
import { rupeesInWords } from '../../common/fields/money';
import { Cover } from '../../common/quote/priced-choice';
import { joined } from '../../common/summary/facts';
import { coversWithBuilding, HomePolicyRecord } from './home.model';

type Who = 'SELF' | 'SPOUSE';
type Insured = { relationshipWithProposer: Who; sumInsured: number };

const SUM_INSURED = 500000;

/**
 * Personal-accident cover, person by person. It belongs to the contents, if they are insured. Whoever is
 * among the people `before` comes back as they were.
 */
export function accidentCovers(
  before: readonly Insured[] = [],
): readonly Cover<HomePolicyRecord>[] {
  return [
    accidentCover('SELF', 'Accident cover for the proposer', before),
    accidentCover('SPOUSE', 'Accident cover for the spouse', before),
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

function accidentCover(
  who: Who,
  name: string,
  before: readonly Insured[],
): Cover<HomePolicyRecord> {
  return {
    name,
    note: () =>
      joined([COVERS['Accident cover'], `Sum insured: ${rupeesInWords(SUM_INSURED)}`], '\n'),
    isOn: (record) => insuredPeople(record).some((one) => one.relationshipWithProposer === who),
    turn: (record, on) => insure(record, who, on, before),
  };
}

export function insuredPeople({ homeProduct }: HomePolicyRecord): readonly Insured[] {
  const { homeContent, homeShield } = homeProduct;
  return (homeContent ? homeContent.listPACoverEmployees : homeShield?.listPAInsuredDetails) ?? [];
}

function insure(record: HomePolicyRecord, who: Who, on: boolean, before: readonly Insured[]): void {
  const { homeContent, homeShield } = record.homeProduct;
  const person = before.find((one) => one.relationshipWithProposer === who);
  if (homeContent) {
    const people = withPerson(homeContent.listPACoverEmployees, who, on, person);
    homeContent.listPACoverEmployees = people;
    homeContent.noPACoverEmployees = people.length;
    homeContent.paCoverEmployees = people.length ? 'yes' : 'no';
    assignTo(homeContent, accidentChoices(people));
  } else if (homeShield) {
    const people = withPerson(homeShield.listPAInsuredDetails, who, on, person);
    homeShield.listPAInsuredDetails = people;
    homeShield.noPACoverInsured = people.length;
    homeShield.paCoverInsured = people.length ? 'yes' : 'no';
    assignTo(homeShield, accidentChoices(people));
  }
}

/** Whoever stays keeps what is known about them. The proposer comes first. */
function withPerson<P extends Insured>(
  people: readonly P[] = [],
  who: Who,
  on: boolean,
  before: Insured = { relationshipWithProposer: who, sumInsured: SUM_INSURED },
): P[] {
  const others = people.filter((one) => one.relationshipWithProposer !== who);
  const person = people.find((one) => one.relationshipWithProposer === who) ?? (before as P);
  if (!on) return others;
  return who === 'SELF' ? [person, ...others] : [...others, person];
}

/** The ticks that go with the people who are insured. */
export function accidentChoices(people: readonly Insured[]) {
  const has = (who: Who) => people.some((one) => one.relationshipWithProposer === who);
  return { paRelationShipSelf: has('SELF'), paRelationShipSpouse: has('SPOUSE') };
}
