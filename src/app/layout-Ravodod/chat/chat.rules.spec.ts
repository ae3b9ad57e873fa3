/*
 * Runs the chat's reply splitter on sample replies, each with the text and choices it must give.
 * The rows set commas between choices against commas in a sentence, in an amount or at the end.
 */
import { returnMsg } from './chat.rules';

it.each([
  ['Ask away', 'Ask away', []],
  ['What do you need?,A policy,A claim', 'What do you need?', ['A policy', 'A claim']],
  ['Health,Home,,Travel', '', ['Health', 'Home', 'Travel']],
  [
    'What do you need?, A new policy for the car, A claim',
    'What do you need?',
    [' A new policy for the car', ' A claim'],
  ],
  ['Health, Home, Travel abroad', '', ['Health', ' Home', ' Travel abroad']],
  ['Hello, Arvind.', 'Hello, Arvind.', []],
  ['Thank you, Arvind', 'Thank you, Arvind', []],
  ['Yes,No', '', ['Yes', 'No']],
  ['We will call you,', 'We will call you,', []],
  ['For a claim, call us, please', 'For a claim, call us, please', []],
  ['It pays up to ₹5,00,000', 'It pays up to ₹5,00,000', []],
])('offers the choices of the answer "%s"', (msg, text, choices) => {
  // Compares the pieces exactly, so the leading space of " Home" has to stay.
  expect(returnMsg(msg)).toEqual({ text, choices });
});
