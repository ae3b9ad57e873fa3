import { accepted, Outcome } from '../../common/backend/outcome';
import { refusedQuote } from '../../common/backend/product-replies';
import {
  entriesIn,
  flagsIn,
  listIn,
  needed,
  numberIn,
  reading,
  textIn,
  yesNo,
} from '../../common/backend/reply-values';
import { without } from '../../common/backend/request-body';
import { bodyMeasures } from '../../common/proposal/insured.rules';
import { Saved } from '../../common/record/saved-quote';
import { readMeasures } from '../shared/measures';
import { tellOnce } from '../shared/one-person';
import { HealthQuoteReply } from '../shared/saved-quote-replies';
import { QuoteReply, readLine } from './kinfold-replies';
import type { InsuredDetail, InsuredInformation, KinfoldModel } from './kinfold.model';
import { selfIn } from './people';

export type SavedKinfold = Saved<KinfoldModel>;

type Flag = string | boolean | null;
type Details = 'contactDetails' | 'generalDetails' | 'proposerInfo';
type InsuredReply = Omit<InsuredDetail, 'insuredInformation'> & {
  insuredInformation: InsuredInformation & { proposerRelationship?: string };
};

/** The record comes back in parts, some of it under other names. */
export interface SavedQuoteReply extends Pick<
  HealthQuoteReply,
  'data' | 'errorMessage' | 'result'
> {
  quoteId?: string;
  quoteStatus?: string;
  referalStatus?: string;
  isOfflinePaymentDone?: string | null;
  autoRenewal?: string | null;
  quoteDetails?: QuoteReply;
  calcalulatePremium?: Omit<KinfoldModel, 'offline' | 'offlineConsent'> & {
    offline?: Flag;
    offlineConsent?: Flag;
  };
  /** Missing as long as nobody was entered. */
  proposalRequest?: Partial<Pick<KinfoldModel, Details>> | null;
  insuredRequest?: { insuredDetails?: InsuredReply[] | null } | null;
}

/** Who sells it, and what a consent is for, this browser knows better. */
const withoutState = without<KinfoldModel>('auth', 'otpVerified', 'process');

export function readSavedQuote(reply: SavedQuoteReply): Outcome<SavedKinfold> {
  if (!reply.calcalulatePremium) return refusedQuote(reply);
  const saved = entriesIn(reply);
  const { offline, offlineConsent, ...premium } = needed(saved.calcalulatePremium);
  const proposal = saved.proposalRequest ?? {};
  const contact = reading(proposal.contactDetails ?? {}, textIn, 'mobileNumber', 'pincode');
  const nominee = reading(proposal.generalDetails ?? {}, textIn, 'nomineeAddressPincode');
  const proposerInfo = { ...proposal.proposerInfo };
  const members = listIn(saved.insuredRequest?.insuredDetails ?? premium.insuredDetails);
  const insuredDetails = readPeople(members, !!contact.addressOne);
  tellOnce(selfIn({ insuredDetails }), proposerInfo);
  const { autoRenewal } = saved;
  return accepted({
    agent: premium.auth ?? {},
    parts: {
      ...withoutState(premium as KinfoldModel),
      ...flagsIn({ ...premium, isOfflinePaymentDone: saved.isOfflinePaymentDone }),
      quoteId: textIn(needed(saved.quoteId)),
      quoteStatus: saved.quoteStatus,
      referralStatus: saved.referalStatus,
      eKYCVerified: yesNo(premium.eKYCVerified),
      isOfflinePaymentDone: yesNo(saved.isOfflinePaymentDone),
      offline: yesNo(offline === true ? 'Yes' : (offline as string)),
      offlineConsent: yesNo(offlineConsent === true ? 'Yes' : (offlineConsent as string)),
      ...(autoRenewal && { autoRenewal }),
      premiumQuoteDetails: [readLine({ ...needed(saved.quoteDetails), QUOTE_ID: saved.quoteId! })],
      product: readProduct(premium.product),
      gaTrackerData: null,
      insuredDetails,
      // Until the proposer is saved, only what was entered here tells anything of one.
      ...(contact.mobileNumber && {
        proposer: { mobile: contact.mobileNumber, email: contact.emailId },
      }),
      ...(proposal.contactDetails && { contactDetails: contact }),
      ...(proposal.generalDetails && { generalDetails: nominee }),
      ...(proposal.proposerInfo && {
        proposerInfo: {
          validatePan: 'No',
          form60: 'No',
          form49: 'No',
          ...proposerInfo,
          addressCheck: livesThere(contact, nominee) || !!proposerInfo.addressCheck,
        },
      }),
    },
  });
}

function readProduct(product: KinfoldModel['product']): KinfoldModel['product'] {
  return {
    ...inOurWords(reading(product, textIn, 'periodOfInsurance', 'sumInsured')),
    installmentTerm: numberIn(product.installmentTerm) || 1,
    voluntaryCoPaymentPercentage: numberIn(product.voluntaryCoPaymentPercentage) ?? 0,
  };
}

/**
 * The people are saved with a "No" to every health question before anybody was asked. Only a "Yes", or a
 * proposer, who comes after the questions, shows that these are answers.
 */
function readPeople(members: readonly InsuredReply[], hasProposer: boolean): InsuredDetail[] {
  const people = members.map(readMember);
  const isAnswered =
    hasProposer ||
    people.some(({ lifeStyleInformation, medicalQuestions }) =>
      Object.values({ ...medicalQuestions, ...lifeStyleInformation }).includes('Yes'),
    );
  return isAnswered ? people : people.map(({ insuredInformation }) => ({ insuredInformation }));
}

function readMember({ insuredInformation: one, ...member }: InsuredReply): InsuredDetail {
  const { proposerRelationship, ...person } = readMeasures(one);
  const { heightInFeet, heightInInch = 0 } = person;
  const { lifeStyleInformation, medicalQuestions } = member;
  return {
    ...member,
    insuredInformation: {
      ...inOurWords(person),
      relationshipWithProposer: proposerRelationship || person.relationshipWithProposer,
      ...(heightInFeet && bodyMeasures(heightInFeet, heightInInch)),
      bmi: numberIn(one.bmi),
    },
    ...(medicalQuestions && { medicalQuestions: inOurWords(medicalQuestions) }),
    ...(lifeStyleInformation && { lifeStyleInformation: inOurWords(lifeStyleInformation) }),
  };
}

const WORDS: Readonly<Record<string, string>> = { Y: 'Yes', YES: 'Yes', N: 'No', NO: 'No' };

function inOurWords<E extends object>(entries: E): E {
  return Object.fromEntries(
    Object.entries(entries).map(([name, value]) => [name, WORDS[value as string] ?? value]),
  ) as E;
}

function livesThere(
  contact: KinfoldModel['contactDetails'],
  nominee: KinfoldModel['generalDetails'],
): boolean {
  const home = [
    contact.addressOne,
    contact.addressTwo,
    contact.city,
    contact.state,
    contact.pincode,
  ];
  const other = [
    nominee.nomineeAddressOne,
    nominee.nomineeAddressTwo,
    nominee.nomineeCity,
    nominee.nomineeState,
    nominee.nomineeAddressPincode,
  ];
  return home.every((line, at) => textIn(line) === textIn(other[at]));
}
