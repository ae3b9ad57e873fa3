import { accepted, Outcome, refused } from '../../common/backend/outcome';
import { readSearch, SearchReply } from '../../common/backend/product-replies';
import {
  entriesIn,
  listIn,
  needed,
  numberIn,
  reading,
  refusalIn,
  refusalOf,
  ResultReply,
  textIn,
} from '../../common/backend/reply-values';
import { withoutPlaceholders } from '../../common/backend/request-body';
import { QuotePage, QuoteSearch } from '../../common/common.model';
import { MotorEdition } from './motor-edition';
import { knownProposer, withOwnNames } from './motor-request';
import {
  AMOUNTS,
  MotorPrice,
  MotorRecord,
  newOtherPolicy,
  newVehicle,
  Referral,
  TEXTS,
  Vehicle,
} from './motor.model';
import { accessoriesOf } from './motor.rules';

type Value = number | string | null | undefined;

export interface PriceReply {
  PREMIUMDETAILS?: {
    Status?: { StatusCode?: string | null; Message?: string | null } | null;
    DATA?: Partial<Record<string, Value>> | null;
  } | null;
  result?: ResultReply | null;
}

const DONE = ['S-0002', 'S-0005'];

export function readPrice({ PREMIUMDETAILS: details, result }: PriceReply): Outcome<MotorPrice> {
  if (!details && result) return refusalOf(result);
  const { Message: message, StatusCode: code } = needed(details?.Status);
  if (!DONE.includes(code ?? '')) {
    // The code itself may be what there is to say.
    return / /.test(code ?? '') ? refused(code) : refusalIn(message, code);
  }
  const price = priceIn(needed(details!.DATA));
  needed(price.PREMIUM);
  return accepted(price);
}

function priceIn(data: Partial<Record<string, Value>>): MotorPrice {
  const amounts = AMOUNTS.map((name) => [name, numberIn(data[name])]);
  const texts = TEXTS.map((name) => [name, textIn(data[name]) || undefined]);
  return Object.fromEntries([...amounts, ...texts].filter(([, value]) => value !== undefined));
}

export function readMotorProposal(
  reply: PriceReply & { SAVEDDETAILS?: { Message?: string | null } | null },
): Outcome<string> {
  const { PREMIUMDETAILS: details, SAVEDDETAILS: saved } = reply;
  return DONE.includes(details?.Status?.StatusCode ?? '')
    ? accepted(saved?.Message ?? '')
    : refusalIn(saved?.Message ?? details?.Status?.Message);
}

export interface SavedMotor {
  parts: Partial<MotorRecord>;
}

export interface QuoteReply {
  request?: (Partial<MotorRecord> & { source?: string | null }) | null;
  quoteId?: string | null;
  quoteStatus?: string | null;
  response?: PriceReply | null;
  vivodDetails?: { vivodPolicyId?: Value } | null;
  VIVOD_STATUS?: string | null;
  data?: { Message?: string | null } | null;
  result?: ResultReply | null;
}

const NOT_SAVED = 'Unable to process data, please try after sometime';

const TYPED_AS_TEXT = [
  'seatingCapacity',
  'engineCapacityAmount',
  'ncbprevious',
  'cpaSumInsured',
  'tppdLimit',
] as const;
const SUMS = ['idv', 'modifiedIdv', 'loading', 'addlDiscount', 'voluntaryDeductible'] as const;
const CHOSEN = [
  'hdnDepreciation',
  'hdnEngineProtector',
  'hdnFullInvoice',
  'hdnRoadSideAssistance',
  'luxuryVehicle',
] as const;

/**
 * The record comes back as it was sent, but for what the back end has dropped. `askedFor`: the number of the
 * quote, which not every back end tells.
 */
