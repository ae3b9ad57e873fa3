import { Fact } from '../../common/look/facts.component';
import { occupationInFull } from '../../common/people/occupation';
import { SummarySection } from '../../common/summary/summary-settings';
import { peopleFacts, whoBuys } from '../../health-insurance/shared/summary-facts';
import { coverFacts, DevazuBrevola, insuredIn } from '../brevola.model';
import { asHealth } from '../brevola.rules';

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
        insuredDetailsData: insuredIn(record).map((one) => ({
          ...one,
          occupation: occupationInFull(one.occupation, one.otherDescP),
        })),
      }),
    },
    { heading: 'Proposer', screen: 'proposerdetails', facts: proposerIn(record) },
  ];
}

/** Saved quotes have no PIN code. With and without it, customers agree to the same. */
function proposerIn(record: DevazuBrevola): Fact[] {
  const { pinCode = '', ...proposerDetailsData } = asHealth(record).proposerDetailsData;
  return whoBuys({ proposerDetailsData }).flatMap((fact): Fact[] =>
    fact[0] === 'Address' ? [fact, ['PIN code', pinCode, 'masked']] : [fact],
  );
}
