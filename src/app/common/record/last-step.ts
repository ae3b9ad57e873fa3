import { LastStep } from '../session/page-models';
import { Product } from './product';

/** What a step has changed besides: the price, and covers that could not stay. `seen`: the record before it. */
export function besides<R>(
  { extraCovers, premium }: Product<R>,
  record: R,
  seen: R | undefined,
  step: { address: string; asksCovers?: true },
): LastStep {
  const before = seen ? premium(seen) : 0;
  const now = premium(record);
  const isOther = before && now && Math.abs(now - before) >= 1;
  const kept = extraCovers?.(record) ?? [];
  const covers = (seen && !step.asksCovers && extraCovers?.(seen)) || [];
  return {
    address: step.address,
    price: isOther ? { before, now } : undefined,
    dropped: covers.filter((cover) => !kept.includes(cover)),
  };
}
