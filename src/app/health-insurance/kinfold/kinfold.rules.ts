import { assignTo } from '../../common/assign-to';
import { lacksIllness } from '../../common/medical/medical.rules';
import { Identity, identityOf, namesToSend } from '../../common/people/identity';
import { MemberEntries } from '../../common/people/members.form';
import { syncPersonCopies } from '../../common/people/person-copies';
import { genderOf, isChild, isOfAge } from '../../common/people/relations';
import type { Recipient } from '../../common/quote/recipient-dialog.component';
import { isMissingForSome } from '../../common/saved-quote/missing-entries';
import { applySaved } from '../../common/saved-quote/saved-quote';
import { SellerService } from '../../common/session/seller.service';
import {
  ADDRESS_PROOF,
  DocumentRow,
  DocumentRules,
  documentRulesByZone,
} from '../../common/summary/documents.rules';
import {
  InsuredDetail,
  InsuredInformation,
  KinfoldModel,
  newKinfoldInsured,
} from './kinfold.model';
import { KINFOLD } from './kinfold.product';
import {
  findSelf,
  hasWellness,
  namesWithWellness,
  setWellnessForAdults,
  wellnessFields,
} from './people';
import { chosenPrice, lacksPrice, zoneOf } from './price.rules';
import { KINFOLD_HEALTH } from './questions';
import type { SavedKinfoldQuote } from './saved-quote-replies';

