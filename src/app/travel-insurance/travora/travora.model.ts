import { AuthenticationData } from '../../common/common.model';
import { ProposerDetails } from '../../common/product/describe';
import { SummaryRecord } from '../../common/summary/summary.rules';
import { CoverFields } from './covers';
import { PlanName } from './plans';
import { SumField } from './sums';

export interface TravellerDetail {
  /** "Self" for the first traveller, who is always the proposer. */
  relationshipWithProposer?: string;
  firstName?: string;
  lastName?: string;
  /** As dd/MM/yyyy, like all dates in this record. */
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
  /** "calculatePremium" once the seller has sent the customer a link from the price page. */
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
      /** In kilometres. Ignored if the plan doesn't ask for the distance. */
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
