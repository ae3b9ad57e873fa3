import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { ApiClient } from '../common/backend/api-client';
import { accepted, Outcome, refused } from '../common/backend/outcome';
import { named } from '../common/backend/reply-form';
import { needed } from '../common/backend/reply-values';
import { asSent } from './olvane-request';
import { OlvaneModel, OlvanePrice } from './olvane.model';

const AMOUNTS = named('PREMIUM SGST UGST CGST IGST');

interface PriceReply {
  PREMIUMDETAILS?: {
    DATA?: Partial<Record<keyof typeof AMOUNTS, number>> &
      Partial<Record<'QUOTE_ID' | 'POLICY_START_DATE' | 'POLICY_EXPIRY_DATE', string>>;
  };
}

/** The service wants the last two, though only replies should have them. */
const HEADERS = {
  'Content-Type': 'application/x-www-form-urlencoded',
  Accept: '*/*',
  'Access-Control-Allow-Origin': '*',
  'Access-Control-Allow-Methods': 'GET, HEAD, OPTIONS,POST, PUT',
};

@Injectable({ providedIn: 'root' })
export class OlvaneService {
  private readonly api = inject(ApiClient);

  /**
   * Each step of a sale sends all that is known, and gets the price for it. `isPriced`: what the price rests on has not
   * changed, so it stays where the reply doesn't tell it again.
   */
  getCalculatePreminumService(
    record: OlvaneModel,
    { isPriced } = { isPriced: false },
  ): Observable<Outcome<OlvanePrice>> {
    return this.api.post(
      {
        base: 'OLVANE_PATH',
        path: '/Services/Product/PersonalAccidentService',
        about: 'the price',
        numbers: AMOUNTS,
      },
      asSent(record),
      (reply: PriceReply) => readPrice(reply, record, isPriced),
      HEADERS,
    );
  }
}

/**
 * Without a quote number it is a refusal. The service doesn't say why. Not every step gets the taxes and the dates
 * again: then those count that are known.
 */
function readPrice(
  { PREMIUMDETAILS: { DATA = {} } = {} }: PriceReply,
  known: OlvanePrice,
  isPriced: boolean,
): Outcome<OlvanePrice> {
  const { QUOTE_ID: quoteId, SGST, UGST, CGST, IGST } = DATA;
  if (!quoteId) return refused();
  const hasTaxes = [SGST, UGST, CGST, IGST].some((tax) => tax !== undefined);
  return accepted({
    quoteId,
    ...taxesIn(hasTaxes ? DATA : known),
    premium: needed(DATA.PREMIUM ?? (isPriced ? known.premium : undefined)),
    policyStartDate: DATA.POLICY_START_DATE ?? known.policyStartDate,
    policyEndDate: DATA.POLICY_EXPIRY_DATE ?? known.policyEndDate,
  });
}

function taxesIn({ SGST = 0, UGST = 0, CGST = 0, IGST = 0 }: Partial<OlvanePrice>) {
  return { SGST, UGST, CGST, IGST };
}
