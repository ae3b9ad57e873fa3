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

/** Whether the plan can no longer be changed, because the customer has a link to the quote. */
export function isPlanLocked({ product, value }: Sale): boolean {
  return (
    !product.isEditableAfterLink && (value() as Partial<QuoteFlags>).sendLinkToCustomer === 'Yes'
  );
}

/** Whether the insured people can no longer be changed, because the customer has a link to the quote. */
export function isFamilyLocked(sale: Sale): boolean {
  return !sale.product.isFamilyEditableAfterLink && isPlanLocked(sale);
}

/** Returns a text such as "Plan and term can no longer be changed". */
export function getLockedMessage(
  { hasNoPlans }: LockRules,
  subject: keyof typeof SUBJECTS_WITHOUT_PLAN,
  adverb = '',
): string {
  return hasNoPlans
    ? `${SUBJECTS_WITHOUT_PLAN[subject]} can${adverb} no longer be changed`
    : `${subject} can${adverb} no longer be changed`;
}

/** Returns a warning for sellers who are about to send the link: "Plan and term can then no longer be changed." */
export function getPlanLockWarning(product: LockRules): string {
  return product.isEditableAfterLink
    ? ''
    : `${getLockedMessage(product, 'Plan and term', ' then')}.`;
}
