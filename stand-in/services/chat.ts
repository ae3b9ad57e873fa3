import { Call, need, Refusal, Routes } from '../core';
import * as products from '../products';

/**
 * Patterns for the user's message, each with the chat's reply. The app shows the text before the
 * first comma as the reply, and the other parts as choices.
 */
const ANSWERS: readonly [RegExp, string][] = [
  [/^hello$/, 'Hello. What can I help you with?,Health insurance,Home insurance,Claims'],
  ...Object.values(products).map(({ product: { name, about } }): [RegExp, string] => [
    new RegExp(`${name}|${about.word}`, 'i'),
    `${name} ${about.text}. Open it from the home screen`,
  ]),
  [/claim/, 'For a claim please have the policy number at hand and call the service line'],
];

export const CHAT: Routes = {
  'POST /api/ChatBotServices/Chatform': ({ body }: Call<{ query: string }>) => {
    const { query } = need(body, 'query');
    const answer = ANSWERS.find(([question]) => question.test(query))?.[1];
    return { reply: answer ?? 'I did not understand that. You can also send us an enquiry' };
  },

  'POST /api/ChatBotServices/form/employee': ({ body }) => {
    if (!Object.values(body).some((value) => value)) throw new Refusal('The enquiry is empty');
    return 'Enquiry received';
  },
};
