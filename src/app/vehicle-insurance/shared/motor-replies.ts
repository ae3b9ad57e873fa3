import {
  acceptedOutcome,
  Outcome,
  readRefusal,
  readRefusalOrFieldErrors,
  refusedOutcome,
  ResultReply,
} from '../../common/backend/outcome';
import {
  readQuotePage,
  readSavedQuoteRefusal,
  SearchReply,
} from '../../common/backend/product-replies';
import { readQuoteFlags } from '../../common/backend/quote-flags';
import { createNumberFields } from '../../common/backend/normalize-reply';
import { requireValue, addEmptyTextDefaults } from '../../common/backend/reply-values';
import { removePlaceholders } from '../../common/backend/request-body';
import { formatDateFromReply } from '../../common/fields/dates';
import { QuotePage, QuoteSearch } from '../../common/common.model';
import { MotorEdition } from './motor-edition';
import { withoutProposerPlaceholders, restoreFieldNames } from './motor-request';
import {
  Accessory,
  Channel,
  MotorPrice,
  MotorRecord,
  newLiabilityPolicy,
  newVehicleDetails,
  Proposer,
  Referral,
  Vehicle,
} from './motor.model';
import { formatDiscountPercent } from './motor.rules';

export const MOTOR_NUMBER_FIELDS = createNumberFields(
  'PREMIUM CGST SGST IGST UTGST IDV MINIMUM_IDV MAXIMUM_IDV',
  'TECHNICAL_DISCOUNT FINAL_DISCOUNT VEHICLE_AGE POLICY_TERM',
  'policyTerm tpPolicyTerm cpaPolicyTerm idv modifiedIdv discountIdvPercent loading addlDiscount voluntaryDeductible',
);

export interface PriceReply {
  PREMIUMDETAILS?: { Status?: { StatusCode?: string; Message?: string }; DATA?: MotorPrice };
  result?: ResultReply;
}

const SUCCESS_CODES = ['S-0002', 'S-0005'];

export function readMotorPrice({
  PREMIUMDETAILS: details,
  result,
}: PriceReply): Outcome<MotorPrice> {
  if (!details && result) return readRefusalOrFieldErrors(result);
  const { Message: message, StatusCode: codeOrMessage = '' } = requireValue(details?.Status);
  // Some refusals have their message in `StatusCode`. A code never contains a space.
  if (!SUCCESS_CODES.includes(codeOrMessage))
    return / /.test(codeOrMessage)
      ? refusedOutcome(codeOrMessage)
      : readRefusal(message, codeOrMessage);
  const price = requireValue(details!.DATA);
  requireValue(price.PREMIUM);
  return acceptedOutcome(price);
}

export function readProposalMessage({
  PREMIUMDETAILS: details,
  SAVEDDETAILS: saved,
}: PriceReply & { SAVEDDETAILS?: { Message?: string } }): Outcome<string> {
  return SUCCESS_CODES.includes(details?.Status?.StatusCode ?? '')
    ? acceptedOutcome(saved?.Message ?? '')
    : readRefusal(saved?.Message ?? details?.Status?.Message);
}

export interface SavedMotorQuote {
  parts: Partial<MotorRecord>;
}

