import { Address } from '../backend/api-client';
import { accepted, refused } from '../backend/replies';
import { YesNo } from '../common.model';
import { Outcome } from '../record/step';
import { KycDetails, KycTarget } from './kyc-details';

export interface KycProduct<R extends object = object> {
  /** The product's `kycKey` */
  key: string;
  /** Where the record is, if not under the product's own key. */
  recordKey?: string;
  target: KycTarget<R>;
  save: Address;
  readSaved(reply: unknown): Outcome;
  /** The next screen. */
  summary(record: R): string;
  /** Customers who consent on the proposer's screen stay there. */
  staysAtProposer?(record: R): boolean;
  /** The name of the quote id in the summary's address, if not "quoteid". */
  quoteParameter?: 'quoteId';

  /** The summary tells that a check has failed. */
  tellsFailure?: true;
  /** A failed check stays in this browser. */
  keepsFailure?: true;
  /** What the provider's own check finds is saved at once, not with the next request. */
  savesJourney?: true;
  /** For products that cost more in some states than in others. */
  price?: KycPrice<R>;
}

export interface KycPrice<R extends object = object> {
  address: Address;
  /** The part of the record that tells where the customer lives. */
  home(record: R): { state?: string };
  /** Takes the new price into the record; false when there is none. */
  take(record: R, reply: unknown): boolean;
}

interface KycRecord {
  eKYCVerified?: string;
  cKYCNumber?: string;
}

interface Insured {
  relationshipWithProposer?: string;
}

interface HealthRecord<Q = object> extends KycRecord {
  quoteId: string;
  proposerDetailsData: { state?: string };
  insuredDetailsData: Insured[];
  calculatePremiumData: { policyStartDate?: string; policyExpiryDate?: string };
  premiumQuoteDetails: Q[];
  referalReason?: string;
}

interface PersonalRecord extends KycRecord {
  proposerDetails: object;
  insuredDetails: Insured[];
}

interface BrevolaRecord extends KycRecord {
  proposerDetails: object;
  insuredDetails: { insuredRelationshipWithProposer?: string }[];
}

interface KinfoldRecord extends KycRecord {
  quoteId: string;
  proposerInfo: object;
  contactDetails: { state?: string };
  insuredDetails: { insuredInformation: Insured }[];
  premiumQuoteDetails: object[];
}

interface HemavaraRecord extends KycRecord {
  proposer: object;
  homeProduct: { homeShield?: { listPAInsuredDetails?: Insured[] } | null };
}

interface DomvelaRecord {
  proposer: { kycDone?: string };
}

interface SavedQuoteReply {
  PREMIUMDETAILS: { QuoteDetails?: object; Result?: { message?: string; statusCode?: string } };
}

interface YearQuote {
  policyStartDate?: string;
  policyExpiryDate?: string;
}

interface PriceReply {
  PREMIUMDETAILS: {
    QuoteId?: string;
    OneYearQuoteDetails: YearQuote;
    TwoYearQuoteDetails: YearQuote;
    ThreeYearQuoteDetails: YearQuote;
    referalReason?: string;
  };
}

interface KinfoldPriceReply {
  PREMIUMDETAILS: { DATA?: { QUOTEDETAILS?: { QUOTE_ID: string }[] } };
}

const isSelf = (insured: Insured) => insured.relationshipWithProposer === 'Self';

/** The address for letters stays as it was entered. */
const permanentAddress = (details: KycDetails) => ({
  permanentAddress1: details.address1,
  permanentAddress2: details.address2,
  permanentAddress3: details.address3,
  permanentAddress4: details.address4,
  permanentCity: details.city,
  permanentState: details.state,
  middleName: details.middleName,
  panNumber: details.panNumber || null,
});

const bothAddresses = (details: KycDetails) => ({
  ...permanentAddress(details),
  address1: details.address1,
  address2: details.address2,
  address3: details.address3,
  address4: details.address4,
  city: details.city?.toUpperCase(),
  state: details.state,
});

const IN_RECORD = {
  isVerified: (record: KycRecord) => record.eKYCVerified === 'Yes',
  mark: (record: KycRecord, verified: YesNo) => void (record.eKYCVerified = verified),
  inRecord: ({ ckycNo }: KycDetails) => ({ cKYCNumber: ckycNo }),
  inProposer: permanentAddress,
};

/** Both addresses, and no number but the register's. */
const WHOLE = {
  inRecord: ({ ckycNo }: KycDetails) => ({ cKYCNumber: ckycNo ?? '' }),
  inProposer: bothAddresses,
};

