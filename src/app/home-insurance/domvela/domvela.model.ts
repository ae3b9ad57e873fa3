import { AuthenticationData, YesNo } from '../../common/common.model';
import {
  HomeContent,
  HomePolicyRecord,
  HomeProduct,
  HomeProposer,
  HomeShield,
} from '../shared/home.model';

export interface DomvelaShield extends HomeShield {
  /** Missing until somebody has told. */
  isLoanApplicable?: YesNo;
  /** The lender. */
  financialInstituionName?: string;
  /** Only comes back. */
  buildingHeight?: number;
}

export interface DomvelaContent extends HomeContent {
  homeContentPlanType?: string;
  terrorism?: 'yes' | 'No';
  employeesCompensation: YesNo;
  noEmployeesCompensation?: number;
  listEmployeeCompensation?: { dateofBirth: string }[];
}

export interface DomvelaProduct extends HomeProduct {
  homeShield: DomvelaShield | null;
  homeContent: DomvelaContent | null;
  /** These only come back. */
  premiumAfterDiscount?: number;
  serviceTaxWithoutCess?: number;
  swachhCess?: number;
  krishiCess?: number;
}

export interface Domvela extends HomePolicyRecord {
  homeProduct: DomvelaProduct;
  proposer: HomeProposer & {
    kycDone: YesNo;
    eKYCVerified: YesNo;
    /** A partner bank's relationship manager, by code. */
    managerCode?: string;
    lgName?: string;
  };
  /** The same, where the bank has no codes for them. */
  rmName?: string;
  rmLocation?: string;
  /** A saved quote may tell of a payment that was noted. No request does, but for the report of that payment. */
  isOfflinePaymentDone?: YesNo;
  auth?: AuthenticationData;
}

export function newDomvela(): Domvela {
  return {
    isPaymentDone: 'No',
    sendLinkToCustomer: 'No',
    declarations: 'No',
    documentUpload: 'No',
    isLoanApplicable: false,
    referalStatus: 'STP',
    declarationsReject: 'No',
    rejectComment: '',
    submitproposaltoOperations: 'No',
    otpVerified: false,
    homeProduct: {
      propertyDetails: { commAddrSame: 'No' },
      homeShield: {
        proposerOwnerSame: 'Yes',
        compoundwallSI: 0,
        esclationBenefits: 'No',
        coverTerrorismRisk: 'No',
        lossOfRent: 'No',
        alternateAccommodation: 'No',
        hypothecatedBankFinance: 'No',
        paCoverInsured: 'No',
        paRelationShipSelf: false,
        paRelationShipSpouse: false,
      },
      homeContent: {
        proposerOwnerSame: 'Yes',
        contents: 'Yes',
        baggage: 'No',
        employeesCompensation: 'No',
        jewelleryValuables: 'No',
        thirdPartyLiability: 'No',
        tempResettlement: 'No',
        lossofCash: 'No',
        appliances: 'No',
        externalEquipments: 'No',
        mobileEquipments: 'No',
        paintingValuables: 'No',
        paCoverEmployees: 'No',
        paRelationShipSelf: false,
        paRelationShipSpouse: false,
      },
    },
    proposer: { kycDone: 'No', eKYCVerified: 'No', validatePan: 'No' },
  };
}
