import { randomInt } from 'node:crypto';
import { Call, need, Refusal, refusing, Routes } from '../core';
import { Product, Quote } from './quote';
import { quoteOf } from './store';

/** A consent code that is always accepted, once any code was requested. */
const TEST_CODE = '123456';

interface ConsentRequest {
  mobileNo: string;
  product: string;
  quoteId: string;
  requestType: string;
  /** "generateOtp" sends a code, "verify" asks whether the customer has consented. */
  type?: string;
  /** The code that the customer has received, in requests that check it. */
  message?: string;
  /** "Yes" if the customer also consents to an offline payment. */
  consent?: string;
  ruvivoOffline?: 'Yes' | 'No';
}

/**
 * Customers consent to a proposal with a code that is sent to their phone. Several products can
 * share an address.
 */
export function consentRoutes<R>({ consent: { at } }: Product<R>): Routes {
  const read = (request: ConsentRequest): Quote => {
    need(request, 'mobileNo', 'product', 'quoteId', 'requestType');
    const quote = quoteOf(request.quoteId);
    const { consent } = quote.product;
    if (consent.at !== at || !consent.names.includes(request.product)) {
      throw new Refusal(`Unknown product ${request.product}`);
    }
    if (String(quote.product.customer(quote.record).mobileNumber) !== String(request.mobileNo)) {
      throw new Refusal("This is not the proposer's mobile number");
    }
    return quote;
  };

  return {
    [`POST ${at}/Generate`]: refusing(refused, ({ body }: Call<ConsentRequest>) => {
      const quote = read(need(body, 'type'));
      if (body.type === 'verify') return consentOf(quote);
      quote.product.checkComplete(quote.record);
      if (body.ruvivoOffline) quote.ruvivoOffline = body.ruvivoOffline;
      quote.code = String(randomInt(100000, 1000000));
      return { sent: 'yes' };
    }),

    [`POST ${at}/Validate`]: refusing(refused, ({ body }: Call<ConsentRequest>) => {
      const quote = read(body);
      if (!quote.code) throw new Refusal('This code has been used. Please ask for a new one');
      if (![quote.code, TEST_CODE].includes(body.message ?? '')) {
        throw new Refusal('The code is not correct');
      }
      Object.assign(quote, { code: '', otpVerified: true });
      if (quote.isAhead) quote.accepted = true;
      if (body.consent === 'Yes') quote.offlineConsent = 'Yes';
      if (body.ruvivoOffline) quote.ruvivoOffline = body.ruvivoOffline;
      return result('S-0001');
    }),
  };
}

/** Only the codes "S-0003" and "S-0005" mean that the customer has consented. */
function consentOf(quote: Quote) {
  if (quote.otpVerified) return result('S-0003');
  return quote.declared ? result('S-0005') : result('E-0001');
}

function result(StatusCode: string, Message?: string) {
  return { OTPRESULT: { STATUS: { StatusCode, Message } } };
}

function refused({ code, message }: Refusal) {
  return result(code || 'E-0001', message);
}
