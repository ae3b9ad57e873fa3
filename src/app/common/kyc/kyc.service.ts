import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { map, Observable, of, switchMap } from 'rxjs';
import { ApiClient } from '../backend/api-client';
import { LookupClient } from '../backend/lookup-client';
import { accepted, Outcome, Reason, refused } from '../backend/outcome';
import { AuthenticationData } from '../common.model';
import { OpenRecord } from '../record/open-record';
import { ownAddress } from '../record/own-address';
import { ModelDataService } from '../session/model-data.service';
import { SellerService } from '../session/seller.service';
import { KycClient, KycSearch, NO_RESULT } from './kyc-client';
import { applyKycDetails, KycDetails } from './kyc-details';
import { KYC_PRODUCTS, KycProduct } from './kyc-products';

const OLD_PRICE =
  'No price was found for the address in the KYC record, so the price stays as it was';

const DONE = of(accepted(undefined));

/** A record after its KYC check, and what the summary has to tell about it. */
interface Checked {
  record: object;
  message: string;
  isRepriced?: boolean;
}

/** Checks the identity of proposers. */
@Injectable({ providedIn: 'root' })
export class KycService {
  private readonly client = inject(KycClient);
  private readonly lookups = inject(LookupClient);
  private readonly api = inject(ApiClient);
  private readonly pages = inject(ModelDataService);
  private readonly seller = inject(SellerService);
  private readonly router = inject(Router);

  isVerified(record: OpenRecord<object>): boolean {
    return rowOf(record).target.isVerified(record.value());
  }

  /**
   * The `next` of a saved proposer: names the summary, or first looks for the proposer in the KYC
   * register, saves the result and then opens the summary, whatever the result is. `returnURL` is the
   * summary's address when the check doesn't start on the proposer's screen.
   */
  check(record: OpenRecord<object>, returnURL?: string): string | void {
    const row = rowOf(record);
    const next = (copy: object) =>
      !returnURL && row.staysAtProposer?.(copy) ? undefined : row.summary(copy);
    if (this.isVerified(record)) return next(record.value());
    record.take({
      waiting: 'Checking the KYC record',
      send: (entered) =>
        this.search(record, { returnURL }).pipe(
          switchMap((found) => this.saveResult(row, entered, found)),
        ),
      accept: (copy, checked) => void Object.assign(copy, checked.record),
      next: (copy, { message, isRepriced }) => {
        if (message) this.pages.setPageModel('message', message);
        if (isRepriced) this.pages.setPageModel('iszoneChanged', 'true');
        return next(copy);
      },
    });
  }

  /**
   * Looks for a number of the KYC register. The record takes what is found, for `next` to show it in
   * the form; put what was typed there into the record first.
   */
  verifyekyc(record: OpenRecord<object>, ckycNo: string, next: () => void): void {
    const { target } = rowOf(record);
    record.take({
      waiting: 'Checking the KYC record',
      send: () => this.search(record, { ckycNo }),
      accept: (copy, details) => {
        applyKycDetails(copy, details, target);
        if (details.panNumber) Object.assign(target.proposer(copy), { validatePan: 'Yes' });
      },
      next,
    });
  }

  /** Leaves the summary for the provider's own check, which comes back to it with `fromKyc=true`. */
  openJourney(record: OpenRecord<object>): void {
    const { product } = record;
    const { quoteParameter = 'quoteid' } = rowOf(record);
    const [summary] = this.router.url.split('?');
    record.take({
      waiting: 'Opening the KYC check',
      send: (copy) => {
        const quoteId = product.quoteId(copy);
        const query = { [quoteParameter]: btoa(quoteId), fromKyc: 'true' };
        const returnURL = ownAddress(summary, query);
        return this.client.getforkyc(quoteId, product.customer(copy), returnURL);
      },
      next: (_, url) => {
        record.busy.set('Opening the KYC check'); // until the other page is there
        location.assign(url);
      },
    });
  }

