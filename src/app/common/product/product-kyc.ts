import { Endpoint } from '../backend/api-client';
import { NumberFields } from '../backend/normalize-reply';
import { Outcome } from '../backend/outcome';
import { YesNo } from '../common.model';

/** A person as the KYC register knows them. What it doesn't know is left out. */
export type KycDetails = Partial<
  Record<
    | `address${1 | 2 | 3 | 4}`
    | 'city'
    | 'state'
    | 'firstName'
    | 'middleName'
    | 'lastName'
    | 'panNumber'
    | 'ckycNo',
    string
  >
>;

/** Where somebody lives by the register. The PIN code is asked for. */
export type RegisteredAddress = Record<
  `address${1 | 2 | 3 | 4}` | 'city' | 'state' | 'pinCode',
  string
>;

/** Where a record keeps what a KYC check finds out. */
export interface KycTarget<R> {
  isVerified(record: R): boolean;
  setVerified(record: R, verified: YesNo): void;
  /** The proposer's number in the register. */
  ckycNo(record: R): string | undefined;
  dropCkycNo(record: R): void;
  proposer(record: R): object;
  /** The insured people who are the proposer. */
  insuredProposers?(record: R): readonly object[];
  /** The details under the names that they have in the proposer, and in the record itself. */
  toProposerFields(details: KycDetails): object;
  toRecordFields?(details: KycDetails): object;
}

/** Where a record keeps the address of the proposer, and of whoever else lives there. */
export interface KycAddress<R> {
  readAddress(record: R): Partial<RegisteredAddress>;
  applyAddress(record: R, address: RegisteredAddress): void;
}

/** How a product gets the price for another address. */
export interface KycPrice<R> {
  endpoint: Endpoint;
  /** As in the product's back-end table. */
  numberFields: NumberFields;
  /** Takes the new price into the record; false when there is none. */
  applyPrice(record: R, reply: unknown): boolean;
}

/** How a product takes over the result of a KYC check. */
export interface ProductKyc<R> {
  /** productName of /ekyc */
  key: string;
  target: KycTarget<R>;
  saveEndpoint: Endpoint;
  readSaveReply(reply: unknown): Outcome<unknown>;
  /** The address of the summary, for records that have it elsewhere. */
  summaryAddress?(record: R): string | undefined;
  /** Customers who consent on the proposer's screen stay there. */
  staysOnProposerScreen?(record: R): boolean;
  /**
   * Sellers can look for the proposer in the register once more from the summary. Some back ends are told the quote's number
   * in the summary's address then, or who sells by the agent's id.
   */
  summarySearch?: { sendsQuoteId?: true; sellerParameter?: 'agentId' };
  /** Nobody has to be verified: the register is only asked when somebody wants it, on the proposer's page. */
  isOptional?: true;
  /** The name of the quote id in the summary's address, if not "quoteid". */
  quoteIdParameter?: 'quoteId';

  /** The summary tells that a check has failed. */
  showsFailureOnSummary?: true;
  /** A failed check stays in this browser. */
  keepsFailureLocal?: true;
  /** What the provider's own check finds is saved at once, not with the next request. */
  savesProviderCheck?: true;
  /** Whether a record has all that a save needs. What a saved quote leaves out may be known to nobody here. */
  canBeSaved?(record: R): boolean;
  /** For products that ask where the proposer lives when the register has another town. */
  address?: KycAddress<R>;
  /** For those that cost more in some places than in others. */
  price?: KycPrice<R>;
}
