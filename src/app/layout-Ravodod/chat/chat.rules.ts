export interface ChatReply {
  text: string;
  /** Replies that the user can press instead of typing them. */
  choices: readonly string[];
}

/** Not within a number. */
const COMMA_OUTSIDE_NUMBER = /,(?!(?<=\d,)\d)/;
/** The same, and no blank follows it, as in a sentence. */
const COMMA_BETWEEN_CHOICES = /,(?!\s)(?!(?<=\d,)\d)/;
/** "What do you need?," */
const QUESTION_WITH_CHOICES = /^(.*?[?!:])\s*,(.*)$/s;

/** The chat parts the choices it offers by commas, often after a question. */
export function returnMsg(msg: string): ChatReply {
  const [, text, choicesText = msg] = QUESTION_WITH_CHOICES.exec(msg) ?? [];
  const choices = choicesText.split(COMMA_OUTSIDE_NUMBER).filter((piece) => piece.trim());
  if (text && choices.length) return { text, choices };
  // Two may be a sentence: "Thank you, Arvind"
  if (choices.length > 2 && choices.every(looksLikeChoice)) return { text: '', choices };
  const pieces = msg.split(COMMA_BETWEEN_CHOICES).filter((piece) => piece.trim());
  if (pieces.length < 2) return { text: msg, choices: [] };
  return /[.?!:]\s*$/.test(pieces[0])
    ? { text: pieces[0], choices: pieces.slice(1) }
    : { text: '', choices: pieces };
}

/** A few words that begin like an answer, and end no sentence: also with blanks after the commas, "Health, Home" is a choice. */
function looksLikeChoice(piece: string): boolean {
  return /^\s*[\p{Lu}\d₹]\S*(\s+\S+){0,2}(?<![.?!])\s*$/u.test(piece);
}
