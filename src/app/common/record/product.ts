import { ModelDataService } from '../session/model-data.service';

export interface Customer {
  firstName: string;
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

/** Functions are written as methods, so that one table can hold products with different records. */
export interface Product<R> {
  /** As customers know it. */
  name: string;
  recordKey: string;
  /** productName of /otp */
  consentKey: string;
  /** Its row in kyc-products.ts */
  kycKey?: string;
  /** Where its screens are: "/health-insurance/devazu" */
  root: string;
  /** The steps of a sale, each with its screens: what follows the root in their addresses. */
  steps: Readonly<Record<string, readonly string[]>>;
  /** Screens that this sale leaves out. */
  skips?(record: R): readonly string[];
  newRecord(): R;
  quoteId(record: R): string;
  /** 0 before there is a price. Some products keep the price in a page model of its own. */
  premium(record: R, pages: ModelDataService): number;
  /** What the price is for: "1 year, taxes included" */
  term(record: R): string;
  priceLines?(record: R): readonly PriceLine[];
  /** In a few words: "2 adults, ₹10 lakh" */
  cover(record: R): string;
  customer(record: R): Customer;
}
