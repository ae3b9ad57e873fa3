import {
  accepted,
  Outcome,
  refusalIn,
  refusalOf,
  refused,
  ResultReply,
} from '../../common/backend/outcome';
import { readSearch, refusedQuote, SearchReply } from '../../common/backend/product-replies';
import { flagsIn } from '../../common/backend/quote-flags';
import { named } from '../../common/backend/reply-form';
import { needed, withGaps } from '../../common/backend/reply-values';
import { withoutPlaceholders } from '../../common/backend/request-body';
import { dayIn } from '../../common/fields/dates';
import { QuotePage, QuoteSearch } from '../../common/common.model';
import { MotorEdition } from './motor-edition';
import { knownProposer, withOwnNames } from './motor-request';
import {
  Accessory,
  Channel,
  MotorPrice,
  MotorRecord,
  newOtherPolicy,
  newVehicle,
  Proposer,
  Referral,
  Vehicle,
} from './motor.model';
import { discountInPercent } from './motor.rules';

export const MOTOR_NUMBERS = named(
  'PREMIUM CGST SGST IGST UTGST IDV MINIMUM_IDV MAXIMUM_IDV',
  'TECHNICAL_DISCOUNT FINAL_DISCOUNT VEHICLE_AGE POLICY_TERM',
  'policyTerm tpPolicyTerm cpaPolicyTerm idv modifiedIdv discountIdvPercent loading addlDiscount voluntaryDeductible',
);

export interface PriceReply {
  PREMIUMDETAILS?: { Status?: { StatusCode?: string; Message?: string }; DATA?: MotorPrice };
  result?: ResultReply;
}

const DONE = ['S-0002', 'S-0005'];

export function readPrice({ PREMIUMDETAILS: details, result }: PriceReply): Outcome<MotorPrice> {
  if (!details && result) return refusalOf(result);
  const { Message: message, StatusCode: code = '' } = needed(details?.Status);
  // The code itself may be what there is to say.
  if (!DONE.includes(code)) return / /.test(code) ? refused(code) : refusalIn(message, code);
  const price = needed(details!.DATA);
  needed(price.PREMIUM);
  return accepted(price);
}

export function readMotorProposal({
  PREMIUMDETAILS: details,
  SAVEDDETAILS: saved,
}: PriceReply & { SAVEDDETAILS?: { Message?: string } }): Outcome<string> {
  return DONE.includes(details?.Status?.StatusCode ?? '')
    ? accepted(saved?.Message ?? '')
    : refusalIn(saved?.Message ?? details?.Status?.Message);
}

export interface SavedMotor {
  parts: Partial<MotorRecord>;
}

export interface QuoteReply {
  request?: Partial<Pick<MotorRecord, 'authenticationDetails' | 'existingTPPolicyDetails'>> &
    Partial<Record<keyof Channel, Flag>> & {
      /** Some of it under the back end's own names */
      vehicleDetails?: SentVehicle;
      proposerDetails?: object;
      source?: string;
    };
  quoteId?: string;
  quoteStatus?: string;
  response?: PriceReply;
  vivodDetails?: { vivodPolicyId?: string };
  VIVOD_STATUS?: string;
  data?: { Message?: string };
  result?: ResultReply;
}

/** What a proposer can take back. Not every back end tells that it is empty. */
const MAY_BE_EMPTY: Proposer = { permanentAddress2: '', emailId: '', GSTIN: '', panNumber: '' };

const NOT_SAVED = 'Unable to process data, please try after some time';

/**
 * The record comes back as it was sent, but for what the back end has dropped. `askedFor`: the number of the
 * quote, which not every back end tells.
 */
