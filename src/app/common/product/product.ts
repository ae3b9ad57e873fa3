import { AuthenticationData } from '../common.model';
import { FoundBy } from '../session/page-models';
import { ProductConsent } from './product-consent';
import { ProductKyc } from './product-kyc';
import { ProductNominees } from './product-nominees';
import { PolicyPerson } from './product-people';

export interface Customer {
  firstName: string;
  /** Only from the KYC register. Users enter a middle name with the first name. */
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

/** The names that back ends use for the agent. */
type AgentKey = 'auth' | 'authenticationData' | 'authenticationDetails';

/**
 * What the shared screens need to know about a product. Functions are written as methods, so that one list can hold
 * products with different records.
 */
export interface Product<R> {
  /** The product's name for customers. */
  name: string;
  /** The kind of insurance: "Health" */
  kind: string;
  /** The name of the record's edition, if several editions share the consent and the KYC check. */
  editionName?(record: R): string;
  recordKey: string;
  /** The record's field with the agent in whose name the quote is made. */
  agentKey?: AgentKey;
  /** Converts the record for requests, if the back end expects another format. */
  requestBody?(record: R): object;
  newRecord(): R;

  /** The start of the addresses of all screens of this product: "/home" */
  root: string;
  /** The steps that a page shows as the progress of a sale, each with the addresses of its screens below `root`. */
  steps: Readonly<Record<string, readonly string[]>>;
  /** Screens that this sale leaves out. */
  skippedScreens?(record: R): readonly string[];
  /** After the end of a sale, its screens redirect to the thank-you page until the next sale begins. */
  endsAtThankYou?: true;
  /** Family, plan and term can still be changed once the customer has the link. */
  isEditableAfterLink?: true;
  /** The insured people can still be changed once the customer has the link, but not plan and term. */
  isFamilyEditableAfterLink?: true;
  /** There is no plan to choose, so that texts mention only the term and the family. */
  hasNoPlans?: true;
  /** How sellers can open a quote again, if no list shows it. */
  foundBy?: FoundBy;
  /** Customers' links contain the quote ID as it is, and not in Base64. */
  plainLinks?: true;
  /** The screen that shows the price first. */
  priceScreen: string;
  /** The screen on which a proposal is checked, agreed to and paid. */
  summaryScreen: string;
  /** Screens that search for quotes, and don't begin a sale. */
  searchScreens: readonly string[];
  /** Where the payment page returns to, if it isn't the thank-you screen under `root`. */
  paymentReturnPath?: string;
  /** The screen for cheques, receipts and transfers. */
  offlinePaymentScreen?: string;
  /** The file name of the PDF with the policy terms. */
  terms?: string;
  /** Other documents that customers accept, by name: "list of contents" → "Annexure1_Contents.pdf" */
  annexes?(record: R): Readonly<Record<string, string>>;
  /** The extra covers in the dialog “What is covered”. Its other texts are in `BENEFITS`, by the product's name. */
  offers?: readonly { name: string }[];
  /** Replaces `offers` and `terms` if they depend on the record. */
  termsAndOffers?(record: R): Pick<Product<R>, 'offers' | 'terms'>;

  consent: ProductConsent<R>;
  /** Set if proposers are checked in the KYC register. */
  kyc?: ProductKyc<R>;
  /** Whether a bank makes this sale, so that the customer may pay there. */
  isBankUser?(record: R): boolean;

  quoteId(record: R): string;
  /** 0 if there is no price yet. */
  premium(record: R): number;
  /** The premium in the request for a customer's link, if it isn't the price to pay. */
  linkPremium?(record: R): number;
  /** What the price is for: "1 year, taxes included" */
  termText(record: R): string;
  /** The number of payments in a year. The premium is the price of one payment. */
  paymentsPerYear?(record: R): number;
  priceLines?(record: R): readonly PriceLine[];
  /** "2 adults, ₹10 lakh" */
  coverText(record: R): string;
  /** The names of the extra covers that the price includes. */
  extraCovers?(record: R): readonly string[];
  customer(record: R): Customer;
  /** The insured people in the order of the record, followed by the proposer if not insured. */
  people?(record: R): readonly PolicyPerson[];
  /** The screen that asks for the names of the insured people. */
  insuredScreen?: string;
  /** Only the first form of a sale asks for the birth dates of the insured people. */
  asksBirthDatesFirst?: true;
  /**
   * Called when the proposer has changed. Clears details of the previous proposer that no form shows, such as an
   * Aadhaar number.
   */
  clearHiddenDetails?(record: R): void;
  nominees?: ProductNominees<R>;
}

export function getRecordAgent<R>(
  { agentKey }: Product<R>,
  record: R,
): AuthenticationData | undefined {
  return agentKey && (record as Partial<Record<AgentKey, AuthenticationData>>)[agentKey];
}
