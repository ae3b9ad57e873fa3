import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { ApiClient } from '../common/backend/api-client';
import { accepted, Outcome, refused } from '../common/backend/outcome';
import { needed, numberIn, textIn } from '../common/backend/reply-values';
import { asSent } from './olvane-request';
import { OlvaneModel, OlvanePrice } from './olvane.model';

type Amount = number | string | null;

interface PriceReply {
  PREMIUMDETAILS: {
    DATA?: {
      QUOTE_ID?: string | number | null;
      PREMIUM?: Amount;
      SGST?: Amount;
      UGST?: Amount;
      CGST?: Amount;
      IGST?: Amount;
      POLICY_START_DATE?: string | null;
      POLICY_EXPIRY_DATE?: string | null;
    } | null;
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

  /** Each step of a sale sends all that is known, and gets the price for it. */
  getCalculatePreminumService(record: OlvaneModel): Observable<Outcome<OlvanePrice>> {
    return this.api.post(
      {
        base: 'OLVANE_PATH',
        path: '/Services/Product/PersonalAccidentService',
        about: 'the price',
      },
      asSent(record),
      readPrice,
      HEADERS,
    );
  }
}

/** Without a quote number it is a refusal. The service doesn't say why. */
function readPrice({ PREMIUMDETAILS: { DATA } }: PriceReply): Outcome<OlvanePrice> {
  if (!DATA?.QUOTE_ID) return refused();
  const tax = (amount?: Amount) => numberIn(amount) ?? 0;
  return accepted({
    quoteId: textIn(DATA.QUOTE_ID),
    premium: needed(numberIn(DATA.PREMIUM)),
    SGST: tax(DATA.SGST),
    UGST: tax(DATA.UGST),
    CGST: tax(DATA.CGST),
    IGST: tax(DATA.IGST),
    policyStartDate: textIn(DATA.POLICY_START_DATE),
    policyEndDate: textIn(DATA.POLICY_EXPIRY_DATE),
  });
}
