import { SaleHold } from '../../common/summary/summary-settings';

/** What holds the summary of a trip that has begun. `screen`: where its dates are. */
export function begunTripHold(screen: string): SaleHold {
  return {
    reason: 'This trip has already started, so it can no longer be insured',
    shortReason: 'The trip has already started',
    changeLink: { label: 'Change the dates', screen },
  };
}
