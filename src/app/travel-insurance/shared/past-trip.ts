import { Hold } from '../../common/summary/summary-settings';

/** What holds the summary of a trip that "is over", and where its dates are. For a field of that summary. */
export function pastTrip(state: string, screen: string): Hold {
  return {
    reason: `This trip ${state}, so it can no longer be insured`,
    change: { label: 'Change the dates', screen },
  };
}
