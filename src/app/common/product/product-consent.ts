import { BaseAddressKey } from '../backend/api-client';
import { YesNo } from '../common.model';
import { SaleEnd } from './sale-end';

/** A product's settings for the customer's consent by one-time code, and for the service that sends the codes. */
export interface ProductConsent<R> {
  /** The product's name in the URL of the consent page: /otp?productName=CarInsurance */
  key: string;
  /** The base address of the service that sends and checks the codes. */
  base: BaseAddressKey;
  /** The service's folder below `base`, if it has one. */
  folder?: string;
  /** The product's name in requests to the service, if it isn't `key`. */
  name?: string;
  /** Set if the service expects another name when it checks a code. */
  nameForCodeCheck?: string;
  /** Set if the service expects another name when it is asked whether the customer has agreed. */
  nameForConsentStatus?: string;
  /**
   * The format of the request for a code. "named" includes the customer's name and e-mail address. "string" sends the
   * word "string" as the request's type, because the service doesn't expect the usual "generateOtp".
   */
  requestFormat?: 'named' | 'string';
  /** The name of the status field in the service's replies, if it isn't "StatusCode". */
  statusField?: 'statusCode';

  /** Whether customers who aren't signed in return to a summary URL with the quote ID. */
  returnsWithQuoteId?: true;
  /**
   * The status on the thank-you screen after the customer has agreed to pay offline. Set if the product offers that.
   * With "afterotp", the service is also told whether the customer wants to pay offline.
   */
  offlineStatus?: Extract<SaleEnd, 'afterotp' | 'offlinepayment'>;
  /** Whether the screen for offline payments follows the consent. By default, it does if a bank makes the sale. */
  paysOffline?(record: R): boolean;
  /**
   * Whether declarations that were accepted without a code are valid only if the quote says that the customer doesn't
   * pay at the bank (`ruvivoOffline` is "No"). By default, they are also valid if the quote lacks that field.
   */
  needsBankPaymentAnswer?: true;
  /** Whether customers who pay at the bank can also accept the declarations without a code. */
  acceptsDeclarationsAtBank?: true;
  /**
   * When a consent in the record is dropped. By default, this happens if the service reports that there is none.
   * "never": the consent stays even then. "untold": it is also dropped if the reply doesn't say whether there is one.
   */
  expires?: 'never' | 'untold';
  /** Returns the flag `ruvivoOffline` for the service, if it needs other values than most services. */
  ruvivoOffline?(isAtBank: boolean, isCodeCheck: boolean): YesNo | undefined;
}
