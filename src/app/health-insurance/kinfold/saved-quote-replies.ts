import { acceptedOutcome, Outcome } from '../../common/backend/outcome';
import { readSavedQuoteRefusal } from '../../common/backend/product-replies';
import {
  readExistingFlags,
  readSavedQuoteFlags,
  toYesNoByExactText,
} from '../../common/backend/quote-flags';
import { addEmptyTextDefaults, ReplyFlag, requireValue } from '../../common/backend/reply-values';
import { createFieldOmitter } from '../../common/backend/request-body';
import { YesNo } from '../../common/common.model';
import { calculateBodyMeasures } from '../../common/proposal/insured.rules';
import { SavedQuoteParts } from '../../common/saved-quote/saved-quote';
import { normalizeSavedSwitches } from '../shared/covers';
import { removeZerosAndAddInches } from '../shared/measures';
import { mergeSelfAndProposer } from '../shared/self-and-proposer';
import { readTermPrice } from './kinfold-replies';
import {
  InsuredDetail,
  InsuredInformation,
  KinfoldModel,
  KinfoldQuote,
  newKinfoldInsured,
} from './kinfold.model';
import { findSelf, hasAnsweredHealthQuestions } from './people';
import { readSavedHealthAnswers } from './questions';

export type SavedKinfoldQuote = SavedQuoteParts<KinfoldModel>;

type DetailsKey = 'contactDetails' | 'generalDetails' | 'proposerInfo';
type InsuredReply = Omit<InsuredDetail, 'insuredInformation'> & {
  insuredInformation: InsuredInformation & { proposerRelationship?: string };
};

/** The reply with a saved quote. The record's fields are spread over several objects, and some have other names. */
export type SavedQuoteReply = Parameters<typeof readSavedQuoteRefusal>[0] & {
  quoteId?: string;
  quoteStatus?: string;
  referalStatus?: string;
  isOfflinePaymentDone?: string;
  autoRenewal?: string;
  quoteDetails?: KinfoldQuote;
  calcalulatePremium?: Omit<KinfoldModel, 'insuredDetails' | 'offline' | 'offlineConsent'> & {
    insuredDetails?: InsuredReply[];
    offline?: ReplyFlag;
    offlineConsent?: ReplyFlag;
  };
  /** The proposer, the address and the nominee. Missing until the proposer is saved. */
  proposalRequest?: Partial<Pick<KinfoldModel, DetailsKey>>;
  insuredRequest?: { insuredDetails?: InsuredReply[] };
};

/**
 * Removes fields that the saved quote must not overwrite in the record, such as `otpVerified`. The agent and the KYC
 * check are read separately.
 */
const withoutLocalFields = createFieldOmitter<KinfoldModel>(
  'auth',
  'eKYCVerified',
  'otpVerified',
  'process',
);

export function readSavedKinfoldQuote(reply: SavedQuoteReply): Outcome<SavedKinfoldQuote> {
  if (!reply.calcalulatePremium) return readSavedQuoteRefusal(reply);
  const { quoteStatus } = reply;
  const { offline, offlineConsent, ...premium } = reply.calcalulatePremium;
  const { contactDetails, generalDetails, proposerInfo } = reply.proposalRequest ?? {};
  const members = reply.insuredRequest?.insuredDetails ?? premium.insuredDetails;
  const insuredDetails =
    members && readInsuredPeople(members, hasAnsweredHealthQuestions(members, contactDetails));
  if (insuredDetails && proposerInfo)
    mergeSelfAndProposer(findSelf({ insuredDetails }), proposerInfo);
  return acceptedOutcome({
    agent: premium.auth ?? {},
    parts: {
      ...withoutLocalFields(premium as KinfoldModel),
      ...readSavedQuoteFlags({ ...premium, quoteStatus }),
      quoteId: requireValue(reply.quoteId),
      quoteStatus,
      ...(reply.referalStatus && { referralStatus: reply.referalStatus }),
      ...readExistingFlags(reply, ['isOfflinePaymentDone']),
      ...(offline !== undefined && { offline: toYesUnlessNoOrMissing(offline) }),
      ...(offlineConsent !== undefined && {
        offlineConsent: toYesUnlessNoOrMissing(offlineConsent),
      }),
      ...(premium.eKYCVerified && { eKYCVerified: toYesNoByExactText(premium.eKYCVerified) }),
      ...(reply.autoRenewal && { autoRenewal: reply.autoRenewal }),
      premiumQuoteDetails: [
        readTermPrice({ ...requireValue(reply.quoteDetails), QUOTE_ID: reply.quoteId! }),
      ],
      product: normalizeSavedSwitches(premium.product),
      gaTrackerData: null,
      ...(insuredDetails && { insuredDetails }),
      // Until the proposer is saved, the reply has no contact details, and the record keeps its own.
      ...(contactDetails?.mobileNumber && {
        proposer: { mobile: contactDetails.mobileNumber, email: contactDetails.emailId },
      }),
      ...(contactDetails && { contactDetails }),
      ...(generalDetails && { generalDetails }),
      ...(proposerInfo && {
        proposerInfo: {
          ...proposerInfo,
          ...(isNomineeAtProposerAddress(contactDetails, generalDetails) && { addressCheck: true }),
        },
      }),
    },
  });
}

/** Any text that doesn't mean "No" is a "Yes", even a date. */
function toYesUnlessNoOrMissing(flag?: ReplyFlag): YesNo {
  return flag && !/^(false|no?|0)$/i.test(String(flag)) ? 'Yes' : 'No';
}

/**
 * Reads the insured people, without health answers that are only defaults. The back end saves a "No" to every question
 * for a person who hasn't answered yet. Such a person has a height of 0, or no height although others have one.
 */
function readInsuredPeople(
  members: readonly InsuredReply[],
  wereAskedAboutHealth: boolean,
): InsuredDetail[] {
  const hasAnyHeight = members.some(
    (member) => member.insuredInformation.heightInFeet !== undefined,
  );
  return members.map((memberReply) => {
    const member = readInsuredPerson(memberReply);
    const { insuredInformation } = member;
    const hasHeightIfOthersDo = insuredInformation.height || !hasAnyHeight;
    return hasAnsweredHealthQuestions([memberReply]) ||
      (hasHeightIfOthersDo && wereAskedAboutHealth)
      ? member
      : { insuredInformation };
  });
}

function readInsuredPerson({
  insuredInformation: personReply,
  ...member
}: InsuredReply): InsuredDetail {
  const { proposerRelationship, ...person } = removeZerosAndAddInches(personReply);
  const { heightInFeet, heightInInch = 0 } = person;
  return {
    ...member,
    ...readSavedHealthAnswers(member),
    insuredInformation: {
      ...addEmptyTextDefaults(person, newKinfoldInsured('').insuredInformation),
      occupation: person.occupation || undefined, // saved quotes can omit it
      ...(proposerRelationship && { relationshipWithProposer: proposerRelationship }),
      height: heightInFeet
        ? calculateBodyMeasures(heightInFeet, heightInInch).height
        : person.height,
    },
  };
}

function isNomineeAtProposerAddress(
  contact: KinfoldModel['contactDetails'] = {},
  nominee: KinfoldModel['generalDetails'] = {},
): boolean {
  return [
    [contact.addressOne, nominee.nomineeAddressOne],
    [contact.addressTwo, nominee.nomineeAddressTwo],
    [contact.city, nominee.nomineeCity],
    [contact.state, nominee.nomineeState],
    [contact.pincode, nominee.nomineeAddressPincode],
  ].every(([proposerValue, nomineeValue]) => (proposerValue || '') === (nomineeValue || ''));
}
