/** A part of a summary, as far as it tells what is in the record. */
export interface Section {
  heading: string;
  facts: readonly unknown[];
  answers?: readonly unknown[];
}

/** The headings of the sections that say something else now. */
export function changedSections(before: readonly Section[], now: readonly Section[]): string[] {
  const textOf = ({ heading, facts, answers }: Section) =>
    JSON.stringify([heading, facts, answers]);
  const known = new Set(before.map(textOf));
  const left = new Set(now.map(({ heading }) => heading));
  const changed = now.filter((section) => !known.has(textOf(section)));
  const gone = before.filter(({ heading }) => !left.has(heading));
  return [...new Set([...changed, ...gone].map(({ heading }) => heading))];
}

/** "“People” and “Proposer”" */
export function inQuotes(headings: readonly string[]): string {
  const names = headings.map((heading) => `“${heading}”`);
  return [names.slice(0, -1).join(', '), ...names.slice(-1)].filter(Boolean).join(' and ');
}
