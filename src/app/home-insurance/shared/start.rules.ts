import { assignKnownFields } from '../../common/assign-to';
import { LocalQuoteState } from '../../common/session/page-models';
import { ACCIDENT_COVERS } from './accident-covers';
import { setBuildingTermAndCovers } from './building.rules';
import { getTermInYears, HomePolicyRecord, HomeProduct, TypeOfPolicy } from './home.model';
import { findCoveredSpouse, updateSpouseInSections } from './proposer-accident.rules';

export interface StartFormEntries {
  typeOfPolicy: string;
  contact: { mobileNumber: string; emailId: string };
  /** Agent code, which only sellers of the partner bank Zozeza enter. */
  agentCode: string;
}

export function getStartFormEntries(record: HomePolicyRecord): StartFormEntries {
  const { mobileNumber = '', email = '' } = record.proposer;
  return {
    typeOfPolicy: record.homeProduct.typeOfPolicy ?? '',
    contact: { mobileNumber, emailId: email },
    agentCode: record.zozezaAgent ?? '',
  };
}

type HomeSections = Pick<HomeProduct, 'homeShield' | 'homeContent'>;
type LastEnteredSections = NonNullable<LocalQuoteState['parts']>;

/** Returns the sections as last entered, so that a user who removes a section can add it again with its entries. */
export function getLastEnteredSections(
  { homeProduct: { homeShield, homeContent } }: HomePolicyRecord,
  { isComplete, parts: previousSections }: LocalQuoteState,
): LastEnteredSections {
  return {
    ...previousSections,
    ...(homeShield && { homeShield: { part: homeShield, isComplete } }),
    ...(homeContent && { homeContent: { part: homeContent, isComplete } }),
  };
}

export function getLastEnteredOrNewSections(
  lastEnteredSections: LastEnteredSections,
  { homeShield, homeContent }: HomeSections,
): HomeSections {
  const namesAndSections = Object.entries(lastEnteredSections).map(([name, lastEnteredSection]) => [
    name,
    lastEnteredSection?.part,
  ]);
  return { homeShield, homeContent, ...Object.fromEntries(namesAndSections) };
}

/** Writes the first form's entries into the record, and adds or removes sections to match the chosen policy type. */
export function applyStartFormEntries(
  record: HomePolicyRecord,
  { typeOfPolicy, contact, agentCode }: StartFormEntries,
  availableSections: HomeSections,
): void {
  const { homeProduct, proposer } = record;
  const chosenAccidentCovers = ACCIDENT_COVERS.filter((cover) => cover.isOn(record));
  const spouse = findCoveredSpouse(homeProduct);
  const termInYears = getTermInYears(record);
  const hasTypeChanged = typeOfPolicy !== homeProduct.typeOfPolicy;
  const homeShield =
    typeOfPolicy === 'Home Content'
      ? null
      : (homeProduct.homeShield ?? availableSections.homeShield);
  const homeContent =
    typeOfPolicy === 'Home Building'
      ? null
      : (homeProduct.homeContent ?? availableSections.homeContent);
  assignKnownFields(homeProduct, {
    typeOfPolicy: typeOfPolicy as TypeOfPolicy,
    homeShield,
    homeContent,
  });
  if (hasTypeChanged) {
    // The price of each section depends on whether the other section is insured, so all prices are outdated.
    for (const section of [homeShield, homeContent]) if (section) section.premium = undefined;
    const emptyPriceFields = { premium: undefined, grossPremium: undefined, serviceTax: undefined };
    assignKnownFields(homeProduct, emptyPriceFields satisfies Partial<HomeProduct>);
  }
  if (termInYears && homeShield) setBuildingTermAndCovers(homeShield, termInYears);
  if (termInYears && homeContent) homeContent.periodOfInsurance = termInYears;
  if (typeOfPolicy === 'Both') {
    assignKnownFields(homeShield!, {
      paCoverInsured: 'no',
      listPAInsuredDetails: [],
      noPACoverInsured: 0,
      paRelationShipSelf: false,
      paRelationShipSpouse: false,
    });
  }
  // Restores the accident covers that were chosen before this change, because a section that is added again still has
  // its old covers.
  for (const cover of ACCIDENT_COVERS) {
    const isOn = chosenAccidentCovers.includes(cover);
    if (cover.isOn(record) !== isOn) cover.setOn(record, isOn);
  }
  if (spouse) updateSpouseInSections(homeProduct, spouse);
  assignKnownFields(proposer, { mobileNumber: contact.mobileNumber, email: contact.emailId });
  if (agentCode) record.zozezaAgent = agentCode;
}
