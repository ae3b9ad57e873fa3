/*
 * Answers the look-ups that the forms for cars and two-wheelers need: offices, makes and models,
 * insurers, inspections, PIN codes and GST numbers. The replies come from the fixed tables here
 * and in `models`, or are derived from digits of the request, so a tester can choose a result by
 * choosing a number. `registers` creates one group of routes, which `MOTOR_LOOK_UPS` includes
 * twice, under two paths and with two list formats. No state is kept between calls.
 */
import { addDays, format, subDays } from 'date-fns';
import { Call, need, Refusal, Routes } from '../core';
import { writeDate } from '../dates';
import { stateOf } from '../places';
import { CARS, Model, RTOS, TWO_WHEELERS } from './models';

const COMMON = '/api/duz/common/LookupService';
const PORTAL = '/api/portal/orvexpolicyservices';
const PUBLIC = '/api/public/orvexpolicyservices';

const INSURERS = [
  { id: '12', value: 'Narmada General Insurance' },
  { id: '27', value: 'Sagar Assurance' },
  { id: '99', value: 'UNKNOWN' },
];
/**
 * The keys are ids of `INSURERS`. An insurer without an entry here has an empty list of branches.
 */
const BRANCHES: Readonly<Record<string, string[]>> = { 12: ['NORTH-WEST', 'CITY'] };

/**
 * Companies that can inspect a vehicle. The first choice, "VIR Waived Off", means that no
 * inspection is needed.
 */
const INSPECTORS = ['VIR Waived Off', 'Axion service', 'Camcom service', 'Roadworthy Inspections'];

/**
 * The keys are the values of `subline` in requests.
 */
const MODELS: Readonly<Record<string, readonly Model[]>> = {
  motorCycle: TWO_WHEELERS,
  privateCar: CARS,
};

/**
 * Finds a model by its code among two-wheelers and cars alike, and throws a `Refusal` if there is
 * none. If both lists had the same code, the two-wheeler would win.
 */
export function modelOf(code?: string): Model {
  const model = [...TWO_WHEELERS, ...CARS].find((one) => one.code === code);
  if (!model) throw new Refusal('Unknown model');
  return model;
}

const timestamp = (date: Date) => format(date, 'dd/MM/yyyy HH:mm:ss');

/**
 * Returns an inspection report. The last digit of the registration or chassis number determines the
 * result.
 */
function inspected(number: string) {
  const yesterday = timestamp(subDays(new Date(), 1));
  const report = {
    status: 'Success',
    reportDateTime: yesterday,
    referenceNo: `VIR${number.slice(-4)}`,
  };
  // The changed fields follow the spread, so they replace those of `report`. For example,
  // KA01AB1234 ends in 4: its report has the number VIR1234 and a date that is a day ahead. Only 3
  // gives no report at all. Other digits, and letters, give a recommended vehicle with yesterday's
  // date.
  switch (number.at(-1)) {
    case '1':
      return { ...report, recommended: 'No' };
    case '2':
      return { ...report, status: 'Not Recommended' };
    case '3':
      return { errorMessage: 'There is no report for this vehicle' };
    case '4':
      return { ...report, recommended: 'Yes', reportDateTime: timestamp(addDays(new Date(), 1)) };
    case '5':
      return { ...report, recommended: 'Yes', reportDateTime: timestamp(new Date()) };
    default:
      return { ...report, recommended: 'Yes' };
  }
}

/**
 * Fields are typed as texts even if a request lacks them, so the compiler doesn't warn about
 * missing ones. Handlers call `need` for those they can't do without.
 */
type Body = Record<string, string>;

/**
 * The first digits of the PIN codes (`pin`) and GST numbers (`tax`) in each state. Requests must
 * name the state in capitals.
 */
const STATES: Readonly<Record<string, { pin: string; tax: string }>> = {
  DELHI: { pin: '1', tax: '07' },
  KARNATAKA: { pin: '5', tax: '29' },
  MAHARASHTRA: { pin: '4', tax: '27' },
  'TAMIL NADU': { pin: '6', tax: '33' },
};

/**
 * Returns the state in capitals, as the keys of `STATES` are written. The city must be one that
 * `stateOf` knows.
 */
export function registeredState(city: string): string {
  return stateOf(city)!.toUpperCase();
}

/**
 * Derives the seats from the body type alone, so a two-wheeler must not have a body type that is
 * also used in `CARS`.
 */
function seatsIn(body: string): number {
  return CARS.some((car) => car.body === body) ? 5 : 2;
}

/**
 * Returns each body type once, in the order of the models. Any product whose name doesn't start
 * with "MotorCycle" counts as a car.
 */
function bodiesOf(productName: string): string[] {
  const models = productName.startsWith('MotorCycle') ? TWO_WHEELERS : CARS;
  return [...new Set(models.map(({ body }) => body))];
}

