import { map, Observable } from 'rxjs';
import { assignKnownFields } from '../../common/assign-to';
import { acceptedOutcome, Outcome } from '../../common/backend/outcome';
import {
  chooseStayingMembers,
  countChildren,
  reuseOrCreateMembers,
} from '../../common/people/family.rules';
import { inferGenderFromRelation } from '../../common/people/relations';
import { normalizeForComparison } from '../../common/product/describe';
import { isPlanLocked } from '../../common/product/locked';
import { Product } from '../../common/product/product';
import { PremiumFormEntries } from '../../common/quote/premium-form.component';
import { Step } from '../../common/record/step';
import { findMemberContradictingEldestDate, findOnlyPossibleEldestMember } from './health-people';
import { HealthPremium } from './health-replies';
import { HealthBackEnd, HealthSaleSettings } from './health-sale-settings';
import { HealthPolicyRecord, InsuredDetailsData } from './health.model';
import { movePoliciesToFirstInsured } from './price-screen';

type FirstPriceRecord<M> = Pick<
  HealthPolicyRecord,
  'calculatePremiumData' | 'proposerDetailsData'
> & {
  insuredDetailsData: M[];
};

export function readPremiumFormEntries(
  record: FirstPriceRecord<InsuredDetailsData>,
): PremiumFormEntries {
  const { calculatePremiumData: premiumData, proposerDetailsData: proposer } = record;
  return {
    family: record.insuredDetailsData.map((member) => member.relationshipWithProposer),
    staying: [],
    birthDate: premiumData.elderMemberDob,
    place: { city: premiumData.city ?? '', state: proposer.state ?? '' },
    plan: premiumData.planType || 'Supreme',
    sumInsured: String(premiumData.sumInsured ?? 1000000),
    contact: {
      mobileNumber: proposer.mobileNumber ?? '',
      emailId: proposer.emailId ?? '',
    },
  };
}

/**
 * Requests the prices of all terms. If the chosen term isn't available, returns an empty list of prices, so that the
 * user can choose another term. Customers with a link can't do that, so they see the back end's refusal instead.
 */
export function requestPriceAllowingUnavailableTerm<R extends HealthPolicyRecord>(
  product: Product<R>,
  backEnd: Pick<HealthBackEnd<R>, 'calculatePremium'>,
  record: R,
): Observable<Outcome<HealthPremium>> {
  return backEnd.calculatePremium(record).pipe(
    map((outcome) => {
      const isTermUnavailable = !outcome.ok && outcome.reason === 'other-term';
      if (!isTermUnavailable || isPlanLocked({ product, value: () => record })) return outcome;
      return acceptedOutcome({ quoteId: record.quoteId, prices: [], flags: {} });
    }),
  );
}

/**
 * Returns the settings for the price request of a sale's first form. If a person's date of birth contradicts the eldest
 * member's, no price is requested, and the screen for insured people opens.
 */
export function createFirstPriceStep<R extends HealthPolicyRecord>(
  product: Product<R>,
  backEnd: Pick<HealthBackEnd<R>, 'calculatePremium'>,
  { applyPrice }: Pick<HealthSaleSettings<R>, 'applyPrice'>,
): Omit<Step<R, HealthPremium | undefined>, 'applyEntries' | 'prepareAndValidate'> {
  return {
    busyText: 'Getting the prices',
    send: (record) =>
      findMemberContradictingEldestDate(record)
        ? undefined
        : requestPriceAllowingUnavailableTerm(product, backEnd, record),
    applyReply: (record, premium) => {
      if (premium) applyPrice(record, premium);
      else record.premiumQuoteDetails = []; // the old prices were for another eldest member
    },
    next: (_, premium) => `${product.root}/${premium ? product.priceScreen : 'insurer-details'}`,
  };
}

/**
 * Writes the family, the city and the contact details from the first form into the record. Each product applies the
 * other entries itself.
 */
export function applyFamilyCityAndContact<M extends InsuredDetailsData>(
  record: FirstPriceRecord<M>,
  { family, staying: chosenMemberIds, birthDate, place, contact }: PremiumFormEntries,
  createInsured: (relation: string) => M,
): void {
  const { calculatePremiumData: premiumData, proposerDetailsData: proposer } = record;
  const [firstInsuredBefore] = record.insuredDetailsData;
  record.insuredDetailsData = reuseOrCreateMembers(
    family,
    chooseStayingMembers(family, record.insuredDetailsData, chosenMemberIds),
    (member) => member.relationshipWithProposer,
    (relation) => ({ ...createInsured(relation), gender: inferGenderFromRelation(relation) }),
  );
  movePoliciesToFirstInsured(firstInsuredBefore, record.insuredDetailsData[0]);
  updateInsuredPeopleCounts(record);
  premiumData.elderMemberDob = birthDate;
  const eldestMember = findOnlyPossibleEldestMember(record.insuredDetailsData);
  if (eldestMember) eldestMember.dateOfBirth = birthDate;

  // The price depends on the city in this form, but the proposer can live elsewhere. The proposer's city changes only
  // if the user has changed the form's city. If both cities are the same, a missing state is added.
  const isProposerCity =
    normalizeForComparison(place.city) ===
    normalizeForComparison(proposer.city || premiumData.city);
  if (place.city !== premiumData.city || (!proposer.state && isProposerCity)) {
    if (!isProposerCity) proposer.pinCode = ''; // the PIN code belongs to the old city
    premiumData.city = place.city;
    assignKnownFields(proposer, place); // the proposer's form checks whether the state is required
  }
  assignKnownFields(proposer, contact);
}

export function updateInsuredPeopleCounts({
  calculatePremiumData: premiumData,
  insuredDetailsData: members,
}: Pick<
  FirstPriceRecord<InsuredDetailsData>,
  'calculatePremiumData' | 'insuredDetailsData'
>): void {
  premiumData.noOfPersons = members.length;
  premiumData.noOfChilds = countChildren(members.map((member) => member.relationshipWithProposer));
  premiumData.noOfAdults = premiumData.noOfPersons - premiumData.noOfChilds;
}
