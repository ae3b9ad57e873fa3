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
   * The format of the request for a code: "named" adds the customer's name and e-mail address, "string" replaces its
   * usual type.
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
  /** Whether the offline payment follows the consent. By default, it does for a bank's users. */
  paysOffline?(record: R): boolean;
  /**
   * Declarations without a code are valid only if the quote has `ruvivoOffline` "No", for no payment at the bank. By
   * default, the quote may also lack that field.
   */
  needsBankPaymentAnswer?: true;
  /** Declarations without a code are valid also for customers who pay at the bank. */
  acceptsDeclarationsAtBank?: true;
  /**
   * When a known consent is lost. By default, this is when the service reports that there is none. "never": it stays.
   * "untold": it is lost also when the service reports nothing.
   */
  expires?: 'never' | 'untold';
  /** Returns the flag `ruvivoOffline` for the service, if it doesn't expect the usual values. */
  ruvivoOffline?(isAtBank: boolean, isCodeCheck: boolean): YesNo | undefined;
}
