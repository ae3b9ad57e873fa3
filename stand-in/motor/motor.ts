/*
 * Builds a back end for motor insurance: a call of `motorBackEnd` turns an edition and its
 * settings into a product and the routes that serve it. A request for a price is converted to the
 * app's field names, checked, stored as a quote and answered with selected price fields. Later
 * requests find the quote by its id and calculate the price again from its record. The progress of
 * a referral is kept in `handedOver`: `saveMotorQuoteDetails` starts it, `updateDocumentUpload`
 * sets the count to 0, and `retrieveQuotes` then counts up to the decision. `GProposalService`
 * refuses a quote that needs approval until then.
 */
import { addYears, subDays } from 'date-fns';
import { normalizeReply } from '../../src/app/common/backend/normalize-reply';
import type { MotorEdition } from '../../src/app/vehicle-insurance/shared/motor-edition';
import {
  MOTOR_NUMBER_FIELDS,
  QuoteReply,
  readSavedMotorQuote,
} from '../../src/app/vehicle-insurance/shared/motor-replies';
import {
  renameFields,
  restoreFieldNames,
} from '../../src/app/vehicle-insurance/shared/motor-request';
import {
  LiabilityPolicy,
  MotorPrice,
  newMotorRecord,
} from '../../src/app/vehicle-insurance/shared/motor.model';
import { Answer, Call, need, Refusal, refuse, refusing, Routes } from '../core';
import { consentRoutes } from '../quotes/consent';
import { getDocument, listDocuments, upload } from '../quotes/documents';
import { handIn } from '../quotes/proposals';
import { Product, Quote } from '../quotes/quote';
import { findQuotes, Search } from '../quotes/search';
import { allQuotes, keepQuote, quoteOf, statusOf } from '../quotes/store';
import type { Writing } from '../quotes/writing';
import { AuthenticationBlock, authorise } from '../users';
import { modelOf, MOTOR_LOOK_UPS } from './look-ups';
import { PAPERS } from './papers';
import { isNew, priceData, pricesOf, SentMotor } from './price';

/**
 * The product announces this text for a stored document, and `DocumentUpload` compares each status
 * with it, so both must use the same constant.
 */
const UPLOADED = 'Document saved';

const FILE_ENDINGS =
  'pdf png jpg jpeg jpe gif tif tiff doc docx xls xlsx csv ppt pptx xps txt'.split(' ');

/**
 * How often the app has loaded each quote since all documents for the underwriter were uploaded.
 * From the second time on, the reply contains the underwriter's decision.
 */
const handedOver = new WeakMap<object, number>();
/** Count in `handedOver` while documents are missing. Adding 1 doesn't change it. */
const NOT_HEARD = -Infinity;

/**
 * This path has no edition in it and the request names just a policy, so the quote is looked up
 * among those of all products.
 */
const DOCUMENTS_THERE: Routes = {
  'POST /api/public/orvexpolicyservices/updateDocumentUpload': ({
    body,
  }: Call<{ policyId: string }>) => {
    const { policyId } = need(body, 'policyId');
    // The policy id isn't stored. It is derived again from each quote's id and compared, so
    // `policyIdOf` must give the same result as when the id was sent to the app.
    const quote = allQuotes().find(({ id }) => policyIdOf(id) === policyId);
    // Only a quote that still waits for its documents moves to 0. A repeated report therefore
    // doesn't set the count back, and a quote that was never handed over isn't added.
    if (quote && handedOver.get(quote) === NOT_HEARD) handedOver.set(quote, 0);
    return undefined;
  },
};

/**
 * Quote `123` has the policy id `E123`. Replies send this id to the app, which returns it when the
 * documents are complete.
 */
function policyIdOf(quoteId: string): string {
  return `E${quoteId}`;
}

/** Whether an underwriter has to approve the quote. */
function isReferred({ record }: Quote<SentMotor>): boolean {
  // The age is counted in whole years at the start of the policy: a vehicle of 10 years needs no
  // approval, one of 11 does. A luxury model is referred at any age.
  return isLuxury(record) || pricesOf(record).age > 10;
}

