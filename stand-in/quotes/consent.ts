import { randomInt } from 'node:crypto';
import { Call, need, Refusal, refusing, Routes } from '../core';
import { Product, Quote } from './quote';
import { quoteOf } from './store';

/** Consent code for tests. It is accepted in place of any code that was sent to the customer. */
const TEST_CODE = '123456';

interface ConsentRequest {
  mobileNo: string;
  product: string;
  quoteId: string;
  requestType: string;
  /** "generateOtp" to send a code, "verify" to ask whether the customer has consented. */
  type?: string;
  /** The code that the customer has entered, if the request checks a code. */
  message?: string;
  /** "Yes" if the customer also agrees to an offline payment. */
  consent?: string;
  ruvivoOffline?: 'Yes' | 'No';
}

/**
 * Returns the routes that send and check consent codes. Several products can share these routes, so
 * each request contains the product's name.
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

/**
 * Returns "S-0003" if the customer has consented with a code, or "S-0005" if the customer has only
 * accepted the declarations.
 */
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
