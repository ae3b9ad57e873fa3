/*
 * Defines the record that this product's screens edit and the request is built from, together with
 * the values of a new sale. The interfaces narrow the shared home types by adding this product's
 * own fields. The factory functions build new objects on every call, so two new records don't
 * share their sections.
 */
import { YesNo } from '../../common/common.model';
import { NEW_SALE_FLAGS } from '../../common/product/new-sale';
import {
  HomeContent,
  HomePolicyRecord,
  HomeProduct,
  HomeProposer,
  HomeShield,
  YesNoAnyCase,
} from '../shared/home.model';

export interface HemavaraShield extends HomeShield {
  builtByConcrete: YesNoAnyCase;
  floor: string;
  roof: string;
  wall: string;
}

/**
 * A null building section means that the building isn't insured. Code that reads its fields must
 * check for this first.
 */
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
  /**
   * This flag is separate from isLoanApplicable. A quote that a seller of Ruvivo takes over from
   * Zozeza can arrive with it set to true, and the loan answer saved afterwards must still win.
   */
  isZozezaLoanApplicable: boolean;
  /** Whether the expiry date of a partner bank's receipt was confirmed. */
  receiptCheck: YesNo;
  receiptExpiryDate?: string;
  eKYCVerified: YesNo;
  cKYCNumber?: string;
  /** Who sells the quote: "ravododUser", "ruvivoUser", "ostrelUser" or "zozezaUser" */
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

/**
 * Both sections are present at first, and neither the type of policy nor the loan answer is set,
 * so that "not answered yet" can be told from "no".
 */
export function newHemavaraRecord(): HomePolicyDetails {
  return {
    otpVerified: false,
    referalStatus: 'STP',
    ...NEW_SALE_FLAGS,
    declarationsReject: 'No',
    rejectComment: '',
    isdirectCustomer: 'Yes',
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

/**
 * The capitals in the answers differ by field: lossOfRent holds "no" but hypothecatedBankFinance
 * holds "No". Keep each spelling, because string comparisons are case-sensitive.
 */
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
    wall: 'Concrete',
    paRelationShipSelf: false,
    paRelationShipSpouse: false,
  };
}

/**
 * contentsValue and premium are left out on purpose of the defaults: undefined means nothing has
 * been chosen yet, whereas a null sum with a premium of 0 means that no goods are insured.
 */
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
