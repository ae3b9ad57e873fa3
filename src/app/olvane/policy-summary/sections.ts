/*
 * Builds the sections of the policy summary from one Olvane record. The whole list is laid out
 * first, with an empty facts list or undefined answers where the record has nothing to show, and
 * withoutEmptyFactsAndSections then gets it as the last step. Cover facts and the student's name
 * come from the same product functions that the health screen draws on.
 */
import { formatRupees } from '../../common/fields/money';
import { isPaid } from '../../common/product/paid';
import { withoutEmptyFactsAndSections } from '../../common/saved-quote/without-empty-facts';
import { createNomineeFact, createProposerFacts, formatAddress } from '../../common/summary/facts';
import { SummarySection } from '../../common/summary/summary-settings';
import { OlvaneModel } from '../olvane.model';
import { getCoverFacts, OLVANE } from '../olvane.product';
import { HEALTH_QUESTIONS } from '../questions';

export function createOlvaneSummarySections(record: OlvaneModel): readonly SummarySection[] {
  const { contactAddress1, contactAddress2, contactCity, contactPincode } = record;
  const nominee = {
    firstName: record.nomineeFirstName,
    lastName: record.nomineeLastName,
    dateOfBirth: record.nomineeDob,
    relation: record.nomineeRelationship,
  };
  // An answer counts as given when it is a non-empty string, so "No" counts too. With "No", "No"
  // and a blank, this is false and the health section gets no answers at all. In a partial list,
  // the blank would look the same as a "No", because both give an empty who below.
  const areHealthQuestionsAnswered = HEALTH_QUESTIONS.every(
    ({ answerField }) => record[answerField],
  );
  return withoutEmptyFactsAndSections<SummarySection>([
    {
      heading: 'Payment',
      screen: '',
      facts: isPaid(record)
        ? [
            ['Paid', formatRupees(record.premium)],
            ['Transaction', record.transactionNumber],
          ]
        : [],
    },
    {
      heading: 'Cover',
      screen: 'get-quote',
      facts: getCoverFacts(record),
    },
    {
      heading: 'Student',
      screen: 'get-quote',
      facts: [
        ...createProposerFacts(OLVANE.customer(record), { address: '' }),
        ['Gender', record.adult_1Gender],
      ],
    },
    {
      heading: 'Health',
      screen: 'premium-details',
      facts: [],
      answers: areHealthQuestionsAnswered
        ? HEALTH_QUESTIONS.map(({ ask, answerField }) => ({
            ask,
            who: record[answerField] === 'Yes' ? 'Yes' : '',
          }))
        : undefined,
    },
    {
      heading: 'Address, college and nominee',
      screen: 'proposer-details',
      facts: [
        ['Address', formatAddress([contactAddress1, contactAddress2], contactCity, contactPincode)],
        ['College', record.adult_1College_Name],
        ['Reference number', record.olvaneReferenceNumber],
        createNomineeFact(nominee),
        ['Document', record.fileName],
      ],
    },
  ]);
}
