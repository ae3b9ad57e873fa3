import { assignTo } from '../../common/assign-to';
import { QuoteNotes } from '../../common/session/page-models';
import { ACCIDENT_COVERS } from './accident-covers';
import { setBuildingTerm } from './building.rules';
import { HomePolicyRecord, HomeProduct, termInYears, TypeOfPolicy } from './home.model';
import { applyCoveredSpouse, findCoveredSpouse } from './proposer-accident.rules';

export interface StartEntries {
  typeOfPolicy: string;
  contact: { mobileNumber: string; emailId: string };
  /** Of an agent of the partner bank Zozeza. */
  agentCode: string;
}

export function startEntries(record: HomePolicyRecord): StartEntries {
  const { mobileNumber = '', email = '' } = record.proposer;
  return {
    typeOfPolicy: record.homeProduct.typeOfPolicy ?? '',
    contact: { mobileNumber, emailId: email },
    agentCode: record.zozezaAgent ?? '',
  };
}

type HomeSections = Pick<HomeProduct, 'homeShield' | 'homeContent'>;
type NotedSections = NonNullable<QuoteNotes['parts']>;

/** What is known of both sections from now on: one that is left out may come back. */
export function sectionsToNote(
  { homeProduct: { homeShield, homeContent } }: HomePolicyRecord,
  { isComplete, parts }: QuoteNotes,
): NotedSections {
  return {
    ...parts,
    ...(homeShield && { homeShield: { part: homeShield, isComplete } }),
    ...(homeContent && { homeContent: { part: homeContent, isComplete } }),
  };
}

/** The sections as they were told of last, and otherwise new ones. */
export function notedOrNewSections(
  notedSections: NotedSections,
  { homeShield, homeContent }: HomeSections,
): HomeSections {
  const sectionEntries = Object.entries(notedSections).map(([name, notedSection]) => [
    name,
    notedSection?.part,
  ]);
  return { homeShield, homeContent, ...Object.fromEntries(sectionEntries) };
}

/** Leaves in the record what is insured. `sections`: for those that weren't. */
export function applyStartEntries(
  record: HomePolicyRecord,
  { typeOfPolicy, contact, agentCode }: StartEntries,
  sections: HomeSections,
): void {
  const { homeProduct, proposer } = record;
  const chosenAccidentCovers = ACCIDENT_COVERS.filter((cover) => cover.isOn(record));
  const spouse = findCoveredSpouse(homeProduct);
  const years = termInYears(record);
  const isOtherType = typeOfPolicy !== homeProduct.typeOfPolicy;
  const homeShield =
    typeOfPolicy === 'Home Content' ? null : (homeProduct.homeShield ?? sections.homeShield);
  const homeContent =
    typeOfPolicy === 'Home Building' ? null : (homeProduct.homeContent ?? sections.homeContent);
  assignTo(homeProduct, {
    typeOfPolicy: typeOfPolicy as TypeOfPolicy,
    homeShield,
    homeContent,
  });
  if (isOtherType) {
    // Of a price for both, the share of one part is not the price of that part alone.
    for (const section of [homeShield, homeContent]) if (section) section.premium = undefined;
    const noPrice = { premium: undefined, grossPremium: undefined, serviceTax: undefined };
    assignTo(homeProduct, noPrice satisfies Partial<HomeProduct>);
  }
  if (years && homeShield) setBuildingTerm(homeShield, years);
  if (years && homeContent) homeContent.periodOfInsurance = years;
  if (typeOfPolicy === 'Both') {
    assignTo(homeShield!, {
      paCoverInsured: 'no',
      listPAInsuredDetails: [],
      noPACoverInsured: 0,
      paRelationShipSelf: false,
      paRelationShipSpouse: false,
    });
  }
  // Accident cover moves to the section it belongs to: the contents, if they are insured. That may have had
  // other people when it was left out.
  for (const cover of ACCIDENT_COVERS) {
    const isOn = chosenAccidentCovers.includes(cover);
    if (cover.isOn(record) !== isOn) cover.setOn(record, isOn);
  }
  if (spouse) applyCoveredSpouse(homeProduct, spouse);
  assignTo(proposer, { mobileNumber: contact.mobileNumber, email: contact.emailId });
  if (agentCode) record.zozezaAgent = agentCode;
}
