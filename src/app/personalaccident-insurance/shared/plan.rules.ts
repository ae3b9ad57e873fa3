import { rupees } from '../../common/fields/money';
import { MemberEntries } from '../../common/people/members.form';
import { genderOf, peopleOf } from '../../common/people/relations';
import { withBankRows } from '../../common/quote/bank-rows';
import { Cover } from '../../common/quote/priced-choice';
import { SellerService } from '../../common/session/seller.service';
import { AccidentInsured, CoverField, newPerson, withTaxes } from './accident.model';
import { AccidentPlan } from './plan';
import {
  CalculatePremiumRequest,
  CAMPAIGN,
  CLOSEST_FAMILY,
  COVER_NAMES,
  INDIVIDUAL,
} from './plan.model';

export interface FamilyEntries {
  /** `known`: which one of the people before, or -1. */
  members: (MemberEntries & { known: number; occupation: string })[];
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
        ...{ known, relation, dateOfBirth, occupation },
      }),
    ),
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
    ...{ dateOfBirth, occupation },
    gender: relation === 'Self' ? genderOfSelf : genderOf(relation, genderOfSelf),
  }));
  // Whoever is left out can come back as long as nobody else has joined or gone.
  const isSameFamily = members.length === before.length && members.every(({ known }) => known >= 0);
  if (!isSameFamily) record.leftOut = [];
  record.product.sumInsured = Number(sumInsured);
  record.yearlyIncome = yearlyIncome;
}

/** Whose sale it is, as long as the back end doesn't know it. */
export function stampSale(
  record: CalculatePremiumRequest,
  { inCampaign, managerRows }: AccidentPlan,
  seller: SellerService,
): void {
  record.authenticationDetails = seller.agentFor(record.authenticationDetails);
  record.product.installmentTerm ??= 1;
  if (record.quoteId || !seller.flags().enablerozuvuPolicy) return;
  record.campaignCode = CAMPAIGN;
  Object.assign(record.product, inCampaign);
  record.bankinfo ??= withBankRows(managerRows, undefined, {});
}

/** A saved quote may not tell its campaign. */
export function settleCampaign(record: CalculatePremiumRequest, seller: SellerService): void {
  const isOfBank = seller.flags().enablerozuvuPolicy || record.product.productName === INDIVIDUAL;
  record.campaignCode ||= isOfBank ? CAMPAIGN : '';
}

/** Leaves one of the insured people out of the price; everything about them is kept. */
export function leaveOut(record: CalculatePremiumRequest, at: number): void {
  record.leftOut.push(...record.insuredDetails.splice(at, 1));
}

export function takeBack(record: CalculatePremiumRequest, at: number): void {
  record.insuredDetails = inOrder([...record.insuredDetails, ...record.leftOut.splice(at, 1)]);
}

export function inOrder<P extends Pick<AccidentInsured, 'relationshipWithProposer'>>(
  people: readonly P[],
): P[] {
  const place = (one: P) => CLOSEST_FAMILY.indexOf(one.relationshipWithProposer);
  return [...people].sort((one, other) => place(one) - place(other));
}

export const COVERS = [
  coverOf('ttdSelected', 'Pays every week while an accident keeps someone from working'),
  coverOf('hospitalisationCoverSelected', 'Pays the hospital bills after an accident'),
  coverOf('educationGrantSelected', "Pays for the children's school after a fatal accident"),
];

function coverOf(field: CoverField, what: string): Cover<CalculatePremiumRequest> {
  return {
    name: COVER_NAMES[field],
    note: (record) => [what, forEach(record, field)].filter(Boolean).join('. '),
    isOn: ({ product }) => product[field] === 'Yes',
    turn: ({ product }, on) => {
      product[field] = on ? 'Yes' : 'No';
    },
    price: ({ price }) => (price ? withTaxes(price, price.covers[field]) : 0),
  };
}

/** "Self ₹240, spouse ₹180": what a cover costs for each person, where there are several. */
function forEach({ insuredDetails, price }: CalculatePremiumRequest, field: CoverField): string {
  if (!price || insuredDetails.length < 2) return '';
  return peopleOf(insuredDetails)
    .map(({ name }, at) => `${name} ${rupees(withTaxes(price, price.people[at]?.[field] ?? 0))}`)
    .join(', ');
}
