import { YesNo } from '../../common/common.model';
import { IN_RECORD, isSelf } from '../../common/kyc/kyc-parts';
import { asCustomer, termInWords } from '../../common/record/describe';
import { Product } from '../../common/record/product';
import { extraCovers } from '../shared/accident';
import { ESCALATION } from '../shared/covers';
import { readHomeProposer } from '../shared/home-replies';
import {
  Choice,
  HomeContent,
  HomePolicyRecord,
  HomeProduct,
  HomeProposer,
  HomeShield,
  pricedPart,
} from '../shared/home.model';
import { insuredParts } from '../shared/insured-parts';
import { priceLines } from '../shared/price-lines';
import { CONTENTS_COVERS } from './covers';

export interface HemavaraShield extends HomeShield {
  builtByConcrete: Choice;
  floor: string;
  roof: string;
  wall: string;
}

export interface HemavaraProduct extends HomeProduct {
  homeShield: HemavaraShield | null;
}

export interface HemavaraProposer extends HomeProposer {
  proposerNomineeSame: YesNo;
  form60: YesNo;
  form49: YesNo;
}

export interface HomePolicyDetails extends HomePolicyRecord {
  homeProduct: HemavaraProduct;
  proposer: HemavaraProposer;
  isOfflinePaymentDone: YesNo;
  offlineConsent: YesNo;
  offline: YesNo;
  isdirectCustomer: YesNo;
  isZozezaLoanApplicable: boolean;
  /** The expiry date of a partner bank's receipt was confirmed. */
  receiptCheck: YesNo;
  receiptExpiryDate?: string;
  eKYCVerified: YesNo;
  cKYCNumber?: string;
  /** "ravododUser", "ruvivoUser", "ostrelUser" or "zozezaUser" */
  usertype?: string;
  campaignCode?: string;
  ruvivoOffline?: YesNo;
  ruvivoDetails?: {
    ruvivoAccountManagerCode?: string;
    ruvivoCustomerId?: string;
    lgName?: string;
    loanNumber?: string;
  };
  zozezaDetails?: { loanNumber?: string };
}

export const HEMAVARA: Product<HomePolicyDetails> = {
  name: 'Hemavara',
  recordKey: 'homePolicyDetails',
  agentKey: 'auth',
  endsAtThankYou: true,
  root: '/home-insurance/hemavara',
  steps: {
    Home: ['', 'buildingGetQuote', 'contentsGetQuote'],
    'Plan and price': ['selectPlan'],
    Property: ['buildingDetails'],
    Proposer: ['proposerDetails'],
    'Check and pay': ['quoteSummary', 'Offlinepayments'],
  },
  skips: ({ homeProduct: { typeOfPolicy } }) => {
    if (typeOfPolicy === 'Home Building') return ['contentsGetQuote'];
    return typeOfPolicy === 'Home Content' ? ['buildingGetQuote'] : [];
  },
  summaryScreen: 'quoteSummary',
  offlineScreen: 'Offlinepayments',
  terms: 'Policy Document_Vudedev, Hemavara Policy.pdf',
  consent: { key: 'HMV', base: 'HMV_PATH', name: 'Hemavara', offlineStatus: 'afterotp' },
  kyc: {
    key: 'HMV',
    target: {
      ...IN_RECORD,
      proposer: (record) => record.proposer,
      insured: ({ homeProduct }) =>
        (homeProduct.homeShield?.listPAInsuredDetails ?? []).filter(isSelf),
      employees: ({ homeProduct }) =>
        (homeProduct.homeContent?.listPACoverEmployees ?? []).filter(isSelf),
    },
    save: { base: 'HMV_PATH', path: '/Product/Hemavara/Proposer' },
    readSaved: readHomeProposer,
  },
  isBankUser: ({ usertype }) => usertype === 'ruvivoUser',
  newRecord: newHomePolicy,
  quoteId: (record) => record.quoteId ?? '',
  premium: (record) => pricedPart(record)?.premium ?? 0,
  term: ({ homeProduct: { homeShield, homeContent } }) =>
    termInWords((homeShield ?? homeContent)?.periodOfInsurance),
  priceLines: (record) => priceLines(record, CONTENTS_COVERS),
  extraCovers: (record) => extraCovers(record, [ESCALATION]),
  cover: insuredParts,
  customer: ({ proposer }) =>
    asCustomer({ ...proposer, dateOfBirth: proposer.dateofBirth, emailId: proposer.email }),
};

export function newHomePolicy(): HomePolicyDetails {
  return {
    otpVerified: false,
    referalStatus: 'STP',
    isOfflinePaymentDone: 'No',
    isPaymentDone: 'No',
    sendLinkToCustomer: 'No',
    declarations: 'No',
    documentUpload: 'No',
    declarationsReject: 'No',
    rejectComment: '',
    offlineConsent: 'No',
    offline: 'No',
    isdirectCustomer: 'Yes',
    isLoanApplicable: false,
    isZozezaLoanApplicable: false,
    submitproposaltoOperations: 'No',
    receiptCheck: 'No',
    eKYCVerified: 'No',
    homeProduct: {
      propertyDetails: { commAddrSame: 'yes' },
      homeContent: newContentsSection(),
      homeShield: newBuildingSection(),
    },
    proposer: { proposerNomineeSame: 'No', validatePan: 'No', form60: 'No', form49: 'No' },
  };
}

export function newBuildingSection(): HemavaraShield {
  return {
    compoundwallSI: 0,
    esclationBenefits: 'No',
    coverTerrorismRisk: 'no',
    lossOfRent: 'no',
    alternateAccommodation: 'no',
    hypothecatedBankFinance: 'No',
    builtByConcrete: 'yes',
    floor: 'Concrete',
    paCoverInsured: 'no',
    proposerOwnerSame: 'Yes',
    roof: 'Concrete',
    twentyPersentageOfSI: 'no',
    wall: 'Concrete',
    paRelationShipSelf: false,
    paRelationShipSpouse: false,
  };
}

export function newContentsSection(): HomeContent {
  return {
    appliances: 'no',
    contents: 'no',
    externalEquipments: 'no',
    mobileEquipments: 'no',
    jewelleryValuables: 'no',
    appliancesValue: 0,
    baggage: 'no',
    externalEquipmentsValue: 0,
    paCoverEmployees: 'no',
    paintingValuables: 'No',
    perItemLimit: 'no',
    proposerOwnerSame: 'Yes',
    paRelationShipSelf: false,
    paRelationShipSpouse: false,
  };
}