export function readSavedMotor(
  reply: QuoteReply,
  { names, newPackage, nobody, nobodyElse, rollOver, savesUnpriced }: MotorEdition,
  askedFor: string,
): Outcome<SavedMotor> {
  const { quoteStatus = '', request, vivodDetails, VIVOD_STATUS: answer = '' } = reply;
  const price = reply.response?.PREMIUMDETAILS?.DATA ?? (savesUnpriced && {});
  if (!request || !price) {
    const isTold = reply.data || reply.result?.statusCode === 'E-054';
    return isTold ? refusedQuote(reply) : refused(NOT_SAVED);
  }
  const {
    cpaCoverDetails = {},
    policyTerm,
    ...sent
  }: SentVehicle = withDays(withOwnNames(needed(request.vehicleDetails), names.vehicleDetails));
  const vehicle = withoutPlaceholders(vehicleIn(sent), nobody);
  if (vehicle.typeOfCover === 'Bundled') vehicle.typeOfCover = newPackage; // of cars, too, it was said once
  // A new vehicle has no number, but one may also be left out. Only new ones are sold the bundle.
  const { previousPolicyExpiryDate: insuredUntil, productName, registrationNumber } = vehicle;
  const wasInsured = !!insuredUntil || productName === rollOver;
  const isRegistered = !!registrationNumber || (wasInsured && sent.typeOfCover !== 'Bundled');
  const other = withDays({ ...newOtherPolicy(), ...request.existingTPPolicyDetails });
  const told = withDays(
    knownProposer(withOwnNames(request.proposerDetails ?? {}, names.proposerDetails)),
  );
  const proposer = told.permanentAddress1 ? withGaps(told, MAY_BE_EMPTY) : told;
  const { FINAL_DISCOUNT: discount } = price;
  const isOwnDiscount = discount !== undefined && !!(vehicle.loading || vehicle.addlDiscount);
  return accepted({
    parts: {
      quoteId: reply.quoteId || askedFor,
      authenticationDetails: request.authenticationDetails ?? {},
      vehicleDetails: vehicle,
      proposerDetails: proposer,
      channel: channelIn(request),
      existingTPPolicyDetails:
        vehicle.typeOfCover === 'StandAlone'
          ? withoutPlaceholders(other, nobodyElse)
          : newOtherPolicy(),
      isNewUser: isRegistered ? 'No' : 'Yes',
      ...(vehicle.hdnDepreciation !== undefined && {
        showhdnDepreciation: vehicle.hdnDepreciation,
      }),
      cpaWaiwerReason: waiverIn(cpaCoverDetails),
      finalDiscount: isOwnDiscount ? discountInPercent(discount) : '',
      price: { POLICY_TERM: policyTerm, ...price }, // not every back end tells the term
      ...((proposer.ResidenceAddressOne || proposer.permanentAddress1) && { isFinal: true }),
      source: request.source ?? '',
      quoteStatus,
      isPaymentDone: flagsIn(reply).isPaymentDone,
      referral: {
        isNeeded: false,
        documents: [],
        reasons: [],
        policyId: vivodDetails?.vivodPolicyId ?? '',
        answer,
      },
    },
  });
}

const DAYS = new Set([
  ...['vehicleRegDate', 'previousPolicyExpiryDate', 'previousTPExpiryDate', 'PUCValidUpto'],
  ...['proposalDate', 'tpExpiryDate', 'dateOfBirth', 'nomineeDob', 'guardianDob'],
]);

/** Replies may add a time to any date, and no form takes one. */
function withDays<T extends object>(told: T): T {
  const entries = Object.entries(told).map(([name, value]: [string, unknown]) => [
    name,
    DAYS.has(name) && typeof value === 'string' ? dayIn(value) : value,
  ]);
  return Object.fromEntries(entries) as T;
}

function channelIn(request: Partial<Record<keyof Channel, Flag>>): Partial<Channel> {
  const { campaignName, posCode, posOpted, userType } = request;
  const told = { userType, campaignName, posCode, posOpted: posOpted && isSet(posOpted) };
  return told as Partial<Channel>;
}

