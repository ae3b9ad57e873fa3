import { BaseAddressKey } from '../backend/api-client';
import { YesNo } from '../common.model';
import { SaleEnd } from './sale-end';

/** How customers agree to a proposal by code, and what the service that sends the code wants to know. */
export interface ProductConsent<R> {
  /** productName of /otp */
  key: string;
  /** The back end with the service, and the folder if it is not at the top. */
  base: BaseAddressKey;
  folder?: string;
  /**
   * What the service calls the product, if not by the key; and if differently when it checks a code, and when it is
   * asked whether there is a consent.
   */
  name?: string;
  nameForCodeCheck?: string;
  nameForConsentStatus?: string;
  /** "named": the service wants to know the customer's name and e-mail address. */
  requestFormat?: 'named' | 'string';
  /** The field with the answer to a code, where it is spelled differently. */
  statusField?: 'statusCode';

  /** A customer without a sign-in returns to the summary with the quote id in the address. */
  returnsWithQuoteId?: true;
  /**
   * For products that can be paid offline: the status with which the thank-you screen opens once
   * the customer has agreed to that. With "afterotp" the service is told about it too.
   */
  offlineStatus?: Extract<SaleEnd, 'afterotp' | 'offlinepayment'>;
  /** For whom the offline payment comes next, if not for a bank's users. */
  paysOffline?(record: R): boolean;
  /** Declarations without a code count only for a quote that says by `ruvivoOffline` "No" that nobody pays at the bank. */
  needsBankPaymentAnswer?: true;
  /** They count also for whoever pays at the bank. */
  acceptsDeclarationsAtBank?: true;
  /**
   * A consent that is known here is lost once the service tells of none. "never": it stays all the same. "untold": it is
   * lost also where the service tells nothing.
   */
  expires?: 'never' | 'untold';
  /** Tells the service of a payment at the bank, where it doesn't expect the usual answers. */
  ruvivoOffline?(isAtBank: boolean, isCodeCheck: boolean): YesNo | undefined;
}
