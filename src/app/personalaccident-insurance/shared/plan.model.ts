import { UnsentFields } from '../../common/backend/request-body';
import { YesNo } from '../../common/common.model';
import { toRequest } from './accident-request';
import {
  AccidentInsured,
  AccidentRecord,
  CoverField,
  PREMIUM_FIELDS,
  withTaxes,
} from './accident.model';

/** What a partner bank sells. */
export const BANK_CAMPAIGN = 'C081';
/** What the individual plan is called there: nothing else marks it. */
export const INDIVIDUAL_PRODUCT_NAME = 'Individual Personal Accident';
/** It is always sold for so many years. */
export const INDIVIDUAL_YEARS = '2';
/** What customers call it. */
export const INDIVIDUAL_NAME = 'Personal accident';
export const SAMPARA_ROOT = '/personalaccident-insurance/sampara';
export const INDIVIDUAL_ROOT = '/personalaccident-insurance/Individual-Pa';

export const COVER_NAMES: Readonly<Record<CoverField, string>> = {
  ttdSelected: 'Income while disabled',
  hospitalisationCoverSelected: 'Hospital expenses',
  educationGrantSelected: 'Education grant',
};

/** The proposal of the personal accident plans. */
export interface CalculatePremiumRequest extends AccidentRecord, LocalPlan {
  campaignCode: string;
  autoRenewal?: YesNo;
}

/** What stays in the browser, too. */
export interface LocalPlan {
  /** Who was left out with the prices in view, by their place among all: they may come back to it. */
  leftOut: Readonly<Record<number, AccidentInsured>>;
  /** Of the proposer; '' in a reopened quote. */
  yearlyIncome: string;
}

/** With an insured person whose death cover is high. */
export interface IncomeProof {
  /** Base64 */
  uploadIncomeProof?: string;
  incomeProofFileName?: string;
  /** There is one. */
  disableUploadSubmit?: boolean;
}

const LOCAL_FIELDS: UnsentFields<LocalPlan> = { leftOut: undefined, yearlyIncome: undefined };
export const NO_COVERS: Record<CoverField, YesNo> = {
  ttdSelected: 'No',
  hospitalisationCoverSelected: 'No',
  educationGrantSelected: 'No',
};

/** Covers are offered once there is a quote: from then on, those that nobody has touched are off. */
export function planToRequest(record: CalculatePremiumRequest): object {
  const { product, quoteId } = record;
  return toRequest({
    ...record,
    ...LOCAL_FIELDS,
    product: { ...(quoteId && NO_COVERS), ...product },
  });
}

export function isIndividualPlan({
  campaignCode,
  product,
}: Partial<Pick<CalculatePremiumRequest, 'campaignCode' | 'product'>>): boolean {
  return product?.productName
    ? product.productName === INDIVIDUAL_PRODUCT_NAME
    : campaignCode === BANK_CAMPAIGN;
}

/** The insured people, and in their places those who are left out. */
export function peopleIncludingLeftOut({
  insuredDetails,
  leftOut,
}: CalculatePremiumRequest): AccidentInsured[] {
  const people = [...insuredDetails];
  for (const [index, person] of Object.entries(leftOut)) people.splice(Number(index), 0, person);
  return people;
}

export function chosenCovers({ product }: CalculatePremiumRequest): CoverField[] {
  return (Object.keys(COVER_NAMES) as CoverField[]).filter((cover) => product[cover] === 'Yes');
}

/** What one of the insured people adds to the price with the chosen covers. */
export function priceOfPerson(record: CalculatePremiumRequest, personIndex: number): number {
  const { price } = record;
  const premiums = price?.people[personIndex];
  if (!premiums) return 0;
  const covers = chosenCovers(record).map((cover) => premiums[PREMIUM_FIELDS[cover]]);
  return withTaxes(
    price,
    covers.reduce((sum, part) => sum + part, premiums.baseCoverPremium),
  );
}
