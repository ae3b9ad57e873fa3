/*
 * Builds the request for the back end from the record, without changing the record. Plan names,
 * the agent and the term are added to copies of the product and its sections, and the lists of
 * people with accident cover get current details of the proposer and the spouse.
 */
import { getTermInYears, HomePolicyRecord } from './home.model';
import {
  deriveSpouseGender,
  getGenderToSend,
  isSpouse,
  toContentsSectionPerson,
  toCoveredPerson,
} from './proposer-accident.rules';
import { getHomeProposerEntries } from './proposer.rules';

/** The back end's names for the product, and for its plans for the building and the contents. */
interface PlanNames {
  product: string;
  building: string;
  contents: string;
}

/**
 * A section that is null stays null. The contents take their term from the whole record, and
 * `proposerOwnerSame` from the building if there is one, so both sections agree.
 */
export function toHomeRequest<R extends HomePolicyRecord>(
  record: R,
  { product, building: buildingPlanName, contents: contentsPlanName }: PlanNames,
): R {
  const { homeProduct } = record;
  const { homeShield, homeContent } = homeProduct;
  // True only if both sections exist, which also sends `twentyPersentageOfSI` as "yes".
  const isCombo = !!homeShield && !!homeContent;
  // In the building's list, everyone except the spouse gets the proposer's fields. In the
  // contents' list, only "SELF" does, so employees keep their own details.
  const { self: proposerFields, spouse: spouseFields } = getInsuredCoupleFields(record);
  return {
    ...record,
    process: 'ProposerCommunicationDetails',
    homeProduct: {
      ...homeProduct,
      agentId: record.auth?.agentId,
      product,
      isCombo,
      homeShield: homeShield && {
        ...homeShield,
        terrorismForOneYear: undefined,
        planName: buildingPlanName,
        twentyPersentageOfSI: isCombo ? 'yes' : 'no',
        listPAInsuredDetails: homeShield.listPAInsuredDetails?.map((person) => ({
          ...person,
          ...(isSpouse(person) ? spouseFields : proposerFields),
        })),
      },
      homeContent: homeContent && {
        ...homeContent,
        planName: contentsPlanName,
        periodOfInsurance: getTermInYears(record),
        proposerOwnerSame: (homeShield ?? homeContent).proposerOwnerSame,
        listPACoverEmployees: homeContent.listPACoverEmployees?.map((person) => ({
          ...person,
          ...(isSpouse(person) && spouseFields),
          ...(person.relationshipWithProposer === 'SELF' &&
            toContentsSectionPerson(proposerFields)),
        })),
      },
    },
  };
}

/** Returns details of the proposer and the spouse for the lists of people with accident cover. */
function getInsuredCoupleFields(record: HomePolicyRecord) {
  const { addressLine1, dateofBirth: dateOfBirth } = record.proposer;
  // The empty `spouse` leaves the spouse's stored details as they are when it is spread over them.
  if (!addressLine1) return { self: { dateOfBirth }, spouse: {} }; // the form for the proposer hasn't been submitted yet
  const { nominee, proposer } = getHomeProposerEntries(record);
  return {
    self: { ...toCoveredPerson(proposer, nominee), gender: getGenderToSend(proposer.gender) },
    spouse: { gender: getGenderToSend(deriveSpouseGender(proposer.gender)) },
  };
}