type SentVehicle = Partial<Vehicle> & {
  cpaCoverDetails?: Flags;
  policyTerm?: number;
  isTwoWheelerFinancedValue?: string;
  fullInvoicePlan2?: Flag;
  cover_elec_acc?: Flag;
  cover_non_elec_acc?: Flag;
};

/** Where nothing is covered, some back ends write 0. */
const SUMS = [
  'tppdLimit',
  'cpaSumInsured',
  'accidentCoverForPaidDriver',
  'paPaidDriverTerm',
  'personalAccidentCoverForUnnamedPassengers',
  'enhancedPACoverForCpa',
  'enhancedPACoverForPaidDriver',
  'enhancedPACoverForUnnamedPassengers',
] as const;

/** Where there is none, some back ends write "null". */
const NUMBERS = ['registrationNumber', 'chassisNumber'] as const;

/** Some quotes have a field for damage and one for liability in neighbouring countries. */
function vehicleIn({
  cover_elec_acc: hasElectrical,
  cover_non_elec_acc: hasOthers,
  ...sent
}: SentVehicle): Vehicle {
  for (const sum of SUMS) if (Number(sent[sum]) === 0) delete sent[sum];
  for (const number of NUMBERS) if (sent[number] === 'null') delete sent[number];
  const isOwnYear = !sent.vehicleRegDate?.endsWith(sent.yearOfManufacture ?? '');
  const isAbroad = [sent.geographyExtension, sent.isGeoExtension_Tp].includes('Yes');
  // Of the two plans, a quote may tell only the one that was chosen. Without any, it has the second.
  const isFirstPlan = isSet(sent.fullInvoicePlan1) ? 'Yes' : 'No';
  const chosen = (flag?: Flag) => (flag === undefined ? undefined : isSet(flag));
  const textOf = (flag?: Flag) => (flag === undefined ? undefined : isSet(flag) ? 'true' : 'false');
  const { electricalAccessories: electrical, nonElectricalAccesories: others } = sent;
  return {
    ...withGaps(sent as Vehicle, newVehicle()),
    ...(isAbroad && { geoExtension: 'Yes' }),
    // Mostly it is worked out from the registration, and follows that.
    yearOfManufacture: isOwnYear ? sent.yearOfManufacture : undefined,
    // The insurer's own value is sent as if it was chosen, and not every back end tells both.
    idv: sent.idv ?? (sent.discountIdvPercent ? undefined : sent.modifiedIdv),
    electricalAccessories: isInsured(hasElectrical, electrical?.electronicAccessoriesDetails)
      ? electrical
      : undefined,
    nonElectricalAccesories: isInsured(hasOthers, others?.nonelectronicAccessoriesDetails)
      ? others
      : undefined,
    hdnDepreciation: chosen(sent.hdnDepreciation),
    hdnEngineProtector: chosen(sent.hdnEngineProtector),
    hdnFullInvoice: chosen(sent.hdnFullInvoice),
    fullInvoicePlan1: isSet(sent.hdnFullInvoice) ? isFirstPlan : undefined,
    hdnRoadSideAssistance: chosen(sent.hdnRoadSideAssistance),
    // Only who is covered has a sum.
    cpaCoverisRequired: sent.cpaCoverisRequired ?? (sent.cpaSumInsured ? 'Yes' : undefined),
    luxuryVehicle: chosen(sent.luxuryVehicle),
    validPUCAvailable: certificateIn(sent),
    isPreviousPolicyHolder:
      textOf(sent.isPreviousPolicyHolder) ??
      (sent.previousInsurerName === 'UNKNOWN' ? 'false' : undefined),
    financierName: sent.financierName ?? sent.isTwoWheelerFinancedValue,
    vehicleInspectionReport: textOf(sent.vehicleInspectionReport),
  };
}

function certificateIn({ PUCnumber, validPUCAvailable: told }: SentVehicle) {
  if (!PUCnumber && told === undefined) return undefined;
  return PUCnumber || isSet(told) ? 'yes' : 'no';
}

