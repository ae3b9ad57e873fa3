import { QuoteReply, readSavedQuote } from './nirvasa-replies';

it('takes no saved quote without its people: they would be deleted from the screen', () => {
  const Message = 'Premium calculated and Proposer, Insured details saved succesfully';
  const reply: QuoteReply = { data: { Message, quoteId: 'NVP-1' }, insuredDetails: [] };
  expect(readSavedQuote(reply).ok).toBe(true);
  expect(() => readSavedQuote({ ...reply, insuredDetails: undefined })).toThrow();
});
