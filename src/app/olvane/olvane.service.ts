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
 * What a reply must contain to be accepted. "price": a price and a quote number. "accepted": any data. "anything": even
 * an empty reply is accepted. In the last two cases, the record's values replace a missing price or quote number.
 */
export type RequiredReplyContent = 'price' | 'accepted' | 'anything';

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
    requiredReplyContent: RequiredReplyContent = 'price',
  ): Observable<Outcome<OlvanePrice>> {
    return this.apiClient.post(
      {
        base: 'OLVANE_PATH',
        path: '/Services/Product/PersonalAccidentService',
        about: 'the price',
        numbers: AMOUNT_FIELDS,
      },
      toPriceRequest(record),
      (reply: PriceReply) => readPriceReply(reply, record, requiredReplyContent),
      HEADERS,
    );
  }
}

/**
 * Returns the price from a reply. The service refuses a request by sending no data. If `requiredReplyContent` allows it,
 * missing values are taken from `previousPrice`.
 */
function readPriceReply(
  { PREMIUMDETAILS: { DATA } = {} }: PriceReply = {},
  previousPrice: OlvanePrice,
  requiredReplyContent: RequiredReplyContent,
): Outcome<OlvanePrice> {
  if (!DATA && requiredReplyContent !== 'anything') return refusedOutcome();
  const { QUOTE_ID, PREMIUM, SGST, UGST, CGST, IGST, ...periodFields } = DATA ?? {};
  const canUsePreviousPrice = requiredReplyContent !== 'price';
  const quoteId = QUOTE_ID ?? (canUsePreviousPrice && previousPrice.quoteId);
  if (!quoteId) return refusedOutcome();
  const taxes = { SGST, UGST, CGST, IGST };
  const hasTaxes = Object.values(taxes).some((tax) => tax !== undefined);
  return acceptedOutcome({
    quoteId,
    ...getTaxesWithZeroDefaults(hasTaxes ? taxes : previousPrice),
    premium: requireValue(PREMIUM ?? (canUsePreviousPrice ? previousPrice.premium : undefined)),
    policyStartDate: periodFields.POLICY_START_DATE ?? previousPrice.policyStartDate,
    policyEndDate: periodFields.POLICY_EXPIRY_DATE ?? previousPrice.policyEndDate,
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