/**
 * Gives the keys U0 for "Private" and U1 for "Hire or reward". `getModelData` takes the first
 * entry for models with private use only, so "Private" has to stay first.
 */
const USAGES = ['Private', 'Hire or reward'].map((value, at) => ({ key: `U${at}`, value }));

/**
 * Returns the look-up routes below the path `base`. `list` converts values into the format of lists
 * in these replies.
 */
function registers(base: string, list: (...values: string[]) => object): Routes {
  return {
    [`POST ${base}/getRTO`]: ({ body }: Call<Body>) => {
      // The hyphen belongs to the search text. Without it, MH1 would also find an office that
      // starts with MH12.
      const office = Object.keys(RTOS).find((one) => one.startsWith(`${body['rtoRegNo']}-`));
      return { cityList: office ? [{ key: RTOS[office] }] : [] };
    },
    [`POST ${base}/getRegRegionZone`]: ({ body }: Call<Body>) => ({
      region: 'East Region',
      regZone: 'B',
      regState: registeredState(body['regCity']),
    }),
    // Only two-wheelers get their usages here; for cars, the spread of `false` adds nothing.
    [`POST ${base}/getMasterData`]: ({ body }: Call<Body>) => {
      need(body, 'productName', 'userName', 'customerType', 'transactionType');
      return {
        ...(body['productName'].startsWith('MotorCycle') && { typeOfUsages: USAGES }),
        vehicleMostlyDrivenOns: list('City roads', 'Highways', 'Village roads'),
        bodyTypes: list(...bodiesOf(body['productName'])),
        vehicleOwnerships: list('First owner', 'Second owner', 'Leased'),
        prevoiusInsurancetype: list('Comprehensive', 'Liability only', 'Separate OD and TP policy'),
      };
    },
    [`POST ${base}/checkPinCodeValidation`]: ({ body }: Call<Body>) => {
      need(body, 'pinCode', 'stateName');
      // PIN code 560001 is valid for KARNATAKA, whose codes start with 5, but not for DELHI. For
      // an unknown state the code is compared with "nowhere", which no PIN code starts with, so
      // the reply is empty.
      const isThere = body['pinCode'].startsWith(STATES[body['stateName']]?.pin ?? 'nowhere');
      return isThere ? { status: 'valid' } : {};
    },
    // Branch codes are positions counted from 1: insurer 12 has NORTH-WEST as 1 and CITY as 2.
    [`POST ${base}/getCompanyBranches`]: ({ body }: Call<Body>) => ({
      COMPANYBRANCHES: {
        COMPANYBRANCH: (BRANCHES[need(body, 'companyCode')['companyCode']] ?? []).map(
          (BRANCH_NAME, at) => ({ BRANCH_CODE: at + 1, BRANCH_NAME }),
        ),
      },
    }),
    [`POST ${base}/getCompanyBranchAddress`]: ({ body }: Call<Body>) => ({
      COMPANYBRANCHADDRESSES: {
        COMPANYBRANCHADDRESS: [{ ADDRESS1: `${need(body, 'branchCode', 'name')['name']} Road` }],
      },
    }),
  };
}

const report = ({ body }: Call<Body>) => {
  need(body, 'userName', 'serviceProviderName');
  // `||` also skips an empty registration number, so a vehicle without one is judged by its
  // chassis number.
  return inspected(body['Registration_Number'] || body['Chassis_Number']);
};

