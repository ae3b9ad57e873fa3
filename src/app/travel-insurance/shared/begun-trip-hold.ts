import { SaleHold } from '../../common/summary/summary-settings';

/** Stops the sale of a trip that has already started. `screen`: where its dates can be changed. */
export function createBegunTripHold(screen: string): SaleHold {
  return {
    reason: 'This trip has already started, so it can no longer be insured',
    shortReason: 'The trip has already started',
    changeLink: { label: 'Change the dates', screen },
  };
}
