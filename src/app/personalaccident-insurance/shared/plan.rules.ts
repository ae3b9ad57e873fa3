import * as INSURER from '../../../environments/insurer/accident';
import { assignTo } from '../../common/assign-to';
import { isYes } from '../../common/backend/reply-values';
import { rupees } from '../../common/fields/money';
import { MemberEntries } from '../../common/people/members.form';
import { genderOf, peopleOf } from '../../common/people/relations';
import { bankRow, withBankRows } from '../../common/quote/bank-rows';
import { Cover } from '../../common/quote/priced-choice';
import { SellerService } from '../../common/session/seller.service';
import { areNamed, knownAs } from './accident.rules';
import {
  AccidentInsured,
  COVER_PREMIUMS,
  CoverField,
  newPerson,
  Premiums,
  withTaxes,
} from './accident.model';
import { AccidentPlan } from './plan';
import {
  CalculatePremiumRequest,
  CAMPAIGN,
  COVER_NAMES,
  everybody,
  IncomeProof,
  INDIVIDUAL,
  INDIVIDUAL_YEARS,
  isIndividual,
} from './plan.model';

const PROVEN_FROM = 2500000;

/** Nobody is covered for nothing: it stands for a price that nobody knows. */
const UNKNOWN = {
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

/** `before`: the people to whom the entries refer. Whoever stays keeps what is known about them. */
export function enterFamily(
  record: CalculatePremiumRequest,
  { genderOfSelf, members, sumInsured, yearlyIncome }: FamilyEntries,
  before: readonly AccidentInsured[],
): void {
  record.insuredDetails = members.map(({ dateOfBirth, known, occupation, relation }) => ({
    ...(before[known] ?? newPerson(relation)),
    dateOfBirth,
    occupation,
  }));
  // Whoever is left out can come back as long as nobody else has joined or gone.
  const isSameFamily = members.length === before.length && members.every(({ known }) => known >= 0);
  if (!isSameFamily) record.leftOut = {};
  const [self] = record.insuredDetails;
  for (const one of everybody(record)) {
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
export function stampSale(
  record: CalculatePremiumRequest,
  { inCampaign, managerRows }: AccidentPlan,
  seller: SellerService,
): void {
  record.product.installmentTerm ??= 1;
  if (record.quoteId || !seller.flags().enablerozuvuPolicy) return;
  record.campaignCode = CAMPAIGN;
  assignTo(record.product, inCampaign);
  record.bankinfo ??= withBankRows(managerRows, undefined, {});
}

/** A saved quote may not tell its campaign, its years, nor the proofs of income that were added here. */
export function settleSaved(
  record: CalculatePremiumRequest,
  seller: SellerService,
  before: readonly (AccidentInsured & IncomeProof)[],
): void {
  const isOfBank = seller.flags().enablerozuvuPolicy || record.product.productName === INDIVIDUAL;
  record.campaignCode ||= isOfBank ? CAMPAIGN : '';
  if (isIndividual(record)) record.product.periodOfInsurance = INDIVIDUAL_YEARS;
  record.insuredDetails = record.insuredDetails.map((one: AccidentInsured & IncomeProof, at) => {
    const known = knownAs(one, at, before);
    const { disableUploadSubmit, incomeProofFileName, uploadIncomeProof } = known ?? {};
    const isOther = one.incomeProofFileName && one.incomeProofFileName !== incomeProofFileName;
    const isKnown = one.uploadIncomeProof || !uploadIncomeProof || isOther;
    return isKnown ? one : { ...one, disableUploadSubmit, incomeProofFileName, uploadIncomeProof };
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
  const isOfBank = record.campaignCode === CAMPAIGN && !areNamed(record);
  const lacksManager = isOfBank && managerRows.some((row) => !bankRow(record.bankinfo, row));
  return lacksManager || !record.autoRenewal;
}

/** The individual plan wants to know what people earn who are said to have a high death cover. */
export function provesIncome({ asksIncomeProof }: AccidentPlan, one: AccidentInsured): boolean {
  return asksIncomeProof && (one.deathCoverLimit ?? 0) > PROVEN_FROM;
}

export function lacksProof(plan: AccidentPlan, one: AccidentInsured & IncomeProof): boolean {
  return provesIncome(plan, one) && !hasProof(one);
}

/** Not every saved quote brings the file itself. */
function hasProof({ disableUploadSubmit, incomeProofFileName, uploadIncomeProof }: IncomeProof) {
  return !!uploadIncomeProof || !!incomeProofFileName || isYes(disableUploadSubmit);
}

/** Leaves somebody out of the price, or takes them back. Everything about them is kept. */
export function turn(record: CalculatePremiumRequest, place: number, on: boolean): void {
  const all = everybody(record);
  const { insuredDetails: before, price } = record;
  const isIn = all.map((one, at) => (at === place ? on : before.includes(one)));
  record.insuredDetails = all.filter((_, at) => isIn[at]);
  if (price) {
    // What each costs stays with them. Of whoever comes back, nobody knows it until there is a new price.
    const people = record.insuredDetails.map((one) => price.people[before.indexOf(one)] ?? UNKNOWN);
    record.price = { ...price, people };
  }
  record.leftOut = Object.fromEntries(Object.entries(all).filter((_, at) => !isIn[at]));
}

export const COVERS = [
  coverOf('ttdSelected'),
  coverOf('hospitalisationCoverSelected'),
  coverOf('educationGrantSelected'),
];

function coverOf(field: CoverField): Cover<CalculatePremiumRequest> {
  return {
    name: COVER_NAMES[field],
    note: (record) => [INSURER.COVERS[field], forEach(record, field)].filter(Boolean).join('\n'),
    isOn: ({ product }) => product[field] === 'Yes',
    turn: ({ product }, on) => {
      product[field] = on ? 'Yes' : 'No';
    },
    price: ({ price }) => (price ? withTaxes(price, price[COVER_PREMIUMS[field]]) : 0),
  };
}

/** "Price: self ₹240, Sunita ₹180": what a cover costs for each person, where there are several and it is known. */
function forEach({ insuredDetails, price }: CalculatePremiumRequest, field: CoverField): string {
  if (!price || insuredDetails.length < 2) return '';
  const each = peopleOf(insuredDetails).flatMap(({ label, name }, at) => {
    const premiums = price.people[at];
    if (!premiums?.baseCoverPremium) return [];
    const who = name === label ? label.toLowerCase() : name;
    return `${who}\u00A0${rupees(withTaxes(price, premiums[COVER_PREMIUMS[field]]))}`;
  });
  return each.length ? `Price: ${each.join(', ')}` : '';
}
