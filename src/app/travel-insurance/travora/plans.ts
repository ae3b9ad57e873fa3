import { addDays, addMonths, max, startOfToday } from 'date-fns';
import { ChoiceListOption } from '../../common/fields/choice-list.component';
import { isDate } from '../../common/fields/dates';
import { EndRule } from '../shared/trip-dates';
import { COVER_KEYS, CoverFields, CoverKey, hasCover, setCover } from './covers';

export type PlanName = 'A' | 'B' | 'C' | 'D' | 'E';

interface Plan {
  /** How long, and how far. */
  trip: string;
  /** What can be bought with it. */
  extras: string;
  endRule: EndRule;
  covers: readonly CoverKey[];
  /** Where distance and mode of travel count. */
  distance?: {
    fits(kilometres: number): boolean;
    problem: string;
    /** The plan for the other distances. */
    other: PlanName;
  };
}

const ONE_DAY: EndRule = { follows: (start) => addDays(start, 1) };
const UP_TO_A_MONTH: EndRule = {
  first: (start) => max([addDays(start, 1), startOfToday()]),
  last: (start) => addMonths(start, 1),
  tooLate: 'Selected date cannot be greater than 1 month',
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
    trip: 'Day trip of up to 100 km',
    extras: 'No extra covers',
    endRule: ONE_DAY,
    covers: [],
    distance: {
      fits: (kilometres) => kilometres <= 100,
      problem: 'Distance Covered should be less than or equal to 100kms.',
      other: 'B',
    },
  },
  B: {
    trip: 'Day trip of more than 100 km',
    extras: 'Compassionate allowance can be added',
    endRule: ONE_DAY,
    covers: ['compassionateAllowance'],
    distance: {
      fits: (kilometres) => kilometres > 100,
      problem: 'Distance Covered should be more than 100kms.',
      other: 'A',
    },
  },
  C: {
    trip: 'Day trip of any distance',
    extras: 'Compassionate allowance can be added',
    endRule: ONE_DAY,
    covers: ['compassionateAllowance'],
  },
  D: {
    trip: 'Day trip of any distance',
    extras: 'All extra covers except trip cancellation can be added',
    endRule: ONE_DAY,
    covers: ALL_BUT_CANCELLATION,
  },
  E: {
    trip: 'Trip of up to a month, any distance',
    extras: 'All extra covers can be added',
    endRule: UP_TO_A_MONTH,
    covers: [...ALL_BUT_CANCELLATION, 'tripcancellationandInterruption'],
  },
};

/** Nothing while none is chosen. */
export function findPlan(name: string): Plan | undefined {
  return PLANS[name as PlanName];
}

type ChosenPlan = CoverFields & { planType?: PlanName };

/** "1 day", or the dates where the last one is chosen: it isn't counted, and who reads a number would count it. */
export function tripInWords(plan = '', start = '', end = ''): string {
  const ends = findPlan(plan)?.endRule;
  if (!ends || !isDate(start) || !isDate(end)) return '';
  return 'follows' in ends ? '1 day' : `${start.slice(0, 5)} to ${end.slice(0, 5)}`;
}

/** The extra covers that can be bought. */
export function coversInPlan({ planType = 'A' }: ChosenPlan): readonly CoverKey[] {
  return PLANS[planType].covers;
}

/** The extra covers that are bought. Others stay chosen for a plan that has them. */
export function boughtCovers(product: ChosenPlan): CoverKey[] {
  return coversInPlan(product).filter((key) => hasCover(product, key));
}

/** Covers that the plan lacks are known here only: a saved quote doesn't have them. */
export function restoreChosenCovers(product: ChosenPlan, coversBefore: CoverFields): void {
  const missingKeys = COVER_KEYS.filter((key) => !coversInPlan(product).includes(key));
  for (const key of missingKeys) if (hasCover(coversBefore, key)) setCover(product, key, true);
}

export const PLAN_OPTIONS: readonly ChoiceListOption[] = Object.entries(PLANS).map(
  ([value, plan]) => ({
    value,
    label: `Plan ${value}`,
    note: `${plan.trip}. ${plan.extras}`,
  }),
);
