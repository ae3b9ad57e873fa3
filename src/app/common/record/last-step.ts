import { Product } from '../product/product';
import { LastStepChanges, LocalQuoteState } from '../session/page-models';

/**
 * Returns what a step has changed apart from the user's own entries: the price, and extra covers that were added or
 * dropped. The next screen reports these changes. `recordBeforeStep` is the record as the user saw it before the step.
 * `mergedRecordBeforeStep` also has other users' changes.
 */
export function getLastStepChanges<R>(
  { extraCovers, premium }: Product<R>,
  record: R,
  mergedRecordBeforeStep: R | undefined,
  step: { address: string; formCovers?(record: R): readonly string[] },
  { isComplete, lastStep }: LocalQuoteState,
  recordBeforeStep = mergedRecordBeforeStep,
): LastStepChanges {
  const previousPremium = recordBeforeStep ? premium(recordBeforeStep) : 0;
  const currentPremium = premium(record);
  const currentCovers = extraCovers?.(record) ?? [];
  const formCovers = [mergedRecordBeforeStep, record].flatMap(
    (coveredRecord) => (coveredRecord && step.formCovers?.(coveredRecord)) ?? [],
  );
  const previousCovers = (mergedRecordBeforeStep && extraCovers?.(mergedRecordBeforeStep)) ?? [];
  const droppedCovers = previousCovers.filter(
    (cover) => ![...currentCovers, ...formCovers].includes(cover),
  );
  const addedCovers = currentCovers.filter(
    (cover) => ![...previousCovers, ...formCovers].includes(cover),
  );
  // Also reports earlier steps' changes if there was no price yet, or if the user is correcting a complete proposal.
  const earlierStepChanges = isComplete || !previousPremium ? lastStep : undefined;
  if (earlierStepChanges && !droppedCovers.length && isSamePrice(previousPremium, currentPremium))
    return earlierStepChanges;
  const combinedChanges = {
    // If an earlier step has removed the price, the new price is reported as a change by that step.
    address: earlierStepChanges?.price?.now === 0 ? earlierStepChanges.address : step.address,
    price: earlierStepChanges?.price,
    added: [...(earlierStepChanges?.added ?? []), ...addedCovers],
    dropped: droppedCovers,
  };
  return withPriceChange(combinedChanges, previousPremium, currentPremium, {
    isCausedByOtherUser:
      !!mergedRecordBeforeStep && !isSamePrice(previousPremium, premium(mergedRecordBeforeStep)),
  });
}

/**
 * Adds the old and the new price to the changes of a step. If several steps have changed the price, the old price is
 * the one before the first of these steps.
 */
export function withPriceChange(
  stepChanges: LastStepChanges,
  previousPremium: number,
  currentPremium: number,
  { isCausedByOtherUser: isByOtherUser } = { isCausedByOtherUser: false },
): LastStepChanges {
  const firstPremium = stepChanges.price?.before ?? previousPremium;
  const otherUserFlag = (isByOtherUser || stepChanges.price?.isShared) && {
    isShared: true as const,
  };
  const priceChange = { before: firstPremium, now: currentPremium, ...otherUserFlag };
  return {
    ...stepChanges,
    price: firstPremium && !isSamePrice(firstPremium, currentPremium) ? priceChange : undefined,
  };
}

export function isSamePrice(price: number, otherPrice: number): boolean {
  return Math.abs(price - otherPrice) < 1;
}
