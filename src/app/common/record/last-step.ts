import { Product } from '../product/product';
import { LastStepChanges, QuoteNotes } from '../session/page-models';

/**
 * Returns what a `Step` has changed besides the user's entries, so that the next screen reports it: a new price, and
 * extra covers that were added or dropped. `seenRecord` is the record before the step, `shownRecord` the same without
 * the changes of other users.
 */
export function getLastStepChanges<R>(
  { extraCovers, premium }: Product<R>,
  record: R,
  seenRecord: R | undefined,
  step: { address: string; formCovers?(record: R): readonly string[] },
  { isComplete, lastStep }: QuoteNotes,
  shownRecord = seenRecord,
): LastStepChanges {
  const previousPremium = shownRecord ? premium(shownRecord) : 0;
  const currentPremium = premium(record);
  const currentCovers = extraCovers?.(record) ?? [];
  const formCovers = [seenRecord, record].flatMap(
    (coveredRecord) => (coveredRecord && step.formCovers?.(coveredRecord)) ?? [],
  );
  const previousCovers = (seenRecord && extraCovers?.(seenRecord)) ?? [];
  const droppedCovers = previousCovers.filter(
    (cover) => ![...currentCovers, ...formCovers].includes(cover),
  );
  const addedCovers = currentCovers.filter(
    (cover) => ![...previousCovers, ...formCovers].includes(cover),
  );
  // Several steps are reported as one if there was no price in between, or if the user corrects a proposal that was
  // complete before.
  const earlierStep = isComplete || !previousPremium ? lastStep : undefined;
  if (earlierStep && !droppedCovers.length && isSamePrice(previousPremium, currentPremium))
    return earlierStep;
  const changes = {
    // The report names the step that made the price unknown, not the one that got a new price.
    address: earlierStep?.price?.now === 0 ? earlierStep.address : step.address,
    price: earlierStep?.price,
    added: [...(earlierStep?.added ?? []), ...addedCovers],
    dropped: droppedCovers,
  };
  return withPriceChange(changes, previousPremium, currentPremium, {
    isShared: !!seenRecord && !isSamePrice(previousPremium, premium(seenRecord)),
  });
}

/**
 * Returns the step's changes with the new price. If several steps have changed the price, `before` is the price before
 * the first of them.
 */
export function withPriceChange(
  step: LastStepChanges,
  previousPremium: number,
  currentPremium: number,
  { isShared } = { isShared: false },
): LastStepChanges {
  const firstPremium = step.price?.before ?? previousPremium;
  const sharedFlag = (isShared || step.price?.isShared) && { isShared: true as const };
  const price = { before: firstPremium, now: currentPremium, ...sharedFlag };
  return {
    ...step,
    price: firstPremium && !isSamePrice(firstPremium, currentPremium) ? price : undefined,
  };
}

export function isSamePrice(price: number, otherPrice: number): boolean {
  return Math.abs(price - otherPrice) < 1;
}
