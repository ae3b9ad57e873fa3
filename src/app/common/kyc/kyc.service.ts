import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { map, Observable, of, switchMap } from 'rxjs';
import { ApiClient } from '../backend/api-client';
import { LookupClient } from '../backend/lookup-client';
import { accepted, Outcome, Reason, refused } from '../backend/outcome';
import { AuthenticationData } from '../common.model';
import { MessageService } from '../record/message.service';
import { leadNominees } from '../record/nominees';
import { OpenRecord } from '../record/open-record';
import { ownAddress } from '../record/own-address';
import { isPaid } from '../record/paid';
import { formsOf, summaryOf } from '../record/place';
import { Product } from '../record/product';
import { KycDetails, ProductKyc } from '../record/product-kyc';
import { lettersIn, ProofsService } from '../record/proofs.service';
import { ModelDataService } from '../session/model-data.service';
import { SellerService } from '../session/seller.service';
import { KYC_FAILED, KycClient, KycSearch, NO_RESULT, NOT_FINISHED } from './kyc-client';
import { applyKycDetails, registeredHome } from './kyc-details';
import { isElsewhere, newHome, takeHome, Told } from './kyc-home';

const OLD_PRICE =
  'No price was found for the address in the KYC record, so the price stays as it was';
const NOW_REGISTERED = 'The name is now the one in the KYC register';

const DONE = of(accepted(undefined));
const asItIs = (record: object) => record;

type KycProduct = Product<object> & { kyc: ProductKyc<object> };

/** A record after its KYC check. */
interface Checked extends Told {
  record: object;
}

/** Checks the identity of proposers. */
@Injectable({ providedIn: 'root' })
export class KycService {
  private readonly client = inject(KycClient);
  private readonly lookups = inject(LookupClient);
  private readonly api = inject(ApiClient);
  private readonly pages = inject(ModelDataService);
  private readonly seller = inject(SellerService);
  private readonly messages = inject(MessageService);
  private readonly proofs = inject(ProofsService);
  private readonly router = inject(Router);

  /** `typed`: as the record would be with what stands in a form. */
  isVerified(record: OpenRecord<object>, typed = record.value()): boolean {
    const product = productOf(record);
    return product.kyc.target.isVerified(typed) && this.proofs.fitsKyc(product, typed);
  }

  /** Where a check leads. */
  addressAfter(record: OpenRecord<object>): string {
    const product = productOf(record);
    return product.kyc.summary?.(record.value()) ?? summaryOf(product);
  }

  /**
   * The `next` of a saved proposer: names the summary, or first looks for the proposer in the KYC
   * register, saves the result and then opens the summary, whatever the result is. `returnURL` is the
   * summary's address when the check doesn't start on the proposer's screen. `stay` is what follows for
   * customers who stay there, with what the check has to tell.
   */
  check(
    record: OpenRecord<object>,
    { returnURL, stay }: { returnURL?: string; stay?(message: string): string | void } = {},
  ): string | void {
    const product = productOf(record);
    const next = (message = '') => {
      if (!returnURL && product.kyc.staysAtProposer?.(record.value())) return stay?.(message);
      if (message) this.pages.setPageModel('message', message);
      return this.addressAfter(record);
    };
    if (this.isVerified(record)) return next();
    record.take({
      waiting: 'Checking the KYC record',
      send: (entered) =>
        this.search(record, { returnURL }).pipe(
          switchMap((found) => this.saveResult(product, entered, found)),
        ),
      accept: (copy, checked) =>
        this.proofs.enterChecked(product, copy, () => Object.assign(copy, checked.record)),
      next: (_, { message, screen }) => {
        if (screen) return this.askForPinCode(record, screen, message);
        return next(message);
      },
    });
  }