const HEALTH_TARGET: KycTarget<HealthRecord> = {
  ...IN_RECORD,
  proposer: (record) => record.proposerDetailsData,
  insured: (record) => record.insuredDetailsData.filter(isSelf),
};

const PERSONAL_TARGET: KycTarget<PersonalRecord> = {
  ...IN_RECORD,
  proposer: (record) => record.proposerDetails,
  insured: (record) => record.insuredDetails.filter(isSelf),
};

const HEALTH = {
  target: HEALTH_TARGET,
  readSaved: ({ PREMIUMDETAILS: { QuoteDetails, Result } }: SavedQuoteReply) =>
    QuoteDetails ? accepted(undefined) : refused(Result?.message, Result?.statusCode),
  tellsFailure: true,
} as const;

const PERSONAL = {
  target: PERSONAL_TARGET,
  readSaved: (reply: { result?: { Success?: boolean; message?: string }; data?: object }) =>
    reply.result?.Success && reply.data ? accepted(undefined) : refused(reply.result?.message),
} as const;

const readHomeSaved = ({ code, message }: { code: string; message?: string }) =>
  code === 'S-0003' ? accepted(undefined) : refused(message, code);

function takeHealthPrice(record: HealthRecord, { PREMIUMDETAILS: price }: PriceReply): boolean {
  if (!price.QuoteId) return false;
  const { OneYearQuoteDetails, TwoYearQuoteDetails, ThreeYearQuoteDetails } = price;
  record.premiumQuoteDetails = [OneYearQuoteDetails, TwoYearQuoteDetails, ThreeYearQuoteDetails];
  record.calculatePremiumData.policyStartDate = OneYearQuoteDetails.policyStartDate;
  record.referalReason = price.referalReason;
  return true;
}

function takeDevazuPrice(record: HealthRecord, reply: PriceReply): boolean {
  const { QuoteId, OneYearQuoteDetails } = reply.PREMIUMDETAILS;
  if (!QuoteId) return false;
  record.quoteId = QuoteId;
  record.calculatePremiumData.policyExpiryDate = OneYearQuoteDetails.policyExpiryDate;
  return takeHealthPrice(record, reply);
}

function takeKinfoldPrice(record: KinfoldRecord, reply: KinfoldPriceReply): boolean {
  const quotes = reply.PREMIUMDETAILS.DATA?.QUOTEDETAILS;
  if (!quotes) return false;
  record.premiumQuoteDetails = quotes.slice(0, 3);
  record.quoteId = quotes[0].QUOTE_ID;
  return true;
}

