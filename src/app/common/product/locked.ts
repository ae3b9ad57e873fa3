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

/** A customer who has the link must find the plan that was shown. */
export function isPlanLocked({ product, value }: Sale): boolean {
  return (
    !product.isEditableAfterLink && (value() as Partial<QuoteFlags>).sendLinkToCustomer === 'Yes'
  );
}

/** In most products, the same goes for who is insured, and for their birth dates. */
export function isFamilyLocked(sale: Sale): boolean {
  return !sale.product.isFamilyEditableAfterLink && isPlanLocked(sale);
}

/** "Plan and term stay as they are" */
export function lockedText(
  { hasNoPlans }: LockRules,
  subject: keyof typeof SUBJECTS_WITHOUT_PLAN,
  adverb = '',
): string {
  return hasNoPlans
    ? `${SUBJECTS_WITHOUT_PLAN[subject]} can${adverb} no longer be changed`
    : `${subject} can${adverb} no longer be changed`;
}

/** For whoever is about to send the link. */
export function lockWarning(product: LockRules): string {
  return product.isEditableAfterLink ? '' : `${lockedText(product, 'Plan and term', ' then')}.`;
}