export const MOTOR_LOOK_UPS: Routes = {
  [`GET ${COMMON}/validateRTOName`]: () => ({ dataInfo: Object.keys(RTOS) }),
  // An unknown office isn't an error; the reply then has an empty list.
  [`GET ${COMMON}/getCityAndState`]: ({ query }) => {
    const cityName = RTOS[query['rtoName']];
    return { dataInfo: cityName ? [{ cityName, stateName: stateOf(cityName) }] : [] };
  },
  // The list is encoded twice: `DATA` is a JSON text of an array whose elements are JSON texts
  // themselves. Whoever reads it has to parse the whole and then each element.
  [`GET ${COMMON}/PreviousInsurers`]: () => ({
    status: { code: 's-0010' },
    DATA: JSON.stringify(INSURERS.map((one) => JSON.stringify(one))),
  }),

  // The keys M0, M1 and so on are only positions. `getModelsForMake` compares the name of the
  // make, so requests there must send `value`, not `key`.
  [`POST ${PORTAL}/getAvailableMakes`]: ({ body }: Call<Body>) => {
    const models = MODELS[need(body, 'subline', 'agentCode')['subline']];
    return [...new Set(models.map(({ make }) => make))].map((value, at) => ({
      key: `M${at}`,
      value,
    }));
  },
  [`POST ${PORTAL}/getModelsForMake`]: ({ body }: Call<Body>) =>
    MODELS[need(body, 'subline', 'make')['subline']]
      .filter(({ make }) => make === body['make'])
      .map(({ body: typeOfBody, cc, code, name }) => ({
        modelCode: code,
        modelName: name,
        engineCC: cc,
        seatingCapacity: seatsIn(typeOfBody),
        ...(body['subline'] === 'motorCycle' && { grossVehicleWeight: 290 }),
        typeOfBody,
        classOfVehicle: 'Private',
      })),

  [`POST ${PUBLIC}/getModelData`]: ({ body }: Call<Body>) => {
    need(body, 'modelCode', 'regDate', 'productName', 'inceptionDate');
    const { body: bodyType, isForAnyUse, isLuxury = false, price } = modelOf(body['modelCode']);
    const luxuryModel = isLuxury;
    // The price is tested before the occupation, so nobody is asked for an occupation for a model
    // that has no list price. Both error replies still tell whether it is a luxury model.
    if (!price) {
      return { errorMsg: 'List Price details not available for selected Model', luxuryModel };
    }
    if (isLuxury && !body['occupation']) {
      return { errorMsg: 'Occupation is not selected. Please select and proceed', luxuryModel };
    }
    return {
      seatingCapacity: seatsIn(bodyType),
      fuelType: 'Petrol',
      classOfVehicle: 'Private',
      typeOfUsages: isForAnyUse ? undefined : USAGES.slice(0, 1),
      luxuryModel,
    };
  },

  ...registers(PUBLIC, (...values) => values.map((value) => ({ key: value, value }))),
  ...registers('/api/vivod/vivodservices', (...values) => values),

  // All inspectors are valid from 30 days ago until 30 days from now, whatever the current date
  // is. Only "Roadworthy Inspections" has prefixes and the validation flag "Y".
  [`POST ${PUBLIC}/getServiceProviders`]: ({ body }: Call<Body>) => {
    need(body, 'branchCode', 'agentCode', 'oaCode');
    return INSPECTORS.map((serviceProviderName) => ({
      serviceProviderName,
      prefix: serviceProviderName.startsWith('Road') ? 'RW,QZ' : null,
      length: 8,
      validationFlag: serviceProviderName.startsWith('Road') ? 'Y' : 'N',
      effectiveStartDate: `${writeDate(subDays(new Date(), 30))} 00:00:00`,
      effectiveEndDate: `${writeDate(addDays(new Date(), 30))} 00:00:00`,
    }));
  },
  [`POST ${PUBLIC}/getAxionInfo`]: report,
  [`POST ${PUBLIC}/getAAAInfo`]: report,
  [`POST ${PUBLIC}/getCamcomInfo`]: report,
  // Approves every vehicle as of yesterday. A reference number in the request is returned
  // unchanged; otherwise one is made from the last four characters of the registration number,
  // which must then be present.
  [`POST ${PUBLIC}/getVIRGlobalSearchInfo`]: ({ body }: Call<Body>) => ({
    approvedDate: timestamp(subDays(new Date(), 1)),
    virRefNumber: body['WebReferenceNumber'] || `KV${body['Registration_Number'].slice(-4)}`,
    response: 'Approved',
  }),

  // An unknown state, or one not in capitals, gives `null` instead of an empty list.
  [`POST ${PUBLIC}/getGSTStateCode`]: ({ body }: Call<Body>) => {
    const state = STATES[need(body, 'state')['state']];
    return { GSTSTATECODES: state ? { GSTSTATECODE: [{ STATE_CODE: state.tax }] } : null };
  },
  /**
   * Checks a GST number. The reply is empty if the number is valid and belongs to a person instead
   * of a company.
   */
  [`POST ${PUBLIC}/getGSTValidation`]: ({ body }: Call<Body>) => {
    const { custGstNo, stateCode } = need(body, 'custGstNo', 'stateCode');
    // `stateCode` is the number that `getGSTStateCode` returns, such as 27 for MAHARASHTRA, not
    // the name of the state.
    if (!custGstNo.startsWith(stateCode)) {
      return { status: 'The GST number belongs to another state' };
    }
    // A GST number has two digits for the state and then the holder's PAN, whose fourth letter is
    // P for a person. That letter is at index 5, as in 27ABCP.
    return custGstNo[5] === 'P' ? undefined : { status: 'Success' };
  },
  // A number ending in 9 gives a cancelled registration, and any other an active one with a fixed
  // company name.
  [`POST ${PUBLIC}/getGstInformation`]: ({ body }: Call<Body>) =>
    need(body, 'GST_Number')['GST_Number'].endsWith('9')
      ? { sts: 'Cancelled', errorMessage: 'This GST registration was cancelled' }
      : { sts: 'Active', lgnm: 'NILGIRI TEA PRIVATE LIMITED' },

  [`POST ${PUBLIC}/getAlertMessageReason`]: () => ['The model is a luxury model'],
};
