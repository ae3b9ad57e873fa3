import { HomePolicyRecord, HomeProduct, TypeOfPolicy } from './home.model';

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
  if (typeOfPolicy !== homeProduct.typeOfPolicy) homeProduct.premium = undefined;
  homeProduct.typeOfPolicy = typeOfPolicy as TypeOfPolicy;
  homeProduct.homeShield =
    typeOfPolicy === 'Home Content' ? null : (homeShield ?? newProduct.homeShield);
  homeProduct.homeContent =
    typeOfPolicy === 'Home Building' ? null : (homeContent ?? newProduct.homeContent);
  if (typeOfPolicy === 'Both') {
    // Accident cover then belongs to the contents.
    Object.assign(homeProduct.homeShield!, {
      paCoverInsured: 'no',
      listPAInsuredDetails: [],
      noPACoverInsured: 0,
      paRelationShipSelf: false,
      paRelationShipSpouse: false,
    });
  }
  Object.assign(proposer, { mobileNumber: contact.mobileNumber, email: contact.emailId });
  if (agentCode) record.zozezaAgent = agentCode;
}
