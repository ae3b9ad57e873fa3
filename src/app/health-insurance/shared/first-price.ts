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
import { findBirthDateMismatch, onlyAdult } from './health-people';
import { HealthPremium } from './health-replies';
import { HealthBackEnd, HealthSaleSettings } from './health-sale-settings';
import { HealthPolicyRecord, InsuredDetailsData } from './health.model';
import { movePoliciesToFirst } from './price-screen';

type FirstPriceRecord<M> = Pick<
  HealthPolicyRecord,
  'calculatePremiumData' | 'proposerDetailsData'
> & {
  insuredDetailsData: M[];
};

export function firstPriceEntries(
  record: FirstPriceRecord<InsuredDetailsData>,
): PremiumFormEntries {
  const { calculatePremiumData: data, proposerDetailsData: proposer } = record;
  return {
    family: record.insuredDetailsData.map((member) => member.relationshipWithProposer),
    staying: [],
    birthDate: data.elderMemberDob,
    place: { city: data.city ?? '', state: proposer.state ?? '' },
    plan: data.planType || 'Supreme',
    sumInsured: String(data.sumInsured ?? 1000000),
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
    map((price) => {
      const lacksTerm = !price.ok && price.reason === 'other-term';
      if (!lacksTerm || isPlanLocked({ product, value: () => record })) return price;
      return accepted({ quoteId: record.quoteId, prices: [], flags: {} });
    }),
  );
}

/** Asks for the first price, unless a birth date is wrong: the people's screen settles which. */
export function firstPriceStep<R extends HealthPolicyRecord>(
  product: Product<R>,
  backEnd: Pick<HealthBackEnd<R>, 'calculatePremium'>,
  { takePrice }: Pick<HealthSaleSettings<R>, 'takePrice'>,
): Omit<Step<R, HealthPremium | undefined>, 'enter' | 'prepare'> {
  return {
    waiting: 'Getting the prices',
    send: (record) =>
      findBirthDateMismatch(record) ? undefined : requestPriceOrNone(product, backEnd, record),
    accept: (record, premium) => {
      if (premium) takePrice(record, premium);
      else record.premiumQuoteDetails = []; // they were for another eldest
    },
    next: (_, premium) => `${product.root}/${premium ? product.priceScreen : 'insurer-details'}`,
  };
}

/** Enters all but the cover to start with, which is each product's own. */
export function enterFamily<M extends InsuredDetailsData>(
  record: FirstPriceRecord<M>,
  { family, staying, birthDate, place, contact }: PremiumFormEntries,
  newMember: (relation: string) => M,
): void {
  const { calculatePremiumData: data, proposerDetailsData: proposer } = record;
  const [firstPersonBefore] = record.insuredDetailsData;
  record.insuredDetailsData = updateMembers(
    family,
    stayingMembers(family, record.insuredDetailsData, staying),
    (member) => member.relationshipWithProposer,
    (relation) => ({ ...newMember(relation), gender: genderOf(relation) }),
  );
  movePoliciesToFirst(firstPersonBefore, record.insuredDetailsData[0]);
  countPeople(record);
  data.elderMemberDob = birthDate;
  const adult = onlyAdult(record.insuredDetailsData);
  if (adult) adult.dateOfBirth = birthDate;

  // They may live elsewhere than where the price was asked for, also where nobody can tell the state.
  const isProposerCity = normalizeText(place.city) === normalizeText(proposer.city || data.city);
  if (place.city !== data.city || (!proposer.state && isProposerCity)) {
    if (!isProposerCity) proposer.pinCode = ''; // another city needs another address
    data.city = place.city;
    assignTo(proposer, place); // whether a city without a state will do is for the address to say
  }
  assignTo(proposer, contact);
}

export function countPeople({
  calculatePremiumData: data,
  insuredDetailsData: members,
}: Pick<
  FirstPriceRecord<InsuredDetailsData>,
  'calculatePremiumData' | 'insuredDetailsData'
>): void {
  data.noOfPersons = members.length;
  data.noOfChilds = countChildren(members.map((one) => one.relationshipWithProposer));
  data.noOfAdults = data.noOfPersons - data.noOfChilds;
}
