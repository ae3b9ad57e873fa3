import { formatRupees } from '../fields/money';
import { Fact } from '../look/facts.component';
import { getFullName } from '../product/describe';
import { Product } from '../product/product';
import {
  formatHeadingList,
  getChangedSectionHeadings,
  pairSections,
} from '../saved-quote/changed-sections';
import { hashTextsIgnoringOrder } from '../saved-quote/proofs.service';
import { ShownProposal } from '../session/page-models';
import { SummarySection } from './summary-settings';

/**
 * Returns hashes of what the customer agrees to: the summary's facts and answers, the price and the mobile number.
 * Masked facts and the middle name are left out, so that they can be corrected without another consent.
 */
export function hashShownProposal<R>(
  product: Product<R>,
  sections: readonly SummarySection[],
  record: R,
): ShownProposal {
  const premium = product.premium(record);
  const customer = product.customer(record);
  const customerName = getFullName(customer);
  const nameWithoutMiddleName = getFullName({ ...customer, middleName: '' });
  const consentTexts = sections.map(({ heading, facts, answers = [] }) => [
    ...facts
      .map((fact) => [fact[0], getTextNeedingConsent(fact)])
      .filter(([, text]) => text)
      .map(
        ([label, text]) =>
          `${heading} ${label} ${text === customerName ? nameWithoutMiddleName : text}`,
      ),
    ...answers
      .filter(({ who: peopleWithYes }) => peopleWithYes)
      .map(({ ask, who: peopleWithYes }) => `${ask} ${peopleWithYes}`),
  ]);
  const sectionDetails = sections.map(({ facts }) => listDetailTexts(facts));
  const sectionHashes = sections.map(
    ({ heading }, index) =>
      [
        heading,
        hashTextsIgnoringOrder([...consentTexts[index], ...sectionDetails[index]]),
      ] as const,
  );
  return {
    facts: hashTextsIgnoringOrder([...consentTexts.flat(), formatRupees(premium), customer.mobile]),
    details: hashTextsIgnoringOrder(sectionDetails.flat()),
    premium,
    sections: Object.fromEntries(sectionHashes),
  };
}

/**
 * Returns the text that the customer has to agree to again if it changes. Returns '' for "masked" facts, and for
 * "detail" facts, which are compared separately.
 */
function getTextNeedingConsent([, text, mark]: Fact): string {
  if (!mark) return text;
  return typeof mark === 'object' ? mark.agreed : '';
}

function listDetailTexts(facts: readonly Fact[]): string[] {
  return facts.flatMap(([label, text, mark]) =>
    text && mark === 'detail' ? `${label} ${text}` : [],
  );
}

/** Returns `agreedProposal`. If it has no details, such as the vehicle's use, adds those of `defaultFacts`. */
export function addMissingDetailsHash(
  agreedProposal: ShownProposal,
  defaultFacts: readonly Fact[],
): ShownProposal {
  return agreedProposal.details
    ? agreedProposal
    : { ...agreedProposal, details: hashTextsIgnoringOrder(listDetailTexts(defaultFacts)) };
}

export function getHeadingsOfChangedSections(
  agreedProposal: ShownProposal | undefined,
  currentProposal: ShownProposal,
): string[] {
  if (!agreedProposal?.sections) return [];
  return pairSections(
    listSectionHashes(agreedProposal),
    listSectionHashes(currentProposal),
  ).flatMap(([agreedSection, currentSection]) =>
    currentSection && currentSection.hash !== (agreedSection?.hash ?? 0)
      ? [currentSection.heading]
      : [],
  );
}

function listSectionHashes({ sections = {} }: ShownProposal): { heading: string; hash: number }[] {
  return Object.entries(sections).map(([heading, hash]) => ({ heading, hash }));
}

/** "The proposal has changed: see “Cover”. Check it again, then continue" */
export function getProposalChangedMessage(
  sectionsBefore: readonly SummarySection[],
  sectionsAfter: readonly SummarySection[],
): string {
  const headings = formatHeadingList(getChangedSectionHeadings(sectionsBefore, sectionsAfter));
  return `The proposal has changed${headings && `: see ${headings}`}. Check it again, then continue`;
}
