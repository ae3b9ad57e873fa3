/*
 * Fetches the choices, facts and checks that the sale of a vehicle policy needs from several
 * back-end services and turns their replies into `Outcome` values. A public method typically
 * builds a request body and passes it, together with a reader function, to small helpers that add
 * the base address and path before `ApiClient` sends it. The readers, some inline and some at the
 * end, decide whether a reply is accepted, refused or unclear. `MOTOR_EDITION` supplies the values
 * that differ between two-wheelers and cars. Checks that need several requests chain them with
 * `switchMap`, so a later request can use the earlier reply.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { catchError, map, Observable, of, switchMap } from 'rxjs';
import { environment } from '../../../environments/environment';
import { ApiClient, BaseAddressKey } from '../../common/backend/api-client';
import {
  createNumberFields,
  normalizeReply,
  NumberFields,
} from '../../common/backend/normalize-reply';
import {
  acceptedOutcome,
  NO_REPLY,
  Outcome,
  refusedOutcome,
  unclearOutcome,
} from '../../common/backend/outcome';
import { requireValue } from '../../common/backend/reply-values';
import { formatDate } from '../../common/fields/dates';
import { Globals } from '../../common/session/globals';
import { SellerService } from '../../common/session/seller.service';
import { getGstinOrNameErrorText, GstOwner, isPersonalGstin } from './gst.rules';
import { InspectionReport, Inspector, INSURER_APP } from './inspection.rules';
import { Flag, isFlagSet } from './motor-replies';
import { MOTOR_EDITION } from './motor.service';

export interface Place {
  city: string;
  state: string;
}

export interface Model {
  modelCode: string;
  modelName: string;
  engineCC?: string;
  seatingCapacity?: string;
  /** The weight in kilograms. The insurer's services return it for two-wheelers only. */
  grossVehicleWeight?: string;
  typeOfBody?: string;
  classOfVehicle?: string;
}

/**
 * What `readVehicleModelReply` learns about one model. A missing field means that the reply didn't
 * give the fact, which differs from a negative answer such as `false` or an empty list.
 */
export interface ModelFacts {
  seatingCapacity?: string;
  fuelType?: string;
  vehicleClass?: string;
  luxuryVehicle?: boolean;
  /** The vehicle uses that can be chosen for this model. By default, the general list of uses applies. */
  usages?: readonly string[];
  /** Whether the user still has to choose the owner's occupation. The insurer needs it for luxury models. */
  needsOccupation?: boolean;
  /**
   * A message from the insurer about the model. The sale can continue, because the price request decides whether the
   * model is insured.
   */
  insurerMessage?: string;
}

export interface ModelRequest {
  modelCode: string;
  regDate: string;
  productName: string;
  inceptionDate: string;
  registrationCity: string;
  occupation: string;
}

export interface Insurer {
  id: string;
  value: string;
}

/**
 * An option for one of four fields: where the vehicle is mostly driven, its body type, its ownership, and the kind of
 * its previous policy.
 */
export interface VehicleOption {
  kind: 'area' | 'body' | 'ownership' | 'policy';
  value: string;
}

/**
 * Has no `providedIn`, so it must be listed in the providers of a route, component or module. The
 * class stores no replies itself.
 */
@Injectable()
export class MotorLookUps {
  private readonly apiClient = inject(ApiClient);
  private readonly http = inject(HttpClient);
  private readonly globals = inject(Globals);
  private readonly sellerService = inject(SellerService);
  private readonly motorEdition = inject(MOTOR_EDITION);

  /** Returns the current date from the server, because the clock of the user's device may be wrong. */
  loadServerDate(): Observable<Date> {
    // A HEAD request to the page's own address is enough, because only the `Date` header is read.
    // A missing header becomes an invalid date through `NaN`. In that case, and if the request
    // fails, the device's clock is used, so callers always get a valid date.
    return this.http.head(document.baseURI, { observe: 'response', responseType: 'text' }).pipe(
      map(({ headers }) => new Date(headers.get('Date') ?? NaN)),
      map((date) => (Number.isNaN(date.getTime()) ? new Date() : date)),
      catchError(() => of(new Date())),
    );
  }

