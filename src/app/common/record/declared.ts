import { Declared } from '../session/page-models';
import { Section } from './changed-sections';

/** For the page on which the customer agrees. */
export function declaredIn(sections: readonly Section[]): Declared[] {
  return sections.flatMap(({ answers, facts, heading }) =>
    answers ? [{ heading, facts: facts.filter(([, text]) => text), answers }] : [],
  );
}
