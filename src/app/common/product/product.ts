import { AuthenticationData } from '../common.model';
import { FoundBy } from '../session/page-models';
import { ProductConsent } from './product-consent';
import { ProductKyc } from './product-kyc';
import { ProductNominees } from './product-nominees';
import { PolicyPerson } from './product-people';

export interface Customer {
  firstName: string;
  /** The middle name from the KYC register. Users enter a middle name in the field for the first name. */
  middleName?: string;
  lastName: string;
  /** In the format dd/MM/yyyy. */
  birthDate: string;
  mobile: string;
  email: string;
  pan: string;
}

/** A line of the price breakdown. The last line is usually the taxes. */
export interface PriceLine {
  label: string;
  amount: number;
}

/** The names that back ends use for the field with the agent's details. */
type AgentKey = 'auth' | 'authenticationData' | 'authenticationDetails';

/**
 * What the shared screens need to know about a product. Functions are declared as methods, because TypeScript otherwise
 * refuses products with different records in one list.
 */
export interface Product<R> {
  /** The product's name, as customers see it. */
  name: string;
  /** The kind of insurance, such as "Health". */
  kind: string;
  /** Returns the name to show instead of `name`, if the product has editions with names of their own. */
  editionName?(record: R): string;
  recordKey: string;
  /** The record's field for the agent in whose name the quote is made. */
  agentKey?: AgentKey;
  /** Converts the record for requests, if the back end expects another format. */
  requestBody?(record: R): object;
  newRecord(): R;

  /** The first part of the paths of all the product's screens, such as "/home". */
  root: string;
  /**
   * The steps of a sale. Each key is the name that pages show for the step. Each value has the paths of the step's
   * screens below `root`.
   */
  steps: Readonly<Record<string, readonly string[]>>;
  /** Returns the screens that this sale skips, because their questions don't apply to the record. */
  skippedScreens?(record: R): readonly string[];
  /** Whether the screens of a finished sale redirect to the thank-you page until the next sale begins. */
  endsAtThankYou?: true;
  /** Whether family, plan and term can still be changed once the customer has a link to the quote. */
  isEditableAfterLink?: true;
  /** Whether the insured people can still be changed once the customer has a link to the quote. Plan and term can't. */
  isFamilyEditableAfterLink?: true;
  /** Whether the product has no plans to choose from. Texts then mention only the term and the family. */
  hasNoPlans?: true;
  /** How sellers can reopen a saved quote, if no list shows the product's quotes. */
  foundBy?: FoundBy;
  /** Whether links for customers contain the plain quote ID. By default, the ID is encoded in Base64. */
  plainLinks?: true;
  /** The first screen that shows a price. */
  priceScreen: string;
  /** The screen that shows the whole proposal, and on which the customer agrees and pays. */
  summaryScreen: string;
  /** Screens that search for saved quotes. Opening them doesn't begin a sale. */
  searchScreens: readonly string[];
  /** The path to which the payment page returns, if it isn't the thank-you screen under `root`. */
  paymentReturnPath?: string;
  /** The screen on which offline payments are entered, such as cheques and bank transfers. */
  offlinePaymentScreen?: string;
  /** The file name of the PDF with the policy terms. */
  terms?: string;
  /**
   * The documents that customers accept in addition to the policy terms. Maps names to files, such as "list of
   * contents" to "Annexure1_Contents.pdf".
   */
  annexFilesByName?(record: R): Readonly<Record<string, string>>;
  /** The extra covers in the dialog “What is covered”. The dialog's other texts are in `BENEFITS`. */
  offers?: readonly { name: string }[];
  /** Returns `offers` and `terms` for this record, if they aren't the same for all records. */
  termsAndOffers?(record: R): Pick<Product<R>, 'offers' | 'terms'>;

  consent: ProductConsent<R>;
  kyc?: ProductKyc<R>;
  /** Whether a bank's staff make this sale. The customer may then pay at the bank. */
  isBankUser?(record: R): boolean;

  quoteId(record: R): string;
  /** The price to pay, or 0 if the price isn't known yet. */
  premium(record: R): number;
  /** The premium in the request that sends the customer a link. By default, this is the price to pay. */
  linkPremium?(record: R): number;
  /** Returns what the price is for, such as "1 year, taxes included". */
  termText(record: R): string;
  /** The number of payments in a year, by default 1. `premium` is the price of one payment. */
  paymentsPerYear?(record: R): number;
  priceLines?(record: R): readonly PriceLine[];
  /** Returns what is covered, such as "2 adults, ₹10 lakh". */
  coverText(record: R): string;
  /** The names of the extra covers that the price includes. */
  extraCovers?(record: R): readonly string[];
  customer(record: R): Customer;
  /** The insured people in the order of the record. A proposer who isn't insured follows at the end. */
  people?(record: R): readonly PolicyPerson[];
  /** The screen that asks for the names of the insured people. */
  insuredScreen?: string;
  /** Whether the birth dates of the insured people can be changed only on the first form of a sale. */
  asksBirthDatesFirst?: true;
  /**
   * Clears details of the previous proposer that no form shows, such as an Aadhaar number. Called when another person
   * becomes the proposer.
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