  loadRtoNames(): Observable<Outcome<readonly string[]>> {
    return this.getFromLookUpService(
      'validateRTOName',
      'the RTOs',
      (reply: { dataInfo: string[] }) => acceptedOutcome(requireValue(reply.dataInfo)),
    );
  }

  /**
   * An empty or missing list is accepted with the value `undefined`, so callers must expect
   * success without a place. A place that lacks its city or state gets '' for it.
   */
  loadPlaceOfRto(rtoName: string): Observable<Outcome<Place | undefined>> {
    return this.getFromLookUpService(
      'getCityAndState',
      'the RTO',
      ({
        dataInfo: [place] = [],
      }: { dataInfo?: { cityName?: string; stateName?: string }[] } = {}) =>
        acceptedOutcome(place && { city: place.cityName ?? '', state: place.stateName ?? '' }),
      { rtoName },
    );
  }

  loadMakes(): Observable<Outcome<readonly string[]>> {
    const { packageProductName: productName, subline } = this.motorEdition;
    // The reader drops makes without a name: `flatMap` removes the empty array that replaces an
    // empty value, so values "A", "" and "B" give "A" and "B".
    return this.postToService(
      'ZERUDIR_URL_PREFIX',
      'getAvailableMakes',
      'the makes',
      {
        subline,
        agentCode: environment.OWN_AGENT_CODE,
        productName,
        inceptionDate: '',
        creationDate: '',
        tranasactionType: 'NB',
      },
      (reply: { value?: string }[]) => acceptedOutcome(reply.flatMap(({ value }) => value || [])),
    );
  }

  /**
   * Models without a code are left out, because `loadModelFacts` identifies the model by its code.
   */
  loadModels(make: string): Observable<Outcome<readonly Model[]>> {
    const { packageProductName: productName, subline } = this.motorEdition;
    return this.postToService(
      'ZERUDIR_URL_PREFIX',
      'getModelsForMake',
      'the models',
      {
        subline,
        make,
        blackListedBranchCode: 'XX',
        productName,
        effectiveDate: '',
        effectiveEndDate: '',
        yom: '2022',
        registrationDate: '',
        creationDate: '',
      },
      (reply: Model[]) => acceptedOutcome(reply.filter(({ modelCode }) => modelCode)),
    );
  }

  loadModelFacts(request: ModelRequest): Observable<Outcome<ModelFacts>> {
    // The year is cut from the end of the registration date, so `regDate` must end with four
    // digits: "15/06/2021" gives "2021".
    const body = {
      ...request,
      region: 'East Region',
      yom: request.regDate.slice(-4),
      transactionType: 'NB',
      previousPolicyNo: '',
      policyPeriod: '',
      creationDate: '',
      planOption: '',
      endorsementType: '',
    };
    return this.postToService(
      'PUBLIC_WEB_URL_PREFIX',
      'getModelData',
      'the model',
      body,
      readVehicleModelReply,
    );
  }

  /**
   * Checks whether a PIN code is in the RTO's state. If the state's official spelling can't be loaded, a refusal may
   * only be due to the spelling, so it is returned as a failed request.
   */
  checkPincodeForRto(
    pinCode: string,
    rtoRegNo: string,
    stateName: string,
  ): Observable<Outcome<string>> {
    return this.loadStateSpelling(rtoRegNo, stateName).pipe(
      switchMap((officialStateOutcome) => {
        // If the official spelling is unavailable, the caller's spelling is tried. An accepted PIN
        // code then still counts, since a wrong spelling can only explain a refusal.
        const state = officialStateOutcome.ok ? officialStateOutcome.value : stateName;
        // With no state name at all there is nothing to compare the PIN code with, so the failed
        // look-up is returned and no second check is sent.
        if (!state) return of(officialStateOutcome);
        return this.checkPincodeInState(state, pinCode).pipe(
          map((pincodeOutcome) =>
            officialStateOutcome.ok || pincodeOutcome.ok ? pincodeOutcome : officialStateOutcome,
          ),
        );
      }),
    );
  }