  /**
   * Looks for a number of the KYC register. The record takes what is found, for `next` to show it in
   * the form; put what was typed there into the record first.
   */
  verifyekyc(record: OpenRecord<object>, ckycNo: string, next: (found: KycDetails) => void): void {
    const product = productOf(record);
    const { target } = product.kyc;
    record.take({
      waiting: 'Checking the KYC record',
      send: () => this.search(record, { ckycNo }),
      accept: (copy, details) => {
        this.proofs.enterChecked(product, copy, () => {
          takeDetails(product, copy, details);
          if (details.panNumber) Object.assign(target.proposer(copy), { validatePan: 'Yes' });
        });
      },
      next: (_, found) => next(found),
    });
  }

  /** Leaves the summary for the provider's own check, which comes back to it with `fromKyc=true`. */
  openJourney(record: OpenRecord<object>): void {
    const product = productOf(record);
    const { quoteParameter = 'quoteid' } = product.kyc;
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
        this.proofs.forgetKyc(product, record.value());
        record.busy.set('Opening the KYC check'); // until the other page is there
        location.assign(url);
      },
    });
  }

  /** Whether the back end keeps what that check finds. If not, it has to be asked for each time. */
  savesJourney({ product }: OpenRecord<object>): boolean {
    return !!product.kyc?.savesJourney;
  }

  /**
   * Back from there: the record takes what was found. A customer's record is saved in the name of
   * the `agent` who made the quote. For all others, who are not `isBack`, somebody else may be buying by now.
   */
  journeyResult(
    record: OpenRecord<object>,
    agent?: AuthenticationData,
    isBack = true,
  ): Observable<Outcome> {
    const product = productOf(record);
    // The provider still tells how the check of the PAN, name or birth date before has ended.
    if (!this.proofs.fitsKyc(product, record.value())) return of(NOT_FINISHED);
    return this.client.getkycStatus(product.quoteId(record.value())).pipe(
      switchMap((found) => {
        if (!found.ok && found.reason !== 'not-verified') return of(found);
        const checked = structuredClone(record.value());
        takeResult(product, checked, found);
        const isOther = found.ok && whoIn(product, checked) !== whoIn(product, record.value());
        if (isOther && !isBack) return of(NOT_FINISHED);
        const take = (): Outcome => {
          record.change((copy) =>
            this.proofs.enterChecked(product, copy, () => takeResult(product, copy, found)),
          );
          record.save();
          return found.ok ? accepted(undefined) : found;
        };
        // The next look at the saved quote would bring back the name that was typed, which hasn't passed any check.
        const isSaved = product.kyc.savesJourney || (isOther && !isPaid(checked));
        if (!isSaved) return of(take());
        const authenticationData = agent && { authenticationData: agent };
        return this.save(product, { ...checked, ...authenticationData }).pipe(
          map((saved) => (saved.ok ? take() : saved)),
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
      userName: (this.seller.auth() ?? this.pages.getPageModel('userLoginAuth'))?.userName,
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
    product: KycProduct,
    entered: object,
    found: Outcome<KycDetails>,
  ): Observable<Outcome<Checked>> {
    const record = structuredClone(entered);
    takeResult(product, record, found);
    const checked: Observable<Checked> = found.ok
      ? this.takeAddress(product, entered, record, found.value)
      : of({ record, message: failureOf(product, record, found.reason) });
    const isRenamed = nameIn(product, record) !== nameIn(product, entered);
    return checked.pipe(
      map((told) => ({
        ...told,
        message: [isRenamed && NOW_REGISTERED, told.message].filter(Boolean).join('. '),
      })),
      switchMap((checked) => {
        if (checked.screen) return of(accepted(checked)); // the PIN code is still missing
        const saved =
          found.ok || !product.kyc.keepsFailure ? this.save(product, checked.record) : DONE;
        return saved.pipe(map((outcome) => (outcome.ok ? accepted(checked) : outcome)));
      }),
    );
  }

  private takeAddress(
    product: KycProduct,
    entered: object,
    record: object,
    details: KycDetails,
  ): Observable<Checked> {
    const { home, target } = product.kyc;
    if (!home) return this.reprice(product, record, details);
    if (!details.ckycNo) target.dropCkycNo(record); // what was typed can't be the proposer's
    const take = (found: KycDetails) => ({ record, ...takeHome(home, entered, record, found) });
    if (details.state || !isElsewhere(home.of(entered), details)) return of(take(details));
    // Another city beside the old state would be no address: without a state, the typed one stays.
    return this.lookups
      .getState(details.city!.toUpperCase())
      .pipe(
        map((found) =>
          found.ok ? take({ ...details, state: found.value }) : { record, message: '' },
        ),
      );
  }

  /** A customer who turns out to live in another state has to pay the price there. */
  private reprice(
    { kyc: { price, target }, body = asItIs }: KycProduct,
    record: object,
    details: KycDetails,
  ): Observable<Checked> {
    if (!price) return of({ record, message: '' });
    const unpriced = { record, message: OLD_PRICE };
    if (!details.city) return of(unpriced);
    return this.lookups.getState(details.city.toUpperCase()).pipe(
      switchMap((found) => {
        if (!found.ok) return of(unpriced);
        const state = found.value;
        if (state === price.home(record).state) return of({ record, message: '' });
        const moved = structuredClone(record);
        Object.assign(moved, { process: 'calculatePremium' });
        const home = { ...registeredHome(details), state };
        if (price.enterHome) price.enterHome(moved, home);
        else Object.assign(price.home(moved), home);
        Object.assign(target.proposer(moved), { permanentState: state });
        return this.api
          .post({ ...price.address, numbers: price.numbers }, body(moved), (reply) =>
            price.take(moved, reply) ? accepted(moved) : refused(),
          )
          .pipe(
            map(({ ok }) =>
              ok
                ? { record: moved, message: newHome(details.city!, state), screen: price.screen }
                : unpriced,
            ),
          );
      }),
    );
  }

  private askForPinCode(record: OpenRecord<object>, screen: string, message: string): void {
    const product = productOf(record);
    const { root, kyc } = product;
    // What was found goes out with the PIN code: the saved quote must not be taken over it on the way.
    const isInForm = formsOf(product).includes(this.router.url.split('?')[0]);
    if (!isInForm) record.note({ isUnsaved: true });
    if (kyc.price) this.pages.setPageModel('iszoneChanged', 'true');
    // Also when it is open: then it opens anew, with the address.
    void this.router.navigateByUrl(`${root}/${screen}`).then(() => this.messages.show(message));
  }

  private save({ kyc, body = asItIs }: KycProduct, record: object): Observable<Outcome<unknown>> {
    return this.api.post(kyc.save, body(record), kyc.readSaved);
  }
}

function productOf({ product }: OpenRecord<object>): KycProduct {
  return product as KycProduct;
}

function whoIn(product: KycProduct, record: object): string {
  return nameIn(product, record) + lettersIn(product.customer(record).pan);
}

/** In whatever capitals */
function nameIn({ customer }: KycProduct, record: object): string {
  const { firstName, lastName } = customer(record);
  return lettersIn(firstName + lastName);
}

function takeResult(product: KycProduct, record: object, found: Outcome<KycDetails>): void {
  if (found.ok) takeDetails(product, record, found.value);
  else product.kyc.target.mark(record, 'No');
}

/** The proposer may be somebody's nominee. */
function takeDetails(product: KycProduct, record: object, found: KycDetails): void {
  const before = structuredClone(record);
  applyKycDetails(record, found, product.kyc.target);
  leadNominees(product, record, before);
}

/** Nobody is found without a PAN: the summary offers the provider's own check. */
function failureOf({ kyc, customer }: KycProduct, record: object, reason?: Reason): string {
  if (!customer(record).pan) return '';
  if (reason !== 'not-verified') return NO_RESULT;
  return kyc.tellsFailure ? KYC_FAILED : '';
}
