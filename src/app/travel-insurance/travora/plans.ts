import { addDays, addMonths, max, startOfToday } from 'date-fns';
import { ChoiceListOption } from '../../common/fields/choice-list.component';
import { isValidDate } from '../../common/fields/dates';
import { EndRule } from '../shared/trip-dates';
import {
  COVER_KEYS,
  CoverFields,
  CoverKey,
  isCoverSelected,
  setCoverSelectionAndSum,
} from './covers';

export type PlanName = 'A' | 'B' | 'C' | 'D' | 'E';

interface Plan {
  /** "Day trip of up to 100 km" */
  tripText: string;
  /** "Compassionate allowance can be added" */
  extraCoversText: string;
  endRule: EndRule;
  covers: readonly CoverKey[];
  /** Set if the form asks for distance and mode of travel. */
  distance?: {
    fits(kilometres: number): boolean;
    problem: string;
    otherPlan: PlanName;
  };
}

const ONE_DAY: EndRule = { fixedEnd: (start) => addDays(start, 1) };
const UP_TO_A_MONTH: EndRule = {
  earliestEnd: (start) => max([addDays(start, 1), startOfToday()]),
  latestEnd: (start) => addMonths(start, 1),
  tooLateMessage: 'Selected date cannot be greater than 1 month',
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
    tripText: 'Day trip of up to 100 km',
    extraCoversText: 'No extra covers',
    endRule: ONE_DAY,
    covers: [],
    distance: {
      fits: (kilometres) => kilometres <= 100,
      problem: 'Distance Covered should be less than or equal to 100kms.',
      otherPlan: 'B',
    },
  },
  B: {
    tripText: 'Day trip of more than 100 km',
    extraCoversText: 'Compassionate allowance can be added',
    endRule: ONE_DAY,
    covers: ['compassionateAllowance'],
    distance: {
      fits: (kilometres) => kilometres > 100,
      problem: 'Distance Covered should be more than 100kms.',
      otherPlan: 'A',
    },
  },
  C: {
    tripText: 'Day trip of any distance',
    extraCoversText: 'Compassionate allowance can be added',
    endRule: ONE_DAY,
    covers: ['compassionateAllowance'],
  },
  D: {
    tripText: 'Day trip of any distance',
    extraCoversText: 'All extra covers except trip cancellation can be added',
    endRule: ONE_DAY,
    covers: ALL_BUT_CANCELLATION,
  },
  E: {
    tripText: 'Trip of up to a month, any distance',
    extraCoversText: 'All extra covers can be added',
    endRule: UP_TO_A_MONTH,
    covers: [...ALL_BUT_CANCELLATION, 'tripcancellationandInterruption'],
  },
};

export function findPlan(name: string): Plan | undefined {
  return PLANS[name as PlanName];
}

type ChosenPlan = CoverFields & { planType?: PlanName };

/**
 * Returns "1 day" or, for a longer trip, the dates: "10/06 to 19/06". A number of days would be unclear, because
 * customers count one day more than the insurer does.
 */
export function formatTripPeriod(plan = '', start = '', end = ''): string {
  const endRule = findPlan(plan)?.endRule;
  if (!endRule || !isValidDate(start) || !isValidDate(end)) return '';
  return 'fixedEnd' in endRule ? '1 day' : `${start.slice(0, 5)} to ${end.slice(0, 5)}`;
}

export function listPlanCoverKeys({ planType = 'A' }: ChosenPlan): readonly CoverKey[] {
  return PLANS[planType].covers;
}

/** Leaves out covers that the customer selected for another plan. */
export function listSelectedPlanCoverKeys(product: ChosenPlan): CoverKey[] {
  return listPlanCoverKeys(product).filter((key) => isCoverSelected(product, key));
}

/**
 * Restores the customer's selection of covers that the current plan doesn't offer. A saved quote omits these covers,
 * but the customer may return to a plan that offers them.
 */
export function restoreCoversOutsidePlan(product: ChosenPlan, coversBefore: CoverFields): void {
  const keysNotInPlan = COVER_KEYS.filter((key) => !listPlanCoverKeys(product).includes(key));
  for (const key of keysNotInPlan)
    if (isCoverSelected(coversBefore, key)) setCoverSelectionAndSum(product, key, true);
}

export const PLAN_OPTIONS: readonly ChoiceListOption[] = Object.entries(PLANS).map(
  ([value, plan]) => ({
    value,
    label: `Plan ${value}`,
    note: `${plan.tripText}. ${plan.extraCoversText}`,
  }),
);
