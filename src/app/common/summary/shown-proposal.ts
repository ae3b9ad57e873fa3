import { rupees } from '../fields/money';
import { Fact } from '../look/facts.component';
import { fullNameOf } from '../product/describe';
import { Product } from '../product/product';
import { changedSections, headingsInWords, pairSections } from '../saved-quote/changed-sections';
import { fingerprint } from '../saved-quote/proofs.service';
import { ShownProposal } from '../session/page-models';
import { SummarySection } from './summary-settings';

/**
 * What a customer agrees to: the facts and answers of the summary, the price, and the number to which the
 * code goes. What is masked there can be corrected without another consent, and nobody becomes somebody else by a middle
 * name, which often only the KYC register knows.
 */
export function toShownProposal<R>(
  product: Product<R>,
  sections: readonly SummarySection[],
  record: R,
): ShownProposal {
  const premium = product.premium(record);
  const customer = product.customer(record);
  const name = fullNameOf(customer);
  const nameInShort = fullNameOf({ ...customer, middleName: '' });
  const texts = sections.map(({ heading, facts, answers = [] }) => [
    ...facts
      .map((fact) => [fact[0], agreedText(fact)])
      .filter(([, text]) => text)
      .map(([label, text]) => `${heading} ${label} ${text === name ? nameInShort : text}`),
    ...answers.filter(({ who }) => who).map(({ ask, who }) => `${ask} ${who}`),
  ]);
  const details = sections.map(({ facts }) => detailTexts(facts));
  const bySection = sections.map(
    ({ heading }, at) => [heading, fingerprint([...texts[at], ...details[at]])] as const,
  );
  return {
    facts: fingerprint([...texts.flat(), rupees(premium), customer.mobile]),
    details: fingerprint(details.flat()),
    premium,
    sections: Object.fromEntries(bySection),
  };
}

/** Nothing of a marked fact, unless it says how much. */
function agreedText([, text, mark]: Fact): string {
  if (!mark) return text;
  return typeof mark === 'object' ? mark.agreed : '';
}

function detailTexts(facts: readonly Fact[]): string[] {
  return facts.flatMap(([label, text, mark]) =>
    text && mark === 'detail' ? `${label} ${text}` : [],
  );
}

/** What a customer has agreed to who was told no details: to `defaults` ones. */
export function withDefaultDetails(
  agreed: ShownProposal,
  defaults: readonly Fact[],
): ShownProposal {
  return agreed.details ? agreed : { ...agreed, details: fingerprint(detailTexts(defaults)) };
}

/** The headings of the sections that say something else than when the customer agreed. */
export function headingsChangedSince(
  agreed: ShownProposal | undefined,
  now: ShownProposal,
): string[] {
  if (!agreed?.sections) return [];
  return pairSections(sectionsIn(agreed), sectionsIn(now)).flatMap(([was, is]) =>
    is && is.facts !== (was?.facts ?? 0) ? [is.heading] : [],
  );
}

function sectionsIn({ sections = {} }: ShownProposal): { heading: string; facts: number }[] {
  return Object.entries(sections).map(([heading, facts]) => ({ heading, facts }));
}

/** What to say when a summary isn't what it was any more: in which of its sections to look. */
export function changeMessage(
  before: readonly SummarySection[],
  now: readonly SummarySection[],
): string {
  const names = headingsInWords(changedSections(before, now));
  return `The proposal has changed${names && `: see ${names}`}. Check it again, then continue`;
}
