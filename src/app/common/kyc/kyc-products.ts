/*
 * Holds one row for each product that says where a KYC result goes in its record, where the record
 * is saved, how the reply is read and which screen follows. The `readSaved` functions turn replies
 * of quite different shapes into one kind of outcome, so callers needn't know the product. Many
 * rows spread a shared base, HEALTH or PERSONAL, before their own fields. That order matters: a
 * `target` set later in a row replaces the one from the base.
 */
import { Address } from '../backend/api-client';
import { accepted, Outcome, refused } from '../backend/outcome';
import { KycTarget } from './kyc-details';
import { DEVAZU_PRICE, KINFOLD_PRICE, KycPrice, THP_PRICE } from './kyc-prices';
import {
  BREVOLA_TARGET,
  DOMVELA_TARGET,
  HEALTH_TARGET,
  HEMAVARA_TARGET,
  KINFOLD_TARGET,
  PERSONAL_TARGET,
  WHOLE,
} from './kyc-targets';

/**
 * `readSaved`, `summary` and `staysAtProposer` are declared as methods, not as function
 * properties. TypeScript compares method parameters less strictly, which lets rows with narrower
 * parameter types fit into one list of `KycProduct`. The compiler therefore doesn't check that a
 * row's record or reply really has the shape its functions name.
 */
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

interface SavedQuoteReply {
  PREMIUMDETAILS: { QuoteDetails?: object; Result?: { message?: string; statusCode?: string } };
}

const HEALTH = {
  target: HEALTH_TARGET,
  // The presence of `QuoteDetails` decides, so even an empty object counts as saved. Otherwise the
  // message and code from `Result`, if there is one, go into the refusal. `PREMIUMDETAILS` itself
  // must be there, or the destructuring throws.
  readSaved: ({ PREMIUMDETAILS: { QuoteDetails, Result } }: SavedQuoteReply) =>
    QuoteDetails ? accepted(undefined) : refused(Result?.message, Result?.statusCode),
  tellsFailure: true,
} as const;

const PERSONAL = {
  target: PERSONAL_TARGET,
  // Needs both the flag and the data: `{ Success: true }` with `data: null` is refused.
  readSaved: (reply: { result?: { Success?: boolean; message?: string }; data?: object }) =>
    reply.result?.Success && reply.data ? accepted(undefined) : refused(reply.result?.message),
} as const;

/**
 * Only this exact code means saved; 'S-0001' is refused although it starts with the same letter.
 */
const readHomeSaved = ({ code, message }: { code: string; message?: string }) =>
  code === 'S-0003' ? accepted(undefined) : refused(message, code);

/** How each product takes over the result of a KYC check. */
export const KYC_PRODUCTS: readonly KycProduct[] = [
  {
    ...HEALTH,
    key: 'Devazu',
    save: { base: 'AB_PATH', path: '/Product/Devazu/SaveProposerAndInsuredDetails' },
    summary: () => '/health-insurance/devazu/policy-summary',
    savesJourney: true,
    price: DEVAZU_PRICE,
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
    // Both the field name and the value are spelled differently from those in the VTU1 row. The
    // comparison is case-sensitive, so the two rows can't share one function.
    staysAtProposer: ({ userType }: { userType?: string }) => userType === 'MicroSiteUser',
    quoteParameter: 'quoteId',
    price: THP_PRICE,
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
    // Any other campaign code, or none, leads to the sampara screen.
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
    target: KINFOLD_TARGET,
    save: { base: 'KF_PATH', path: '/Product/Kinfold/SaveProposerDetails' },
    // This reply has no status code to go by, so the whole text is compared, letter for letter.
    // Changing one letter of it makes the spec's saved reply count as refused. Any other text
    // becomes the message of the refusal.
    readSaved: ({ SAVEDDETAILS }: { SAVEDDETAILS: { STATUS: { Message: string } } }) => {
      const { Message } = SAVEDDETAILS.STATUS;
      return Message === 'Propser Details Saved Successfully.'
        ? accepted(undefined)
        : refused(Message);
    },
    summary: () => '/health-insurance/kinfold/policy-summary',
    price: KINFOLD_PRICE,
  },
  {
    key: 'BV',
    target: BREVOLA_TARGET,
    save: { base: 'SVKBV_PATH', path: '/Product/Brevola/saveProposer' },
    // The code sits inside `status` here, not at the top of the reply as `readHomeSaved` expects
    // it.
    readSaved: ({ status }: { status: { statusCode?: string; message?: string } }) =>
      status.statusCode === 'S-0003'
        ? accepted(undefined)
        : refused(status.message, status.statusCode),
    summary: () => '/bv/health-insurance/brevola/summary',
    savesJourney: true,
  },
  {
    key: 'HMV',
    target: HEMAVARA_TARGET,
    save: { base: 'HMV_PATH', path: '/Product/Hemavara/Proposer' },
    readSaved: readHomeSaved,
    summary: () => '/home-insurance/hemavara/quoteSummary',
  },
  {
    key: 'DM',
    target: DOMVELA_TARGET,
    save: { base: 'Domvela_Path', path: '/Proposer' },
    readSaved: readHomeSaved,
    summary: () => '/home-insurance/domvela/quoteSummary',
    keepsFailure: true,
  },
];
