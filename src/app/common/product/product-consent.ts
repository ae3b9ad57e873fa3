import { BaseAddressKey } from '../backend/api-client';
import { YesNo } from '../common.model';
import { SaleEnd } from './sale-end';

/** A product's settings for the customer's consent by one-time code. */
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
   * The format of the request for a code. "named" includes the customer's name and e-mail address. "string" sets the
   * request's field `type` to "string" instead of the usual "generateOtp".
   */
  requestFormat?: 'named' | 'string';
  /** The name of the status field in the service's replies, if it isn't "StatusCode". */
  statusField?: 'statusCode';

  /** Whether the summary's URL has the quote ID when customers who aren't signed in return from the consent page. */
  returnsWithQuoteId?: true;
  /**
   * The status on the thank-you screen after the customer has agreed to pay offline. Set if the product offers offline
   * payments. With "afterotp", the request that checks the code also says whether the customer pays offline.
   */
  offlineStatus?: Extract<SaleEnd, 'afterotp' | 'offlinepayment'>;
  /** Whether the screen for offline payments opens after the consent. By default, it does if a bank makes the sale. */
  paysOffline?(record: R): boolean;
  /**
   * Set if a record without the field `ruvivoOffline` means that the customer pays at the bank. Such customers have to
   * accept the declarations with a code, unless `acceptsDeclarationsAtBank` is set.
   */
  paysAtBankByDefault?: true;
  /** Whether customers who pay at the bank can also accept the declarations without a code. */
  acceptsDeclarationsAtBank?: true;
  /**
   * When the consent in the record expires. By default, it expires if the service replies that the customer hasn't
   * agreed. With "never", it stays valid. With "untold", it also expires if the reply doesn't say whether the customer
   * has agreed.
   */
  expires?: 'never' | 'untold';
  /** Returns the request field `ruvivoOffline`, if the service expects other values than most services. */
  ruvivoOffline?(isAtBank: boolean, isCodeCheck: boolean): YesNo | undefined;
}
