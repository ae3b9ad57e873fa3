import { assignKnownFields } from '../../common/assign-to';
import { lacksIllnessDetails } from '../../common/medical/medical.rules';
import { getNamesToSend, Identity, normalizeIdentity } from '../../common/people/identity';
import { MemberEntries } from '../../common/people/members.form';
import { syncPersonCopies } from '../../common/people/person-copies';
import { inferGenderFromRelation, isAtLeast18, isChild } from '../../common/people/relations';
import type { Recipient } from '../../common/quote/recipient-dialog.component';
import { isEntryMissingForSome } from '../../common/saved-quote/missing-entries';
import { applySavedQuoteParts } from '../../common/saved-quote/saved-quote';
import { SellerService } from '../../common/session/seller.service';
import {
  ADDRESS_PROOF,
  createZoneDocumentRules,
  DocumentRow,
  DocumentRules,
} from '../../common/summary/documents.rules';
import {
  InsuredDetail,
  InsuredInformation,
  KinfoldModel,
  newKinfoldInsured,
} from './kinfold.model';
import { KINFOLD } from './kinfold.product';
import {
  createWellnessBenefitFields,
  findSelf,
  getNamesWithWellnessBenefit,
  hasWellnessBenefit,
  setWellnessForTwoAdults,
} from './people';
import { getChosenPrice, getZone, isChosenTermUnavailable } from './price.rules';
import { KINFOLD_HEALTH } from './questions';
import type { SavedKinfoldQuote } from './saved-quote-replies';

export interface FamilyMember extends MemberEntries {
  /** The member's index among the people who were insured when the form opened, or -1 for a new member. */
  known: number;
  firstName: string;
  lastName: string;
  gender: string;
  wellness: boolean;
}

export interface FamilyEntries {
  members: FamilyMember[];
  staying: string[];
  place: { city: string; state: string };
  sumInsured: string;
  contact: { mobileNumber: string; emailId: string };
}

export function readFirstFormEntries(record: KinfoldModel): FamilyEntries {
  const { contactDetails, insuredDetails, product, proposer } = record;
  return {
    members: insuredDetails.map(({ insuredInformation: person }, index) => ({
      known: index,
      ...normalizeIdentity(person),
      wellness: hasWellnessBenefit(person),
      relation: person.relationshipWithProposer,
    })),
    staying: [],
    place: { city: product.city, state: contactDetails.state ?? '' },
    sumInsured: product.sumInsured,
    contact: {
      mobileNumber: contactDetails.mobileNumber || (proposer.mobile ?? ''),
      emailId: contactDetails.emailId || (proposer.email ?? ''),
    },
  };
}

export function getPrefilledMemberDetails(
  relation: string,
  { proposerInfo }: KinfoldModel,
): Partial<Identity> {
  if (relation !== 'Self') return {};
  const { gender, ...knownDetails } = normalizeIdentity(proposerInfo);
  return gender === 'Other' ? knownDetails : { ...knownDetails, gender }; // insured people can only be male or female
}

/** People who stay insured keep the details that the first form doesn't ask for, such as their health answers. */
export function applyFirstFormEntries(
  record: KinfoldModel,
  { members, place, sumInsured, contact }: FamilyEntries,
  initialInsuredPeople: readonly InsuredDetail[],
): void {
  record.insuredDetails = members.map((member) => {
    const { known: previousIndex, relation, wellness, dateOfBirth, gender } = member;
    const insured = initialInsuredPeople[previousIndex] ?? newKinfoldInsured(relation);
    const insuredInformation = {
      ...insured.insuredInformation,
      relationshipWithProposer: relation,
      ...getNamesToSend(member),
      dateOfBirth,
      gender: inferGenderFromRelation(relation) || gender,
      ...createWellnessBenefitFields(dateOfBirth, wellness),
      ...(isChild(relation) && {
        occupation: getPreviousOccupationIfAdult(insured.insuredInformation, dateOfBirth),
      }),
    };
    return { ...insured, insuredInformation };
  });
  // The city is also part of the proposer's address, whose PIN code is wrong after a change of city.
  if (place.city !== record.product.city) record.contactDetails.pincode = '';
  assignKnownFields(record.contactDetails, place);
  assignKnownFields(record.product, { city: place.city, sumInsured });
  applyContact(record, contact.mobileNumber, contact.emailId);
}

/**
 * Returns the occupation of a son or daughter. Minors have none, so theirs is ''. For an adult, '' means that the
 * occupation still has to be entered.
 */
function getPreviousOccupationIfAdult(
  previousDetails: InsuredInformation,
  dateOfBirth: string,
): string | undefined {
  if (!isAtLeast18(dateOfBirth, new Date())) return '';
  return previousDetails.dateOfBirth === dateOfBirth
    ? previousDetails.occupation
    : (previousDetails.occupation ?? '');
}

export function applyContact(record: KinfoldModel, mobile: string, email: string): void {
  const { contactDetails, proposer } = record;
  assignKnownFields(proposer, { mobile, email });
  if (contactDetails.addressOne || contactDetails.mobileNumber) {
    assignKnownFields(contactDetails, { mobileNumber: mobile, emailId: email });
  }
}

/** Sets who receives the quote. The recipient also becomes the proposer if no proposer is known yet. */
export function setRecipientAndFillProposer(
  record: KinfoldModel,
  { email, mobile, ...names }: Recipient,
): void {
  applyContact(record, mobile, email);
  record.recipient = `${names.firstName} ${names.lastName || '.'}`;
  if (findSelf(record) || record.proposerInfo.dateOfBirth) return;
  assignKnownFields(record.proposerInfo, names);
}