/**
 * The flag comes from the list of models, not from the request, so the app can't change it.
 */
function isLuxury({ vehicleDetails }: SentMotor): boolean {
  return !!modelOf(vehicleDetails.vehicleModelCode).isLuxury;
}

/**
 * These texts go to the app as `VIVOD_STATUS`.
 */
type Decision = 'Under review' | 'Approved' | 'Rejected';

/**
 * Returns the underwriter's decision, or undefined until the app has reported that the documents
 * are complete.
 */
function decisionOn(quote: Quote<SentMotor>): Decision | undefined {
  // A quote that was never handed over gets the same answer as one whose documents are missing.
  // Callers that must tell them apart use `handedOver.has`.
  const loadCount = handedOver.get(quote) ?? NOT_HEARD;
  if (loadCount === NOT_HEARD) return undefined;
  // `retrieveQuotes` adds 1 before it builds its reply. The first load thus sees 1 and is still
  // under review, and the second sees 2 and gets the decision.
  if (loadCount < 2) return 'Under review';
  // Approval ends at 20 whole years: a vehicle aged 20 is approved, one aged 21 is rejected.
  return pricesOf(quote.record).age > 20 ? 'Rejected' : 'Approved';
}

/**
 * False as well for a quote that needs no approval, so check `isReferred` too before turning a
 * quote away.
 */
function isApproved(quote: Quote<SentMotor>): boolean {
  return decisionOn(quote) === 'Approved';
}

/**
 * While a referral is open, its state hides the status in the store. `A` also covers the time when
 * documents are still missing, since there is no decision yet. Once approved, the quote shows its
 * stored status again, so that later steps become visible.
 */
function motorStatus(quote: Quote<SentMotor>): string {
  if (!handedOver.has(quote) || isApproved(quote)) return statusOf(quote);
  return decisionOn(quote) === 'Rejected' ? 'R' : 'A';
}

/**
 * Lists of field names, which `priced` uses to pick from the full price data. The type makes sure
 * that each name exists in `MotorPrice`.
 */
type PriceNames = readonly (keyof MotorPrice)[];
const TAXES: PriceNames = ['CGST', 'SGST', 'UTGST', 'IGST'];
const VALUES: PriceNames = ['MINIMUM_IDV', 'MAXIMUM_IDV', 'VEHICLE_AGE', 'FINAL_DISCOUNT'];
const NEW_PRICE: PriceNames = [
  ...(['QUOTE_ID', 'PREMIUM', 'IDV', 'TECHNICAL_DISCOUNT'] as const),
  ...[...VALUES, ...TAXES],
];

/** Settings that differ between the back ends for cars and two-wheelers. */
interface Place {
  services: string;
  /** Base path of the consent service. By default, `services`. */
  consents?: string;
  letters: string;
  /**
   * Accepted values of `typeOfCover`. A request for a price with another value is refused.
   */
  covers: readonly string[];
  about: Product<SentMotor>['about'];
  /** Price fields in replies to requests that save the vehicle's or the proposer's details. */
  savedPrice: PriceNames;
  /** Price fields in replies that contain a saved quote. */
  foundPrice: PriceNames;
  /** Set if saved quotes contain `quoteId`, `source` and `vivodDetails`. */
  tellsNumbers?: true;
  writing: readonly Writing[];
}

/**
 * Groups of names from which `savedPrice` and `foundPrice` can be put together.
 */
export const PRICE = { taxes: TAXES, values: VALUES };

/**
 * The helpers below share `product`, `edition` and the settings through the closure. The quotes
 * themselves are in the store and `handedOver` belongs to the module, so two back ends made here
 * share both.
 */
