import { accepted, Outcome, refused } from '../../common/backend/outcome';
import { flagsIn, numberIn, yesNo } from '../../common/backend/reply-values';
import { AdditionMedicalDetail, AuthenticationData, YesNo } from '../../common/common.model';
import { isAgentOf } from '../../common/session/partners';
import { newProposer, PremiumQuoteDetails, ProposerDetailsData } from '../shared/health.model';
import { DevazuInsured, DevazuPolicyModel, DevazuPremiumData, Switch } from './devazu.model';
import { withTopUp } from './devazu.rules';

/** A saved quote. `takeSavedQuote` puts its parts into a record. */
export interface SavedQuote {
  parts: Partial<DevazuPolicyModel>;
  /** Who made it. */
  agent: AuthenticationData;
}

type Copied =
  | 'quoteStatus'
  | 'ruvivoDetails'
  | 'userType'
  | 'eKYCVerified'
  | 'isVTUOpted'
  | 'vtuQuoteId'
  | 'agentdetails';

/** How the back end returns a saved quote: much is named or written differently than it was sent. */
export interface SavedQuoteReply extends Pick<DevazuPolicyModel, Copied> {
  calculatePremiumData?: Omit<DevazuPremiumData, 'installmentTerm'> & {
    installmentTerm: string | number;
    policyEndDate: string;
  };
  insuredDetailsList: (Omit<DevazuInsured, 'additionMedicalDetails'> & {
    additionMedicalDetails?: { additionMedicalQuestionInfo?: AdditionMedicalDetail[] } | null;
  })[];
  proposerDetails?: ProposerDetailsData | null;
  quoteDetails: PremiumQuoteDetails & { quoteId: string; referralStatus: string };
  authenticationData?: AuthenticationData;
  referralReason?: string;
  autoRenewal?: YesNo;
  sendLinkToCustomer?: YesNo;
  isPaymentDone?: YesNo;
  declarations?: YesNo;
  documentUpload?: YesNo;
  isOfflinePaymentDone?: YesNo;
  offlineConsent?: YesNo;
  offline?: YesNo;
  ruvivoOffline?: YesNo;
  data?: { Message?: string };
  result?: { statusCode?: string };
  errorMessage?: string;
}

export function readSavedQuote(reply: SavedQuoteReply): Outcome<SavedQuote> {
  const { calculatePremiumData: premium, quoteDetails: quote } = reply;
  if (!premium) {
    const code = reply.result?.statusCode;
    if (reply.data && code !== 'E-054') return refused(reply.data.Message);
    return refused(reply.errorMessage, undefined, 'hidden');
  }
  const { policyEndDate, ...rest } = premium;
  return accepted({
    agent: reply.authenticationData ?? {},
    parts: {
      process: 'calculatePremium',
      quoteId: quote.quoteId,
      referralStatus: quote.referralStatus,
      premiumQuoteDetails: [withTopUp(reply, quote)],
      calculatePremiumData: {
        ...rest,
        version: 'V2',
        policyExpiryDate: policyEndDate,
        installmentTerm: String(numberIn(premium.installmentTerm) || 1),
        hospitalCashbenefitOpted: onOff(premium.hospitalCashbenefitOpted),
        opttopupOpted: onOff(premium.opttopupOpted),
      },
      insuredDetailsData: reply.insuredDetailsList.map((insured) => ({
        ...insured,
        additionMedicalDetails: insured.additionMedicalDetails?.additionMedicalQuestionInfo ?? null,
      })),
      proposerDetailsData: reply.proposerDetails ?? newProposer(),
      quoteStatus: reply.quoteStatus,
      ruvivoDetails: reply.ruvivoDetails,
      userType: reply.userType,
      eKYCVerified: reply.eKYCVerified || 'No',
      isVTUOpted: reply.isVTUOpted || 'No',
      vtuQuoteId: reply.vtuQuoteId,
      agentdetails: reply.agentdetails ?? {},
      referalReason: reply.referralReason ?? '',
      ...flagsIn(reply),
      isOfflinePaymentDone: yesNo(reply.isOfflinePaymentDone),
      offlineConsent: yesNo(reply.offlineConsent),
      offline: yesNo(reply.offline),
      ruvivoOffline: yesNo(reply.ruvivoOffline),
      ...(reply.autoRenewal && { autoRenewal: reply.autoRenewal }),
    },
  });
}

/** The switches come back as "Y" and "N", and are sent as "on" and "off". */
function onOff(value: Switch | 'Y' | 'N'): Switch {
  if (value === 'Y') return 'on';
  return value === 'N' ? 'off' : value;
}

/** Puts a saved quote into a record. A seller goes on with it in their own name. */
export function takeSavedQuote(
  record: DevazuPolicyModel,
  { parts, agent }: SavedQuote,
  seller: AuthenticationData | undefined,
): void {
  Object.assign(record, parts, seller && { authenticationData: seller });
  if (isAgentOf('ruvivo', agent.agentId)) record.isdirectCustomer = 'No';
}