export function syncSelfAndProposer(record: KinfoldModel, previousRecord: KinfoldModel): void {
  const self = findSelf(record);
  if (!self) return;
  syncPersonCopies(
    ['firstName', 'lastName', 'dateOfBirth', 'gender', 'occupation'],
    { now: self, before: findSelf(previousRecord) },
    { now: record.proposerInfo, before: previousRecord.proposerInfo },
  );
}

/**
 * Whether the customer's e-mail address and mobile number are known. Every price request needs them, but a saved quote
 * omits them until the proposer is saved.
 */
export function hasContactDetails(record: KinfoldModel): boolean {
  const { email, mobile } = KINFOLD.customer(record);
  return !!email && !!mobile;
}

export const DOCUMENT_RULES: DocumentRules<KinfoldModel> = {
  ...createZoneDocumentRules<KinfoldModel>(getZone),
  reportsDigitalConsent: true,
};

const OFFLINE_ADDRESS_PROOF: DocumentRow = {
  fileType: ADDRESS_PROOF,
  label: 'Address proof',
  hint: 'Needed only if the premium is paid by cheque or receipt',
};

/** The document rules for sellers, who need an address proof for every offline payment, wherever the customer lives. */
export const SELLERS_DOCUMENT_RULES: DocumentRules<KinfoldModel> = {
  ...DOCUMENT_RULES,
  listDocumentRows: (record, onFile) => {
    const rows = DOCUMENT_RULES.listDocumentRows(record, onFile);
    return rows.some(({ fileType }) => fileType === ADDRESS_PROOF)
      ? rows
      : [...rows, OFFLINE_ADDRESS_PROOF];
  },
  getMissingPaymentDocumentMessage: (onFile) =>
    onFile.includes(ADDRESS_PROOF) ? '' : 'Please upload the Address Proof ',
};

/**
 * Writes a saved quote into the record. If the saved quote omits the start date or the number of payments, the values
 * in the record stay.
 */
export function applySavedQuote(
  record: KinfoldModel,
  savedQuote: SavedKinfoldQuote,
  sellerService: SellerService,
): void {
  const { product: previousProduct, quoteId } = record;
  const previousStartDate = getChosenPrice(record)?.POLICYSTARTDATE;
  applySavedQuoteParts(KINFOLD, record, savedQuote, sellerService);
  // Some saved quotes have the wellness benefit without saying for whom. In this case, the first two adults get it.
  const { isHealthNWellnessBenefitCoverageSelected: wellness } = record.product;
  if (wellness === 'Yes' && !getNamesWithWellnessBenefit(record).length)
    setWellnessForTwoAdults(record, true);
  record.product.installmentTerm ??= 0;
  record.product.voluntaryCoPaymentPercentage ??= 0;
  if (record.quoteId !== quoteId) return;
  record.product.installmentTerm ||= previousProduct.installmentTerm;
  if (!previousStartDate) return;
  record.premiumQuoteDetails = record.premiumQuoteDetails.map((price) => ({
    ...price,
    POLICYSTARTDATE: price.POLICYSTARTDATE || previousStartDate,
  }));
}

/**
 * Whether the occupation of an adult son or daughter still has to be entered. The occupation is '' in this case. If it
 * is undefined, the saved quote only omits it.
 */
function isAdultChildOccupationEmpty(person: InsuredInformation): boolean {
  const isAdult = isAtLeast18(person.dateOfBirth, new Date());
  return isChild(person.relationshipWithProposer) && isAdult && person.occupation === '';
}

/**
 * Returns the first screen with missing details, or '' if the proposal is complete. Details that the saved quote of a
 * complete proposal can omit, such as heights, are required only if a form has changed the quote (`isQuoteChanged`).
 */
export function findFirstIncompleteScreen(record: KinfoldModel, isQuoteChanged = false): string {
  const { contactDetails, insuredDetails } = record;
  if (!insuredDetails.length) return 'kinfold-premium-form';
  if (isChosenTermUnavailable(record)) return 'kinfold-premium';
  const maySavedQuoteOmitEntries = hasProposerAddress(record) && !isQuoteChanged;
  const people = insuredDetails.map((insured) => insured.insuredInformation);
  const haveNamesAndOccupations = people.every(
    (person) => (person.firstName || person.lastName) && !isAdultChildOccupationEmpty(person),
  );
  const isContactKnownOrOptional = maySavedQuoteOmitEntries || hasContactDetails(record);
  if (
    !haveNamesAndOccupations ||
    !isContactKnownOrOptional ||
    isEntryMissingForSome(people, ({ height }) => height, maySavedQuoteOmitEntries)
  ) {
    return 'insured-details';
  }
  // Checked even for a complete proposal, because its insured people may have been replaced by new ones.
  if (!insuredDetails.every((insured) => insured.medicalQuestions)) return 'medical-questions';
  const healthQuestions = KINFOLD_HEALTH;
  if (
    lacksIllnessDetails(
      healthQuestions.sections(record),
      healthQuestions.people(record),
      maySavedQuoteOmitEntries,
    )
  ) {
    return 'additional-medical';
  }
  // The PIN code is '' after a change of city. If it is undefined, the saved quote only omits it.
  return hasProposerAddress(record) && contactDetails.pincode !== '' ? '' : 'proposer-details';
}

/**
 * Whether the proposer's address is known. If so, the proposal was complete at least once, because the address is
 * entered last.
 */
export function hasProposerAddress({ contactDetails }: KinfoldModel): boolean {
  return !!contactDetails.addressOne;
}