export function motorBackEnd(
  edition: MotorEdition,
  {
    about,
    consents,
    covers,
    foundPrice,
    letters,
    savedPrice,
    services,
    tellsNumbers,
    writing,
  }: Place,
) {
  // If the edition gives no separate name for the consent, its key serves as the name.
  const { key, name = key } = edition.product.consent;
  const product: Product<SentMotor> = {
    name: edition.product.name,
    letters,
    about,
    consent: { at: `${consents ?? services}/OTP`, names: [name] },
    tells: { writing, counts: true, uploaded: UPLOADED },
    block: ({ authenticationDetails }) => authenticationDetails,
    // The policy ends on the day before its anniversary: one year from 1 April 2025 runs until 31
    // March 2026.
    price: (record) => {
      const { due, start, years } = pricesOf(record);
      const expiryDate = subDays(addYears(start, years), 1);
      return { due, otherPrices: [], startDate: start, expiryDate, referral: 'STP' };
    },
    // A company has no first name of its own here, so its name takes that place. The address is
    // the permanent one, not the residence.
    customer: ({ proposerDetails: proposer, vehicleDetails }) => ({
      ...proposer,
      firstName: vehicleDetails.companyNameForCar || proposer.firstName,
      mobileNumber: proposer.mobileNo,
      address1: proposer.permanentAddress1,
      city: proposer.permanentCity,
      pinCode: proposer.permanentPincode,
    }),
    // A company needs neither a nominee nor a first name. An address of nine x's is filler text
    // and counts as missing.
    checkComplete: ({ proposerDetails: proposer, vehicleDetails: vehicle }) => {
      need(vehicle, 'engineNumber', 'chassisNumber');
      need(proposer, 'mobileNo', 'permanentAddress1', 'permanentPincode');
      if (!vehicle.companyNameForCar) need(proposer, 'nomineeName');
      refuse({
        'The proposer is not named': !proposer.firstName && !vehicle.companyNameForCar,
        'The address of the proposer is missing': proposer.permanentAddress1 === 'xxxxxxxxx',
      });
    },
    // Sends the quote through the app's own reader: `knownQuote` builds a reply with the back
    // end's names, and `readSavedMotorQuote` turns it into the parts of a record. Parts that the
    // reader doesn't return keep the values of a new record. `knownQuote` is declared further
    // down, which works because this function runs only after `motorBackEnd` has set it.
    pageModel: (quote) => {
      const savedReply = normalizeReply(knownQuote(quote), MOTOR_NUMBER_FIELDS) as QuoteReply;
      const saved = readSavedMotorQuote(savedReply, edition, quote.id);
      if (!saved.ok) throw new Refusal(saved.messages.join());
      return { ...newMotorRecord(), ...saved.value.parts };
    },
  };

  /**
   * Renames the record's fields. Pass `renameFields` for the back end's names, or
   * `restoreFieldNames` for the app's.
   */
  const withFieldNames = (record: SentMotor, change: typeof renameFields): SentMotor => ({
    ...record,
    vehicleDetails: change(
      record.vehicleDetails,
      edition.backEndFieldNames.vehicleDetails,
    ) as never,
    proposerDetails: change(record.proposerDetails, edition.backEndFieldNames.proposerDetails),
  });

  // The price is calculated from the record at each call, so it follows any change to the record,
  // and the checks in `pricesOf` run again too.
  const priced = (quote: Quote<SentMotor>, names: PriceNames) => {
    const data = priceData(quote.record, quote.id);
    return { DATA: Object.fromEntries(names.map((name) => [name, data[name]])) };
  };
  // An empty code is replaced as well, because `||` is used and not `??`.
  const refused = ({ code, message }: Refusal) => ({
    PREMIUMDETAILS: { Status: { StatusCode: code || 'E-0001', Message: message } },
  });
  // Makes the handler for both pricing routes. They differ in the price fields they return and in
  // `check`, which is passed for saved details but not for a first price.
  const price = (names: PriceNames, check?: (record: SentMotor) => void) =>
    refusing(refused, ({ body }: Call<SentMotor>) => {
      // The names must be restored first, since the checks, the price and the store work with the
      // app's names.
      const record = withFieldNames(body, restoreFieldNames);
      checkSent(record, edition);
      refuse({
        'The kind of cover is unknown': !covers.includes(record.vehicleDetails.typeOfCover),
      });
      const quote = keepQuote(product, record, check);
      // A request without a quote id is a first price, so its quote counts as unsaved. A later
      // request that carries the id clears the flag, and the status code tells the app which case
      // it was.
      quote.isUnsaved = !record.quoteId;
      const StatusCode = quote.isUnsaved ? 'S-0002' : 'S-0005';
      return { PREMIUMDETAILS: { Status: { StatusCode }, ...priced(quote, names) } };
    });

  // The full form of a quote, with the back end's field names. `pageModel` reads it whole and
  // `foundQuote` cuts it down. `vivodDetails` is filled from the handover on, but `VIVOD_STATUS`
  // stays null until the documents are reported.
  const knownQuote = (quote: Quote<SentMotor>) => ({
    request: {
      ...withFieldNames(quote.record, renameFields),
      source: isApproved(quote) ? 'Approved' : 'STP',
    },
    quoteId: quote.id,
    quoteStatus: motorStatus(quote),
    response: { PREMIUMDETAILS: { DATA: priceData(quote.record, quote.id) } },
    VIVOD_STATUS: decisionOn(quote) ?? null,
    vivodDetails: handedOver.has(quote) ? { vivodPolicyId: policyIdOf(quote.id) } : null,
  });

  // Reduces the authentication block to the agent's id and leaves out the quote id, the source and
  // the policy id unless `tellsNumbers` is set. The new `response` must come after `others`, whose
  // own `response` contains all price fields.
  const foundQuote = (quote: Quote<SentMotor>) => {
    const { quoteId, request, vivodDetails, ...others } = knownQuote(quote);
    const { authenticationDetails, source, vehicleDetails: vehicle, ...sent } = request;
    const { agentId } = authenticationDetails;
    // The record holds this flag as text, but the reply needs a boolean. Anything except `true`
    // becomes false.
    const vehicleInspectionReport = vehicle.vehicleInspectionReport === 'true';
    return {
      ...others,
      ...(tellsNumbers && { quoteId, vivodDetails }),
      request: {
        ...{ ...sent, quoteId: undefined, authenticationDetails: { agentId } },
        ...(tellsNumbers && { source }),
        vehicleDetails: { ...vehicle, vehicleInspectionReport },
      },
      response: { PREMIUMDETAILS: priced(quote, foundPrice) },
    };
  };

  const calls = `${services}${edition.servicePath}`;
  const referrals = `${services}${edition.referralPath}`;
  const quoteIn = (quoteId: string) => quoteOf(quoteId, product);

  const routes: Routes = {
    ...MOTOR_LOOK_UPS,
    ...DOCUMENTS_THERE,
    ...PAPERS,
    ...consentRoutes(product),
    [`POST ${calls}/CalculatePremium`]: price(NEW_PRICE),
    [`POST ${calls}/UpdateVehicleDetails`]: price(savedPrice, checkDetails),

    [`POST ${calls}/retrieveQuotes`]: refusing(
      ({ message }) => ({ result: { statusCode: 'E-054' }, data: { Message: message } }),
      ({ body }: Call<{ quoteId: string }>) => {
        const quote = quoteIn(need(body, 'quoteId').quoteId);
        // The comparison with undefined matters: 0 is a valid count and has to be raised, while a
        // quote without a referral must not get an entry.
        const looks = handedOver.get(quote);
        if (looks !== undefined) handedOver.set(quote, looks + 1);
        return foundQuote(quote);
      },
    ),

    [`POST ${calls}/getAgentPendingQuotes`]: refusing(
      ({ code, message }) => ({ QuoteDetailsForAgent: { statusCode: code, message } }),
      ({ body }: Call<Search & { authenticationDetails: AuthenticationBlock }>) => {
        const found = findQuotes(product, authorise(body.authenticationDetails), body);
        // Listing quotes doesn't raise the load count, so a decision doesn't come closer by
        // opening the list.
        const data = found.data.map(({ quoteId }) => {
          const quote = quoteIn(quoteId);
          const refferalStatus = isApproved(quote) ? 'Approved' : null;
          return { quoteId, status: motorStatus(quote), refferalStatus };
        });
        return { AgentPendingQuotesResponse: { ...found, data } };
      },
    ),

    [`POST ${calls}/GProposalService`]: refusing(
      ({ message }) => ({ SAVEDDETAILS: { Message: message } }),
      ({ body }: Call<Proposal>) => {
        need(body, 'quoteId', 'premium', 'isOTPVerified', 'userType');
        // The email address is needed just when the customer is to receive a link. Upper and lower
        // case make no difference.
        if (body.sendLinktoCustomer?.toLowerCase() === 'yes') need(body, 'emailId');
        const quote = quoteIn(body.quoteId);
        // This has to come before `handIn`, or a quote could be handed in while its review is
        // still open.
        refuse({
          'An underwriter has to approve this quote': isReferred(quote) && !isApproved(quote),
        });
        handIn(quote, body.authenticationDetails, body);
        return { PREMIUMDETAILS: { Status: { StatusCode: 'S-0005' } } };
      },
    ),

    // Tells the app which papers to ask for. Proof of occupation and the PAN card depend on the
    // model alone, so an old vehicle that isn't a luxury model is referred without them.
    [`POST ${referrals}/DocumentAuthentication`]: ({ query }) => {
      const quote = quoteIn(query['quoteId']);
      const isWanted = isLuxury(quote.record);
      return {
        policyDetail: {
          duzRefferalRequired: isReferred(quote),
          summaryPageDetails: {
            occupationProofEligibility: isWanted,
            panCardEligibility: isWanted,
            // A no-claim bonus of 50 % needs a copy of the previous policy, but no approval.
            previousPolicyCopyEligibility: quote.record.vehicleDetails.ncbprevious === '50',
          },
        },
      };
    },
    // Hands the quote to the underwriter. The policy id in the reply is the one that
    // `updateDocumentUpload` expects later.
    [`POST ${referrals}/saveMotorQuoteDetails`]: ({ query }) => {
      const quote = quoteIn(query['quoteId']);
      handedOver.set(quote, NOT_HEARD); // restarts the review, because the quote may have been corrected
      const documentResponse = { inwardCode: 'IN1', proposerCode: 'PR1' };
      return { documentResponse, vivodPolicyId: policyIdOf(quote.id), vivodQuoteNumber: quote.id };
    },

    // The app reads any text as success, so the reply is empty if a document was refused.
    [`POST ${calls}/DocumentUpload`]: ({ body }: Call<{ quoteId: string }[]>) => {
      // `upload` returns a handler for one document, but this request brings a list, so the
      // handler is called once per entry.
      const saveDocument = upload(product, FILE_ENDINGS) as Answer<object>;
      const replies = body.map((one) => saveDocument({ body: one } as never) as { status: string });
      return replies.every(({ status }) => status === UPLOADED) ? UPLOADED : undefined;
    },
    // Passes on the list alone and drops any other fields of the shared reply.
    [`GET ${calls}/DocumentDetails`]: (call) => {
      const { documents } = listDocuments(product)(call) as { documents?: object[] };
      return { documents };
    },
    [`GET ${calls}/GetDocument`]: getDocument,
  };
  return { product, routes };
}