  /** Returns the state as the service for PIN codes spells it. */
  private loadStateSpelling(rtoRegNo: string, stateName: string): Observable<Outcome<string>> {
    const emptyFields = {
      mastername1: '',
      mastername2: '',
      name: '',
      tranasactionType: '',
      creationDate: '',
    };
    const inceptionDate = formatDate(new Date());
    const body = { rto_Exception: false, ...emptyFields, inceptionDate, rtoRegNo, stateName };
    // Two requests are needed: the first finds the cities of the RTO, and the key of the first
    // city is then exchanged for the state. An empty or missing list gives `undefined`, which is
    // handled in the next step.
    return this.postToPlacesService('getRTO', body, (reply?: { cityList?: { key: string }[] }) =>
      acceptedOutcome(reply?.cityList?.[0]?.key),
    ).pipe(
      switchMap((cityOutcome) => {
        if (!cityOutcome.ok) return of(cityOutcome);
        if (!cityOutcome.value) return of(NO_REPLY); // the state's spelling can only be looked up by city
        return this.postToPlacesService(
          'getRegRegionZone',
          { regCity: cityOutcome.value, productName: '' },
          (reply: { regState: string }) => acceptedOutcome(requireValue(reply.regState)),
        );
      }),
    );
  }

  /**
   * Anything but the exact status "valid", including an empty reply, is a refusal. On success the
   * value is the state's name, not the PIN code.
   */
  private checkPincodeInState(stateName: string, pinCode: string): Observable<Outcome<string>> {
    return this.postToPlacesService(
      'checkPinCodeValidation',
      { pinCode, stateName },
      (reply?: { status?: string }) =>
        reply?.status === 'valid'
          ? acceptedOutcome(stateName)
          : refusedOutcome('Enter a PIN code in the state of the RTO'),
    );
  }

  loadVehicleOptions(): Observable<Outcome<readonly VehicleOption[]>> {
    return this.loadVehicleMasterData(readVehicleOptions);
  }

  loadVehicleUsages(): Observable<Outcome<readonly string[]>> {
    return this.loadVehicleMasterData((reply?: { typeOfUsages?: VehicleUsages }) =>
      acceptedOutcome(readVehicleUsages(reply?.typeOfUsages)),
    );
  }

  /**
   * The options and the usages come from the same operation with the same body, and only `read`
   * differs. A change to the body therefore affects both `loadVehicleOptions` and
   * `loadVehicleUsages`.
   */
  private loadVehicleMasterData<R, T>(read: (reply: R) => Outcome<T>): Observable<Outcome<T>> {
    const body = {
      productName: this.motorEdition.packageProductName,
      userName: environment.VIVOD_SERVICE_USER,
      customerType: 'IndividualCustomer',
      transactionType: 'NB',
    };
    return this.postToService(
      this.motorEdition.placesServiceBase,
      'getMasterData',
      'the vehicle',
      body,
      read,
    );
  }

  loadInsurers(): Observable<Outcome<readonly Insurer[]>> {
    // The code is compared exactly, including its lower-case "s". Any other code is a refusal with
    // an empty message, so only the code tells what happened.
    return this.getFromLookUpService(
      'PreviousInsurers',
      'the insurers',
      (reply: { status: { code: string }; DATA: unknown }) =>
        reply.status.code === 's-0010'
          ? acceptedOutcome(readInsurers(requireValue(reply.DATA)))
          : refusedOutcome('', reply.status.code),
    );
  }

