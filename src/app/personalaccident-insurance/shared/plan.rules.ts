import * as INSURER_TEXTS from '../../../environments/insurer/accident';
import { assignKnownFields } from '../../common/assign-to';
import { isYes } from '../../common/backend/reply-values';
import { formatRupees } from '../../common/fields/money';
import { MemberEntries } from '../../common/people/members.form';
import { inferGenderFromRelation, toLabelledPeople } from '../../common/people/relations';
import { getBankDetail, mergeBankDetails } from '../../common/quote/bank-details';
import { Cover } from '../../common/quote/priced-choice';
import { SellerService } from '../../common/session/seller.service';
import { hasBirthDatesAndNominees, findMatchingPreviousPerson } from './accident.rules';
import {
  AccidentInsured,
  COVER_PREMIUM_FIELDS,
  CoverField,
  newInsuredPerson,
  Premiums,
  addTaxesToAmount,
} from './accident.model';
import { AccidentPlan } from './accident-plan';
import {
  CalculatePremiumRequest,
  BANK_CAMPAIGN_CODE,
  COVER_NAMES,
  getCoveredAndExcludedPeople,
  IncomeProof,
  INDIVIDUAL_PRODUCT_NAME,
  INDIVIDUAL_TERM_IN_YEARS,
  isIndividualPlan,
} from './plan.model';

const MAX_UNPROVEN_DEATH_COVER = 2500000;

const UNKNOWN_PREMIUMS = {
  baseCoverPremium: 0,
  premiumForTTD: 0,
  premiumForHE: 0,
  premiumForEG: 0,
} satisfies Premiums;

export interface FamilyEntries {
  /** `known`: the person's index when the form opened, or -1 for a new person. */
  members: (MemberEntries & { known: number; occupation: string })[];
  staying: string[];
  genderOfSelf: string;
  sumInsured: string;
  yearlyIncome: string;
}

export function readFamilyEntries(
  { insuredDetails, product, yearlyIncome }: CalculatePremiumRequest,
  defaultSumInsured: number,
): FamilyEntries {
  return {
    members: insuredDetails.map(
      ({ dateOfBirth, occupation = '', relationshipWithProposer: relation }, index) => ({
        known: index,
        relation,
        dateOfBirth,
        occupation,
      }),
    ),
    staying: [],
    genderOfSelf: insuredDetails[0]?.gender ?? '',
    sumInsured: String(product.sumInsured ?? defaultSumInsured),
    yearlyIncome,
  };
}

/**
 * Writes the entries of the family form into the record. People who were already insured keep their other details, such
 * as their names. `initialInsuredPeople`: the insured people when the form opened.
 */
export function applyFamilyEntries(
  record: CalculatePremiumRequest,
  { genderOfSelf, members, sumInsured, yearlyIncome }: FamilyEntries,
  initialInsuredPeople: readonly AccidentInsured[],
): void {
  record.insuredDetails = members.map(
    ({ dateOfBirth, known: previousIndex, occupation, relation }) => ({
      ...(initialInsuredPeople[previousIndex] ?? newInsuredPerson(relation)),
      dateOfBirth,
      occupation,
    }),
  );
  // `leftOut` refers to people by index, so it must be cleared if people were added or removed.
  const isSameFamily =
    members.length === initialInsuredPeople.length &&
    members.every(({ known: previousIndex }) => previousIndex >= 0);
  if (!isSameFamily) record.leftOut = {};
  const [self] = record.insuredDetails;
  for (const person of getCoveredAndExcludedPeople(record)) {
    person.gender =
      person === self
        ? genderOfSelf
        : inferGenderFromRelation(person.relationshipWithProposer, genderOfSelf);
    if (record.product.sumInsured === Number(sumInsured)) continue;
    // Removes sums that depend on the old sum insured, because the next price reply can omit the new ones.
    delete person.deathCoverLimit;
    const hadRequestedSum = person.sumInsured === record.product.sumInsured;
    if (person.sumInsured) person.sumInsured = hadRequestedSum ? Number(sumInsured) : undefined;
  }
  record.product.sumInsured = Number(sumInsured);
  record.yearlyIncome = yearlyIncome;
}

/**
 * Sets a default term. If a partner bank sells a new quote, also sets the bank's campaign code and adds empty fields
 * for its relationship manager.
 */
export function applyTermAndCampaignDefaults(
  record: CalculatePremiumRequest,
  { bankSaleProductFields, managerDetailNames }: AccidentPlan,
  sellerService: SellerService,
): void {
  record.product.installmentTerm ??= 1;
  if (record.quoteId || !sellerService.getSellerFlags().enablerozuvuPolicy) return;
  record.campaignCode = BANK_CAMPAIGN_CODE;
  assignKnownFields(record.product, bankSaleProductFields);
  record.bankinfo ??= mergeBankDetails(managerDetailNames, undefined, {});
}