  /** Whether the back end keeps what that check finds. If not, it has to be asked for each time. */
  savesJourney({ product }: OpenRecord<object>): boolean {
    return !!KYC_PRODUCTS.find(({ key }) => key === product.kycKey)?.savesJourney;
  }

  /**
   * Back from there: the record takes what was found. A customer's record is saved in the name of
   * the `agent` who made the quote.
   */
  journeyResult(record: OpenRecord<object>, agent?: AuthenticationData): Observable<Outcome> {
    const row = rowOf(record);
    return this.client.getkycStatus(record.product.quoteId(record.value())).pipe(
      switchMap((found) => {
        if (!found.ok && found.reason !== 'not-verified') return of(found);
        record.change((copy) => takeResult(row, copy, found));
        record.save();
        const result = found.ok ? accepted(undefined) : found;
        if (!row.savesJourney) return of(result);
        const authenticationData = agent && { authenticationData: agent };
        return this.save(row, { ...record.value(), ...authenticationData }).pipe(
          map((saved) => (saved.ok ? result : saved)),
        );
      }),
    );
  }

  private search(
    { product, value }: OpenRecord<object>,
    how: Pick<KycSearch, 'returnURL' | 'ckycNo'>,
  ): Observable<Outcome<KycDetails>> {
    const search = {
      quoteId: product.quoteId(value()),
      customer: product.customer(value()),
      userName: this.seller.auth()?.userName,
      ...how,
    };
    return this.client
      .getTokenforkyc(search)
      .pipe(
        switchMap((token) =>
          token.ok ? this.client.verifykycDetails(search, token.value) : of(token),
        ),
      );
  }

  private saveResult(
    row: KycProduct,
    entered: object,
    found: Outcome<KycDetails>,
  ): Observable<Outcome<Checked>> {
    const record = structuredClone(entered);
    takeResult(row, record, found);
    const checked = found.ok
      ? this.reprice(row, record, found.value.city)
      : of({ record, message: failureOf(row, found.reason) });
    return checked.pipe(
      switchMap((checked) => {
        const saved = found.ok || !row.keepsFailure ? this.save(row, checked.record) : DONE;
        return saved.pipe(map((outcome) => (outcome.ok ? accepted(checked) : outcome)));
      }),
    );
  }

  /** A customer who turns out to live in another state has to pay the price of that state. */
  private reprice(
    { price, target }: KycProduct,
    record: object,
    city?: string | null,
  ): Observable<Checked> {
    if (!price) return of({ record, message: '' });
    const unpriced = { record, message: OLD_PRICE };
    if (!city) return of(unpriced);
    return this.lookups.getState(city.toUpperCase()).pipe(
      switchMap((found) => {
        if (!found.ok) return of(unpriced);
        const state = found.value;
        if (state === price.home(record).state) return of({ record, message: '' });
        const moved = structuredClone(record);
        Object.assign(moved, { process: 'calculatePremium' });
        Object.assign(price.home(moved), { state });
        Object.assign(target.proposer(moved), { permanentState: state });
        return this.api
          .post(price.address, moved, (reply) =>
            price.take(moved, reply) ? accepted(moved) : refused(),
          )
          .pipe(
            map(({ ok }) => (ok ? { record: moved, message: '', isRepriced: true } : unpriced)),
          );
      }),
    );
  }

  private save({ save, readSaved }: KycProduct, record: object): Observable<Outcome> {
    return this.api.post(save, record, readSaved);
  }
}

function rowOf({ product }: OpenRecord<object>): KycProduct {
  return KYC_PRODUCTS.find(({ key }) => key === product.kycKey)!;
}

function takeResult({ target }: KycProduct, record: object, found: Outcome<KycDetails>): void {
  if (found.ok) applyKycDetails(record, found.value, target);
  else target.mark(record, 'No');
}

function failureOf({ tellsFailure }: KycProduct, reason?: Reason): string {
  if (reason !== 'not-verified') return NO_RESULT;
  return tellsFailure ? 'Kyc Verification Failed' : '';
}