  /** Returns the code and name of each branch, for example "12-NORTH-WEST". */
  loadInsurerBranches(companyCode: string): Observable<Outcome<readonly string[]>> {
    return this.postToPlacesService(
      'getCompanyBranches',
      { companyCode },
      (reply?: {
        COMPANYBRANCHES?: { COMPANYBRANCH?: Record<'BRANCH_CODE' | 'BRANCH_NAME', string>[] };
      }) => {
        // A reply without branches is accepted as an empty list, not treated as a failure.
        const { COMPANYBRANCH: branches = [] } = reply?.COMPANYBRANCHES ?? {};
        return acceptedOutcome(
          branches.map((branch) => `${branch.BRANCH_CODE}-${branch.BRANCH_NAME}`),
        );
      },
    );
  }

  /** Returns the first line of the address of a branch such as "12-NORTH-WEST". */
  loadBranchAddress(branchCodeAndName: string): Observable<Outcome<string>> {
    // Only the first hyphen separates code and name, so the rest is joined again: "12-NORTH-WEST"
    // gives the code "12" and the name "NORTH-WEST". This relies on branch codes that contain no
    // hyphen.
    const [branchCode, ...branchNameParts] = branchCodeAndName.split('-');
    return this.postToPlacesService(
      'getCompanyBranchAddress',
      { branchCode, name: branchNameParts.join('-') },
      (reply?: { COMPANYBRANCHADDRESSES?: { COMPANYBRANCHADDRESS?: { ADDRESS1?: string }[] } }) =>
        acceptedOutcome(reply?.COMPANYBRANCHADDRESSES?.COMPANYBRANCHADDRESS?.[0]?.ADDRESS1 ?? ''),
    );
  }

  loadInspectors(): Observable<Outcome<readonly Inspector[]>> {
    // The flag may arrive as text or boolean, so it is converted here and the rest of the app can
    // test it directly. A missing flag becomes `false`.
    return this.postToService(
      'PUBLIC_WEB_URL_PREFIX',
      'getServiceProviders',
      'the inspectors',
      environment.INSPECTORS_OF,
      (reply: (Inspector & { validationFlag?: Flag })[] = []) =>
        acceptedOutcome(
          reply.map((inspector) => ({
            ...inspector,
            validationFlag: isFlagSet(inspector.validationFlag),
          })),
        ),
      createNumberFields('length'),
    );
  }

  /**
   * Must be true before `loadInspectionReport` is called. For inspectors other than the insurer's
   * app, that method takes the operation's name from `integratedVIRServices`, and an inspector
   * without an entry would put "undefined" into the path.
   */
  canLookUpInspectionReport(inspector: string): boolean {
    return inspector === INSURER_APP || inspector in this.globals.integratedVIRServices;
  }

  /** `reportNumber` can be empty, because the vehicle's own numbers are enough to find a report. */
  loadInspectionReport(
    inspector: string,
    reportNumber: string,
    { chassisNumber, engineNumber, registrationNumber }: VehicleNumbers,
  ): Observable<Outcome<InspectionReport>> {
    const vehicleNumbers = {
      Chassis_Number: chassisNumber,
      Engine_Number: engineNumber,
      Registration_Number: registrationNumber,
    };
    // The insurer's app has its own operation, which also takes the report number and the user's
    // login name. The other inspectors are asked with the vehicle's numbers alone.
    if (inspector === INSURER_APP) {
      const loginUsername = this.globals.USERDTO?.userName;
      return this.postToService(
        'PUBLIC_WEB_URL_PREFIX',
        'getVIRGlobalSearchInfo',
        'the inspection',
        {
          ...vehicleNumbers,
          WebReferenceNumber: reportNumber,
          loginUsername,
          serviceProvider: inspector,
        },
        readInspectionReportFromApp,
      );
    }
    return this.postToService(
      'PUBLIC_WEB_URL_PREFIX',
      this.globals.integratedVIRServices[inspector],
      'the inspection',
      {
        ...vehicleNumbers,
        userName: environment.VIVOD_SERVICE_USER,
        serviceProviderName: inspector,
      },
      readInspectorReport,
    );
  }