export interface QuoteReply {
  request?: Partial<Pick<MotorRecord, 'authenticationDetails' | 'existingTPPolicyDetails'>> &
    Partial<Record<keyof Channel, Flag>> & {
      /** Some fields have another name than in the record, see `MotorEdition.backEndFieldNames`. */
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

/** The proposer's optional fields. Some back ends omit them from saved quotes if they are empty. */
const OPTIONAL_FIELDS: Proposer = { permanentAddress2: '', emailId: '', GSTIN: '', panNumber: '' };

const QUOTE_UNAVAILABLE = 'Unable to process data, please try after some time';

/**
 * Reads a saved quote. The reply repeats the request that saved the quote, but may omit fields. `requestedId`: the
 * quote's ID, in case the reply omits it.
 */
export function readSavedMotorQuote(
  reply: QuoteReply,
  {
    backEndFieldNames,
    newVehicleCoverType,
    vehiclePlaceholders,
    liabilityPolicyPlaceholders,
    registeredVehicleProduct,
    savesQuotesWithoutPrice,
  }: MotorEdition,
  requestedId: string,
): Outcome<SavedMotorQuote> {
  const { quoteStatus = '', request, vivodDetails, VIVOD_STATUS: reviewAnswer = '' } = reply;
  const price = reply.response?.PREMIUMDETAILS?.DATA ?? (savesQuotesWithoutPrice && {});
  if (!request || !price) {
    const isRefusal = reply.data || reply.result?.statusCode === 'E-054';
    return isRefusal ? readSavedQuoteRefusal(reply) : refusedOutcome(QUOTE_UNAVAILABLE);
  }
  const {
    cpaCoverDetails = {},
    policyTerm,
    ...sentVehicle
  }: SentVehicle = formatDateFields(
    restoreFieldNames(requireValue(request.vehicleDetails), backEndFieldNames.vehicleDetails),
  );
  const vehicle = removePlaceholders(readSavedVehicle(sentVehicle), vehiclePlaceholders);
  if (vehicle.typeOfCover === 'Bundled') vehicle.typeOfCover = newVehicleCoverType; // older quotes for cars have "Bundled", too
  // A vehicle counts as registered if the quote has its registration number or a previous policy. A previous policy
  // isn't enough for "Bundled" cover, which is for new vehicles.
  const {
    previousPolicyExpiryDate: previousPolicyExpiry,
    productName,
    registrationNumber,
  } = vehicle;
  const wasInsured = !!previousPolicyExpiry || productName === registeredVehicleProduct;
  const isRegistered =
    !!registrationNumber || (wasInsured && sentVehicle.typeOfCover !== 'Bundled');
  const liabilityPolicy = formatDateFields({
    ...newLiabilityPolicy(),
    ...request.existingTPPolicyDetails,
  });
  const proposerFields = formatDateFields(
    withoutProposerPlaceholders(
      restoreFieldNames(request.proposerDetails ?? {}, backEndFieldNames.proposerDetails),
    ),
  );
  const proposer = proposerFields.permanentAddress1
    ? addEmptyTextDefaults(proposerFields, OPTIONAL_FIELDS)
    : proposerFields;
  const { FINAL_DISCOUNT: discount } = price;
  const hasChosenDiscount = discount !== undefined && !!(vehicle.loading || vehicle.addlDiscount);
  return acceptedOutcome({
    parts: {
      quoteId: reply.quoteId || requestedId,
      authenticationDetails: request.authenticationDetails ?? {},
      vehicleDetails: vehicle,
      proposerDetails: proposer,
      channel: readSalesChannel(request),
      existingTPPolicyDetails:
        vehicle.typeOfCover === 'StandAlone'
          ? removePlaceholders(liabilityPolicy, liabilityPolicyPlaceholders)
          : newLiabilityPolicy(),
      isNewUser: isRegistered ? 'No' : 'Yes',
      ...(vehicle.hdnDepreciation !== undefined && {
        showhdnDepreciation: vehicle.hdnDepreciation,
      }),
      cpaWaiwerReason: readOwnerCoverDeclineReason(cpaCoverDetails),
      finalDiscount: hasChosenDiscount ? formatDiscountPercent(discount) : '',
      price: { POLICY_TERM: policyTerm, ...price }, // some back ends return the term only with the vehicle
      ...((proposer.ResidenceAddressOne || proposer.permanentAddress1) && { isFinal: true }),
      source: request.source ?? '',
      quoteStatus,
      isPaymentDone: readQuoteFlags(reply).isPaymentDone,
      referral: {
        isNeeded: false,
        documents: [],
        reasons: [],
        policyId: vivodDetails?.vivodPolicyId ?? '',
        answer: reviewAnswer,
      },
    },
  });
}

const DATE_FIELDS = new Set([
  ...['vehicleRegDate', 'previousPolicyExpiryDate', 'previousTPExpiryDate', 'PUCValidUpto'],
  ...['proposalDate', 'tpExpiryDate', 'dateOfBirth', 'nomineeDob', 'guardianDob'],
]);

/** Removes the times that some replies add to dates, because the forms can't show them. */
function formatDateFields<T extends object>(fields: T): T {
  const entries = Object.entries(fields).map(([name, value]: [string, unknown]) => [
    name,
    DATE_FIELDS.has(name) && typeof value === 'string' ? formatDateFromReply(value) : value,
  ]);
  return Object.fromEntries(entries) as T;
}

function readSalesChannel(request: Partial<Record<keyof Channel, Flag>>): Partial<Channel> {
  const { campaignName, posCode, posOpted, userType } = request;
  const channel = { userType, campaignName, posCode, posOpted: posOpted && isFlagSet(posOpted) };
  return channel as Partial<Channel>;
}

type SentVehicle = Partial<Vehicle> & {
  cpaCoverDetails?: Flags;
  policyTerm?: number;
  isTwoWheelerFinancedValue?: string;
  fullInvoicePlan2?: Flag;
  cover_elec_acc?: Flag;
  cover_non_elec_acc?: Flag;
};

/** Fields in which some back ends send 0 for a cover that wasn't chosen. */
const SUM_FIELDS = [
  'tppdLimit',
  'cpaSumInsured',
  'accidentCoverForPaidDriver',
  'paPaidDriverTerm',
  'personalAccidentCoverForUnnamedPassengers',
  'enhancedPACoverForCpa',
  'enhancedPACoverForPaidDriver',
  'enhancedPACoverForUnnamedPassengers',
] as const;

/** Fields in which some back ends send the text "null" if the vehicle's number is missing. */
const NUMBER_FIELDS = ['registrationNumber', 'chassisNumber'] as const;

/**
 * Returns the vehicle of a saved quote. Some quotes have two fields for cover in other countries, for damage and for
 * liability. A "Yes" in either switches `geoExtension` on.
 */
function readSavedVehicle({
  cover_elec_acc: electricalFlag,
  cover_non_elec_acc: nonElectricalFlag,
  ...sentVehicle
}: SentVehicle): Vehicle {
  for (const sumField of SUM_FIELDS)
    if (Number(sentVehicle[sumField]) === 0) delete sentVehicle[sumField];
  for (const numberField of NUMBER_FIELDS)
    if (sentVehicle[numberField] === 'null') delete sentVehicle[numberField];
  const hasSeparateManufactureYear = !sentVehicle.vehicleRegDate?.endsWith(
    sentVehicle.yearOfManufacture ?? '',
  );
  const coversAbroad = [sentVehicle.geographyExtension, sentVehicle.isGeoExtension_Tp].includes(
    'Yes',
  );
  // The full invoice cover has plan A (`fullInvoicePlan1`) and plan B. Some quotes contain only the chosen one.
  const firstPlanAnswer = isFlagSet(sentVehicle.fullInvoicePlan1) ? 'Yes' : 'No';
  const toBoolean = (flag?: Flag) => (flag === undefined ? undefined : isFlagSet(flag));
  const toTrueOrFalseText = (flag?: Flag) =>
    flag === undefined ? undefined : isFlagSet(flag) ? 'true' : 'false';
  const { electricalAccessories: electrical, nonElectricalAccesories: nonElectrical } = sentVehicle;
  return {
    ...addEmptyTextDefaults(sentVehicle as Vehicle, newVehicleDetails()),
    ...(coversAbroad && { geoExtension: 'Yes' }),
    // Undefined if it is the year of registration, because requests use that year by default.
    yearOfManufacture: hasSeparateManufactureYear ? sentVehicle.yearOfManufacture : undefined,
    // Some back ends return only `modifiedIdv`, the value that the user chose. If `discountIdvPercent` is 0 or missing,
    // the insurer's own value is the same.
    idv: sentVehicle.idv ?? (sentVehicle.discountIdvPercent ? undefined : sentVehicle.modifiedIdv),
    electricalAccessories: areAccessoriesInsured(
      electricalFlag,
      electrical?.electronicAccessoriesDetails,
    )
      ? electrical
      : undefined,
    nonElectricalAccesories: areAccessoriesInsured(
      nonElectricalFlag,
      nonElectrical?.nonelectronicAccessoriesDetails,
    )
      ? nonElectrical
      : undefined,
    hdnDepreciation: toBoolean(sentVehicle.hdnDepreciation),
    hdnEngineProtector: toBoolean(sentVehicle.hdnEngineProtector),
    hdnFullInvoice: toBoolean(sentVehicle.hdnFullInvoice),
    fullInvoicePlan1: isFlagSet(sentVehicle.hdnFullInvoice) ? firstPlanAnswer : undefined,
    hdnRoadSideAssistance: toBoolean(sentVehicle.hdnRoadSideAssistance),
    // If this answer is missing, a sum insured shows that the owner has accident cover.
    cpaCoverisRequired:
      sentVehicle.cpaCoverisRequired ?? (sentVehicle.cpaSumInsured ? 'Yes' : undefined),
    luxuryVehicle: toBoolean(sentVehicle.luxuryVehicle),
    validPUCAvailable: readPollutionCertificateAnswer(sentVehicle),
    isPreviousPolicyHolder:
      toTrueOrFalseText(sentVehicle.isPreviousPolicyHolder) ??
      (sentVehicle.previousInsurerName === 'UNKNOWN' ? 'false' : undefined),
    financierName: sentVehicle.financierName ?? sentVehicle.isTwoWheelerFinancedValue,
    vehicleInspectionReport: toTrueOrFalseText(sentVehicle.vehicleInspectionReport),
  };
}

function readPollutionCertificateAnswer({
  PUCnumber,
  validPUCAvailable: isAvailable,
}: SentVehicle) {
  if (!PUCnumber && isAvailable === undefined) return undefined;
  return PUCnumber || isFlagSet(isAvailable) ? 'yes' : 'no';
}

/** Returns the value of the flag. If the reply has no flag, returns whether any accessory has a name. */
function areAccessoriesInsured(flag?: Flag, accessories: readonly Accessory[] = []): boolean {
  return flag === undefined
    ? accessories.some((accessory) => accessory.NameOfElectronicAccessories)
    : isFlagSet(flag);
}

function readOwnerCoverDeclineReason(flags: Flags): string {
  if (isFlagSet(flags['cpaCoverWithInternalAgent'])) return 'otherPolicy';
  if (isFlagSet(flags['standalonePAPolicy'])) return 'standPAPolicy';
  return isFlagSet(flags['noEffectiveDrivingLicense']) ? 'drivLicense' : '';
}

const DOCUMENTS_BY_FLAG: Readonly<Record<string, string>> = {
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

export function readReferralRequirements(reply: {
  policyDetail?: { duzRefferalRequired?: Flag; summaryPageDetails?: Flags };
}): Outcome<Partial<Pick<Referral, 'documents' | 'isNeeded'>>> {
  if (!reply.policyDetail) return acceptedOutcome({});
  const { duzRefferalRequired, summaryPageDetails: flags = {} } = reply.policyDetail;
  return acceptedOutcome({
    isNeeded: isFlagSet(duzRefferalRequired),
    documents: Object.keys(DOCUMENTS_BY_FLAG)
      .filter((flag) => isFlagSet(flags[flag]))
      .map((flag) => DOCUMENTS_BY_FLAG[flag]),
  });
}

/**
 * Returns the policy ID from the reply to a submitted quote, or '' if the reply only has the codes that confirm the
 * submission.
 */
export function readSubmittedPolicyId({
  documentResponse: { inwardCode, proposerCode } = {},
  vivodPolicyId,
}: {
  documentResponse?: { inwardCode?: string; proposerCode?: string };
  vivodPolicyId?: string;
}): Outcome<string> {
  const isSubmissionConfirmed = !!inwardCode && !!proposerCode;
  return acceptedOutcome(
    isSubmissionConfirmed ? (vivodPolicyId ?? '') : requireValue(vivodPolicyId),
  );
}

export type Flag = boolean | string;
type Flags = Partial<Record<string, Flag>>;

/**
 * Whether a flag in a reply means "yes". Back ends write flags in many ways, so any text means "yes", except an empty
 * one and the words for "no".
 */
export function isFlagSet(flag: Flag = ''): boolean {
  return !['', 'no', 'n', 'false', '0'].includes(String(flag).toLowerCase());
}

export function readReferralReasons(
  reply: readonly (string | Record<string, string>)[] = [],
): Outcome<readonly string[]> {
  return acceptedOutcome(
    reply.map((reason) => (typeof reason === 'string' ? reason : Object.values(reason).join(' '))),
  );
}

type Row = NonNullable<SearchReply['data']>[0] & { refferalStatus?: string };

export interface QuoteSearchReply {
  AgentPendingQuotesResponse?: Omit<SearchReply, 'data'> & { data?: Row[] };
  QuoteDetailsForAgent?: SearchReply['QuoteDetailsForAgent'];
}

/**
 * The search filter for quotes that the insurer has approved after a review. The back end doesn't know this status, so
 * the app filters the results.
 */
export const APPROVED_STATUS = 'AP';

export function readFoundQuotes(
  { AgentPendingQuotesResponse: searchReply = {}, QuoteDetailsForAgent }: QuoteSearchReply = {},
  search: QuoteSearch,
): Outcome<QuotePage> {
  const foundPage = readQuotePage({ ...searchReply, QuoteDetailsForAgent });
  if (!foundPage.ok) return foundPage;
  const { data: foundRows = [] } = searchReply;
  const referralStatuses = new Map(
    foundRows.map(({ quoteId, refferalStatus = '' }) => [quoteId, refferalStatus]),
  );
  const rows = foundPage.value.rows.map((row) => ({
    ...row,
    state: row.status === 'Q' ? (referralStatuses.get(row.quoteId) ?? '') : '',
  }));
  // If the reply omits the number of pages, the search continues until the back end returns an empty page. Pages from
  // which the app removes all quotes don't end the search.
  if (search.status !== APPROVED_STATUS || !foundRows.length)
    return acceptedOutcome({ ...foundPage.value, rows });
  const { pages = Infinity } = foundPage.value;
  return acceptedOutcome({ pages, rows: rows.filter(({ state }) => state), hasRemovedRows: true });
}
