import { addDays, addMonths, max, startOfToday } from 'date-fns';
import { PickOption } from '../../common/fields/pick.component';
import { TripEnd } from '../shared/trip-dates';
import { CoverKey } from './covers';

export type PlanName = 'A' | 'B' | 'C' | 'D' | 'E';

interface Plan {
  note: string;
  ends: TripEnd;
  covers: readonly CoverKey[];
  /** Where distance and mode of travel count. */
  distance?: {
    fits(kilometres: number): boolean;
    problem: string;
    /** The plan for the other distances. */
    other: PlanName;
  };
}

const ONE_DAY: TripEnd = { follows: (start) => addDays(start, 1) };
const UP_TO_A_MONTH: TripEnd = {
  first: (start) => max([addDays(start, 1), startOfToday()]),
  last: (start) => addMonths(start, 1),
  tooLate: 'Selected date cant be greater than 1 month',
};
const ALL_BUT_CANCELLATION: readonly CoverKey[] = [
  'compassionateAllowance',
  'missedFlightConnection',
  'lossofCheckedinBaggage',
  'tripDelay',
  'carrierCancellation',
];

export const PLANS: Readonly<Record<PlanName, Plan>> = {
  A: {
    note: 'One day, up to 100 km. No extra covers',
    ends: ONE_DAY,
    covers: [],
    distance: {
      fits: (kilometres) => kilometres <= 100,
      problem: 'Distance Covered should be less than or equal to 100kms.',
      other: 'B',
    },
  },
  B: {
    note: 'One day, more than 100 km. Compassionate allowance can be added',
    ends: ONE_DAY,
    covers: ['compassionateAllowance'],
    distance: {
      fits: (kilometres) => kilometres > 100,
      problem: 'Distance Covered should be more than 100kms.',
      other: 'A',
    },
  },
  C: {
    note: 'One day, any distance. Compassionate allowance can be added',
    ends: ONE_DAY,
    covers: ['compassionateAllowance'],
  },
  D: {
    note: 'One day, any distance. All extra covers but trip cancellation',
    ends: ONE_DAY,
    covers: ALL_BUT_CANCELLATION,
  },
  E: {
    note: 'Up to a month, any distance. All extra covers',
    ends: UP_TO_A_MONTH,
    covers: [...ALL_BUT_CANCELLATION, 'tripcancellationandInterruption'],
  },
};

/** Nothing while none is chosen. */
export function planOf(name: string): Plan | undefined {
  return PLANS[name as PlanName];
}

export const PLAN_OPTIONS: readonly PickOption[] = Object.entries(PLANS).map(([value, plan]) => ({
  value,
  label: `Plan ${value}`,
  note: plan.note,
}));
