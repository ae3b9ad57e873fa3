import { BaseAddressKey } from '../backend/api-client';
import { YesNo } from '../common.model';
import { SaleEnd } from './sale-end';

/** A product's settings for the customer's consent by one-time code, and for the service that sends the codes. */
export interface ProductConsent<R> {
  /** The product's name in the URL of the consent page: /otp?productName=CarInsurance */
  key: string;
  /** The base address of the service that sends and checks the codes. */
  base: BaseAddressKey;
  /** The service's path below `base`, if it has one. */
  folder?: string;
  /** The product's name in requests to the service, if it isn't `key`. */
  name?: string;
  /** The product's name in requests that check a code, if it differs from `name`. */
  nameForCodeCheck?: string;
  /** The product's name in requests that ask whether the customer has agreed, if it differs from `name`. */
  nameForConsentStatus?: string;
  /**
   * The format of the request for a code. "named" includes the customer's name and e-mail address. "string" sends the
   * word "string" as the request's type, because the service doesn't expect the usual "generateOtp".
   */
  requestFormat?: 'named' | 'string';
  /** The name of the status field in the service's replies, if it isn't "StatusCode". */
  statusField?: 'statusCode';

  /** Whether customers return from the consent page to a summary URL with the quote ID, unless they are signed in. */
  returnsWithQuoteId?: true;
  /**
   * The status on the thank-you screen after the customer has agreed to pay offline. Set if the product offers offline
   * payments. With "afterotp", the service is also told whether the customer wants to pay offline.
   */
  offlineStatus?: Extract<SaleEnd, 'afterotp' | 'offlinepayment'>;
  /** Whether the screen for offline payments opens after the consent. By default, it does if a bank makes the sale. */
  paysOffline?(record: R): boolean;
  /**
   * Whether a quote without the field `ruvivoOffline` is treated as if the customer pays at the bank. Declarations that
   * were accepted without a code are then invalid.
   */
  needsBankPaymentAnswer?: true;
  /** Whether customers who pay at the bank can also accept the declarations without a code. */
  acceptsDeclarationsAtBank?: true;
  /**
   * When the customer's consent is removed from the record. By default, it is removed if the service replies that the
   * customer hasn't agreed. "never" keeps it even then. "untold" also removes it if the reply doesn't say whether the
   * customer has agreed.
   */
  expires?: 'never' | 'untold';
  /** Returns the request field `ruvivoOffline`, if the service expects other values than most services. */
  ruvivoOffline?(isAtBank: boolean, isCodeCheck: boolean): YesNo | undefined;
}
