/*
 * Builds the hold for a trip already under way; it checks no dates, so callers decide when it
 * applies.
 */
import { SaleHold } from '../../common/summary/summary-settings';

export function createHoldAfterTripStart(tripDatesScreen: string): SaleHold {
  return {
    reason: 'This trip has already started, so it can no longer be insured',
    shortReason: 'The trip has already started',
    changeLink: { label: 'Change the dates', screen: tripDatesScreen },
  };
}
