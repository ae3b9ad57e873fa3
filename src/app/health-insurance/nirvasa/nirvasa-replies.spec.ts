import { QuoteReply, readSavedQuote } from './nirvasa-replies';
import { newNirvasaInsured } from './nirvasa.model';

const Message = 'Premium calculated and Proposer, Insured details saved succesfully';
const QUOTE: QuoteReply = { data: { Message, quoteId: 'NVP-1' }, insuredDetails: [] };

it('takes no saved quote without its people: they would be deleted from the screen', () => {
  expect(readSavedQuote(QUOTE).ok).toBe(true);
  expect(() => readSavedQuote({ ...QUOTE, insuredDetails: undefined })).toThrow();
});

it.each([
  ['a "No" that nobody may have given', { medicalQuestionTwo: 'No' }, undefined, false],
  ['a "Yes"', { medicalQuestionTwo: 'Yes' }, undefined, true],
  ['a "No" before the proposer', { medicalQuestionTwo: 'No' }, '14 Lake View Road', true],
  ['nothing at all', {}, '14 Lake View Road', false],
])('takes %s for an answer to the health questions, or not', (_, answers, address1, isTaken) => {
  const self = { ...newNirvasaInsured('Self'), medicalDetailsData: answers };
  const quote = { ...QUOTE, insuredDetails: [self], proposerDetails: { address1 } };
  expect(readSavedQuote(quote)).toMatchObject({
    value: { parts: { insuredDetails: [{ medicalDetailsData: isTaken ? answers : undefined }] } },
  });
});
