import { Section } from '../session/page-models';

/** Without what isn't known yet. */
export function withoutEmptyFacts<S extends Section>(sections: readonly S[]): S[] {
  return sections
    .map((section) => ({ ...section, facts: section.facts.filter(([, text]) => text) }))
    .filter(({ answers, facts }) => answers || facts.length);
}
