import { Base } from '../common/backend/api-client';
import { YesNo } from '../common/common.model';
import { Product } from '../common/record/product';
import { ModelDataService } from '../common/session/model-data.service';
import { DEVAZU_TAMRIN } from '../devazu-directcustomer/devazu-tamrin.model';
import { DEVAZU } from '../health-insurance/devazu/devazu.model';
import { KINFOLD } from '../health-insurance/kinfold/kinfold.model';
import { NIRVASA } from '../health-insurance/nirvasa/nirvasa.model';
import { THP } from '../health-insurance/thp/thp.model';
import { VAREL_TOPUP } from '../health-insurance/varel-topup/varel-topup.model';
import { HEALTH } from '../health/health.model';
import { DOMVELA } from '../home-insurance/domvela/domvela.model';
import { HEMAVARA } from '../home-insurance/hemavara/hemavara.model';
import { OLVANE } from '../olvane/olvane.model';
import { SAMPARA } from '../personalaccident-insurance/sampara/sampara.model';
import { REPAYO } from '../repayo/repayo.model';
import { BREVOLA } from '../sarvik/brevola.model';
import { DEVUDUD } from '../travel-insurance/devudud/devudud.model';
import { TRAVORA } from '../travel-insurance/travora/travora.model';
import { CAR } from '../vehicle-insurance/car-insurance/car-insurance.model';
import { TWO_WHEELER } from '../vehicle-insurance/two-wheeler-insurance/two-wheeler-insurance.model';

/** What a consent reads and writes in the records; no product has all of it. */
export interface ConsentRecord {
  quoteId?: string;
  declarations?: YesNo;
  offline?: YesNo;
  offlineConsent?: YesNo;
  otpVerified?: boolean;
  ruvivoOffline?: YesNo;
  userType?: string;
  usertype?: string;
  campaignCode?: string;
}

export interface ConsentProduct {
  product: Product<ConsentRecord>;
  /** The back end with the product's consent service, and the folder if it is not at the top. */
  base: Base;
  folder?: string;
  /** What the consent service calls the product, and when it checks a code, if differently. */
  name: string;
  nameAtCheck?: string;
  /** "named": the service wants to know the customer's name and e-mail address. */
  request?: 'named' | 'string';
  /** Brevola's service spells it differently. */
  statusField?: 'statusCode';

  /** The screen to which the customer returns. */
  summary: string;
  /** A customer without a sign-in returns with the quote id in the address. */
  customerLink?: true;
  /**
   * For products that can be paid offline: the status with which the thank-you screen opens once
   * the customer has agreed to that. With "afterotp" the consent service is told about it too.
   */
  offlineStatus?: 'afterotp' | 'offlinepayment';
  /** For whom the offline payment comes next, and its screen. */
  paysOffline?(record: ConsentRecord): boolean;
  offlineScreen?: string;
  /** Tells the service about an offline payment at the bank Ruvivo; `chosen` on the summary. */
  ruvivoOffline?(record: ConsentRecord, chosen: boolean, atCheck: boolean): YesNo | undefined;

  /** Notes the consent where the record has no room for it. */
  note?(pages: ModelDataService): void;
  /** The summary needs to know first which documents are missing. */
  checksDocuments?: true;
}

const isRuvivoUser = ({ userType, usertype }: ConsentRecord) =>
  [userType, usertype].some((type) => type === 'ruvivoUser' || type === 'RUVIVOUser');

/** The services expect "Yes" when a code is asked for, and "No" when it is checked. */
const ruvivoOffline: ConsentProduct['ruvivoOffline'] = (record, chosen, atCheck) => {
  const offline = chosen && isRuvivoUser(record);
  if (!atCheck) return offline ? 'Yes' : undefined;
  return offline || record.ruvivoOffline === 'Yes' ? 'No' : undefined;
};

