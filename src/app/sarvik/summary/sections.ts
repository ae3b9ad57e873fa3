import { Fact } from '../../common/look/facts.component';
import { peopleOf } from '../../common/people/relations';
import { SummarySection } from '../../common/summary/summary-settings';
import { peopleFacts, whoBuys } from '../../health-insurance/shared/summary-facts';
import { DevazuBrevola } from '../brevola.model';
import { asHealth, coverInWords, peopleIn } from '../brevola.rules';

export function sectionsOf(record: DevazuBrevola): SummarySection[] {
  const { insuredDetails, policyEndDate, policyStartDate } = record;
  const people = peopleIn(record);
  return [
    {
      heading: 'Plans',
      screen: 'calculatepremium',
      facts: [
        ...peopleOf(people).map(({ name }, at): [string, string] => [
          name,
          coverInWords(insuredDetails[at]),
        ]),
        ['Policy term', policyStartDate ? `${policyStartDate} to ${policyEndDate}` : ''],
      ],
    },
    {
      heading: 'People',
      screen: 'insureddetails',
      also: [{ label: 'Add or remove', screen: 'getQuote' }],
      facts: peopleFacts({ insuredDetailsData: people }),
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