export function readSavedMotor(
  reply: QuoteReply,
  edition: MotorEdition,
  askedFor: string,
): Outcome<SavedMotor> {
  const data = reply.response?.PREMIUMDETAILS?.DATA;
  if (!reply.request || !data) {
    return reply.data
      ? refusalIn(reply.data.Message, reply.result?.statusCode)
      : refused(NOT_SAVED);
  }
  const { authenticationDetails = {}, source, ...request } = entriesIn(reply.request);
  const { names, nobody, nobodyElse } = edition;
  const vehicle = withoutPlaceholders(
    abroadIn(withOwnNames(needed(request.vehicleDetails), names.vehicleDetails)),
    nobody,
  );
  for (const one of accessoriesOf(vehicle)) one.Value = textIn(one.Value);
  const other = { ...newOtherPolicy(), ...request.existingTPPolicyDetails };
  const proposer = knownProposer(
    withOwnNames(request.proposerDetails ?? {}, names.proposerDetails),
  );
  const chosen = reading(reading(vehicle, numberIn, ...SUMS), isSet, ...CHOSEN);
  const price = priceIn(data);
  const { FINAL_DISCOUNT: discount } = price;
  const isOwnDiscount = discount !== undefined && !!(chosen.loading || chosen.addlDiscount);
  const waiver = (vehicle as { cpaCoverDetails?: Flags }).cpaCoverDetails ?? {};
  return accepted({
    parts: {
      quoteId: reply.quoteId || askedFor,
      authenticationDetails,
      vehicleDetails: {
        ...newVehicle(),
        ...reading(chosen, textIn, ...TYPED_AS_TEXT),
        hdnDepreciation: !!chosen.hdnDepreciation,
      },
      proposerDetails: reading(
        proposer,
        textIn,
        'mobileNo',
        'permanentPincode',
        'ResidencePinCode',
      ),
      existingTPPolicyDetails:
        vehicle.typeOfCover === 'StandAlone' ? withoutPlaceholders(other, nobodyElse) : other,
      isNewUser: vehicle.registrationNumber ? 'No' : 'Yes',
      showhdnDepreciation: !!chosen.hdnDepreciation,
      cpaWaiwerReason: waiverIn(waiver),
      finalDiscount: isOwnDiscount ? String(Math.round(discount * 10000) / 100) : '',
      price,
      isFinal: !!proposer.ResidenceAddressOne,
      source: source ?? '',
      quoteStatus: textIn(reply.quoteStatus),
      isPaymentDone: reply.quoteStatus === 'B' ? 'Yes' : 'No',
      referral: {
        isNeeded: false,
        documents: [],
        reasons: [],
        policyId: textIn(reply.vivodDetails?.vivodPolicyId),
        answer: textIn(reply.VIVOD_STATUS),
      },
    },
  });
}

/** Some quotes have a field for damage and one for liability in neighbouring countries. */
function abroadIn(vehicle: object): MotorRecord['vehicleDetails'] {
  const { geographyExtension, isGeoExtension_Tp, ...others } = vehicle as Vehicle &
    Partial<Record<'geographyExtension' | 'isGeoExtension_Tp', string>>;
  const isAbroad = [geographyExtension, isGeoExtension_Tp].includes('Yes');
  return isAbroad ? { ...others, geoExtension: 'Yes' } : others;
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
  policyDetail: {
    duzRefferalRequired?: Flag;
    summaryPageDetails?: Flags | null;
  };
}): Outcome<Pick<Referral, 'documents' | 'isNeeded'>> {
  const { duzRefferalRequired, summaryPageDetails: asked } = needed(reply.policyDetail);
  return accepted({
    isNeeded: isSet(duzRefferalRequired),
    documents: Object.keys(DOCUMENTS)
      .filter((flag) => isSet(asked?.[flag]))
      .map((flag) => DOCUMENTS[flag]),
  });
}

export type Flag = boolean | number | string | null | undefined;
type Flags = Partial<Record<string, Flag>>;

/** Back ends set a flag in many ways: whatever stands there counts, but for a no. */
export function isSet(flag: Flag): boolean {
  return !['', 'no', 'n', 'false', '0', 'null'].includes(String(flag ?? '').toLowerCase());
}

/** Texts, or records with a text in them */
export function readReasons(reply: readonly unknown[] | null): Outcome<readonly string[]> {
  const textOf = (reason: unknown) =>
    typeof reason === 'string' ? reason : Object.values(reason ?? {}).join(' ');
  return accepted(listIn(reply).map(textOf));
}

type Rows = NonNullable<SearchReply['data']>;

export interface FoundReply {
  AgentPendingQuotesResponse?:
    (Omit<SearchReply, 'data'> & { data?: (Rows[0] & Referred)[] | null }) | null;
  QuoteDetailsForAgent?: SearchReply['QuoteDetailsForAgent'];
}

interface Referred {
  refferalStatus?: string | null;
}

/** Stands among the states of quotes: referrals that the insurer has agreed to. */
export const APPROVED = 'AP';

/** A search that finds nothing may do so without a word. `what`: for rows that tell no names. */
export function readFoundMotor(
  reply: FoundReply | null,
  search: QuoteSearch,
  what: string,
): Outcome<QuotePage> {
  const { AgentPendingQuotesResponse: page, QuoteDetailsForAgent } = reply ?? {};
  if (!page?.data && !QuoteDetailsForAgent) return accepted({ rows: [], pages: 0, total: 0 });
  const found = readSearch({ ...page, data: page?.data ?? undefined, QuoteDetailsForAgent });
  if (!found.ok) return found;
  const told = page?.data ?? [];
  const rows = found.value.rows.map((row, at) => ({
    ...row,
    proposerName: told[at].proposerName === undefined ? what : row.proposerName,
    isPaymentDone: row.status === 'B' ? ('Yes' as const) : ('No' as const),
    state: row.status === 'Q' ? (told[at].refferalStatus ?? '') : '',
  }));
  const { pages } = found.value;
  return search.status === APPROVED
    ? accepted({ pages, rows: rows.filter(({ state }) => state) })
    : accepted({ ...found.value, rows });
}
