import { accepted, Outcome } from '../../common/backend/outcome';
import { refusedQuote } from '../../common/backend/product-replies';
import {
  entriesIn,
  flagsIn,
  FlagsReply,
  needed,
  numberIn,
  reading,
  textIn,
  yesNo,
} from '../../common/backend/reply-values';
import { AdditionMedicalDetail, AuthenticationData } from '../../common/common.model';
import { isSelf } from '../../common/kyc/kyc-parts';
import { Saved, takeSaved } from '../../common/record/saved-quote';
import { isAgentOf } from '../../common/session/partners';
import { SellerService } from '../../common/session/seller.service';
import { HEALTH_RECORD } from './health-product';
import { readQuote } from './health-replies';
import {
  CalculatePremiumData,
  HealthPolicyRecord,
  InsuredDetailsData,
  PremiumQuoteDetails,
  ProposerDetailsData,
} from './health.model';
import { readMeasures } from './measures';
import { tellOnce } from './one-person';

export interface SavedQuote<R extends HealthPolicyRecord> extends Saved<R> {
  parts: Partial<R> & Pick<R, 'calculatePremiumData' | 'premiumQuoteDetails'>;
}

const COPIED = [
  'agentdetails',
  'autoRenewal',
  'cKYCNumber',
  'campaignCode',
  'existingInsurerData',
  'groupCompanyName',
  'isLoanApplicable',
  'isPortablePolicy',
  'isdirectCustomer',
  'quoteStatus',
  'ruvivoDetails',
  'spName',
  'userType',
] as const;

type SavedFlag =
  'eKYCVerified' | 'isOfflinePaymentDone' | 'offlineConsent' | 'offline' | 'ruvivoOffline';

type InsuredReply = Omit<InsuredDetailsData, 'additionMedicalDetails'> & {
  additionMedicalDetails?:
    AdditionMedicalDetail[] | { additionMedicalQuestionInfo?: AdditionMedicalDetail[] } | null;
};

/** How back ends return a saved quote: much is named or written differently than it was sent. */
export interface HealthQuoteReply
  extends
    Partial<Pick<HealthPolicyRecord, (typeof COPIED)[number]>>,
    Partial<Record<SavedFlag, string | null>>,
    FlagsReply {
  calculatePremiumData?: Omit<CalculatePremiumData, 'installmentTerm'> & {
    installmentTerm: string | number;
    policyEndDate: string;
    hospitalCashbenefitOpted?: string;
    opttopupOpted?: string;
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

/**
 * What the reply leaves out stays in the record as it was. What a product alone has of its price and of
 * its people comes along as it is; the rest of its own it adds to the parts.
 */
export function readHealthQuote<R extends HealthPolicyRecord>(
  reply: HealthQuoteReply,
): Outcome<SavedQuote<R>> {
  if (!reply.calculatePremiumData) return refusedQuote(reply);
  const saved = entriesIn(reply);
  const { policyEndDate, ...premium } = needed(saved.calculatePremiumData);
  const { insuredDetailsList: people, proposerDetails: proposer } = saved;
  if (proposer?.address1) needed(people); // nobody gets so far without them
  const quote = readQuote(saved.quoteDetails);
  const copied = COPIED.filter((name) => saved[name] || saved[name] === false);
  const parts: Partial<HealthPolicyRecord> = {
    process: 'calculatePremium',
    quoteId: needed(quote.quoteId),
    referralStatus: quote.referralStatus,
    premiumQuoteDetails: [quote],
    calculatePremiumData: {
      ...reading(
        reading(
          reading(premium, textIn, 'sumInsured'),
          numberIn,
          'noOfPersons',
          'noOfAdults',
          'noOfChilds',
        ),
        onOff,
        'hospitalCashbenefitOpted',
        'opttopupOpted',
      ),
      // A bank's price for a link is asked for without a term.
      periodOfInsurance: textIn(premium.periodOfInsurance) || '1',
      version: 'V2',
      policyExpiryDate: policyEndDate,
      installmentTerm: String(numberIn(premium.installmentTerm) || 1),
    },
    ...(people && { insuredDetailsData: people.map(readInsured) }),
    ...(proposer && { proposerDetailsData: readProposer(proposer) }),
    referalReason: saved.referralReason ?? '',
    ...flagsIn(saved),
    eKYCVerified: yesNo(saved.eKYCVerified),
    isOfflinePaymentDone: yesNo(saved.isOfflinePaymentDone),
    offlineConsent: yesNo(saved.offlineConsent),
    offline: yesNo(saved.offline),
    ruvivoOffline: yesNo(saved.ruvivoOffline),
    // Those whom somebody else than an agent sells to are no direct customers.
    ...((saved.userType || 'ravododUser') !== 'ravododUser' && { isdirectCustomer: 'No' }),
    ...Object.fromEntries(copied.map((name) => [name, saved[name]])),
  };
  tellOnce(parts.insuredDetailsData?.find(isSelf), parts.proposerDetailsData ?? {});
  return accepted({
    agent: saved.authenticationData ?? {},
    parts: parts as SavedQuote<R>['parts'],
  });
}

function readInsured({ additionMedicalDetails: ills, ...insured }: InsuredReply) {
  return {
    ...reading(readMeasures(insured), textIn, 'mobileNumber', 'bmi'),
    additionMedicalDetails: Array.isArray(ills)
      ? ills
      : (ills?.additionMedicalQuestionInfo ?? null),
  };
}

/** Whether the nominee lives with the proposer may not come back apart from the address. */
function readProposer(told: ProposerDetailsData): ProposerDetailsData {
  const proposer = reading(told, textIn, 'mobileNumber', 'pinCode', 'nomineePincode');
  const homes = [
    [proposer.address1, proposer.nomineeAddress1],
    [proposer.address2, proposer.nomineeAddress2],
    [proposer.city, proposer.nomineeCity],
    [proposer.pinCode, proposer.nomineePincode],
  ];
  const isSame =
    !!proposer.address1 && homes.every(([own, other]) => (own || '') === (other || ''));
  return { ...proposer, addressCheck: isSame || !!proposer.addressCheck };
}

/** The switches come back as "Y" and "N", and are sent as "on" and "off". */
function onOff(value: string): string {
  if (value === 'Y') return 'on';
  return value === 'N' ? 'off' : value;
}

export function takeSavedQuote<R extends HealthPolicyRecord>(
  record: R,
  quote: SavedQuote<R>,
  seller: SellerService,
): void {
  const { isLoanApplicable, isPortablePolicy } = record;
  takeSaved(HEALTH_RECORD, record, quote, seller);
  // What this edition doesn't ask, it doesn't send either.
  if (isLoanApplicable === undefined) delete record.isLoanApplicable;
  if (isPortablePolicy === undefined) delete record.isPortablePolicy;
  if (isAgentOf('ruvivo', quote.agent.agentId)) record.isdirectCustomer = 'No';
}
