export interface ChatReply {
  text: string;
  /** Possible answers, which the chat shows as buttons. */
  choices: readonly string[];
}

/** Matches a comma, but not one within a number such as "5,00,000". */
const COMMA_OUTSIDE_NUMBER = /,(?!(?<=\d,)\d)/;
/** Matches a comma without a space after it, which separates two choices. In a sentence, a space follows the comma. */
const COMMA_BETWEEN_CHOICES = /,(?!\s)(?!(?<=\d,)\d)/;
/** Matches a question that is followed by choices: "What do you need?,A policy,A claim" */
const QUESTION_WITH_CHOICES = /^(.*?[?!:])\s*,(.*)$/s;

/** Splits a reply of the chat into its text and the choices that it offers, which are separated by commas. */
export function returnMsg(msg: string): ChatReply {
  const [, text, choicesText = msg] = QUESTION_WITH_CHOICES.exec(msg) ?? [];
  const choices = choicesText.split(COMMA_OUTSIDE_NUMBER).filter((piece) => piece.trim());
  if (text && choices.length) return { text, choices };
  // Requires three choices, because a text with only one comma may be a sentence: "Thank you, Arvind"
  if (choices.length > 2 && choices.every(looksLikeChatChoice)) return { text: '', choices };
  const possibleChoices = msg.split(COMMA_BETWEEN_CHOICES).filter((piece) => piece.trim());
  if (possibleChoices.length < 2) return { text: msg, choices: [] };
  return /[.?!:]\s*$/.test(possibleChoices[0])
    ? { text: possibleChoices[0], choices: possibleChoices.slice(1) }
    : { text: '', choices: possibleChoices };
}

/**
 * Whether this part of a reply has up to three words, begins with a capital letter or a digit, and doesn't end a
 * sentence.
 */
function looksLikeChatChoice(piece: string): boolean {
  return /^\s*[\p{Lu}\d₹]\S*(\s+\S+){0,2}(?<![.?!])\s*$/u.test(piece);
}
