import { ACCIDENT_COVERS } from './accident';
import { chooseTerm } from './building.rules';
import { HomePolicyRecord, HomeProduct, termOf, TypeOfPolicy } from './home.model';
import { coveredSpouse, enterCovered } from './proposer-accident.rules';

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

/** Leaves in the record what is insured, and nothing of an earlier choice. */
export function enterStart(
  record: HomePolicyRecord,
  { typeOfPolicy, contact, agentCode }: StartEntries,
  newProduct: HomeProduct,
): void {
  const { homeProduct, proposer } = record;
  const { homeShield, homeContent } = homeProduct;
  const covered = ACCIDENT_COVERS.filter((cover) => cover.isOn(record));
  const spouse = coveredSpouse(homeProduct);
  const years = termOf(record);
  if (typeOfPolicy !== homeProduct.typeOfPolicy) {
    // Of a price for both, the share of one part is not the price of that part alone.
    for (const part of [homeProduct, homeShield, homeContent]) if (part) part.premium = undefined;
  }
  homeProduct.typeOfPolicy = typeOfPolicy as TypeOfPolicy;
  homeProduct.homeShield =
    typeOfPolicy === 'Home Content' ? null : (homeShield ?? newProduct.homeShield);
  homeProduct.homeContent =
    typeOfPolicy === 'Home Building' ? null : (homeContent ?? newProduct.homeContent);
  if (years) chooseTerm(record, years);
  if (typeOfPolicy === 'Both') {
    Object.assign(homeProduct.homeShield!, {
      paCoverInsured: 'no',
      listPAInsuredDetails: [],
      noPACoverInsured: 0,
      paRelationShipSelf: false,
      paRelationShipSpouse: false,
    });
  }
  // Accident cover moves to the section it belongs to: the contents, if they are insured.
  for (const cover of covered) cover.turn(record, true);
  if (spouse) enterCovered(homeProduct, spouse);
  Object.assign(proposer, { mobileNumber: contact.mobileNumber, email: contact.emailId });
  if (agentCode) record.zozezaAgent = agentCode;
}
