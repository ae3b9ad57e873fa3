import * as INSURER from '../../../environments/insurer/accident';
import { assignTo } from '../../common/assign-to';
import { isYes } from '../../common/backend/reply-values';
import { rupees } from '../../common/fields/money';
import { MemberEntries } from '../../common/people/members.form';
import { genderOf, labelPeople } from '../../common/people/relations';
import { bankDetail, withBankDetails } from '../../common/quote/bank-details';
import { Cover } from '../../common/quote/priced-choice';
import { SellerService } from '../../common/session/seller.service';
import { arePeopleNamed, findSamePerson } from './accident.rules';
import {
  AccidentInsured,
  PREMIUM_FIELDS,
  CoverField,
  newPerson,
  Premiums,
  withTaxes,
} from './accident.model';
import { AccidentPlan } from './accident-plan';
import {
  CalculatePremiumRequest,
  BANK_CAMPAIGN,
  COVER_NAMES,
  allPeople,
  IncomeProof,
  INDIVIDUAL_PRODUCT_NAME,
  INDIVIDUAL_YEARS,
  isIndividual,
} from './plan.model';

const INCOME_PROOF_LIMIT = 2500000;

/** Nobody is covered for nothing: it stands for a price that nobody knows. */
const UNKNOWN_PREMIUMS = {
  baseCoverPremium: 0,
  premiumForTTD: 0,
  premiumForHE: 0,
  premiumForEG: 0,
} satisfies Premiums;

export interface FamilyEntries {
  /** `known`: which one of the people before, or -1. */
  members: (MemberEntries & { known: number; occupation: string })[];
  staying: string[];
  genderOfSelf: string;
  sumInsured: string;
  yearlyIncome: string;
}

export function familyEntries(
  { insuredDetails, product, yearlyIncome }: CalculatePremiumRequest,
  usualSum: number,
): FamilyEntries {
  return {
    members: insuredDetails.map(
      ({ dateOfBirth, occupation = '', relationshipWithProposer: relation }, known) => ({
        known,
        relation,
        dateOfBirth,
        occupation,
      }),
    ),
    staying: [],
    genderOfSelf: insuredDetails[0]?.gender ?? '',
    sumInsured: String(product.sumInsured ?? usualSum),
    yearlyIncome,
  };
}

/** `peopleBefore`: the people to whom the entries refer. Whoever stays keeps what is known about them. */
export function enterFamily(
  record: CalculatePremiumRequest,
  { genderOfSelf, members, sumInsured, yearlyIncome }: FamilyEntries,
  peopleBefore: readonly AccidentInsured[],
): void {
  record.insuredDetails = members.map(({ dateOfBirth, known, occupation, relation }) => ({
    ...(peopleBefore[known] ?? newPerson(relation)),
    dateOfBirth,
    occupation,
  }));
  // Whoever is left out can come back as long as nobody else has joined or gone.
  const isSameFamily =
    members.length === peopleBefore.length && members.every(({ known }) => known >= 0);
  if (!isSameFamily) record.leftOut = {};
  const [self] = record.insuredDetails;
  for (const one of allPeople(record)) {
    one.gender = one === self ? genderOfSelf : genderOf(one.relationshipWithProposer, genderOfSelf);
    if (record.product.sumInsured === Number(sumInsured)) continue;
    // What the insurer has settled for somebody was for the old sum, and the new price may not tell it.
    delete one.deathCoverLimit;
    const isUsual = one.sumInsured === record.product.sumInsured;
    if (one.sumInsured) one.sumInsured = isUsual ? Number(sumInsured) : undefined;
  }
  record.product.sumInsured = Number(sumInsured);
  record.yearlyIncome = yearlyIncome;
}

/** Whose sale it is, as long as the back end doesn't know it. */
export function setSeller(
  record: CalculatePremiumRequest,
  { campaignProduct, managerRows }: AccidentPlan,
  seller: SellerService,
): void {
  record.product.installmentTerm ??= 1;
  if (record.quoteId || !seller.flags().enablerozuvuPolicy) return;
  record.campaignCode = BANK_CAMPAIGN;
  assignTo(record.product, campaignProduct);
  record.bankinfo ??= withBankDetails(managerRows, undefined, {});
}