const PAID_AT_BANK = {
  summary: 'policy-summary',
  offlineStatus: 'afterotp',
  paysOffline: isRuvivoUser,
  offlineScreen: 'offlinepayments',
  ruvivoOffline,
} as const;

const noteIn = (pageModel: string) => (pages: ModelDataService) =>
  void pages.setPageModel(pageModel, {
    ...pages.getPageModel<object>(pageModel),
    otpVerified: true,
  });
const noteByItself = (pages: ModelDataService) => void pages.setPageModel('otpVerified', true);

export const CONSENT_PRODUCTS: readonly ConsentProduct[] = [
  { ...PAID_AT_BANK, product: DEVAZU, base: 'AB_PATH', name: 'Devazu' },
  { ...PAID_AT_BANK, product: DEVAZU_TAMRIN, base: 'AB_PATH', name: 'DevazuTamrin' },
  { ...PAID_AT_BANK, product: THP, base: 'THP_PATH', name: 'THP1', nameAtCheck: 'Devazu' },
  {
    ...PAID_AT_BANK,
    product: VAREL_TOPUP,
    base: 'VTP_PATH',
    name: 'VarelTopUp',
    nameAtCheck: 'VTU',
    ruvivoOffline: (record, chosen, atCheck) =>
      atCheck && chosen && isRuvivoUser(record) ? 'Yes' : undefined,
  },
  {
    ...PAID_AT_BANK,
    product: HEALTH,
    base: 'VTP_PATH',
    name: 'Health',
    paysOffline: ({ campaignCode = '' }) => ['RUVIVO1', 'ruvivo1'].includes(campaignCode),
  },
  {
    ...PAID_AT_BANK,
    product: HEMAVARA,
    base: 'HMV_PATH',
    name: 'Hemavara',
    summary: 'quoteSummary',
    offlineScreen: 'Offlinepayments',
  },
  {
    product: BREVOLA,
    base: 'SVKBV_PATH',
    name: 'Brevola',
    statusField: 'statusCode',
    summary: 'summary',
    offlineStatus: 'afterotp',
  },
  {
    product: SAMPARA,
    base: 'SPB_PATH',
    name: 'Sampara',
    summary: 'coverage-ready',
    offlineStatus: 'offlinepayment',
  },
  {
    product: REPAYO,
    base: 'EMI_PATH',
    name: 'Repayo',
    request: 'string',
    summary: 'coverage-ready',
    offlineStatus: 'offlinepayment',
  },
  {
    product: NIRVASA,
    base: 'NVP_PATH',
    name: 'Nirvasa',
    summary: 'health-summary',
    customerLink: true,
    offlineStatus: 'offlinepayment',
    note: noteByItself,
  },
  { product: KINFOLD, base: 'KF_PATH', name: 'Kinfold', summary: 'policy-summary' },
  { product: TRAVORA, base: 'TRV_PATH', name: 'TravoraPlan', summary: 'quote-summary' },
  {
    product: DEVUDUD,
    base: 'DEVUDUD_PATH',
    name: 'ZORIVAZARIROZ',
    summary: 'wf-quote-summary',
    note: noteByItself,
  },
  {
    product: CAR,
    base: 'CAR_OTP_BASE_URL',
    name: 'CarInsurance',
    summary: 'quote-summary',
    note: noteIn('carModelOtherInfo'),
    checksDocuments: true,
  },
  {
    product: TWO_WHEELER,
    base: 'TW_OTP_BASE_URL',
    name: 'TwoWheelerInsurance',
    summary: 'quote-summary',
    note: noteIn('twModelOtherInfo'),
  },
  {
    product: DOMVELA,
    base: 'Domvela_path',
    folder: 'Services',
    name: 'Motor',
    request: 'named',
    summary: 'quoteSummary',
  },
  {
    product: OLVANE,
    base: 'Domvela_path',
    folder: 'Services',
    name: 'OLVANE',
    request: 'named',
    summary: 'policy-summary',
  },
];
