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
const BRANCHES: Readonly<Record<string, string[]>> = { 12: ['NORTH-WEST', 'CITY'] };

const INSPECTORS = [
  'VIR Waived Off',
  'Employee',
  'Self Inspection',
  'RA ZAD Aro',
  'Axion service',
  'Camcom service',
  'Roadworthy Inspections',
];

const MODELS: Readonly<Record<string, readonly Model[]>> = {
  motorCycle: TWO_WHEELERS,
  privateCar: CARS,
};

export function modelOf(code?: string): Model {
  const model = [...TWO_WHEELERS, ...CARS].find((one) => one.code === code);
  if (!model) throw new Refusal('Unknown model');
  return model;
}

const timestamp = (date: Date) => format(date, 'dd/MM/yyyy HH:mm:ss');

/** By the last digit of the registration number, or of the chassis number. */
function inspected(number: string) {
  const yesterday = timestamp(subDays(new Date(), 1));
  const report = {
    status: 'Success',
    reportDateTime: yesterday,
    referenceNo: `VIR${number.slice(-4)}`,
  };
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

type Body = Record<string, string>;

/** Offices, PIN codes and branches: the same services at two addresses. */
function registers(base: string): Routes {
  return {
    [`POST ${base}/getRTO`]: ({ body }: Call<Body>) => {
      const office = Object.keys(RTOS).find((one) => one.startsWith(`${body['rtoRegNo']}-`));
      return { cityList: office ? [{ key: RTOS[office] }] : [] };
    },
    [`POST ${base}/getRegRegionZone`]: ({ body }: Call<Body>) => ({
      region: 'East Region',
      regZone: 'B',
      regState: stateOf(body['regCity']),
    }),
    [`POST ${base}/getMasterData`]: ({ body }: Call<Body>) => {
      need(body, 'productName', 'userName', 'customerType', 'transactionType');
      const list = (...values: string[]) => values.map((value) => ({ key: value, value }));
      return {
        vehicleMostlyDrivenOns: list('City roads', 'Highways', 'Village roads'),
        prevoiusInsurancetype: list('Comprehensive', 'Liability only', 'Separate OD and TP policy'),
      };
    },
    [`POST ${base}/checkPinCodeValidation`]: ({ body }: Call<Body>) => {
      need(body, 'pinCode', 'stateName');
      const first = { Maharashtra: '4', 'Tamil Nadu': '6', Delhi: '1' }[body['stateName']] ?? '';
      return { status: body['pinCode'].startsWith(first) ? 'valid' : 'invalid' };
    },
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
  return inspected(body['Registration_Number'] || body['Chassis_Number']);
};

export const MOTOR_LOOK_UPS: Routes = {
  [`GET ${COMMON}/validateRTOName`]: () => ({ dataInfo: Object.keys(RTOS) }),
  [`GET ${COMMON}/getCityAndState`]: ({ query }) => {
    const cityName = RTOS[query['rtoName']];
    return { dataInfo: cityName ? [{ cityName, stateName: stateOf(cityName) }] : [] };
  },
  [`GET ${COMMON}/PreviousInsurers`]: () => ({
    status: { code: 's-0010' },
    DATA: JSON.stringify(INSURERS.map((one) => JSON.stringify(one))),
  }),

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
        seatingCapacity: 2,
        typeOfBody,
      })),

  [`POST ${PUBLIC}/getModelData`]: ({ body }: Call<Body>) => {
    need(body, 'modelCode', 'regDate', 'productName', 'inceptionDate', 'registrationCity');
    const { isLuxury = false, price } = modelOf(body['modelCode']);
    const luxuryModel = isLuxury;
    if (!price) {
      return { errorMsg: 'List Price details not available for selected Model', luxuryModel };
    }
    if (isLuxury && !body['occupation']) {
      return { errorMsg: 'Occupation is not selected. Please select and proceed', luxuryModel };
    }
    return {
      seatingCapacity: 2,
      fuelType: 'Petrol',
      classOfVehicle: 'Private',
      typeOfUsages: [{ key: '1', value: 'Private' }],
      luxuryModel,
    };
  },

  ...registers(PUBLIC),
  ...registers('/api/vivod/vivodservices'),

  [`POST ${PUBLIC}/getServiceProviders`]: ({ body }: Call<Body>) => {
    need(body, 'branchCode', 'agentCode', 'oaCode');
    return INSPECTORS.map((serviceProviderName) => ({
      serviceProviderName,
      prefix: serviceProviderName.startsWith('Road') ? 'RW,QZ' : null,
      length: 8,
      validationFlag: serviceProviderName.startsWith('Road'),
      effectiveStartDate: `${writeDate(subDays(new Date(), 30))} 00:00:00`,
      effectiveEndDate: `${writeDate(addDays(new Date(), 30))} 00:00:00`,
    }));
  },
  [`POST ${PUBLIC}/getAxionInfo`]: report,
  [`POST ${PUBLIC}/getAAAInfo`]: report,
  [`POST ${PUBLIC}/getCamcomInfo`]: report,
  [`POST ${PUBLIC}/getVIRGlobalSearchInfo`]: ({ body }: Call<Body>) => ({
    approvedDate: timestamp(subDays(new Date(), 1)),
    virRefNumber: `KV${body['Registration_Number'].slice(-4)}`,
    response: 'Approved',
  }),

  [`POST ${PUBLIC}/getGSTStateCode`]: () => ({
    GSTSTATECODES: { GSTSTATECODE: [{ STATE_CODE: '27' }] },
  }),
  [`POST ${PUBLIC}/getGSTValidation`]: ({ body }: Call<Body>) => ({
    status: need(body, 'custGstNo', 'stateCode')['custGstNo'].startsWith(body['stateCode'])
      ? 'Success'
      : 'The GST number belongs to another state',
  }),
  [`POST ${PUBLIC}/getGstInformation`]: ({ body }: Call<Body>) =>
    need(body, 'GST_Number')['GST_Number'].endsWith('9')
      ? { sts: 'Cancelled', errorMessage: 'This GST registration was cancelled' }
      : { sts: 'Active', lgnm: 'NILGIRI TEA PRIVATE LIMITED' },

  [`POST ${PUBLIC}/getAlertMessageReason`]: () => ['The model is a luxury model'],
};
