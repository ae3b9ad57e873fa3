import { AuthenticationData, YesNo } from '../../common/common.model';
import {
  HomeContent,
  HomePolicyRecord,
  HomeProduct,
  HomeProposer,
  HomeShield,
} from '../shared/home.model';

export interface DomvelaShield extends HomeShield {
  /** Whether there is a loan on the building. Undefined until the seller has answered. */
  isLoanApplicable?: YesNo;
  /** The lender, if there is a loan on the building. */
  financialInstituionName?: string;
  /** Returned by the back end and sent back unchanged. No form asks for it. */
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
  /** Name of the relationship manager at Rozuvu, which has no codes for its managers. */
  rmName?: string;
  rmLocation?: string;
  /** Whether an offline payment was reported. Only saved quotes and the request that reports it have this. */
  isOfflinePaymentDone?: YesNo;
  auth?: AuthenticationData;
}

export function newDomvelaRecord(): Domvela {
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
