import { Fact } from '../../common/look/facts.component';
import { occupationInFull } from '../../common/people/occupation';
import { SummarySection } from '../../common/summary/summary-settings';
import { peopleFacts, proposerSummary } from '../../health-insurance/shared/summary-facts';
import { coverFacts, DevazuBrevola, insuredPeople } from '../brevola.model';
import { toHealthRecord } from '../brevola.rules';

export function sectionsOf(record: DevazuBrevola): SummarySection[] {
  return [
    {
      heading: 'Plans',
      screen: 'calculatepremium',
      facts: coverFacts(record),
    },
    {
      heading: 'People',
      screen: 'insureddetails',
      also: [{ label: 'Add or remove', screen: 'getQuote' }],
      facts: peopleFacts({
        insuredDetailsData: insuredPeople(record).map((one) => ({
          ...one,
          occupation: occupationInFull(one.occupation, one.otherDescP),
        })),
      }),
    },
    { heading: 'Proposer', screen: 'proposerdetails', facts: proposerWithPinCode(record) },
  ];
}

/** Saved quotes have no PIN code. With and without it, customers agree to the same. */
function proposerWithPinCode(record: DevazuBrevola): Fact[] {
  const { pinCode = '', ...proposerDetailsData } = toHealthRecord(record).proposerDetailsData;
  return proposerSummary({ proposerDetailsData }).flatMap((fact): Fact[] =>
    fact[0] === 'Address' ? [fact, ['PIN code', pinCode, 'masked']] : [fact],
  );
}
