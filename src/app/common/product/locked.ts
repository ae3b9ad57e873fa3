import { QuoteFlags } from '../common.model';
import { Product } from './product';

type Rules = Pick<
  Product<never>,
  'isFamilyEditableAfterLink' | 'hasNoPlans' | 'isEditableAfterLink'
>;

interface Sale {
  product: Rules;
  value(): object;
}

const WITHOUT_PLAN = { 'Plan and term': 'The term', 'Family and plan': 'The family' };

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
export function lockedInWords(
  { hasNoPlans }: Rules,
  what: keyof typeof WITHOUT_PLAN,
  then = '',
): string {
  return hasNoPlans
    ? `${WITHOUT_PLAN[what]} can${then} no longer be changed`
    : `${what} can${then} no longer be changed`;
}

/** For whoever is about to send the link. */
export function lockWarning(product: Rules): string {
  return product.isEditableAfterLink ? '' : `${lockedInWords(product, 'Plan and term', ' then')}.`;
}
