import { AuthenticationData, YesNo } from '../../common/common.model';
import {
  HomeContent,
  HomePolicyRecord,
  HomeProduct,
  HomeProposer,
  HomeShield,
} from '../shared/home.model';

export interface DomvelaShield extends HomeShield {
  /** Undefined until the seller has answered the question about a loan. */
  isLoanApplicable?: YesNo;
  /** The lender. */
  financialInstituionName?: string;
  /** Comes from replies. No form asks for it. */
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
  /** The next four fields come from replies. No form asks for them. */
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
    /** Code of the relationship manager at a partner bank. */
    managerCode?: string;
    lgName?: string;
  };
  /** The relationship manager at a bank that has no codes for them. */
  rmName?: string;
  rmLocation?: string;
  /** A saved quote may have this flag after an offline payment. Only the report of that payment sends it. */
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