export interface FamilyMember extends MemberEntries {
  /** Which one of the people before, or -1. */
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

export function familyEntries(record: KinfoldModel): FamilyEntries {
  const { contactDetails, insuredDetails, product, proposer } = record;
  return {
    members: insuredDetails.map(({ insuredInformation: person }, index) => ({
      known: index,
      ...identityOf(person),
      wellness: hasWellness(person),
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

/** What there is to say of whoever joins the family: only "Self" may be known, as the proposer. */
export function prefilledMemberDetails(
  relation: string,
  { proposerInfo }: KinfoldModel,
): Partial<Identity> {
  if (relation !== 'Self') return {};
  const { gender, ...knownDetails } = identityOf(proposerInfo);
  return gender === 'Other' ? knownDetails : { ...knownDetails, gender }; // insured people are men or women
}

/** `initialPeople`: the people to whom the entries refer. Whoever stays keeps what is known about them. */
export function applyFamily(
  record: KinfoldModel,
  { members, place, sumInsured, contact }: FamilyEntries,
  initialPeople: readonly InsuredDetail[],
): void {
  record.insuredDetails = members.map((member) => {
    const { known: previousIndex, relation, wellness, dateOfBirth, gender } = member;
    const insured = initialPeople[previousIndex] ?? newKinfoldInsured(relation);
    const insuredInformation = {
      ...insured.insuredInformation,
      relationshipWithProposer: relation,
      ...namesToSend(member),
      dateOfBirth,
      gender: genderOf(relation) || gender,
      ...wellnessFields(dateOfBirth, wellness),
      ...(isChild(relation) && {
        occupation: childOccupation(insured.insuredInformation, dateOfBirth),
      }),
    };
    return { ...insured, insuredInformation };
  });
  // The proposer lives where the price is for: another city needs another address.
  if (place.city !== record.product.city) record.contactDetails.pincode = '';
  assignTo(record.contactDetails, place);
  assignTo(record.product, { city: place.city, sumInsured });
  applyContact(record, contact.mobileNumber, contact.emailId);
}

/** Of a son or a daughter, who is asked for it only once grown up: '' is still to be asked then. */
function childOccupation(childBefore: InsuredInformation, dateOfBirth: string): string | undefined {
  if (!isOfAge(dateOfBirth, new Date())) return '';
  return childBefore.dateOfBirth === dateOfBirth
    ? childBefore.occupation
    : (childBefore.occupation ?? '');
}

/** Once the proposer is saved, or looked for in the KYC register, there are two places for it. */
export function applyContact(record: KinfoldModel, mobile: string, email: string): void {
  const { contactDetails, proposer } = record;
  assignTo(proposer, { mobile, email });
  if (contactDetails.addressOne || contactDetails.mobileNumber) {
    assignTo(contactDetails, { mobileNumber: mobile, emailId: email });
  }
}

/** The quote may go to somebody else, who is the proposer only as long as nobody is known. */
export function applyRecipient(record: KinfoldModel, { email, mobile, ...names }: Recipient): void {
  applyContact(record, mobile, email);
  record.recipient = `${names.firstName} ${names.lastName || '.'}`;
  if (findSelf(record) || record.proposerInfo.dateOfBirth) return;
  assignTo(record.proposerInfo, names);
}

/** A proposer who is insured too is one person. */
export function updateDependentFields(record: KinfoldModel, before: KinfoldModel): void {
  const self = findSelf(record);
  if (!self) return;
  syncPersonCopies(
    ['firstName', 'lastName', 'dateOfBirth', 'gender', 'occupation'],
    { now: self, before: findSelf(before) },
    { now: record.proposerInfo, before: before.proposerInfo },
  );
}

/** No request goes out without. A saved quote tells it only together with the proposer. */
export function hasContactDetails(record: KinfoldModel): boolean {
  const { email, mobile } = KINFOLD.customer(record);
  return !!email && !!mobile;
}

export const DOCUMENTS: DocumentRules<KinfoldModel> = {
  ...documentRulesByZone<KinfoldModel>(zoneOf),
  reportsDigitalConsent: true,
};

const OFFLINE_ADDRESS_PROOF: DocumentRow = {
  fileType: ADDRESS_PROOF,
  label: 'Address proof',
  hint: 'Needed only if the premium is paid by cheque or receipt',
};

/** For sellers, who take no premium offline without an address proof, wherever the customer lives. */
export const SELLERS_DOCUMENTS: DocumentRules<KinfoldModel> = {
  ...DOCUMENTS,
  rows: (record, onFile) => {
    const rows = DOCUMENTS.rows(record, onFile);
    return rows.some(({ fileType }) => fileType === ADDRESS_PROOF)
      ? rows
      : [...rows, OFFLINE_ADDRESS_PROOF];
  },
  missingForOfflinePayment: (onFile) =>
    onFile.includes(ADDRESS_PROOF) ? '' : 'Please upload the Address Proof ',
};

/** A saved quote may not tell when the policy starts, and how often it is paid, as was known of it. */
export function applySavedQuote(
  record: KinfoldModel,
  savedQuote: SavedKinfoldQuote,
  sellerService: SellerService,
): void {
  const { product, quoteId } = record;
  const startDateBefore = chosenPrice(record)?.POLICYSTARTDATE;
  applySaved(KINFOLD, record, savedQuote, sellerService);
  // The benefit may be told for the policy, and not for whom.
  const { isHealthNWellnessBenefitCoverageSelected: wellness } = record.product;
  if (wellness === 'Yes' && !namesWithWellness(record).length) setWellnessForAdults(record, true);
  record.product.installmentTerm ??= 0;
  record.product.voluntaryCoPaymentPercentage ??= 0;
  if (record.quoteId !== quoteId) return;
  record.product.installmentTerm ||= product.installmentTerm;
  if (!startDateBefore) return;
  record.premiumQuoteDetails = record.premiumQuoteDetails.map((price) => ({
    ...price,
    POLICYSTARTDATE: price.POLICYSTARTDATE || startDateBefore,
  }));
}

/** After a corrected birth date. Where it is undefined, the saved quote only doesn't tell it. */
function lacksOccupation(person: InsuredInformation): boolean {
  const isGrownUp = isOfAge(person.dateOfBirth, new Date());
  return isChild(person.relationshipWithProposer) && isGrownUp && person.occupation === '';
}

/** The first screen that is not filled in; '' when the proposal is complete. `isChanged`: see `SaleRules`. */
export function firstIncompleteScreen(record: KinfoldModel, isChanged = false): string {
  const { contactDetails, insuredDetails } = record;
  if (!insuredDetails.length) return 'kinfold-premium-form';
  if (lacksPrice(record)) return 'kinfold-premium';
  const wasCompleted = hasProposerAddress(record) && !isChanged;
  const people = insuredDetails.map((insured) => insured.insuredInformation);
  const areAllNamed = people.every(
    (person) => (person.firstName || person.lastName) && !lacksOccupation(person),
  );
  const isReachable = wasCompleted || hasContactDetails(record);
  if (
    !areAllNamed ||
    !isReachable ||
    isMissingForSome(people, ({ height }) => height, wasCompleted)
  ) {
    return 'insured-details';
  }
  // Also where it tells of nobody: whoever has come in place of all others was never asked.
  if (!insuredDetails.every((insured) => insured.medicalQuestions)) return 'medical-questions';
  const healthQuestions = KINFOLD_HEALTH;
  if (
    lacksIllness(healthQuestions.sections(record), healthQuestions.people(record), wasCompleted)
  ) {
    return 'additional-medical';
  }
  // It is emptied for another city. A saved quote may only leave it out.
  return hasProposerAddress(record) && contactDetails.pincode !== '' ? '' : 'proposer-details';
}

/** The address is asked for last. */
export function hasProposerAddress({ contactDetails }: KinfoldModel): boolean {
  return !!contactDetails.addressOne;
}
