import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { ApiClient } from '../common/backend/api-client';
import { createNumberFields } from '../common/backend/normalize-reply';
import { acceptedOutcome, Outcome, refusedOutcome } from '../common/backend/outcome';
import { requireValue } from '../common/backend/reply-values';
import { toPriceRequest } from './olvane-request';
import { OlvaneModel, OlvanePrice } from './olvane.model';

const AMOUNT_FIELDS = createNumberFields('PREMIUM SGST UGST CGST IGST');

interface PriceReply {
  PREMIUMDETAILS?: {
    DATA?: Partial<Record<keyof typeof AMOUNT_FIELDS, number>> &
      Partial<Record<'QUOTE_ID' | 'POLICY_START_DATE' | 'POLICY_EXPIRY_DATE', string>>;
  };
}

/**
 * What a successful reply must contain. "price": a price and a quote number. "accepted": any data. "anything": nothing.
 * In the last two cases, the record's price and quote number are used if the reply omits them.
 */
export type RequiredReply = 'price' | 'accepted' | 'anything';

/** The service requires the last two headers, although they are meant for responses. */
const HEADERS = {
  'Content-Type': 'application/x-www-form-urlencoded',
  Accept: '*/*',
  'Access-Control-Allow-Origin': '*',
  'Access-Control-Allow-Methods': 'GET, HEAD, OPTIONS,POST, PUT',
};

@Injectable({ providedIn: 'root' })
export class OlvaneService {
  private readonly apiClient = inject(ApiClient);

  /** Saves the record and returns its price. Each form of the sale uses this request. */
  getCalculatePreminumService(
    record: OlvaneModel,
    requiredReply: RequiredReply = 'price',
  ): Observable<Outcome<OlvanePrice>> {
    return this.apiClient.post(
      {
        base: 'OLVANE_PATH',
        path: '/Services/Product/PersonalAccidentService',
        about: 'the price',
        numbers: AMOUNT_FIELDS,
      },
      toPriceRequest(record),
      (reply: PriceReply) => readPriceReply(reply, record, requiredReply),
      HEADERS,
    );
  }
}

/**
 * Returns the price from a reply. The service refuses a request by sending no data. If `requiredReply` allows it,
 * missing values are taken from `priceBefore`.
 */
function readPriceReply(
  { PREMIUMDETAILS: { DATA } = {} }: PriceReply = {},
  priceBefore: OlvanePrice,
  requiredReply: RequiredReply,
): Outcome<OlvanePrice> {
  if (!DATA && requiredReply !== 'anything') return refusedOutcome();
  const { QUOTE_ID, PREMIUM, SGST, UGST, CGST, IGST, ...periodFields } = DATA ?? {};
  const canUsePriceBefore = requiredReply !== 'price';
  const quoteId = QUOTE_ID ?? (canUsePriceBefore && priceBefore.quoteId);
  if (!quoteId) return refusedOutcome();
  const taxes = { SGST, UGST, CGST, IGST };
  const hasTaxes = Object.values(taxes).some((tax) => tax !== undefined);
  return acceptedOutcome({
    quoteId,
    ...getTaxesWithZeroDefaults(hasTaxes ? taxes : priceBefore),
    premium: requireValue(PREMIUM ?? (canUsePriceBefore ? priceBefore.premium : undefined)),
    policyStartDate: periodFields.POLICY_START_DATE ?? priceBefore.policyStartDate,
    policyEndDate: periodFields.POLICY_EXPIRY_DATE ?? priceBefore.policyEndDate,
  });
}

function getTaxesWithZeroDefaults({
  SGST = 0,
  UGST = 0,
  CGST = 0,
  IGST = 0,
}: Partial<OlvanePrice>) {
  return { SGST, UGST, CGST, IGST };
}
