/*
 * Builds the bodies of the two consent requests, one that sends a code and one that checks it, and
 * then picks the address that opens once the code is accepted. Both bodies take their quote fields
 * and the bank flag from the same helpers, so a change there reaches both requests. The functions
 * here only read the record and keep no state; the caller passes in the payment channel chosen on
 * the summary.
 */
import { YesNo } from '../common/common.model';
import { Product } from '../common/product/product';
import { getThankYouPath } from '../common/product/sale-end';
import { getSummaryAddress } from '../common/product/screen-addresses';
import { isConsentToOfflinePayment, PaymentChannel } from '../common/summary/summary.rules';

/** The fields of a record that the consent page reads and writes. No product has all of them. */
export interface ConsentRecord {
  quoteId?: string;
  declarations?: YesNo;
  offline?: YesNo;
  offlineConsent?: YesNo;
  otpVerified?: boolean;
  ruvivoOffline?: YesNo;
}

type ConsentProduct = Product<ConsentRecord>;

export function createConsentCodeRequest(
  product: ConsentProduct,
  record: ConsentRecord,
  chosenChannel?: PaymentChannel,
): object {
  // A product without its own consent name is sent under its key.
  const { key, name: productName = key, requestFormat } = product.consent;
  const { firstName, lastName, email } = product.customer(record);
  const quoteFields = createConsentQuoteFields(product, record, productName);
  // This format returns early, so its body has neither `type` nor `ruvivoOffline`.
  if (requestFormat === 'named') {
    return { customerName: firstName + lastName, emailId: email, ...quoteFields };
  }
  return {
    ...quoteFields,
    srnumber: 'string',
    type: requestFormat ?? 'generateOtp',
    ruvivoOffline: getRuvivoOfflineFlag(product, record, chosenChannel, { isCodeCheck: false }),
  };
}

export function createConsentCodeCheckRequest(
  product: ConsentProduct,
  record: ConsentRecord,
  chosenChannel: PaymentChannel | undefined,
  consentCode: string,
): object {
  // The defaults build on each other from top to bottom, so their order matters: with only a key,
  // both names equal the key.
  const {
    key,
    name: productName = key,
    nameForCodeCheck = productName,
    offlineStatus,
  } = product.consent;
  // Spreading `false` adds nothing, so `consent` appears only with the status "afterotp". There,
  // `offline` "Yes" without a chosen channel gives "Yes", and with the channel "online" it gives
  // "No".
  return {
    message: consentCode,
    ...createConsentQuoteFields(product, record, nameForCodeCheck),
    ...(offlineStatus === 'afterotp' && {
      consent: wantsToPayOffline(record, chosenChannel) ? 'Yes' : 'No',
    }),
    ruvivoOffline: getRuvivoOfflineFlag(product, record, chosenChannel, { isCodeCheck: true }),
  };
}

function createConsentQuoteFields(
  product: ConsentProduct,
  record: ConsentRecord,
  productName: string,
) {
  return {
    mobileNo: product.customer(record).mobile,
    product: productName,
    quoteId: product.quoteId(record),
    requestType: 'string',
  };
}

/**
 * Returns the field `ruvivoOffline` of a request, which is set only for customers who pay at the bank Ruvivo. Most
 * services expect "Yes" in the request that sends a code, and "No" in the request that checks it.
 */
function getRuvivoOfflineFlag(
  { consent, isBankUser }: ConsentProduct,
  record: ConsentRecord,
  chosenChannel: PaymentChannel | undefined,
  { isCodeCheck }: { isCodeCheck: boolean },
): YesNo | undefined {
  if (!isBankUser) return undefined;
  const paysAtBank = chosenChannel === 'at the bank' && isBankUser(record);
  // A product's own function replaces the default rule for both requests.
  if (consent.ruvivoOffline) return consent.ruvivoOffline(paysAtBank, isCodeCheck);
  if (!isCodeCheck) return paysAtBank ? 'Yes' : undefined;
  // A "Yes" already in the record still gives "No" here, even if the bank isn't the chosen channel
  // now.
  return paysAtBank || record.ruvivoOffline === 'Yes' ? 'No' : undefined;
}

/** Whether the seller's link asks for an offline payment, and the customer hasn't chosen to pay online. */
function wantsToPayOffline({ offline }: ConsentRecord, chosenChannel?: PaymentChannel): boolean {
  return offline === 'Yes' && chosenChannel !== 'online';
}

export function findAddressAfterConsent(
  product: ConsentProduct,
  record: ConsentRecord,
  isSignedIn: boolean,
  chosenChannel?: PaymentChannel,
): string {
  const { root, consent, isBankUser, offlinePaymentScreen } = product;
  // `paysOffline` can still be undefined after this default, hence the optional call below.
  const { offlineStatus, paysOffline = isBankUser, returnsWithQuoteId } = consent;
  const summaryUrl = getSummaryAddress(product);
  const quoteId = product.quoteId(record);
  // This comes first, so agreed offline payments reach the thank-you screen whatever the
  // declarations say.
  if (offlineStatus && isConsentToOfflinePayment(product, record, chosenChannel)) {
    return `${root}/${getThankYouPath(offlineStatus, quoteId)}`;
  }
  // True for `offline` "No", or "Yes" with the channel "online"; false if `offline` is not set.
  const paysOnline = !!record.offline && !wantsToPayOffline(record, chosenChannel);
  if (record.declarations === 'Yes' && paysOnline) return summaryUrl;
  if (record.declarations === 'No' && paysOffline?.(record))
    return `${root}/${offlinePaymentScreen}`;
  // Base64 can contain "+", "/" and "=", which need escaping in a query: "Q1" becomes "UTE=", then
  // "UTE%3D".
  return returnsWithQuoteId && !isSignedIn
    ? `${summaryUrl}?quoteid=${encodeURIComponent(btoa(quoteId))}`
    : summaryUrl;
}
