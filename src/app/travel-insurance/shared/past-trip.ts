import { Hold } from '../../common/summary/summary-settings';

/** What holds the summary of a trip that has begun. `screen`: where its dates are. */
export function pastTrip(screen: string): Hold {
  return {
    reason: 'This trip has begun, so it can no longer be insured',
    brief: 'The trip has begun',
    change: { label: 'Change the dates', screen },
  };
}
