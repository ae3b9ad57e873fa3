import { Section } from '../session/page-models';

/** Longer news are looked up on the summary. */
const MAX_LENGTH = 60;

/** The headings of the sections that say something else now. */
export function changedSections(before: readonly Section[], now: readonly Section[]): string[] {
  const changed = pairSections(before, now).filter(([was, is]) => textOf(was) !== textOf(is));
  return [...new Set(changed.map(([was, is]) => (is ?? was!).heading))];
}

/**
 * "“People” (Sunitha Rao) and “Cover”", or nothing where they say the same. A section that only repeats what an earlier
 * one has corrected, such as a name, is left out.
 */
export function changesInWords(before: readonly Section[], now: readonly Section[]): string {
  const told = new Set<string>();
  const texts = pairSections(before, now).flatMap(([was, is]) => {
    if (textOf(was) === textOf(is)) return [];
    const corrections = changedWords(was, is);
    if (corrections.length && corrections.every((one) => told.has(one))) return [];
    corrections.filter(isTextCorrection).forEach((one) => told.add(one));
    const news = newFacts(was, is);
    const { heading } = is ?? was!;
    return [news ? `“${heading}” (${news})` : `“${heading}”`];
  });
  return joinWithAnd(texts);
}

/** With as many sections as before, a new heading is a corrected name. */
export function pairSections<S extends Pick<Section, 'heading'>>(
  before: readonly S[],
  now: readonly S[],
): [was: S | undefined, is: S | undefined][] {
  const left = [...before];
  const same = now.map((is) => {
    const at = left.findIndex(({ heading }) => heading === is.heading);
    return at < 0 ? undefined : left.splice(at, 1)[0];
  });
  const corrected = before.length === now.length ? left.splice(0) : [];
  return [
    ...now.map((is, at): [S | undefined, S] => [same[at] ?? corrected.shift(), is]),
    ...left.map((was): [S, undefined] => [was, undefined]),
  ];
}

/** "“People” and “Proposer”" */
export function headingsInWords(headings: readonly string[]): string {
  return joinWithAnd(headings.map((heading) => `“${heading}”`));
}

function joinWithAnd(texts: readonly string[]): string {
  return [texts.slice(0, -1).join(', '), ...texts.slice(-1)].filter(Boolean).join(' and ');
}

function textOf({ heading, facts, answers }: Partial<Section> = {}): string {
  return JSON.stringify([heading, facts, answers]);
}

/** Word by word; none where there are more words now, or fewer. */
function changedWords(was?: Section, is?: Section): string[] {
  const [before, now] = [was, is].map((section) => textOf(section).split(/[^\p{L}\p{N}]+/u));
  if (before.length !== now.length) return [];
  return now.flatMap((word, at) => (word === before[at] ? [] : `${before[at]} ${word}`));
}

/** The same answer or sum may be new at two places, each for itself. */
function isTextCorrection(correction: string): boolean {
  return !/\d|\b(Yes|No)\b/.test(correction);
}

/** "15 Hill Road, Pune 411001" */
function newFacts(was?: Section, is?: Section): string {
  const partsOf = ({ facts }: Pick<Section, 'facts'> = { facts: [] }) =>
    facts.flatMap(([label, text]) => {
      const parts = text?.split(', ') ?? []; // a reply may leave it out
      return parts.map((part) => (/^(Yes|No)$/.test(part) ? `${label}: ${part}` : part));
    });
  const known = partsOf(was);
  const news = partsOf(is).filter((part) => part && !known.includes(part));
  const text = [...new Set(news)].join(', ');
  return text.length > MAX_LENGTH ? '' : text;
}