  /** Checks whether a GST number is active and belongs to the owner. */
  checkGstin(gstin: string, owner: GstOwner, state: string): Observable<Outcome<string>> {
    // The number passes up to four checks, the cheapest first: local rules without a request, the
    // state's code, the validation for that state, and the registration. The first failure ends
    // the chain. If it succeeds, the value is the GST number itself.
    const problem = getGstinOrNameErrorText(gstin, owner);
    if (problem) return of(refusedOutcome(problem));
    return this.postToGstService(
      'getGSTStateCode',
      { state },
      (reply?: { GSTSTATECODES?: { GSTSTATECODE?: { STATE_CODE: string }[] } }) =>
        acceptedOutcome(reply?.GSTSTATECODES?.GSTSTATECODE?.[0]?.STATE_CODE),
    ).pipe(
      switchMap((stateCodeOutcome) => {
        if (!stateCodeOutcome.ok) return of(stateCodeOutcome);
        if (!stateCodeOutcome.value) return of(acceptedOutcome(gstin)); // without the state's code, the number can't be checked
        const body = {
          custGstNo: gstin,
          firstName: owner.firstName,
          lastName: owner.lastName,
          pinCode: '',
          stateCode: stateCodeOutcome.value,
          stateName: state,
          userName: environment.VIVOD_SERVICE_USER,
        };
        // A reply without a status doesn't count against the number. Any status other than
        // "success", in upper or lower case, is itself used as the text of the refusal.
        return this.postToGstService(
          'getGSTValidation',
          body,
          ({ status }: { status?: string } = {}) =>
            !status || status.toLowerCase() === 'success'
              ? acceptedOutcome(gstin)
              : refusedOutcome(status),
        );
      }),
      switchMap((validationOutcome) =>
        validationOutcome.ok ? this.checkGstRegistration(gstin, owner) : of(validationOutcome),
      ),
    );
  }

  private checkGstRegistration(gstin: string, owner: GstOwner): Observable<Outcome<string>> {
    // This seller setting decides how strict the check is. Without it, neither a different name
    // nor a service that is temporarily unable to answer stops the number.
    const mustOwnerNameMatch = this.sellerService.getSellerFlags().enableGstNameValidation;
    // The company's name takes precedence, and the owner's first name is used only if it is empty.
    // Both sides of the comparison are in upper case, so "Abc Ltd" matches "ABC LTD".
    const ownerName = (owner.companyName || owner.firstName).toUpperCase();
    return this.postToGstService(
      'getGstInformation',
      { GST_Number: gstin },
      ({
        errorMessage,
        lgnm,
        sts,
      }: { sts?: string; lgnm?: string; errorMessage?: string } = {}) => {
        if (sts === 'Active') {
          // Personal GST numbers are exempt from the comparison. For other numbers, a reply
          // without the legal name `lgnm` counts as a mismatch.
          const hasNameMismatch =
            mustOwnerNameMatch && !isPersonalGstin(gstin) && ownerName !== lgnm?.toUpperCase();
          return hasNameMismatch ? refusedOutcome(GST_NAME_MISMATCH) : acceptedOutcome(gstin);
        }
        // From here on the status isn't "Active". The order matters: no message means acceptance,
        // a message without the "try later" text means refusal, and only that text leads to the
        // choice below.
        if (!errorMessage) return acceptedOutcome(gstin);
        if (!errorMessage.includes(GST_TRY_LATER)) return refusedOutcome(errorMessage);
        return mustOwnerNameMatch ? unclearOutcome(errorMessage) : acceptedOutcome(gstin);
      },
    );
  }

  private getFromLookUpService<R, T>(
    operation: string,
    replyTopic: string,
    read: (reply: R) => Outcome<T>,
    query?: Record<string, string>,
  ): Observable<Outcome<T>> {
    const path = `/LookupService/${operation}`;
    return this.apiClient.get({ base: 'DUZ_COMMON_PATH', path, about: replyTopic, query }, read);
  }