interface Proposal {
  authenticationDetails: AuthenticationBlock;
  quoteId: string;
  premium: number;
  emailId: string;
  isOTPVerified: string;
  sendLinktoCustomer?: string;
  userType: string;
}

/**
 * Values that the app works out itself. They are typed as unknown because a request may hold
 * anything, so `checkSent` converts them before comparing.
 */
type Derived = Record<
  'productName' | 'policyTerm' | 'yearOfManufacture' | 'region' | 'previousPolicyType',
  unknown
> & { cpaCoverDetails?: Record<string, boolean>; fullInvoicePlan2?: string };

/** Refuses a request if a field is missing or if the app has calculated a wrong value. */
function checkSent(record: SentMotor, edition: MotorEdition): void {
  const {
    newVehicleProduct,
    vehiclePlaceholders,
    liabilityPolicyPlaceholders,
    registeredVehicleProduct,
  } = edition;
  const { authenticationDetails, proposerDetails, vehicleDetails } = record;
  const vehicle = vehicleDetails as typeof vehicleDetails & Derived;
  const sent = record as SentMotor & { posCode?: string; posOpted?: boolean; userType?: string };
  need(sent, 'userType');
  if (sent.posOpted) need(sent, 'posCode');
  need(proposerDetails as { occupation?: string }, 'occupation');
  if (!vehicle.companyNameForCar) need(proposerDetails, 'nomineeName');
  // These fields are required for a first price. A request with a quote id may leave them out.
  if (!record.quoteId)
    need(vehicle, ...(Object.keys(vehiclePlaceholders) as (keyof typeof vehicle)[]));
  // This kind of cover includes no liability, so the details of the existing liability policy have
  // to be sent.
  if (vehicle.typeOfCover === 'StandAlone') {
    need(
      record.existingTPPolicyDetails,
      ...(Object.keys(liabilityPolicyPlaceholders) as (keyof LiabilityPolicy)[]),
    );
  }
  // Each key is the message for the condition beside it. The year of manufacture must have four
  // digits and not exceed the last four characters of the registration date: with a date ending in
  // 2021, 2021 passes and 2022 is refused. A missing date gives NaN and passes here, but
  // `pricesOf` requires it.
  refuse({
    'Quotes come from the own agent': authenticationDetails.agentId !== 'RORO',
    'The kind of sale is wrong':
      vehicle.productName !== (isNew(record) ? newVehicleProduct : registeredVehicleProduct),
    'The year is wrong':
      !/^\d{4}$/.test(String(vehicle.yearOfManufacture)) ||
      Number(vehicle.yearOfManufacture) > Number(vehicle.vehicleRegDate?.slice(-4)),
    'The region is missing': !vehicle.region,
    'The plan of the full invoice is missing':
      vehicle.hdnFullInvoice &&
      ![vehicle.fullInvoicePlan1, vehicle.fullInvoicePlan2].includes('Yes'),
    'The bonus belongs to the former owner':
      vehicle.vechileOwnerShipChanged === 'Yes' && !!vehicle.ncbprevious,
    'The reason for no cover of the owner is missing':
      vehicle.typeOfCover !== 'StandAlone' &&
      vehicle.cpaCoverisRequired !== 'Yes' &&
      !Object.values(vehicle.cpaCoverDetails ?? {}).includes(true),
  });
}

/**
 * Runs when details are saved, not for a first price. Filler texts such as `xxxxx` are therefore
 * accepted while the user just wants a price, and refused here.
 */
function checkDetails(record: SentMotor): void {
  const { existingTPPolicyDetails: other, proposerDetails, vehicleDetails: vehicle } = record;
  need(vehicle, 'engineNumber', 'chassisNumber', 'previousInsurerName');
  need(proposerDetails, 'ResidenceAddressOne', 'ResidencePinCode', 'permanentAddress1');
  if (vehicle.typeOfCover === 'StandAlone') {
    need(other, 'tpInsurer', 'tpPolicyNumber', 'tpPolicyTerm');
  }
  refuse({
    'The number of the last policy is made up': vehicle.previousPolicyNo === 'xxxxx',
    'The nominee of the company is made up':
      !!vehicle.companyNameForCar && proposerDetails.nomineeName === 'xxxxxxxxx',
  });
}