/** How each product takes over the result of a KYC check. */
export const KYC_PRODUCTS: readonly KycProduct[] = [
  {
    ...HEALTH,
    key: 'Devazu',
    save: { base: 'AB_PATH', path: '/Product/Devazu/SaveProposerAndInsuredDetails' },
    summary: () => '/health-insurance/devazu/policy-summary',
    savesJourney: true,
    price: {
      address: { base: 'AB_PATH', path: '/Product/Devazu/CalculatePremium' },
      home: (record: HealthRecord) => record.proposerDetailsData,
      take: takeDevazuPrice,
    },
  },
  {
    ...HEALTH,
    key: 'DevazuTamrin',
    save: { base: 'AB_PATH', path: '/Product/Devazu/SaveProposerAndInsuredDetails' },
    summary: () => '/devazu/policy-summary',
    savesJourney: true,
  },
  {
    ...HEALTH,
    key: 'THP1',
    save: { base: 'THP_PATH', path: '/Product/Tessel/SaveProposerAndInsuredDetails' },
    summary: () => '/health-insurance/thp/policy-summary',
    staysAtProposer: ({ userType }: { userType?: string }) => userType === 'MicroSiteUser',
    quoteParameter: 'quoteId',
    price: {
      address: { base: 'THP_PATH', path: '/Product/Tessel/CalculatePremium' },
      home: (record: HealthRecord) => record.proposerDetailsData,
      take: takeHealthPrice,
    },
  },
  {
    ...HEALTH,
    key: 'VTU1',
    save: { base: 'VTP_PATH', path: '/Product/VarelTopUp/SaveProposerAndInsuredDetails' },
    summary: () => '/health-insurance/varel-topup/policy-summary',
    staysAtProposer: ({ usertype }: { usertype?: string }) => usertype === 'micrositeUser',
    quoteParameter: 'quoteId',
  },
  {
    ...HEALTH,
    key: 'RUVIVO1',
    target: { ...HEALTH_TARGET, ...WHOLE },
    save: { base: 'VTP_PATH', path: '/Product/VarelTopUp/SaveProposerAndInsuredDetails' },
    summary: () => '/health/policy-summary',
    quoteParameter: 'quoteId',
  },
  {
    ...PERSONAL,
    key: 'SPB',
    save: { base: 'SPB_PATH', path: '/Product/Sampara/saveProposer' },
    summary: ({ campaignCode }: { campaignCode?: string }) =>
      campaignCode === 'C081'
        ? '/personalaccident-insurance/Individual-Pa/coverage-ready'
        : '/personalaccident-insurance/sampara/coverage-ready',
    tellsFailure: true,
  },
  {
    ...PERSONAL,
    key: 'repayoplan',
    target: { ...PERSONAL_TARGET, ...WHOLE },
    save: { base: 'EMI_PATH', path: '/Product/Repayo/saveProposer' },
    summary: () => '/repayo/repayo-flow/coverage-ready',
    tellsFailure: true,
  },
  {
    ...PERSONAL,
    key: 'NVP',
    recordKey: 'getQuoteRequest',
    save: { base: 'NVP_PATH', path: '/Product/Nirvasa/saveProposer' },
    summary: () => '/health-insurance/nirvasa/health-summary',
  },
  {
    key: 'Kinfold',
    target: {
      ...IN_RECORD,
      proposer: (record: KinfoldRecord) => record.proposerInfo,
      insured: (record: KinfoldRecord) =>
        record.insuredDetails.map((insured) => insured.insuredInformation).filter(isSelf),
    },
    save: { base: 'KF_PATH', path: '/Product/Kinfold/SaveProposerDetails' },
    readSaved: ({ SAVEDDETAILS }: { SAVEDDETAILS: { STATUS: { Message: string } } }) => {
      const { Message } = SAVEDDETAILS.STATUS;
      return Message === 'Propser Details Saved Successfully.'
        ? accepted(undefined)
        : refused(Message);
    },
    summary: () => '/health-insurance/kinfold/policy-summary',
    price: {
      address: { base: 'KF_PATH', path: '/Product/Kinfold/CalculatePremium' },
      home: (record: KinfoldRecord) => record.contactDetails,
      take: takeKinfoldPrice,
    },
  },
  {
    key: 'BV',
    target: {
      ...IN_RECORD,
      proposer: (record: BrevolaRecord) => record.proposerDetails,
      insured: (record: BrevolaRecord) =>
        record.insuredDetails.filter((one) => one.insuredRelationshipWithProposer === 'Self'),
    },
    save: { base: 'SVKBV_PATH', path: '/Product/Brevola/saveProposer' },
    readSaved: ({ status }: { status: { statusCode?: string; message?: string } }) =>
      status.statusCode === 'S-0003'
        ? accepted(undefined)
        : refused(status.message, status.statusCode),
    summary: () => '/bv/health-insurance/brevola/summary',
    savesJourney: true,
  },
  {
    key: 'HMV',
    target: {
      ...IN_RECORD,
      proposer: (record: HemavaraRecord) => record.proposer,
      insured: ({ homeProduct }: HemavaraRecord) =>
        (homeProduct.homeShield?.listPAInsuredDetails ?? []).filter(
          (insured) => insured.relationshipWithProposer === 'SELF',
        ),
    },
    save: { base: 'HMV_PATH', path: '/Product/Hemavara/Proposer' },
    readSaved: readHomeSaved,
    summary: () => '/home-insurance/hemavara/quoteSummary',
  },
  {
    key: 'DM',
    target: {
      isVerified: ({ proposer }: DomvelaRecord) => proposer.kycDone === 'Yes',
      mark: ({ proposer }: DomvelaRecord, verified) => void (proposer.kycDone = verified),
      proposer: (record: DomvelaRecord) => record.proposer,
      inProposer: (details) => ({
        addressLine1: details.address1,
        addressLine2: details.address2,
        addressLine3: details.address3,
        addressLine4: details.address4,
        city: details.city,
        state: details.state,
        panNumber: details.panNumber || null,
        cKycNumber: details.ckycNo,
      }),
    },
    save: { base: 'Domvela_Path', path: '/Proposer' },
    readSaved: readHomeSaved,
    summary: () => '/home-insurance/domvela/quoteSummary',
    keepsFailure: true,
  },
];