  /** Sends a request about PIN codes, RTOs or insurers' branches. */
  private postToPlacesService<R, T>(
    operation: string,
    body: object,
    read: (reply: R) => Outcome<T>,
  ): Observable<Outcome<T>> {
    return this.postToService(
      this.motorEdition.placesServiceBase,
      operation,
      'the address',
      body,
      read,
    );
  }

  private postToGstService<R, T>(
    operation: string,
    body: object,
    read: (reply: R) => Outcome<T>,
  ): Observable<Outcome<T>> {
    return this.postToService('PUBLIC_WEB_URL_PREFIX', operation, 'the GST number', body, read);
  }

  /**
   * The common path of the POST requests. `R` is only the caller's assumption about the reply and
   * isn't checked at run time, so each `read` function has to cope with missing fields.
   */
  private postToService<R, T>(
    base: Extract<
      BaseAddressKey,
      'PUBLIC_WEB_URL_PREFIX' | 'VIVOD_URL_PREFIX' | 'ZERUDIR_URL_PREFIX'
    >,
    operation: string,
    replyTopic: string,
    body: object,
    read: (reply: R) => Outcome<T>,
    numberFields?: NumberFields,
  ): Observable<Outcome<T>> {
    // Built for each call, because `VIVOD_CONTEXT_PATH` is read from `Globals` and may be set
    // after this service is created.
    const servicePaths = {
      PUBLIC_WEB_URL_PREFIX: '/orvexpolicyservices',
      VIVOD_URL_PREFIX: this.globals.VIVOD_CONTEXT_PATH,
      ZERUDIR_URL_PREFIX: 'orvexpolicyservices',
    };
    const path = `${servicePaths[base]}/${operation}`;
    return this.apiClient.post(
      { base, path, about: replyTopic, numbers: numberFields },
      body,
      read,
    );
  }
}

export type VehicleNumbers = Record<
  'chassisNumber' | 'engineNumber' | 'registrationNumber',
  string
>;

/**
 * The GST service's message contains this text if numbers can't be checked at the moment. The GST number is then
 * accepted, unless the owner's name has to be checked, too.
 */
export const GST_TRY_LATER = 'Please Try again after sometime';

const GST_NAME_MISMATCH =
  'Mismatch in name - will be filed as B2C, Correct the Name as per GSTIN to file as B2B';

/**
 * Compared with the whole message, so any other wording would be passed on as `insurerMessage` and
 * wouldn't stop the sale.
 */
const MODEL_NOT_INSURED_MESSAGE = 'List Price details not available for selected Model';
/** The insurer's message about a luxury model if the request lacks the owner's occupation. */
const OCCUPATION_MISSING_MESSAGE = 'Occupation is not selected. Please select and proceed';

type VehicleUsages = { key: string; value: string }[];

/** The key "NULL" means that there are no uses to choose from. */
function readVehicleUsages(usages: VehicleUsages = []): readonly string[] {
  // Only the first entry is tested. An empty list has no first entry and also gives an empty
  // result.
  return usages[0]?.key === 'NULL' ? [] : usages.map(({ value }) => value);
}

export function readVehicleModelReply(reply: {
  errorMsg?: string;
  seatingCapacity?: string;
  fuelType?: string;
  classOfVehicle?: string;
  seatCapRange?: string[];
  typeOfUsages?: VehicleUsages;
  luxuryModel?: Flag;
}): Outcome<ModelFacts> {
  const { classOfVehicle, errorMsg = '', fuelType, luxuryModel, typeOfUsages } = reply;
  if (errorMsg === MODEL_NOT_INSURED_MESSAGE) return refusedOutcome(errorMsg);
  // A usable reply has at least one of these three. A message alone is enough, because the insurer
  // may send it instead of the facts.
  requireValue(errorMsg || fuelType || classOfVehicle);
  const needsOccupation = errorMsg === OCCUPATION_MISSING_MESSAGE;
  // Unknown and negative answers stay apart: without `luxuryModel`, `luxuryVehicle` is `undefined`
  // unless the occupation message proves a luxury model. Likewise, missing usages stay
  // `undefined`, so the general list applies, while the "NULL" key gives an empty list. The
  // occupation message isn't repeated in `insurerMessage`, since `needsOccupation` already conveys
  // it.
  return acceptedOutcome<ModelFacts>({
    seatingCapacity: reply.seatCapRange?.[0] ?? reply.seatingCapacity,
    fuelType,
    vehicleClass: classOfVehicle,
    luxuryVehicle:
      needsOccupation || (luxuryModel === undefined ? undefined : isFlagSet(luxuryModel)),
    usages: typeOfUsages && readVehicleUsages(typeOfUsages),
    needsOccupation,
    insurerMessage: needsOccupation ? '' : errorMsg,
  });
}

