import { accepted, Outcome, refused } from '../../common/backend/outcome';
import {
  entriesIn,
  flagsIn,
  needed,
  numberIn,
  reading,
  refusalIn,
  textIn,
  yesNo,
} from '../../common/backend/reply-values';
import { AdditionMedicalDetail, AuthenticationData, QuoteFlags } from '../../common/common.model';
import { isAgentOf } from '../../common/session/partners';
import { readQuote } from '../shared/health-replies';
import { PremiumQuoteDetails, ProposerDetailsData } from '../shared/health.model';
import {
  DevazuInsured,
  DevazuPolicyModel,
  DevazuPremiumData,
  Switch,
  withTopUp,
} from './devazu.model';

/** A saved quote. `takeSavedQuote` puts its parts into a record. */
export interface SavedQuote {
  parts: Partial<DevazuPolicyModel>;
  /** Who made it. */
  agent: AuthenticationData;
}

const CLOSED = 'Unable to process data, please try after sometime';

/** Their quotes are none of direct customers. */
const BANK_USERS = ['ruvivoUser', 'ostrelUser'];

const COPIED = [
  'agentdetails',
  'autoRenewal',
  'campaignCode',
  'existingInsurerData',
  'isdirectCustomer',
  'quoteStatus',
  'ruvivoDetails',
  'userType',
  'vtuQuoteId',
] as const;

type SavedFlag =
  | keyof QuoteFlags
  | 'isVTUOpted'
  | 'eKYCVerified'
  | 'isOfflinePaymentDone'
  | 'offlineConsent'
  | 'offline'
  | 'ruvivoOffline';

type InsuredReply = Omit<DevazuInsured, 'additionMedicalDetails'> & {
  additionMedicalDetails?: { additionMedicalQuestionInfo?: AdditionMedicalDetail[] } | null;
};

/** How the back end returns a saved quote: much is named or written differently than it was sent. */
export interface SavedQuoteReply
  extends
    Partial<Pick<DevazuPolicyModel, (typeof COPIED)[number]>>,
    Partial<Record<SavedFlag, string | null>> {
  calculatePremiumData?: Omit<DevazuPremiumData, 'installmentTerm'> & {
    installmentTerm: string | number;
    policyEndDate: string;
  };
  /** Missing as long as nobody was entered. */
  insuredDetailsList?: InsuredReply[] | null;
  proposerDetails?: ProposerDetailsData | null;
  quoteDetails: PremiumQuoteDetails & { quoteId: string; referralStatus: string };
  authenticationData?: AuthenticationData;
  referralReason?: string;
  data?: { Message?: string };
  result?: { statusCode?: string };
  errorMessage?: string;
}

/** What the reply leaves out stays in the record as it was. */
export function readSavedQuote(reply: SavedQuoteReply): Outcome<SavedQuote> {
  if (!reply.calculatePremiumData) return refusalOf(reply);
  const saved = entriesIn(reply);
  const { policyEndDate, ...premium } = needed(saved.calculatePremiumData);
  const { insuredDetailsList: people, proposerDetails: proposer } = saved;
  if (proposer?.address1) needed(people); // nobody gets so far without them
  const quote = readQuote(saved.quoteDetails);
  const isVTUOpted = yesNo(saved.isVTUOpted);
  const copied = COPIED.filter((name) => saved[name]).map((name) => [name, saved[name]]);
  const parts: Partial<DevazuPolicyModel> = {
    process: 'calculatePremium',
    quoteId: needed(quote.quoteId),
    referralStatus: quote.referralStatus,
    premiumQuoteDetails: [withTopUp({ isVTUOpted }, quote)],
    calculatePremiumData: {
      ...reading(premium, textIn, 'periodOfInsurance', 'sumInsured', 'vtuSumInsured'),
      version: 'V2',
      policyExpiryDate: policyEndDate,
      installmentTerm: String(numberIn(premium.installmentTerm) || 1),
      hospitalCashbenefitOpted: onOff(premium.hospitalCashbenefitOpted),
      opttopupOpted: onOff(premium.opttopupOpted),
    },
    ...(people && { insuredDetailsData: people.map(readInsured) }),
    ...(proposer && {
      proposerDetailsData: reading(proposer, textIn, 'mobileNumber', 'pinCode', 'nomineePincode'),
    }),
    referalReason: saved.referralReason ?? '',
    ...flagsIn(saved),
    isVTUOpted,
    eKYCVerified: yesNo(saved.eKYCVerified),
    isOfflinePaymentDone: yesNo(saved.isOfflinePaymentDone),
    offlineConsent: yesNo(saved.offlineConsent),
    offline: yesNo(saved.offline),
    ruvivoOffline: yesNo(saved.ruvivoOffline),
    ...(BANK_USERS.includes(saved.userType ?? '') && { isdirectCustomer: 'No' }),
    ...Object.fromEntries(copied),
  };
  return accepted({ agent: saved.authenticationData ?? {}, parts });
}

function refusalOf({ data, errorMessage, result }: SavedQuoteReply): Outcome<never> {
  const code = result?.statusCode;
  if (errorMessage || code === 'E-054') return refused(errorMessage || CLOSED, '', 'hidden');
  return refusalIn(data?.Message, code);
}

function readInsured({ additionMedicalDetails, ...insured }: InsuredReply): DevazuInsured {
  return {
    ...reading(insured, textIn, 'mobileNumber', 'heightInFeet', 'heightInInch', 'weight', 'bmi'),
    additionMedicalDetails: additionMedicalDetails?.additionMedicalQuestionInfo ?? null,
  };
}

/** The switches come back as "Y" and "N", and are sent as "on" and "off". */
function onOff(value: Switch | 'Y' | 'N'): Switch {
  if (value === 'Y') return 'on';
  return value === 'N' ? 'off' : value;
}

/**
 * Puts a saved quote into a record. A seller goes on with it in their own name, a customer in that of
 * the agent who made it.
 */
export function takeSavedQuote(
  record: DevazuPolicyModel,
  { parts, agent }: SavedQuote,
  seller: AuthenticationData | undefined,
): void {
  Object.assign(record, parts, { authenticationData: seller ?? agent });
  if (isAgentOf('ruvivo', agent.agentId)) record.isdirectCustomer = 'No';
}