/** Fills in the campaign, the term and the income proofs, which saved quotes may omit. */
export function addOmittedQuoteFields(
  record: CalculatePremiumRequest,
  sellerService: SellerService,
  previousPeople: readonly (AccidentInsured & IncomeProof)[],
): void {
  const isBankSale =
    sellerService.getSellerFlags().enablerozuvuPolicy ||
    record.product.productName === INDIVIDUAL_PRODUCT_NAME;
  record.campaignCode ||= isBankSale ? BANK_CAMPAIGN_CODE : '';
  if (isIndividualPlan(record)) record.product.periodOfInsurance = INDIVIDUAL_TERM_IN_YEARS;
  record.insuredDetails = record.insuredDetails.map(
    (insured: AccidentInsured & IncomeProof, index) => {
      const previousPerson = findMatchingPreviousPerson(insured, index, previousPeople);
      const { disableUploadSubmit, incomeProofFileName, uploadIncomeProof } = previousPerson ?? {};
      const hasSavedOtherFile =
        insured.incomeProofFileName && insured.incomeProofFileName !== incomeProofFileName;
      const keepsSavedFile = insured.uploadIncomeProof || !uploadIncomeProof || hasSavedOtherFile;
      return keepsSavedFile
        ? insured
        : { ...insured, disableUploadSubmit, incomeProofFileName, uploadIncomeProof };
    },
  );
}

/**
 * Whether the price screen lacks entries. Saved quotes omit the bank's relationship manager, so the manager is only
 * required until the next form is completed.
 */
export function isPriceScreenIncomplete(
  { managerDetailNames }: AccidentPlan,
  record: CalculatePremiumRequest,
): boolean {
  const needsRelationshipManager =
    record.campaignCode === BANK_CAMPAIGN_CODE && !hasBirthDatesAndNominees(record);
  const lacksRelationshipManager =
    needsRelationshipManager &&
    managerDetailNames.some((detailName) => !getBankDetail(record.bankinfo, detailName));
  return lacksRelationshipManager || !record.autoRenewal;
}

/** Whether the person has to prove their income. Only the individual plan requires this. */
export function needsIncomeProof(
  { asksIncomeProof }: AccidentPlan,
  person: AccidentInsured,
): boolean {
  return asksIncomeProof && (person.deathCoverLimit ?? 0) > MAX_UNPROVEN_DEATH_COVER;
}

export function lacksIncomeProof(
  plan: AccidentPlan,
  person: AccidentInsured & IncomeProof,
): boolean {
  return needsIncomeProof(plan, person) && !hasIncomeProof(person);
}

/** Whether the income proof was uploaded. A saved quote may have only its file name or a flag, without the file. */
function hasIncomeProof({
  disableUploadSubmit,
  incomeProofFileName,
  uploadIncomeProof,
}: IncomeProof) {
  return !!uploadIncomeProof || !!incomeProofFileName || isYes(disableUploadSubmit);
}

/** Excludes a person from the cover or includes them again. The details of excluded people are kept in `leftOut`. */
export function setPersonCovered(
  record: CalculatePremiumRequest,
  personIndex: number,
  isNowCovered: boolean,
): void {
  const allPeople = getCoveredAndExcludedPeople(record);
  const { insuredDetails: previouslyCoveredPeople, price } = record;
  const coveredFlags = allPeople.map((person, index) =>
    index === personIndex ? isNowCovered : previouslyCoveredPeople.includes(person),
  );
  record.insuredDetails = allPeople.filter((_, index) => coveredFlags[index]);
  if (price) {
    // Until the next price reply, people keep their prices. A person who was just included again has none yet.
    const people = record.insuredDetails.map(
      (insured) => price.people[previouslyCoveredPeople.indexOf(insured)] ?? UNKNOWN_PREMIUMS,
    );
    record.price = { ...price, people };
  }
  record.leftOut = Object.fromEntries(
    Object.entries(allPeople).filter((_, index) => !coveredFlags[index]),
  );
}

export const PLAN_COVERS = [
  createPlanCover('ttdSelected'),
  createPlanCover('hospitalisationCoverSelected'),
  createPlanCover('educationGrantSelected'),
];

function createPlanCover(coverField: CoverField): Cover<CalculatePremiumRequest> {
  return {
    name: COVER_NAMES[coverField],
    getHint: (record) =>
      [INSURER_TEXTS.COVERS[coverField], describeCoverPrices(record, coverField)]
        .filter(Boolean)
        .join('\n'),
    isOn: ({ product }) => product[coverField] === 'Yes',
    setOn: ({ product }, on) => {
      product[coverField] = on ? 'Yes' : 'No';
    },
    getPrice: ({ price }) =>
      price ? addTaxesToAmount(price, price[COVER_PREMIUM_FIELDS[coverField]]) : 0,
  };
}

/** Returns for example "Price: self ₹240, Sunita ₹180", or '' if there is only one person or no price. */
function describeCoverPrices(
  { insuredDetails, price }: CalculatePremiumRequest,
  coverField: CoverField,
): string {
  if (!price || insuredDetails.length < 2) return '';
  const personPrices = toLabelledPeople(insuredDetails).flatMap(({ label, name }, index) => {
    const premiums = price.people[index];
    if (!premiums?.baseCoverPremium) return [];
    const nameInSentence = name === label ? label.toLowerCase() : name;
    return `${nameInSentence}\u00A0${formatRupees(addTaxesToAmount(price, premiums[COVER_PREMIUM_FIELDS[coverField]]))}`;
  });
  return personPrices.length ? `Price: ${personPrices.join(', ')}` : '';
}