/** A saved quote may not tell its campaign, its years, nor the proofs of income that were added here. */
export function fillSavedGaps(
  record: CalculatePremiumRequest,
  seller: SellerService,
  peopleBefore: readonly (AccidentInsured & IncomeProof)[],
): void {
  const isOfBank =
    seller.flags().enablerozuvuPolicy || record.product.productName === INDIVIDUAL_PRODUCT_NAME;
  record.campaignCode ||= isOfBank ? BANK_CAMPAIGN : '';
  if (isIndividual(record)) record.product.periodOfInsurance = INDIVIDUAL_YEARS;
  record.insuredDetails = record.insuredDetails.map((one: AccidentInsured & IncomeProof, at) => {
    const personBefore = findSamePerson(one, at, peopleBefore);
    const { disableUploadSubmit, incomeProofFileName, uploadIncomeProof } = personBefore ?? {};
    const isOtherFile = one.incomeProofFileName && one.incomeProofFileName !== incomeProofFileName;
    const isFileKnown = one.uploadIncomeProof || !uploadIncomeProof || isOtherFile;
    return isFileKnown
      ? one
      : { ...one, disableUploadSubmit, incomeProofFileName, uploadIncomeProof };
  });
}

/**
 * Whether the screen with the covers still has to ask something. No saved quote tells who looks after the
 * customer at the bank: once the people are named, it was asked.
 */
export function lacksAnswers(
  { managerRows }: AccidentPlan,
  record: CalculatePremiumRequest,
): boolean {
  const isOfBank = record.campaignCode === BANK_CAMPAIGN && !arePeopleNamed(record);
  const lacksManager = isOfBank && managerRows.some((row) => !bankDetail(record.bankinfo, row));
  return lacksManager || !record.autoRenewal;
}

/** The individual plan wants to know what people earn who are said to have a high death cover. */
export function mustProveIncome({ asksIncomeProof }: AccidentPlan, one: AccidentInsured): boolean {
  return asksIncomeProof && (one.deathCoverLimit ?? 0) > INCOME_PROOF_LIMIT;
}

export function lacksIncomeProof(plan: AccidentPlan, one: AccidentInsured & IncomeProof): boolean {
  return mustProveIncome(plan, one) && !hasIncomeProof(one);
}

/** Not every saved quote brings the file itself. */
function hasIncomeProof({
  disableUploadSubmit,
  incomeProofFileName,
  uploadIncomeProof,
}: IncomeProof) {
  return !!uploadIncomeProof || !!incomeProofFileName || isYes(disableUploadSubmit);
}

/** Leaves somebody out of the price, or takes them back. Everything about them is kept. */
export function setCovered(record: CalculatePremiumRequest, place: number, on: boolean): void {
  const all = allPeople(record);
  const { insuredDetails: peopleBefore, price } = record;
  const isCovered = all.map((one, at) => (at === place ? on : peopleBefore.includes(one)));
  record.insuredDetails = all.filter((_, at) => isCovered[at]);
  if (price) {
    // What each costs stays with them. Of whoever comes back, nobody knows it until there is a new price.
    const people = record.insuredDetails.map(
      (one) => price.people[peopleBefore.indexOf(one)] ?? UNKNOWN_PREMIUMS,
    );
    record.price = { ...price, people };
  }
  record.leftOut = Object.fromEntries(Object.entries(all).filter((_, at) => !isCovered[at]));
}

export const PLAN_COVERS = [
  planCover('ttdSelected'),
  planCover('hospitalisationCoverSelected'),
  planCover('educationGrantSelected'),
];

function planCover(field: CoverField): Cover<CalculatePremiumRequest> {
  return {
    name: COVER_NAMES[field],
    note: (record) =>
      [INSURER.COVERS[field], pricesInWords(record, field)].filter(Boolean).join('\n'),
    isOn: ({ product }) => product[field] === 'Yes',
    setOn: ({ product }, on) => {
      product[field] = on ? 'Yes' : 'No';
    },
    price: ({ price }) => (price ? withTaxes(price, price[PREMIUM_FIELDS[field]]) : 0),
  };
}

/** "Price: self ₹240, Sunita ₹180": what a cover costs for each person, where there are several and it is known. */
function pricesInWords(
  { insuredDetails, price }: CalculatePremiumRequest,
  field: CoverField,
): string {
  if (!price || insuredDetails.length < 2) return '';
  const each = labelPeople(insuredDetails).flatMap(({ label, name }, at) => {
    const premiums = price.people[at];
    if (!premiums?.baseCoverPremium) return [];
    const nameInSentence = name === label ? label.toLowerCase() : name;
    return `${nameInSentence}\u00A0${rupees(withTaxes(price, premiums[PREMIUM_FIELDS[field]]))}`;
  });
  return each.length ? `Price: ${each.join(', ')}` : '';
}
