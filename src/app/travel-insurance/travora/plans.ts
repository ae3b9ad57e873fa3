import { addDays, addMonths, max, startOfToday } from 'date-fns';
import { ChoiceListOption } from '../../common/fields/choice-list.component';
import { isValidDate } from '../../common/fields/dates';
import { TripEndRule } from '../shared/trip-dates';
import {
  COVER_KEYS,
  CoverFields,
  CoverKey,
  isCoverSelected,
  setCoverSelectionAndSum,
} from './covers';

export type PlanName = 'A' | 'B' | 'C' | 'D' | 'E';

interface Plan {
  /** For example "Day trip of up to 100 km". */
  tripText: string;
  /** For example "Compassionate allowance can be added". */
  extraCoversText: string;
  endRule: TripEndRule;
  covers: readonly CoverKey[];
  /** Set if the form asks for distance and mode of travel. */
  distanceRule?: {
    isAllowed(kilometres: number): boolean;
    errorText: string;
    suggestedPlan: PlanName;
  };
}

const ONE_DAY_TRIP: TripEndRule = { fixedEnd: (start) => addDays(start, 1) };
const TRIP_UP_TO_A_MONTH: TripEndRule = {
  earliestEnd: (start) => max([addDays(start, 1), startOfToday()]),
  latestEnd: (start) => addMonths(start, 1),
  tooLateMessage: 'Selected date cannot be greater than 1 month',
};
const COVERS_EXCEPT_CANCELLATION: readonly CoverKey[] = [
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
    endRule: ONE_DAY_TRIP,
    covers: [],
    distanceRule: {
      isAllowed: (kilometres) => kilometres <= 100,
      errorText: 'Distance Covered should be less than or equal to 100kms.',
      suggestedPlan: 'B',
    },
  },
  B: {
    tripText: 'Day trip of more than 100 km',
    extraCoversText: 'Compassionate allowance can be added',
    endRule: ONE_DAY_TRIP,
    covers: ['compassionateAllowance'],
    distanceRule: {
      isAllowed: (kilometres) => kilometres > 100,
      errorText: 'Distance Covered should be more than 100kms.',
      suggestedPlan: 'A',
    },
  },
  C: {
    tripText: 'Day trip of any distance',
    extraCoversText: 'Compassionate allowance can be added',
    endRule: ONE_DAY_TRIP,
    covers: ['compassionateAllowance'],
  },
  D: {
    tripText: 'Day trip of any distance',
    extraCoversText: 'All extra covers except trip cancellation can be added',
    endRule: ONE_DAY_TRIP,
    covers: COVERS_EXCEPT_CANCELLATION,
  },
  E: {
    tripText: 'Trip of up to a month, any distance',
    extraCoversText: 'All extra covers can be added',
    endRule: TRIP_UP_TO_A_MONTH,
    covers: [...COVERS_EXCEPT_CANCELLATION, 'tripcancellationandInterruption'],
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
export function restoreCoversOutsidePlan(product: ChosenPlan, previousCovers: CoverFields): void {
  const keysNotInPlan = COVER_KEYS.filter((key) => !listPlanCoverKeys(product).includes(key));
  for (const key of keysNotInPlan)
    if (isCoverSelected(previousCovers, key)) setCoverSelectionAndSum(product, key, true);
}

export const PLAN_OPTIONS: readonly ChoiceListOption[] = Object.entries(PLANS).map(
  ([value, plan]) => ({
    value,
    label: `Plan ${value}`,
    note: `${plan.tripText}. ${plan.extraCoversText}`,
  }),
);
