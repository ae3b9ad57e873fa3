import { AuthenticationData } from '../common.model';
import { FoundBy } from '../session/page-models';
import { ProductConsent } from './product-consent';
import { ProductKyc } from './product-kyc';
import { ProductNominees } from './product-nominees';
import { PolicyPerson } from './product-people';

export interface Customer {
  firstName: string;
  /** As the KYC register tells it. What is typed stands in the first name. */
  middleName?: string;
  lastName: string;
  /** dd/MM/yyyy */
  birthDate: string;
  mobile: string;
  email: string;
  pan: string;
}

/** A line of the price breakdown; the last one of a breakdown is usually the taxes. */
export interface PriceLine {
  label: string;
  amount: number;
}

/** Back ends have a name of their own for the agent. */
type AgentKey = 'auth' | 'authenticationData' | 'authenticationDetails';

/**
 * What the shared screens have to know of a product. Functions are written as methods, so that one
 * list can hold products with different records.
 */
export interface Product<R> {
  /** As customers know it. */
  name: string;
  /** What kind of insurance it is, for whom the name tells nothing: "Health" */
  kind: string;
  /** The name of the edition that has made a record, where others share the consent and the KYC check. */
  editionName?(record: R): string;
  recordKey: string;
  /** The field of the record that tells in whose name the quote is made. */
  agentKey?: AgentKey;
  /** The record as it travels when the proposer is saved, if not as it is. */
  requestBody?(record: R): object;
  newRecord(): R;

  /** Where its screens are. */
  root: string;
  /** The steps of a sale, each with its screens: what follows the root in their addresses. */
  steps: Readonly<Record<string, readonly string[]>>;
  /** Screens that this sale leaves out. */
  skippedScreens?(record: R): readonly string[];
  /** Once a sale has ended, its screens lead to its thank-you page, until the next sale begins. */
  endsAtThankYou?: true;
  /** Family, plan and term can still be changed once the customer has the link. */
  isEditableAfterLink?: true;
  /** Only plan and term can't be changed then: who is insured can. */
  isFamilyEditableAfterLink?: true;
  /** There is no plan to choose. The sums can still be changed once the customer has the link. */
  hasNoPlans?: true;
  /** How sellers find its quotes again, if not in a list. */
  foundBy?: FoundBy;
  /** Customers' links name the quote as it is, and not in Base64. */
  plainLinks?: true;
  /** The screen that shows the price first. */
  priceScreen: string;
  /** The screen on which a proposal is checked, agreed to and paid. */
  summaryScreen: string;
  /** Those that look for any quote, and begin no sale. */
  searchScreens: readonly string[];
  /** Where the payment page leads back, if it doesn't know the thank-you screen under `root`. */
  paymentReturnPath?: string;
  /** The screen for cheques, receipts and transfers. */
  offlinePaymentScreen?: string;
  /** The PDF with the policy terms, among the app's own documents. */
  terms?: string;
  /** What customers accept besides, by name: "list of contents" → "Annexure1_Contents.pdf" */
  annexes?(record: R): Readonly<Record<string, string>>;
  /** The extra covers on offer, also none, for the window “What is covered”. The rest of it stands in `BENEFITS`, by the name. */
  offers?: readonly { name: string }[];
  /** These two, where they depend on the sale. */
  termsAndOffers?(record: R): Pick<Product<R>, 'offers' | 'terms'>;

  consent: ProductConsent<R>;
  /** For products whose proposers are looked for in the KYC register. */
  kyc?: ProductKyc<R>;
  /** For products that are also sold by a bank that takes the premium itself: who is its customer. */
  isBankUser?(record: R): boolean;

  quoteId(record: R): string;
  /** 0 before there is a price. */
  premium(record: R): number;
  /** The premium that a request for a link names, if not the price to pay. */
  linkPremium?(record: R): number;
  /** What the price is for: "1 year, taxes included" */
  termText(record: R): string;
  /** In how many parts a year's premium is paid. The price is for one of them. */
  paymentsPerYear?(record: R): number;
  priceLines?(record: R): readonly PriceLine[];
  /** In a few words: "2 adults, ₹10 lakh" */
  coverText(record: R): string;
  /** What the price buys besides, by name. */
  extraCovers?(record: R): readonly string[];
  customer(record: R): Customer;
  /** All who are insured, in the order of the record, and then whoever buys without being one of them. */
  people?(record: R): readonly PolicyPerson[];
  /** The screen that asks who the insured are. */
  insuredScreen?: string;
  /** Only its first form asks for their birth dates. */
  asksBirthDatesFirst?: true;
  /** Once somebody else buys: drops what other channels have told of the one before, and no form shows. */
  clearHiddenDetails?(record: R): void;
  nominees?: ProductNominees<R>;
}

export function agentIn<R>({ agentKey }: Product<R>, record: R): AuthenticationData | undefined {
  return agentKey && (record as Partial<Record<AgentKey, AuthenticationData>>)[agentKey];
}
