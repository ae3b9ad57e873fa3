import { addYears, max, startOfToday, subDays } from 'date-fns';
import { environment } from '../../../environments/environment';
import { AgeLimits, ANY_AGE } from '../../common/people/ages';
import { TripEndRule } from '../shared/trip-dates';

export type TripName = 'Leisure Trip' | 'Multi Trip' | 'Asia' | 'Student' | 'Senior Citizen';

export interface Trip {
  /** The sums insured that each plan offers. If the trip has no plans, the key is ''. */
  plans: Readonly<Record<string, readonly number[]>>;
  ages: AgeLimits;
  maxTravellers: number;
  endRule: TripEndRule;
}

const ANY_END: TripEndRule = { earliestEnd: (start) => max([start, startOfToday()]) };
/** The policy ends after a year, for example on 9 June 2027 if it starts on 10 June 2026. */
const ENDS_AFTER_ONE_YEAR: TripEndRule = { fixedEnd: (start) => addYears(subDays(start, 1), 1) };

/** The trips, in the order that the form shows them. */
export const TRIPS: Readonly<Record<TripName, Trip>> = {
  'Leisure Trip': {
    plans: {
      Classic: [50000, 100000],
      Supreme: [200000, 300000, 500000],
      Elite: [500000, 750000, 1000000],
    },
    ages: ANY_AGE,
    maxTravellers: 10,
    endRule: ANY_END,
  },
  'Multi Trip': {
    plans: { Gold: [250000], Platinum: [500000] },
    ages: ANY_AGE,
    maxTravellers: 10,
    endRule: ENDS_AFTER_ONE_YEAR,
  },
  Asia: {
    plans: { '': [50000] },
    ages: ANY_AGE,
    maxTravellers: 10,
    endRule: ANY_END,
  },
  Student: {
    plans: { Silver: [50000], Gold: [100000], Platinum: [250000], Titanium: [500000] },
    ages: {
      minAgeInYears: 12,
      maxAgeInYears: 41,
      hint: '12 to 41 years',
      tooYoungText: 'Age should be between 12 and 41 years for student plan',
    },
    maxTravellers: 1,
    endRule: ANY_END,
  },
  'Senior Citizen': {
    plans: { '': [25000, 50000, 100000] },
    ages: {
      minAgeInYears: 71,
      maxAgeInYears: 99,
      hint: '71 to 99 years',
      tooYoungText: 'Age should be between 71 and 99 years for senior citizen plan',
    },
    maxTravellers: 10,
    endRule: ANY_END,
  },
};

const STUDIES_PURPOSE = 'Studies';
export const TRIP_PURPOSES: readonly string[] = [
  'Holiday',
  'Visit to family or friends',
  'Business',
  STUDIES_PURPOSE,
  'Something else',
];

/** The form doesn't ask for the purpose of a student's trip. */
export function getTripPurpose(trip: TripName, chosenPurpose: string): string {
  return trip === 'Student' ? STUDIES_PURPOSE : chosenPurpose;
}

export function findTrip(name: string): Trip | undefined {
  return TRIPS[name as TripName];
}

interface ChosenPlan {
  planName: string;
  planType: string;
}

export function listPlanSumsInsured({ planName, planType }: ChosenPlan): readonly number[] {
  return findTrip(planName)?.plans[planType] ?? [];
}

/**
 * Returns the sums insured that the first form offers. Agents at a point of sale, who are recognised by their agent ID,
 * can't offer the highest sum of the plan "Supreme".
 */
export function listOfferedSumsInsured(chosenPlan: ChosenPlan, agentId = ''): readonly number[] {
  const omitsHighestSum =
    agentId.includes(environment.agentMarks.pointOfSale) && chosenPlan.planType === 'Supreme';
  return listPlanSumsInsured(chosenPlan).filter((sum) => !omitsHighestSum || sum < 500000);
}
