import { Product } from '../product/product';
import { LastStepChanges, QuoteNotes } from '../session/page-models';

/**
 * What a step has changed besides: the price, and covers that could not stay. `seenRecord`: the record before it, `shownRecord`: the
 * same without what somebody else has changed meanwhile.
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
  // On the way back to the summary, and while there is no price, several steps are told as one.
  const earlierStep = isComplete || !previousPremium ? lastStep : undefined;
  if (earlierStep && !droppedCovers.length && isSamePrice(previousPremium, currentPremium))
    return earlierStep;
  const changes = {
    // What has left no price is the cause, and not the step at which there is one again.
    address: earlierStep?.price?.now === 0 ? earlierStep.address : step.address,
    price: earlierStep?.price,
    added: [...(earlierStep?.added ?? []), ...addedCovers],
    dropped: droppedCovers,
  };
  return withPriceChange(changes, previousPremium, currentPremium, {
    isShared: !!seenRecord && !isSamePrice(previousPremium, premium(seenRecord)),
  });
}

/** A step may learn its price only later. What it was before the first step stays. */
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
