/*
 * Builds the summary's sections for plans, people and proposer, each with the screen that its
 * facts belong to. The shared health functions produce the facts about people, so this product's
 * data is first brought into the shape they expect.
 */
import { Fact } from '../../common/look/facts.component';
import { describeOccupation } from '../../common/people/occupation';
import { SummarySection } from '../../common/summary/summary-settings';
import {
  getInsuredPeopleFacts,
  getProposerSummaryFacts,
} from '../../health-insurance/shared/summary-facts';
import { DevazuBrevola, getInsuredPeople, getPlanAndTermFacts } from '../brevola.model';
import { toHealthRecordWithProposer } from '../brevola.rules';

export function createBrevolaSummarySections(record: DevazuBrevola): SummarySection[] {
  // The people are copied before the occupation is replaced by its description, so the record
  // keeps its own value.
  return [
    {
      heading: 'Plans',
      screen: 'calculatepremium',
      facts: getPlanAndTermFacts(record),
    },
    {
      heading: 'People',
      screen: 'insureddetails',
      extraLinks: [{ label: 'Add or remove', screen: 'getQuote' }],
      facts: getInsuredPeopleFacts({
        insuredDetailsData: getInsuredPeople(record).map((insuredPerson) => ({
          ...insuredPerson,
          occupation: describeOccupation(insuredPerson.occupation, insuredPerson.otherDescP),
        })),
      }),
    },
    { heading: 'Proposer', screen: 'proposerdetails', facts: getBrevolaProposerFacts(record) },
  ];
}

/**
 * Shows the PIN code as a fact of its own, because saved quotes can omit it. Changes to facts that are marked 'masked'
 * don't need a new consent.
 */
function getBrevolaProposerFacts(record: DevazuBrevola): Fact[] {
  // The PIN code is taken out, so the shared function gets the proposer's details without it.
  const { pinCode = '', ...proposerDetailsData } =
    toHealthRecordWithProposer(record).proposerDetailsData;
  // flatMap lets one fact become two: 'Address' is followed by 'PIN code', and other facts pass
  // unchanged. Without an 'Address' fact, no PIN code is shown.
  return getProposerSummaryFacts({ proposerDetailsData }).flatMap((fact): Fact[] =>
    fact[0] === 'Address' ? [fact, ['PIN code', pinCode, 'masked']] : [fact],
  );
}
