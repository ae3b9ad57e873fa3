import { Section } from '../session/page-models';

export function withoutEmptyFactsAndSections<S extends Section>(sections: readonly S[]): S[] {
  return sections
    .map((section) => ({ ...section, facts: section.facts.filter(([, text]) => text) }))
    .filter(({ answers, facts }) => answers || facts.length);
}
