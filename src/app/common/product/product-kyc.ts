import { Endpoint } from '../backend/api-client';
import { NumberFields } from '../backend/normalize-reply';
import { Outcome } from '../backend/outcome';
import { YesNo } from '../common.model';

/** A person's details from the KYC register. Details that the register doesn't know are undefined. */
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

/** A person's address from the KYC register. The register has no PIN codes, so the user enters the PIN code. */
export type RegisteredAddress = Record<
  `address${1 | 2 | 3 | 4}` | 'city' | 'state' | 'pinCode',
  string
>;

/** Reads and writes the result of a KYC check in a record. */
export interface KycTarget<R> {
  isVerified(record: R): boolean;
  applyVerification(record: R, verified: YesNo): void;
  /** The proposer's number in the KYC register. */
  ckycNo(record: R): string | undefined;
  dropCkycNo(record: R): void;
  proposer(record: R): object;
  /** Returns the proposer's entries in the list of insured people. Empty if the proposer isn't insured. */
  insuredProposers?(record: R): readonly object[];
  /** Converts details from the KYC register to the proposer's fields. */
  toProposerFields(details: KycDetails): object;
  /** Converts details from the KYC register to fields of the record outside the proposer's details. */
  toRecordFields?(details: KycDetails): object;
}

/** Reads and writes the proposer's address, which other people in the record may share. */
export interface KycAddress<R> {
  readAddress(record: R): Partial<RegisteredAddress>;
  applyAddress(record: R, address: RegisteredAddress): void;
}

/** How to request a new price after the proposer's address has changed. */
export interface KycPriceRequest<R> {
  endpoint: Endpoint;
  numberFields: NumberFields;
  /** Returns false if the reply has no price. */
  applyPrice(record: R, reply: unknown): boolean;
}

export interface ProductKyc<R> {
  /** The product's name in the URL of the KYC page: /ekyc?productName=THP1 */
  key: string;
  target: KycTarget<R>;
  saveEndpoint: Endpoint;
  readSaveReply(reply: unknown): Outcome<unknown>;
  /** Returns the path of the summary, if it depends on the record. */
  summaryAddress?(record: R): string | undefined;
  /**
   * Whether the proposer's screen stays open after the KYC check. Some customers agree to the proposal on that screen
   * instead of the summary.
   */
  staysOnProposerScreen?(record: R): boolean;
  /**
   * Set if sellers can search the KYC register again from the summary. `sendsQuoteId` adds the quote ID to the URL that
   * leads back to the summary. With `sellerParameter`, the request has the seller's agent ID instead of the user name.
   */
  searchOnSummary?: { sendsQuoteId?: true; sellerParameter?: 'agentId' };
  /** Whether customers can buy without a KYC check. The proposer's page still offers a search in the KYC register. */
  isOptional?: true;
  /** The URL parameter for the quote ID when the user returns from a KYC provider's page, if it isn't "quoteid". */
  quoteIdParameter?: 'quoteId';

  showsFailureOnSummary?: true;
  /** Whether a failed check is remembered in this browser instead of saved at the back end. */
  keepsFailureLocal?: true;
  /** Whether the result of a check on the KYC provider's own page is saved at once instead of with the next request. */
  savesProviderResult?: true;
  /** Whether the record has all fields that a back end needs to save it. Records from saved quotes may lack some. */
  canBeSaved?(record: R): boolean;
  /** Set if the app asks where the proposer lives when the towns in the KYC register and the record differ. */
  address?: KycAddress<R>;
  priceRequest?: KycPriceRequest<R>;
}
