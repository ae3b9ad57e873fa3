export interface Answer {
  text: string;
  /** Replies that the user can press instead of typing them. */
  choices: readonly string[];
}

/** No blank follows it, as in a sentence, nor does it stand within a number. */
const COMMA_BETWEEN_CHOICES = /,(?!\s)(?!(?<=\d,)\d)/;

/** The chat parts the choices it offers by commas, often after a question. */
export function returnMsg(msg: string): Answer {
  const pieces = msg.split(COMMA_BETWEEN_CHOICES).filter((piece) => piece.trim());
  if (pieces.length < 2) return { text: msg, choices: [] };
  return /[.?!:]\s*$/.test(pieces[0])
    ? { text: pieces[0], choices: pieces.slice(1) }
    : { text: '', choices: pieces };
}
