import { Product } from '../product/product';
import { LastStepChanges, QuoteNotes } from '../session/page-models';

/**
 * What a step has changed besides: the price, and covers that could not stay. `seen`: the record before it, `shown`: the
 * same without what somebody else has changed meanwhile.
 */
export function sideEffectsOf<R>(
  { extraCovers, premium }: Product<R>,
  record: R,
  seen: R | undefined,
  step: { address: string; asksCovers?(record: R): readonly string[] },
  { isComplete, lastStep }: QuoteNotes,
  shown = seen,
): LastStepChanges {
  const before = shown ? premium(shown) : 0;
  const now = premium(record);
  const kept = extraCovers?.(record) ?? [];
  const asked = [seen, record].flatMap((one) => (one && step.asksCovers?.(one)) ?? []);
  const covers = (seen && extraCovers?.(seen)) ?? [];
  const dropped = covers.filter((cover) => ![...kept, ...asked].includes(cover));
  const added = kept.filter((cover) => ![...covers, ...asked].includes(cover));
  // On the way back to the summary, and while there is no price, several steps are told as one.
  const last = isComplete || !before ? lastStep : undefined;
  if (last && !dropped.length && isSamePrice(before, now)) return last;
  const told = {
    // What has left no price is the cause, and not the step at which there is one again.
    address: last?.price?.now === 0 ? last.address : step.address,
    price: last?.price,
    added: [...(last?.added ?? []), ...added],
    dropped,
  };
  return withPriceChange(told, before, now, {
    isShared: !!seen && !isSamePrice(before, premium(seen)),
  });
}

/** A step may learn its price only later. What it was before the first step stays. */
export function withPriceChange(
  step: LastStepChanges,
  before: number,
  now: number,
  { isShared } = { isShared: false },
): LastStepChanges {
  const first = step.price?.before ?? before;
  const theirs = (isShared || step.price?.isShared) && { isShared: true as const };
  const price = { before: first, now, ...theirs };
  return { ...step, price: first && !isSamePrice(first, now) ? price : undefined };
}

export function isSamePrice(one: number, other: number): boolean {
  return Math.abs(one - other) < 1;
}
