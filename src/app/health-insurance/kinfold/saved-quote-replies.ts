import { accepted, Outcome } from '../../common/backend/outcome';
import { refusedQuote } from '../../common/backend/product-replies';
import { markerIn, toldFlags, toldMarkers } from '../../common/backend/quote-flags';
import { Flag, needed, withGaps } from '../../common/backend/reply-values';
import { without } from '../../common/backend/request-body';
import { YesNo } from '../../common/common.model';
import { bodyMeasures } from '../../common/proposal/insured.rules';
import { Saved } from '../../common/record/saved-quote';
import { switchesIn } from '../shared/covers';
import { readMeasures } from '../shared/measures';
import { tellOnce } from '../shared/one-person';
import { readLine } from './kinfold-replies';
import {
  InsuredDetail,
  InsuredInformation,
  KinfoldModel,
  KinfoldQuote,
  newKinfoldInsured,
} from './kinfold.model';
import { isAsked, selfIn } from './people';
import { toldAnswers } from './questions';

export type SavedKinfold = Saved<KinfoldModel>;

type Details = 'contactDetails' | 'generalDetails' | 'proposerInfo';
type InsuredReply = Omit<InsuredDetail, 'insuredInformation'> & {
  insuredInformation: InsuredInformation & { proposerRelationship?: string };
};

/** The record comes back in parts, some of it under other names. */
export type SavedQuoteReply = Parameters<typeof refusedQuote>[0] & {
  quoteId?: string;
  quoteStatus?: string;
  referalStatus?: string;
  isOfflinePaymentDone?: string;
  autoRenewal?: string;
  quoteDetails?: KinfoldQuote;
  calcalulatePremium?: Omit<KinfoldModel, 'insuredDetails' | 'offline' | 'offlineConsent'> & {
    insuredDetails?: InsuredReply[];
    offline?: Flag;
    offlineConsent?: Flag;
  };
  /** Missing as long as nobody was entered. */
  proposalRequest?: Partial<Pick<KinfoldModel, Details>>;
  insuredRequest?: { insuredDetails?: InsuredReply[] };
};

/** Who sells it, and what a consent is for, this browser knows better. A KYC check is not always told. */
const withoutState = without<KinfoldModel>('auth', 'eKYCVerified', 'otpVerified', 'process');

export function readSavedQuote(reply: SavedQuoteReply): Outcome<SavedKinfold> {
  if (!reply.calcalulatePremium) return refusedQuote(reply);
  const { quoteStatus } = reply;
  const { offline, offlineConsent, ...premium } = reply.calcalulatePremium;
  const { contactDetails, generalDetails, proposerInfo } = reply.proposalRequest ?? {};
  const members = reply.insuredRequest?.insuredDetails ?? premium.insuredDetails;
  const insuredDetails = members && readPeople(members, isAsked(members, contactDetails));
  if (insuredDetails && proposerInfo) tellOnce(selfIn({ insuredDetails }), proposerInfo);
  return accepted({
    agent: premium.auth ?? {},
    parts: {
      ...withoutState(premium as KinfoldModel),
      ...toldFlags({ ...premium, quoteStatus }),
      quoteId: needed(reply.quoteId),
      quoteStatus,
      ...(reply.referalStatus && { referralStatus: reply.referalStatus }),
      ...toldMarkers(reply, ['isOfflinePaymentDone']),
      ...(offline !== undefined && { offline: setIn(offline) }),
      ...(offlineConsent !== undefined && { offlineConsent: setIn(offlineConsent) }),
      ...(premium.eKYCVerified && { eKYCVerified: markerIn(premium.eKYCVerified) }),
      ...(reply.autoRenewal && { autoRenewal: reply.autoRenewal }),
      premiumQuoteDetails: [readLine({ ...needed(reply.quoteDetails), QUOTE_ID: reply.quoteId! })],
      product: switchesIn(premium.product),
      gaTrackerData: null,
      ...(insuredDetails && { insuredDetails }),
      // Until the proposer is saved, only what was entered here tells anything of one.
      ...(contactDetails?.mobileNumber && {
        proposer: { mobile: contactDetails.mobileNumber, email: contactDetails.emailId },
      }),
      ...(contactDetails && { contactDetails }),
      ...(generalDetails && { generalDetails }),
      ...(proposerInfo && {
        proposerInfo: {
          ...proposerInfo,
          ...(livesThere(contactDetails, generalDetails) && { addressCheck: true }),
        },
      }),
    },
  });
}

/** Here, whatever is set is a yes, unless it says no. */
function setIn(flag?: Flag): YesNo {
  return flag && !/^(false|no?|0)$/i.test(String(flag)) ? 'Yes' : 'No';
}

/**
 * A "No" to every health question is saved before anybody was asked. Whoever joins later has a height of 0 until then, or
 * none beside others who have one.
 */
function readPeople(members: readonly InsuredReply[], areAsked: boolean): InsuredDetail[] {
  const areMeasured = members.some((one) => one.insuredInformation.heightInFeet !== undefined);
  return members.map((one) => {
    const member = readMember(one);
    const { insuredInformation } = member;
    const isMeasured = insuredInformation.height || !areMeasured;
    return isAsked([one]) || (isMeasured && areAsked) ? member : { insuredInformation };
  });
}

function readMember({ insuredInformation: one, ...member }: InsuredReply): InsuredDetail {
  const { proposerRelationship, ...person } = readMeasures(one);
  const { heightInFeet, heightInInch = 0 } = person;
  return {
    ...member,
    ...toldAnswers(member),
    insuredInformation: {
      ...withGaps(person, newKinfoldInsured('').insuredInformation),
      occupation: person.occupation || undefined, // not every saved quote tells it
      ...(proposerRelationship && { relationshipWithProposer: proposerRelationship }),
      height: heightInFeet ? bodyMeasures(heightInFeet, heightInInch).height : person.height,
    },
  };
}

function livesThere(
  contact: KinfoldModel['contactDetails'] = {},
  nominee: KinfoldModel['generalDetails'] = {},
): boolean {
  return [
    [contact.addressOne, nominee.nomineeAddressOne],
    [contact.addressTwo, nominee.nomineeAddressTwo],
    [contact.city, nominee.nomineeCity],
    [contact.state, nominee.nomineeState],
    [contact.pincode, nominee.nomineeAddressPincode],
  ].every(([own, other]) => (own || '') === (other || ''));
}
