import { QuoteFlags } from '../common.model';
import { Product } from './product';

type LockRules = Pick<
  Product<never>,
  'isFamilyEditableAfterLink' | 'hasNoPlans' | 'isEditableAfterLink'
>;

interface Sale {
  product: LockRules;
  value(): object;
}

const SUBJECTS_WITHOUT_PLAN = { 'Plan and term': 'The term', 'Family and plan': 'The family' };

/** Whether the plan can't be changed any more, because the customer has the link to it. */
export function isPlanLocked({ product, value }: Sale): boolean {
  return (
    !product.isEditableAfterLink && (value() as Partial<QuoteFlags>).sendLinkToCustomer === 'Yes'
  );
}

/** Whether the insured people and their birth dates can't be changed any more, because the customer has the link. */
export function isFamilyLocked(sale: Sale): boolean {
  return !sale.product.isFamilyEditableAfterLink && isPlanLocked(sale);
}

/** "Plan and term can no longer be changed" */
export function describeLockedPart(
  { hasNoPlans }: LockRules,
  subject: keyof typeof SUBJECTS_WITHOUT_PLAN,
  adverb = '',
): string {
  return hasNoPlans
    ? `${SUBJECTS_WITHOUT_PLAN[subject]} can${adverb} no longer be changed`
    : `${subject} can${adverb} no longer be changed`;
}

/** Shown before the seller sends the link: "Plan and term can then no longer be changed." */
export function getLockWarning(product: LockRules): string {
  return product.isEditableAfterLink
    ? ''
    : `${describeLockedPart(product, 'Plan and term', ' then')}.`;
}
