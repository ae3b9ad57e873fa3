import { toReader } from '../../common/session/reader';
import { Hold } from '../../common/summary/summary-settings';

/** What holds the summary of a trip that "is over", and where its dates are. For a field of that summary. */
export function pastTrip(state: string, screen: string): Hold {
  const problem = `This trip ${state}, so it can no longer be insured`;
  return {
    reason: toReader(`${problem}. Ask your agent for a new quote`, problem),
    change: { label: 'Change the dates', screen },
  };
}
