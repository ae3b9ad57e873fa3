import { Endpoint } from '../backend/api-client';
import { NumberFields } from '../backend/normalize-reply';
import { Outcome } from '../backend/outcome';
import { YesNo } from '../common.model';

/** A person's details in the KYC register. Those that it doesn't know are missing. */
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

/** A person's address in the KYC register. The user enters the PIN code, which the register lacks. */
export type RegisteredAddress = Record<
  `address${1 | 2 | 3 | 4}` | 'city' | 'state' | 'pinCode',
  string
>;

/** Reads and writes the result of a KYC check in a record. */
export interface KycTarget<R> {
  isVerified(record: R): boolean;
  setVerified(record: R, verified: YesNo): void;
  /** The proposer's number in the KYC register. */
  ckycNo(record: R): string | undefined;
  dropCkycNo(record: R): void;
  proposer(record: R): object;
  /** The entries of the insured people that are about the proposer. */
  insuredProposers?(record: R): readonly object[];
  /** Converts the details to fields of the proposer, and of the record itself. */
  toProposerFields(details: KycDetails): object;
  toRecordFields?(details: KycDetails): object;
}

/** Reads and writes the address of the proposer, and of others who live there. */
export interface KycAddress<R> {
  readAddress(record: R): Partial<RegisteredAddress>;
  applyAddress(record: R, address: RegisteredAddress): void;
}

/** The request for a new price after the address has changed. */
export interface KycPrice<R> {
  endpoint: Endpoint;
  /** The numeric fields of the reply. */
  numberFields: NumberFields;
  /** Writes the new price into the record. Returns false if the reply has none. */
  applyPrice(record: R, reply: unknown): boolean;
}

/** A product's settings for the KYC check. */
export interface ProductKyc<R> {
  /** The parameter `productName` in the address of the KYC page, /ekyc. */
  key: string;
  target: KycTarget<R>;
  saveEndpoint: Endpoint;
  readSaveReply(reply: unknown): Outcome<unknown>;
  /** The address of the summary, if it depends on the record. */
  summaryAddress?(record: R): string | undefined;
  /** Whether the customer stays on the proposer's screen after the check, and agrees to the proposal from there. */
  staysOnProposerScreen?(record: R): boolean;
  /**
   * Set if sellers can search the KYC register again from the summary. `sendsQuoteId` adds the quote ID to the
   * summary's address, and `sellerParameter` identifies the seller by the agent's ID.
   */
  summarySearch?: { sendsQuoteId?: true; sellerParameter?: 'agentId' };
  /** The proposer needs no KYC check. The register is searched only if the user asks for that on the proposer's page. */
  isOptional?: true;
  /** The name of the quote ID in the summary's address, if it isn't "quoteid". */
  quoteIdParameter?: 'quoteId';

  showsFailureOnSummary?: true;
  /** A failed check isn't saved at the back end. */
  keepsFailureLocal?: true;
  /** The result of the provider's own check is saved at once, not with the next request. */
  savesProviderCheck?: true;
  /** Whether the record has everything that a save needs. A saved quote may omit some of it. */
  canBeSaved?(record: R): boolean;
  /** Set if the product asks where the proposer lives when the KYC register has another town. */
  address?: KycAddress<R>;
  /** Set if the price depends on the address. */
  price?: KycPrice<R>;
}
