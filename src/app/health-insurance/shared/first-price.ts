import { map, Observable } from 'rxjs';
import { assignTo } from '../../common/assign-to';
import { accepted, Outcome } from '../../common/backend/outcome';
import { countChildren, stayingMembers, updateMembers } from '../../common/people/family.rules';
import { genderOf } from '../../common/people/relations';
import { normalizeText } from '../../common/product/describe';
import { isPlanLocked } from '../../common/product/locked';
import { Product } from '../../common/product/product';
import { PremiumFormEntries } from '../../common/quote/premium-form.component';
import { Step } from '../../common/record/step';
import { findBirthDateMismatch, findOnlyPossibleEldest } from './health-people';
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

export function premiumFormEntries(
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

/** Where the chosen term has no price, another one can be chosen beside the prices, unless the customer has the link. */
export function requestPriceOrNone<R extends HealthPolicyRecord>(
  product: Product<R>,
  backEnd: Pick<HealthBackEnd<R>, 'calculatePremium'>,
  record: R,
): Observable<Outcome<HealthPremium>> {
  return backEnd.calculatePremium(record).pipe(
    map((outcome) => {
      const isTermUnavailable = !outcome.ok && outcome.reason === 'other-term';
      if (!isTermUnavailable || isPlanLocked({ product, value: () => record })) return outcome;
      return accepted({ quoteId: record.quoteId, prices: [], flags: {} });
    }),
  );
}

/** Asks for the first price, unless a birth date is wrong: the people's screen settles which. */
export function firstPriceStep<R extends HealthPolicyRecord>(
  product: Product<R>,
  backEnd: Pick<HealthBackEnd<R>, 'calculatePremium'>,
  { applyPrice }: Pick<HealthSaleSettings<R>, 'applyPrice'>,
): Omit<Step<R, HealthPremium | undefined>, 'applyEntries' | 'prepare'> {
  return {
    busyText: 'Getting the prices',
    send: (record) =>
      findBirthDateMismatch(record) ? undefined : requestPriceOrNone(product, backEnd, record),
    applyReply: (record, premium) => {
      if (premium) applyPrice(record, premium);
      else record.premiumQuoteDetails = []; // they were for another eldest
    },
    next: (_, premium) => `${product.root}/${premium ? product.priceScreen : 'insurer-details'}`,
  };
}

/** Enters all but the cover to start with, which is each product's own. */
export function applyFamily<M extends InsuredDetailsData>(
  record: FirstPriceRecord<M>,
  { family, staying, birthDate, place, contact }: PremiumFormEntries,
  createInsured: (relation: string) => M,
): void {
  const { calculatePremiumData: premiumData, proposerDetailsData: proposer } = record;
  const [firstInsuredBefore] = record.insuredDetailsData;
  record.insuredDetailsData = updateMembers(
    family,
    stayingMembers(family, record.insuredDetailsData, staying),
    (member) => member.relationshipWithProposer,
    (relation) => ({ ...createInsured(relation), gender: genderOf(relation) }),
  );
  movePoliciesToFirstInsured(firstInsuredBefore, record.insuredDetailsData[0]);
  updatePeopleCounts(record);
  premiumData.elderMemberDob = birthDate;
  const adult = findOnlyPossibleEldest(record.insuredDetailsData);
  if (adult) adult.dateOfBirth = birthDate;

  // They may live elsewhere than where the price was asked for, also where nobody can tell the state.
  const isProposerCity =
    normalizeText(place.city) === normalizeText(proposer.city || premiumData.city);
  if (place.city !== premiumData.city || (!proposer.state && isProposerCity)) {
    if (!isProposerCity) proposer.pinCode = ''; // another city needs another address
    premiumData.city = place.city;
    assignTo(proposer, place); // whether a city without a state will do is for the address to say
  }
  assignTo(proposer, contact);
}

export function updatePeopleCounts({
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