type OptionList = readonly (string | { value: string })[];

function readVehicleOptions({
  bodyTypes: bodies = [],
  prevoiusInsurancetype: policyKinds = [],
  vehicleMostlyDrivenOns: areas = [],
  vehicleOwnerships: ownerships = [],
}: {
  bodyTypes?: OptionList;
  vehicleMostlyDrivenOns?: OptionList;
  vehicleOwnerships?: OptionList;
  prevoiusInsurancetype?: OptionList;
} = {}): Outcome<readonly VehicleOption[]> {
  // Lists may mix plain texts and objects: for the kind "area", both "City" and an object with the
  // value "City" give the same option.
  const toOptions = (kind: VehicleOption['kind'], list: OptionList) =>
    list.map((option) => ({ kind, value: typeof option === 'string' ? option : option.value }));
  return acceptedOutcome([
    ...toOptions('area', areas),
    ...toOptions('body', bodies),
    ...toOptions('ownership', ownerships),
    ...toOptions('policy', policyKinds),
  ]);
}

/** The list of insurers, and each insurer in it, may be a string with JSON. */
export function readInsurers(data: unknown): readonly Insurer[] {
  // Repeats until the value is no longer a string, so JSON that was encoded twice is also
  // unpacked. Text that isn't JSON makes `JSON.parse` throw.
  const parseNested = (value: unknown): unknown =>
    typeof value === 'string' ? parseNested(JSON.parse(value)) : value;
  // Runs after the parsing, because the fields of an insurer can't be reached while it is still a
  // string.
  const entries = normalizeReply(
    (parseNested(data) as unknown[]).map(parseNested),
  ) as Partial<Insurer>[];
  // Removes entries without a name and the "unknown" placeholder in any mix of upper and lower
  // case, so neither can be chosen as an insurer.
  return entries.filter(
    (entry): entry is Insurer => !!entry.value && entry.value.toLowerCase() !== 'unknown',
  );
}

function readInspectionReportFromApp({
  approvedDate: date = '',
  response: status = '',
  virRefNumber: number = '',
}: {
  approvedDate?: string;
  response?: string;
  virRefNumber?: string;
}): Outcome<InspectionReport> {
  // The date can be the text "null", which would otherwise be shown or sent as if it were a date.
  return acceptedOutcome({ number, status, date: date === 'null' ? '' : date });
}

function readInspectorReport({
  errorMessage,
  recommended = '',
  referenceNo: number = '',
  reportDateTime: date = '',
  status,
}: Partial<
  Record<'errorMessage' | 'recommended' | 'referenceNo' | 'reportDateTime' | 'status', string>
>): Outcome<InspectionReport> {
  // A successful look-up isn't yet an approval. "Yes" becomes "Approved", while any other
  // recommendation is kept as the report's status.
  if (status === 'Success') {
    return acceptedOutcome({
      number,
      date,
      status: recommended === 'Yes' ? 'Approved' : recommended,
    });
  }
  if (status === 'Not Recommended') return acceptedOutcome({ number, date, status });
  // Any other status needs an error message to count as an answer. It is then accepted as a report
  // without number or date, so callers must look at its `status`.
  requireValue(errorMessage);
  return acceptedOutcome({ number: '', date: '', status: 'No Records Exist' });
}
