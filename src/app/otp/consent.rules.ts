import { YesNo } from '../common/common.model';
import { Product } from '../common/product/product';
import { thankYouScreen } from '../common/product/sale-end';
import { summaryAddress } from '../common/product/screen-addresses';
import { includesOfflineConsent, PaymentChannel } from '../common/summary/summary.rules';

/** What a consent reads and writes in the records; no product has all of it. */
export interface ConsentRecord {
  quoteId?: string;
  declarations?: YesNo;
  offline?: YesNo;
  offlineConsent?: YesNo;
  otpVerified?: boolean;
  ruvivoOffline?: YesNo;
}

type ConsentProduct = Product<ConsentRecord>;

/** Asks for a code. */
export function codeRequestBody(
  product: ConsentProduct,
  record: ConsentRecord,
  chosen?: PaymentChannel,
): object {
  const { key, name = key, request } = product.consent;
  const { firstName, lastName, email } = product.customer(record);
  const quote = quoteFields(product, record, name);
  if (request === 'named') {
    return { customerName: firstName + lastName, emailId: email, ...quote };
  }
  return {
    ...quote,
    srnumber: 'string',
    type: request ?? 'generateOtp',
    ruvivoOffline: ruvivoOffline(product, record, chosen, { atCheck: false }),
  };
}

export function codeCheckBody(
  product: ConsentProduct,
  record: ConsentRecord,
  chosen: PaymentChannel | undefined,
  code: string,
): object {
  const { key, name = key, nameAtCheck = name, offlineStatus } = product.consent;
  return {
    message: code,
    ...quoteFields(product, record, nameAtCheck),
    ...(offlineStatus === 'afterotp' && { consent: isToPayOffline(record, chosen) ? 'Yes' : 'No' }),
    ruvivoOffline: ruvivoOffline(product, record, chosen, { atCheck: true }),
  };
}

function quoteFields(product: ConsentProduct, record: ConsentRecord, name: string) {
  return {
    mobileNo: product.customer(record).mobile,
    product: name,
    quoteId: product.quoteId(record),
    requestType: 'string',
  };
}

/**
 * Whether the customer pays at the bank Ruvivo. Most services expect "Yes" when a code is asked for,
 * and "No" when it is checked.
 */
function ruvivoOffline(
  { consent, isBankUser }: ConsentProduct,
  record: ConsentRecord,
  chosen: PaymentChannel | undefined,
  { atCheck }: { atCheck: boolean },
): YesNo | undefined {
  if (!isBankUser) return undefined;
  const isAtBank = chosen === 'at the bank' && isBankUser(record);
  if (consent.ruvivoOffline) return consent.ruvivoOffline(isAtBank, atCheck);
  if (!atCheck) return isAtBank ? 'Yes' : undefined;
  return isAtBank || record.ruvivoOffline === 'Yes' ? 'No' : undefined;
}

/** A link has asked for that, and the customer hasn't chosen otherwise since. */
function isToPayOffline({ offline }: ConsentRecord, chosen?: PaymentChannel): boolean {
  return offline === 'Yes' && chosen !== 'online';
}

/** Where the customer goes on after the consent. */
export function addressAfterConsent(
  product: ConsentProduct,
  record: ConsentRecord,
  signedIn: boolean,
  chosen?: PaymentChannel,
): string {
  const { root, consent, isBankUser, offlineScreen } = product;
  const { offlineStatus, paysOffline = isBankUser, customerLink } = consent;
  const summary = summaryAddress(product);
  const id = product.quoteId(record);
  if (offlineStatus && includesOfflineConsent(product, record, chosen)) {
    return `${root}/${thankYouScreen(offlineStatus, id)}`;
  }
  const paysOnline = !!record.offline && !isToPayOffline(record, chosen);
  if (record.declarations === 'Yes' && paysOnline) return summary;
  if (record.declarations === 'No' && paysOffline?.(record)) return `${root}/${offlineScreen}`;
  return customerLink && !signedIn ? `${summary}?quoteid=${encodeURIComponent(btoa(id))}` : summary;
}
