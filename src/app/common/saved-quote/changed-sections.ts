import { Section } from '../session/page-models';

/** If a section's new facts are longer than this, the message about changes shows only the section's heading. */
const MAX_FACTS_LENGTH = 60;

export function getChangedSectionHeadings(
  previousSections: readonly Section[],
  currentSections: readonly Section[],
): string[] {
  const changedPairs = pairSections(previousSections, currentSections).filter(
    ([previous, current]) => serializeSection(previous) !== serializeSection(current),
  );
  return [...new Set(changedPairs.map(([previous, current]) => (current ?? previous!).heading))];
}

/**
 * Returns the headings of changed sections with their new facts: “People” (Sunitha Rao) and “Cover”. Leaves out
 * sections that only repeat a correction from an earlier section, such as a corrected name.
 */
export function describeChangedSections(
  previousSections: readonly Section[],
  currentSections: readonly Section[],
): string {
  const mentionedCorrections = new Set<string>();
  const sectionTexts = pairSections(previousSections, currentSections).flatMap(
    ([previous, current]) => {
      if (serializeSection(previous) === serializeSection(current)) return [];
      const corrections = findReplacedWords(previous, current);
      if (
        corrections.length &&
        corrections.every((correction) => mentionedCorrections.has(correction))
      )
        return [];
      corrections
        .filter(isTextCorrection)
        .forEach((correction) => mentionedCorrections.add(correction));
      const factsText = describeNewFactsIfShort(previous, current);
      const { heading } = current ?? previous!;
      return [factsText ? `“${heading}” (${factsText})` : `“${heading}”`];
    },
  );
  return joinWithAnd(sectionTexts);
}

/**
 * Pairs each previous section with the current section that has the same heading. If the number of sections is
 * unchanged, the remaining sections are paired in their order, because a heading may be a corrected name.
 */
export function pairSections<S extends Pick<Section, 'heading'>>(
  previousSections: readonly S[],
  currentSections: readonly S[],
): [previous: S | undefined, current: S | undefined][] {
  const unpairedSections = [...previousSections];
  const sameHeadingSections = currentSections.map((current) => {
    const index = unpairedSections.findIndex(({ heading }) => heading === current.heading);
    return index < 0 ? undefined : unpairedSections.splice(index, 1)[0];
  });
  const renamedSections =
    previousSections.length === currentSections.length ? unpairedSections.splice(0) : [];
  return [
    ...currentSections.map((current, index): [S | undefined, S] => [
      sameHeadingSections[index] ?? renamedSections.shift(),
      current,
    ]),
    ...unpairedSections.map((previous): [S, undefined] => [previous, undefined]),
  ];
}

/** "“People” and “Proposer”" */
export function formatHeadingList(headings: readonly string[]): string {
  return joinWithAnd(headings.map((heading) => `“${heading}”`));
}

function joinWithAnd(texts: readonly string[]): string {
  return [texts.slice(0, -1).join(', '), ...texts.slice(-1)].filter(Boolean).join(' and ');
}

function serializeSection({ heading, facts, answers }: Partial<Section> = {}): string {
  return JSON.stringify([heading, facts, answers]);
}

/**
 * Returns each changed word together with the previous one: "Isha Ishani" if Isha was corrected to Ishani. Returns an
 * empty list if the number of words has changed, because the words can't be matched then.
 */
function findReplacedWords(previous?: Section, current?: Section): string[] {
  const [previousWords, currentWords] = [previous, current].map((section) =>
    serializeSection(section).split(/[^\p{L}\p{N}]+/u),
  );
  if (previousWords.length !== currentWords.length) return [];
  return currentWords.flatMap((word, index) =>
    word === previousWords[index] ? [] : `${previousWords[index]} ${word}`,
  );
}

/**
 * Whether a text was corrected, such as a name, which several sections may repeat. False for numbers, "Yes" and "No",
 * which can change in two sections independently.
 */
function isTextCorrection(correction: string): boolean {
  return !/\d|\b(Yes|No)\b/.test(correction);
}

/** "15 Hill Road, Pune 411001", or '' if the text is too long */
function describeNewFactsIfShort(previous?: Section, current?: Section): string {
  const getFactParts = ({ facts }: Pick<Section, 'facts'> = { facts: [] }) =>
    facts.flatMap(([label, text]) => {
      const parts = text?.split(', ') ?? []; // a reply may omit the text
      return parts.map((part) => (/^(Yes|No)$/.test(part) ? `${label}: ${part}` : part));
    });
  const previousParts = getFactParts(previous);
  const newParts = getFactParts(current).filter((part) => part && !previousParts.includes(part));
  const newFactsText = [...new Set(newParts)].join(', ');
  return newFactsText.length > MAX_FACTS_LENGTH ? '' : newFactsText;
}
