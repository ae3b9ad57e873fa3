import { Product } from '../product/product';
import {
  getFormAddresses,
  getSkippedScreenAddresses,
  getSummaryAddress,
} from '../product/screen-addresses';
import { LocalQuoteState } from '../session/page-models';
import { hasDraftAt } from './drafts';
import { isSamePrice } from './last-step';

/**
 * Returns the address of the screen that opens after a form, usually `plannedAddress`. While the user corrects a
 * complete proposal, returns the next form that is incomplete, outdated or has a draft, or else the summary. But a
 * planned price screen still opens if the price has changed since `previousRecord`.
 */
export function chooseNextAddress<R>(
  product: Product<R>,
  record: R,
  localState: LocalQuoteState,
  plannedAddress: string,
  incompleteScreen: string,
  previousRecord?: R,
): string {
  const formAddresses = getFormAddresses(product);
  if (!localState.isComplete || !formAddresses.includes(plannedAddress)) return plannedAddress;
  if (
    plannedAddress === `${product.root}/${product.priceScreen}` &&
    hasPriceChanged(product, record, previousRecord)
  )
    return plannedAddress;
  const incompleteAddress = incompleteScreen && `${product.root}/${incompleteScreen}`;
  const skippedAddresses = getSkippedScreenAddresses(product, record);
  const outdatedAddress = getOutdatedFormAddress(product, record, localState);
  const mustOpen = (formAddress: string) =>
    formAddress === incompleteAddress ||
    formAddress === outdatedAddress ||
    (!skippedAddresses.includes(formAddress) && hasDraftAt(localState, formAddress));
  return (
    formAddresses.slice(formAddresses.indexOf(plannedAddress)).find(mustOpen) ??
    (incompleteAddress || getSummaryAddress(product))
  );
}

/** Returns the address of the form that the user has to check again before the summary, or '' if there is none. */
export function getOutdatedFormAddress<R>(
  product: Product<R>,
  record: R,
  { outdated: outdatedFormAddress = '' }: LocalQuoteState,
): string {
  return getSkippedScreenAddresses(product, record).includes(outdatedFormAddress)
    ? ''
    : outdatedFormAddress;
}

function hasPriceChanged<R>({ premium }: Product<R>, record: R, previousRecord?: R): boolean {
  const previousPremium = previousRecord ? premium(previousRecord) : 0;
  const currentPremium = premium(record);
  return !!previousPremium && !!currentPremium && !isSamePrice(previousPremium, currentPremium);
}
