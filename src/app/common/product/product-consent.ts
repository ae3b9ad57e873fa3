import { BaseAddressKey } from '../backend/api-client';
import { YesNo } from '../common.model';
import { SaleEnd } from './sale-end';

/** How customers agree to a proposal by code, and what the service that sends the codes expects. */
export interface ProductConsent<R> {
  /** The parameter `productName` in the address of the consent page, /otp. */
  key: string;
  /** The back end of the service, and its folder if it isn't at the top. */
  base: BaseAddressKey;
  folder?: string;
  /**
   * The service's name for the product, if it isn't the key. Some services use other names when they check a code, or
   * when they report the consent.
   */
  name?: string;
  nameForCodeCheck?: string;
  nameForConsentStatus?: string;
  /**
   * The format of the request for a code. "named" adds the customer's name and e-mail address. "string" sends the text
   * "string" as the request's type, instead of "generateOtp".
   */
  requestFormat?: 'named' | 'string';
  /** The status field of the service's replies, if it isn't "StatusCode". */
  statusField?: 'statusCode';

  /** Customers without a sign-in return to the summary with the quote ID in its address. */
  returnsWithQuoteId?: true;
  /**
   * Set if the product can be paid offline: the status of the thank-you screen after the customer has agreed to that.
   * With "afterotp", the service is informed, too.
   */
  offlineStatus?: Extract<SaleEnd, 'afterotp' | 'offlinepayment'>;
  /** Whether the customer pays offline after agreeing. By default, a bank's users do. */
  paysOffline?(record: R): boolean;
  /**
   * Set if declarations without a code are valid only once the quote says that the customer doesn't pay at the bank
   * (`ruvivoOffline` is "No"). By default, they are also valid if the quote lacks that field.
   */
  needsBankPaymentAnswer?: true;
  /** Declarations without a code are valid also for customers who pay at the bank. */
  acceptsDeclarationsAtBank?: true;
  /**
   * When the app drops a consent that it knows of. By default, it does so when the service reports that there is none.
   * "never": not even then. "untold": also when the service's reply doesn't say whether there is a consent.
   */
  expires?: 'never' | 'untold';
  /** Returns the flag `ruvivoOffline` for the service, if it doesn't expect the usual values. */
  ruvivoOffline?(isAtBank: boolean, isCodeCheck: boolean): YesNo | undefined;
}
