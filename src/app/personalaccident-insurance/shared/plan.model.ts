import { UnsentFields } from '../../common/backend/request-body';
import { YesNo } from '../../common/common.model';
import { toAccidentRequest } from './accident-request';
import {
  AccidentInsured,
  AccidentRecord,
  addTaxesToAmount,
  COVER_PREMIUM_FIELDS,
  CoverField,
} from './accident.model';

export const BANK_CAMPAIGN_CODE = 'C081';
/** The `productName` of the individual plan in saved quotes. */
export const INDIVIDUAL_PRODUCT_NAME = 'Individual Personal Accident';
export const INDIVIDUAL_TERM_IN_YEARS = '2';
/** Name of the individual plan on the screen. */
export const INDIVIDUAL_PLAN_NAME = 'Personal accident';
export const SAMPARA_ROOT = '/personalaccident-insurance/sampara';
export const INDIVIDUAL_PLAN_ROOT = '/personalaccident-insurance/Individual-Pa';

export const COVER_NAMES: Readonly<Record<CoverField, string>> = {
  ttdSelected: 'Income while disabled',
  hospitalisationCoverSelected: 'Hospital expenses',
  educationGrantSelected: 'Education grant',
};

/** The record of a personal accident sale. */
export interface CalculatePremiumRequest extends AccidentRecord, LocalPlan {
  campaignCode: string;
  autoRenewal?: YesNo;
}

/** Fields of the record that aren't sent to the back end. */
export interface LocalPlan {
  /**
   * People whom the user has excluded from the cover and can include again. The keys are their indexes in the list of
   * all people, covered or not.
   */
  leftOut: Readonly<Record<number, AccidentInsured>>;
  /** The proposer's income. '' in a reopened quote, because the back end doesn't store it. */
  yearlyIncome: string;
}

/** The income proof of an insured person with a high death cover. */
export interface IncomeProof {
  /** The file's content in Base64. */
  uploadIncomeProof?: string;
  incomeProofFileName?: string;
  /** Whether there is an income proof, despite the field's name. */
  disableUploadSubmit?: boolean;
}

const OMITTED_FIELDS: UnsentFields<LocalPlan> = { leftOut: undefined, yearlyIncome: undefined };
export const NO_COVERS: Record<CoverField, YesNo> = {
  ttdSelected: 'No',
  hospitalisationCoverSelected: 'No',
  educationGrantSelected: 'No',
};

/**
 * Returns the record as the back end expects it. Optional covers that aren't chosen are sent as "No", except in the
 * first request, because the user can choose covers only after it.
 */
export function toPlanRequest(record: CalculatePremiumRequest): object {
  const { product, quoteId } = record;
  return toAccidentRequest({
    ...record,
    ...OMITTED_FIELDS,
    product: { ...(quoteId && NO_COVERS), ...product },
  });
}

export function isIndividualPlan({
  campaignCode,
  product,
}: Partial<Pick<CalculatePremiumRequest, 'campaignCode' | 'product'>>): boolean {
  return product?.productName
    ? product.productName === INDIVIDUAL_PRODUCT_NAME
    : campaignCode === BANK_CAMPAIGN_CODE;
}

export function getCoveredAndExcludedPeople({
  insuredDetails,
  leftOut,
}: CalculatePremiumRequest): AccidentInsured[] {
  const people = [...insuredDetails];
  for (const [index, person] of Object.entries(leftOut)) people.splice(Number(index), 0, person);
  return people;
}

export function getChosenCovers({ product }: CalculatePremiumRequest): CoverField[] {
  return (Object.keys(COVER_NAMES) as CoverField[]).filter((cover) => product[cover] === 'Yes');
}

/** Returns the price of one insured person with the chosen covers, including taxes. */
export function getPersonPrice(record: CalculatePremiumRequest, personIndex: number): number {
  const { price } = record;
  const premiums = price?.people[personIndex];
  if (!premiums) return 0;
  const coverPremiums = getChosenCovers(record).map(
    (cover) => premiums[COVER_PREMIUM_FIELDS[cover]],
  );
  return addTaxesToAmount(
    price,
    coverPremiums.reduce((sum, coverPremium) => sum + coverPremium, premiums.baseCoverPremium),
  );
}
