import { Fact } from '../../common/look/facts.component';
import { occupationText } from '../../common/people/occupation';
import { SummarySection } from '../../common/summary/summary-settings';
import {
  insuredPeopleFacts,
  proposerSummaryFacts,
} from '../../health-insurance/shared/summary-facts';
import { coverFacts, DevazuBrevola, insuredPeople } from '../brevola.model';
import { toHealthRecord } from '../brevola.rules';

export function summarySectionsOf(record: DevazuBrevola): SummarySection[] {
  return [
    {
      heading: 'Plans',
      screen: 'calculatepremium',
      facts: coverFacts(record),
    },
    {
      heading: 'People',
      screen: 'insureddetails',
      extraLinks: [{ label: 'Add or remove', screen: 'getQuote' }],
      facts: insuredPeopleFacts({
        insuredDetailsData: insuredPeople(record).map((insuredPerson) => ({
          ...insuredPerson,
          occupation: occupationText(insuredPerson.occupation, insuredPerson.otherDescP),
        })),
      }),
    },
    { heading: 'Proposer', screen: 'proposerdetails', facts: proposerFactsWithPinCode(record) },
  ];
}

/**
 * Returns the proposer's details. The PIN code is a separate masked fact, because saved quotes omit it and masked facts
 * don't affect the customer's consent.
 */
function proposerFactsWithPinCode(record: DevazuBrevola): Fact[] {
  const { pinCode = '', ...proposerDetailsData } = toHealthRecord(record).proposerDetailsData;
  return proposerSummaryFacts({ proposerDetailsData }).flatMap((fact): Fact[] =>
    fact[0] === 'Address' ? [fact, ['PIN code', pinCode, 'masked']] : [fact],
  );
}