/** Where a quote doesn't say whether accessories are insured, those that it names are. */
function isInsured(flag?: Flag, named: readonly Accessory[] = []): boolean {
  return flag === undefined ? named.some((one) => one.NameOfElectronicAccessories) : isSet(flag);
}

function waiverIn(details: Flags): string {
  if (isSet(details['cpaCoverWithInternalAgent'])) return 'otherPolicy';
  if (isSet(details['standalonePAPolicy'])) return 'standPAPolicy';
  return isSet(details['noEffectiveDrivingLicense']) ? 'drivLicense' : '';
}

/** Documents by the flag that asks for them. */
const DOCUMENTS: Readonly<Record<string, string>> = {
  contactProofEligibility: 'Contact Number Proof',
  occupationProofEligibility: 'Occupation Proof',
  proposalFormEligibility: 'Proposal Form',
  previousPolicyCopyEligibility: 'Previous Policy Copy',
  invoiceDocumentEligibility: 'Invoice Copy',
  saleDeedDocumentEligibility: 'Sale deed document',
  panCardEligibility: 'Pan Card',
  from60Eligibility: 'Form 60',
  addressProofdocumentEligibility: 'Address Proof document',
  virDocumentEligibility: 'VIR document',
};

export function readReferral(reply: {
  policyDetail?: { duzRefferalRequired?: Flag; summaryPageDetails?: Flags };
}): Outcome<Partial<Pick<Referral, 'documents' | 'isNeeded'>>> {
  if (!reply.policyDetail) return accepted({});
  const { duzRefferalRequired, summaryPageDetails: asked = {} } = reply.policyDetail;
  return accepted({
    isNeeded: isSet(duzRefferalRequired),
    documents: Object.keys(DOCUMENTS)
      .filter((flag) => isSet(asked[flag]))
      .map((flag) => DOCUMENTS[flag]),
  });
}

export type Flag = boolean | string;
type Flags = Partial<Record<string, Flag>>;

/** Back ends set a flag in many ways: whatever stands there counts, but for a no. */
export function isSet(flag: Flag = ''): boolean {
  return !['', 'no', 'n', 'false', '0'].includes(String(flag).toLowerCase());
}

/** Texts, or records with a text in them */
export function readReasons(
  reply: readonly (string | Record<string, string>)[] = [],
): Outcome<readonly string[]> {
  return accepted(
    reply.map((one) => (typeof one === 'string' ? one : Object.values(one).join(' '))),
  );
}

type Row = NonNullable<SearchReply['data']>[0] & { refferalStatus?: string };

export interface FoundReply {
  AgentPendingQuotesResponse?: Omit<SearchReply, 'data'> & { data?: Row[] };
  QuoteDetailsForAgent?: SearchReply['QuoteDetailsForAgent'];
}

/** Stands among the states of quotes: referrals that the insurer has agreed to. */
export const APPROVED = 'AP';

export function readFoundMotor(
  { AgentPendingQuotesResponse: page = {}, QuoteDetailsForAgent }: FoundReply = {},
  search: QuoteSearch,
): Outcome<QuotePage> {
  const found = readSearch({ ...page, QuoteDetailsForAgent });
  if (!found.ok) return found;
  const { data: told = [] } = page;
  const states = new Map(told.map(({ quoteId, refferalStatus = '' }) => [quoteId, refferalStatus]));
  const rows = found.value.rows.map((row) => ({
    ...row,
    state: row.status === 'Q' ? (states.get(row.quoteId) ?? '') : '',
  }));
  // Other pages may follow one on which nothing is approved, but none on which there is nothing at all.
  if (search.status !== APPROVED || !told.length) return accepted({ ...found.value, rows });
  const { pages = Infinity } = found.value;
  return accepted({ pages, rows: rows.filter(({ state }) => state), isNarrowed: true });
}
