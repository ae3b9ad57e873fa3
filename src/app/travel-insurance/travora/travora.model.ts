import { AuthenticationData } from '../../common/common.model';
import { ProposerDetails } from '../../common/product/describe';
import { SummaryRecord } from '../../common/summary/summary.rules';
import { CoverFields } from './covers';
import { PlanName } from './plans';
import { SumField } from './sums';

export interface TravellerDetail {
  /** "Self" is the first one, and nobody else. */
  relationshipWithProposer?: string;
  firstName?: string;
  lastName?: string;
  /** dd/MM/yyyy, as all dates */
  dateOfBirth?: string;
  gender?: string;
  nomineeRelationship?: string;
  nomineeFirstName?: string;
  nomineeLastName?: string;
  nomineeDateOfBirth?: string;
}

export interface TravoraProposer extends ProposerDetails {
  gender?: string;
  occupation?: string;
  annualIncome?: number;
  aadharNumber?: string;
  address1?: string;
  address2?: string;
  city?: string;
  state?: string;
}

export interface QuoteDetails {
  finalPremium?: number;
  igst?: number;
  cgst?: number;
  utgst?: number;
  sgst?: number;
}

export interface TravoraModel extends SummaryRecord {
  groupQuoteNumber: string;
  masterPolicyName: string;
  masterPolicyNumber: string;
  quoteId: string;
  /** The second from the first link on that was sent with the price. */
  processType: 'getQuote' | 'calculatePremium';
  referralStatus: string;
  sendConsentMail: string;
  TravellerDetails: TravellerDetail[];
  authenticationDetails: AuthenticationData;
  proposerDetails: TravoraProposer;
  product: CoverFields &
    Partial<Record<SumField, number>> & {
      productName: string;
      planType?: PlanName;
      /** In kilometres. Only some plans ask for it, and what others find here doesn't count. */
      distance?: number;
      modeloftravel?: string;
      noofInsureds?: number;
      travelstartdate?: string;
      travelenddate?: string;
      totalnoofdaystravel?: number;
    };
  premiumDetails: { quoteDetails: QuoteDetails };
  inceptionDate?: string;
  expirydate?: string;
}
