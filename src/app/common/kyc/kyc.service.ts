import { inject, Injectable, Injector } from '@angular/core';
import { Router } from '@angular/router';
import { defer, EMPTY, identity, map, Observable, of, switchMap } from 'rxjs';
import { assignTo } from '../assign-to';
import { ApiClient } from '../backend/api-client';
import { shortTimeout } from '../backend/short-timeout';
import { LookupClient } from '../backend/lookup-client';
import { accepted, isUnclear, Outcome, FailureReason, refused } from '../backend/outcome';
import { AuthenticationData } from '../common.model';
import { rupees } from '../fields/money';
import { afterBusy } from '../look/after-busy';
import { fullNameOf, normalizeText } from '../product/describe';
import { isSamePrice } from '../record/last-step';
import { updateNominees } from '../record-people/nominees';
import { OpenRecord } from '../record/open-record';
import { absoluteUrl } from '../product/absolute-url';
import { isPaid, STAYS_AS_PAID } from '../product/paid';
import { summaryAddress } from '../product/screen-addresses';
import { Product } from '../product/product';
import { isRespelled } from '../record-people/renamed';
import { KycDetails, ProductKyc, RegisteredHome } from '../product/product-kyc';
import { ProofsService } from '../saved-quote/proofs.service';
import { ModelDataService } from '../session/model-data.service';
import { SellerService } from '../session/seller.service';
import { KYC_FAILED, KycClient, KycSearch, NO_RESULT, NOT_FINISHED_OUTCOME } from './kyc-client';
import { applyKycDetails } from './kyc-details';
import { hasOtherTown, registeredHome, townInWords } from './kyc-home';

/** Registers may take their time, but the proposal can go on without them. */
const SEARCH_TIMEOUT = 20_000;

const NAME_REPLACED = 'We changed the name to the one in the KYC register';
const NOT_SAVED = 'We could not save the result of the KYC check';
const NO_PRICE = 'No price is available for the address in the KYC register';

const OTHER_PROPOSER = refused('The proposer has changed. Check the proposal, then continue');

const OTHER_IN_REGISTER = refused(
  'The KYC register has a different name or PAN. Correct it under “Proposer”, then continue',
);

const INCOMPLETE = refused(
  'Some details of this proposal did not load. Go through the pages of the proposal again, then repeat the KYC check',
);

const asItIs = (record: object) => record;

type KycProduct = Product<object> & { kyc: ProductKyc<object> };

/** What the KYC register, or the provider's own check, has answered. */
type KycOutcome = Outcome<KycDetails>;
type ResultUse = 'refuse' | 'keep number' | 'keep here' | 'save';

/** A record after its KYC check, and what somebody has to be told of that. */
interface CheckResult {
  record: object;
  message: string;
}

/** Checks the identity of proposers. */
@Injectable({ providedIn: 'root' })
export class KycService {
  private readonly client = inject(KycClient);
  private readonly lookups = inject(LookupClient);
  private readonly api = inject(ApiClient);
  private readonly pageModels = inject(ModelDataService);
  private readonly seller = inject(SellerService);
  private readonly proofs = inject(ProofsService);
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);

  /** `typed`: as the record would be with what stands in a form. */
  isVerified(record: OpenRecord<object>, typed = record.value()): boolean {
    const product = productOf(record);
    return product.kyc.target.isVerified(typed) && this.proofs.isKycCurrent(product, typed);
  }

  /** Where a check leads. */
  addressAfter(record: OpenRecord<object>): string {
    const product = productOf(record);
    return product.kyc.summary?.(record.value()) ?? summaryAddress(product);
  }

  /** The summary's address, for a check that doesn't start on the proposer's screen. */
  returnURL(record: OpenRecord<object>): string {
    const { kyc, quoteId } = productOf(record);
    const query = kyc.searchesAgain?.tellsQuote && { quoteNo: quoteId(record.value()) };
    return absoluteUrl(this.addressAfter(record), query);
  }

  /**
   * The `next` of a saved proposer: names the summary, or first looks for the proposer in the KYC
   * register, saves the result and then opens the summary, whatever the result is. `returnURL` is the
   * one above when the check doesn't start on the proposer's screen. `onStay` is what follows for
   * customers who stay there, with what the check has to tell. `confirm` asks whether to search at all.
   * `waitsForResult`: somebody has asked for the search, and waits as long as it takes.
   */
  check(
    record: OpenRecord<object>,
    {
      returnURL,
      onStay,
      confirm,
      waitsForResult = false,
    }: {
      returnURL?: string;
      onStay?(message: string): string | void;
      confirm?(): Promise<boolean>;
      waitsForResult?: boolean;
    } = {},
  ): string | void {
    const product = productOf(record);
    const next = (message = '') => {
      if (!returnURL && product.kyc.staysAtProposer?.(record.value())) return onStay?.(message);
      if (message) this.pageModels.setPageModel('message', message);
      return this.addressAfter(record);
    };
    if (product.kyc.isOptional || this.isVerified(record)) return this.confirmHome(record, next);
    record.request({
      waiting: 'Checking the KYC record',
      confirm,
      send: (entered) =>
        this.search(record, { returnURL }).pipe(
          waitsForResult ? identity : shortTimeout(SEARCH_TIMEOUT),
          switchMap((found) => this.withState(product, entered, found)),
          switchMap((found) => this.saveResult(record, found, entered)),
        ),
      accept: (copy, checked) =>
        this.proofs.enterKycResult(product, copy, () => assignTo(copy, checked.record)),
      next: (_, { message }) => this.confirmHome(record, next, message),
    });
  }

  /**
   * Looks for a number of the KYC register. The record takes what is found, for `next` to show it in
   * the form; put what was typed there into the record first.
   */
  verifyekyc(record: OpenRecord<object>, ckycNo: string, next: (found: KycDetails) => void): void {
    const product = productOf(record);
    const { target } = product.kyc;
    record.request({
      waiting: 'Checking the KYC record',
      send: () => this.search(record, { ckycNo }),
      accept: (copy, details) => {
        this.proofs.enterKycResult(product, copy, () => {
          takeDetails(product, copy, details);
          if (details.panNumber) assignTo(target.proposer(copy), { validatePan: 'Yes' } as object);
        });
      },
      next: (_, found) => next(found),
    });
  }

  /** Leaves the summary for the provider's own check, which comes back to it with `fromKyc=true`. */
  openProviderCheck(record: OpenRecord<object>): void {
    const product = productOf(record);
    const { quoteParameter = 'quoteid' } = product.kyc;
    const [summary] = this.router.url.split('?');
    record.request({
      waiting: 'Opening the KYC check',
      send: (copy) => {
        const quoteId = product.quoteId(copy);
        const query = { [quoteParameter]: btoa(quoteId), fromKyc: 'true' };
        const returnURL = absoluteUrl(summary, query);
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
  savesProviderCheck({ product }: OpenRecord<object>): boolean {
    return !!product.kyc?.savesProviderCheck;
  }

  /**
   * Back from there: what the record has to `enterResult`. A customer's record is saved in the name of the `agent` who
   * made the quote.
   */
  providerCheckResult(
    record: OpenRecord<object>,
    agent?: AuthenticationData,
  ): Observable<KycOutcome> {
    return this.loadProviderCheck(record, (found) =>
      this.keepResult(productOf(record), record.value(), found, agent),
    );
  }

  /** The same for all others: somebody else may be buying by now, or have changed the saved quote. */
  lateResult(record: OpenRecord<object>): Observable<KycOutcome> {
    const product = productOf(record);
    return this.loadProviderCheck(record, (found) => {
      const here = record.value();
      if (!isSameProposer(product, withResult(product, here, found), here))
        return of(NOT_FINISHED_OUTCOME);
      const isSaved = decideUse(product, here, found) === 'save';
      return (isSaved ? this.mergeForSameProposer(record, here) : of(accepted(here))).pipe(
        switchMap((quote) => (quote.ok ? this.keepResult(product, quote.value, found) : of(quote))),
      );
    });
  }

  enterResult(record: OpenRecord<object>, found: KycOutcome): void {
    if (!isConclusive(found)) return;
    const product = productOf(record);
    record.change((copy) =>
      this.proofs.enterKycResult(product, copy, () => takeResult(product, copy, found)),
    );
    record.store();
  }

  /** `handleResult`: for a yes or no. */
  private loadProviderCheck(
    { product, value }: OpenRecord<object>,
    handleResult: (found: KycOutcome) => Observable<KycOutcome>,
  ): Observable<KycOutcome> {
    // The provider still tells how the check of the PAN, name or birth date before has ended.
    if (!this.proofs.isKycCurrent(product, value())) return of(NOT_FINISHED_OUTCOME);
    return this.client
      .getkycStatus(product.quoteId(value()))
      .pipe(switchMap((found) => (isConclusive(found) ? handleResult(found) : of(found))));
  }

  private keepResult(
    product: KycProduct,
    quote: object,
    found: KycOutcome,
    agent?: AuthenticationData,
  ): Observable<KycOutcome> {
    const use = decideUse(product, quote, found);
    if (use === 'refuse') return of(OTHER_IN_REGISTER);
    if (use === 'keep number' && found.ok) return of(accepted({ ckycNo: found.value.ckycNo }));
    if (use !== 'save') {
      // The next look brings back what was saved. Without a PAN there, a check of one wouldn't count any more.
      const isNew = found.ok && !product.customer(quote).pan;
      return of(isNew ? accepted({ ...found.value, panNumber: undefined }) : found);
    }
    const authenticationData = agent && { authenticationData: agent };
    return this.save(product, { ...withResult(product, quote, found), ...authenticationData }).pipe(
      map((saved) => (saved.ok ? found : saved)),
    );
  }

  private search(
    { product, value }: OpenRecord<object>,
    how: Pick<KycSearch, 'returnURL' | 'ckycNo'>,
  ): Observable<KycOutcome> {
    const name = (how.returnURL && product.kyc?.searchesAgain?.by) || 'userName';
    const search = {
      quoteId: product.quoteId(value()),
      customer: product.customer(value()),
      userName: (this.seller.auth() ?? this.pageModels.getPageModel('userLoginAuth'))?.[name],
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

  /** Registers don't always tell the state, nor as the insurer calls it, which decides the price. */
  private withState(
    { kyc: { home, price } }: KycProduct,
    record: object,
    found: KycOutcome,
  ): Observable<KycOutcome> {
    if (!home || !found.ok) return of(found);
    const { city, state } = found.value;
    const entered = home.of(record);
    if (price ? !city : !hasOtherTown(entered, found.value)) return of(found);
    if (entered.state && normalizeText(entered.city) === normalizeText(city)) {
      return of(accepted({ ...found.value, state: entered.state }));
    }
    return this.lookups.getState(city!.toUpperCase()).pipe(
      shortTimeout(),
      map((known) => accepted({ ...found.value, state: known.ok ? known.value : state })),
    );
  }

  private saveResult(
    record: OpenRecord<object>,
    found: KycOutcome,
    searched: object,
  ): Observable<Outcome<CheckResult>> {
    const product = productOf(record);
    const isKept = found.ok || !product.kyc.keepsFailure;
    const latest = isKept
      ? this.mergeForSameProposer(record, searched)
      : of(accepted(record.value()));
    return latest.pipe(
      switchMap((latest) => {
        if (!latest.ok) return of(latest);
        if (isPaid(latest.value)) {
          return of(accepted({ record: latest.value, message: STAYS_AS_PAID }));
        }
        if (found.ok && decideUse(product, latest.value, found) === 'keep number') {
          // It can't be saved, and needn't be: the summary finds out each time.
          const number = accepted({ ckycNo: found.value.ckycNo });
          return of(accepted(this.toCheckResult(record, latest.value, number)));
        }
        const result = this.toCheckResult(record, latest.value, found);
        if (!isKept) return of(accepted(result));
        return this.save(product, result.record).pipe(
          map((saved) => {
            if (saved.ok || !found.ok) return accepted(result);
            // The proposer was saved before, without it. The page would ask the same for ever, and the summary can check again.
            // Without an answer it may be there all the same, and the summary looks.
            const message = isUnclear(saved) ? '' : [NOT_SAVED, ...saved.messages].join('. ');
            return accepted({ ...this.toCheckResult(record, latest.value, saved), message });
          }),
        );
      }),
    );
  }

  /** The whole record is saved, so it takes along what somebody else has changed since it was `seen`. */
  private mergeForSameProposer(
    record: OpenRecord<object>,
    seen: object,
  ): Observable<Outcome<object>> {
    if (!record.isShared()) return of(accepted(record.value()));
    const keyOf = (one: object) => proposerKey(productOf(record), one);
    return record
      .mergeForSaving()
      .pipe(
        map((latest) =>
          latest.ok && keyOf(latest.value) !== keyOf(seen) ? OTHER_PROPOSER : latest,
        ),
      );
  }

  private toCheckResult(
    record: OpenRecord<object>,
    entered: object,
    found: KycOutcome,
  ): CheckResult {
    const product = productOf(record);
    const { home, target } = product.kyc;
    const checked = withResult(product, entered, found);
    let message = found.ok ? '' : failureMessage(product, checked, found.reason);
    if (found.ok) {
      // What was typed can't be the proposer's.
      if (home && !found.value.ckycNo) target.dropCkycNo(checked);
      if (normalizedName(product, checked) !== normalizedName(product, entered))
        message = NAME_REPLACED;
    }
    this.noteRegisteredHome(record, found);
    return { record: checked, message };
  }

  /** Without a state, the register's address can't be sold. */
  private noteRegisteredHome(record: OpenRecord<object>, found: KycOutcome): void {
    const { customer, kyc } = productOf(record);
    const { pan } = customer(record.value());
    const { registered } = record.notes;
    const home = kyc.home && found.ok && found.value.state && registeredHome(found.value);
    const livesIn = registered?.pan === pan ? registered.livesIn : undefined;
    record.note({ registered: home ? { pan, home, livesIn } : undefined });
  }

  /**
   * The register often has an old address. So what was entered stays, unless somebody says that the other one is right.
   * The answer holds for this person and the town that was entered, with its PIN code: not everybody can change the city.
   */
  private confirmHome(
    record: OpenRecord<object>,
    next: (message: string) => string | void,
    message = '',
  ): string | void {
    const { customer, kyc } = productOf(record);
    const { registered } = record.notes;
    const home = registered?.home as RegisteredHome | undefined;
    const entered = home && kyc.home?.of(record.value());
    const isConfirmed = !entered?.city || townInWords(entered) === registered?.livesIn;
    if (isConfirmed || !hasOtherTown(entered, home!)) return next(message);

    const { firstName } = customer(record.value());
    const before = record.premium();
    record.request({
      waiting: '', // nobody waits: the question covers the page
      send: () =>
        defer(async () => {
          const { openHomeQuestion } = await import('./home-question.component');
          await new Promise<void>(afterBusy);
          return openHomeQuestion(this.injector, { firstName, entered, registered: home! });
        }).pipe(
          switchMap((answer) => {
            if (!answer) return EMPTY;
            return answer === 'as entered' ? of(accepted({})) : this.changeHome(record, answer);
          }),
        ),
      accept: (copy, moved) => void assignTo(copy, moved),
      next: (now) => {
        const lives = kyc.home!.of(now);
        record.note({ registered: { ...registered!, livesIn: townInWords(lives) } });
        const price = record.premium();
        if (isSamePrice(before, price)) return next(message);
        this.pageModels.setPageModel('iszoneChanged', 'true');
        const news = `In ${lives.city}, the price is now ${rupees(price)} instead of ${rupees(before)}`;
        return next([message, news].filter(Boolean).join('. '));
      },
    });
  }

  /** Where somebody lives may change the price, but not one that was paid while the question was open. */
  private changeHome(
    record: OpenRecord<object>,
    home: RegisteredHome,
  ): Observable<Outcome<object>> {
    record.busy.set(productOf(record).kyc.price ? 'Getting the price' : 'Saving the address');
    return this.mergeForSameProposer(record, record.value()).pipe(
      switchMap((latest) =>
        latest.ok && !isPaid(latest.value)
          ? this.saveWithHome(productOf(record), latest.value, home)
          : of(latest),
      ),
    );
  }

  private saveWithHome(
    product: KycProduct,
    record: object,
    home: RegisteredHome,
  ): Observable<Outcome<object>> {
    const { body = asItIs, kyc } = product;
    const moved = structuredClone(record);
    kyc.home!.enter(moved, home);
    const { price } = kyc;
    if (!price) return this.save(product, moved);
    const process = { process: 'calculatePremium' };
    return this.api
      .post(
        { ...price.endpoint, numbers: price.numbers },
        body({ ...moved, ...process }),
        (reply) => (price.take(moved, reply) ? accepted(undefined) : refused(NO_PRICE)),
      )
      .pipe(
        switchMap((priced) =>
          priced.ok ? this.save(product, { ...moved, ...process }) : of(priced),
        ),
        map((saved) => (saved.ok ? accepted(moved) : saved)),
      );
  }

  private save({ kyc, body = asItIs }: KycProduct, record: object): Observable<Outcome<object>> {
    if (kyc.canBeSaved?.(record) === false) return of(INCOMPLETE);
    return this.api.post(kyc.save, body(record), (reply) => {
      const saved = kyc.readSaved(reply);
      return saved.ok ? accepted(record) : saved;
    });
  }
}

function productOf({ product }: OpenRecord<object>): KycProduct {
  return product as KycProduct;
}

/** Nobody becomes somebody else by a middle name, which often only the KYC register knows. */
function proposerKey({ customer }: KycProduct, record: object, includesPan = true): string {
  const { firstName, lastName, pan } = customer(record);
  return normalizeText([firstName, lastName, includesPan ? pan : ''].join(' '));
}

/**
 * Registers often spell a name in another way. With another PAN it is somebody else's, but whoever has signed a Form 60
 * has told none.
 */
function isSameProposer({ customer }: KycProduct, checked: object, entered: object): boolean {
  const [was, is] = [customer(checked), customer(entered)];
  return (
    (!is.pan || normalizeText(was.pan) === normalizeText(is.pan)) &&
    isRespelled(was.firstName, is.firstName) &&
    isRespelled(was.lastName, is.lastName)
  );
}

/** In whatever capitals */
function normalizedName({ customer }: KycProduct, record: object): string {
  return normalizeText(fullNameOf(customer(record)));
}

/**
 * What becomes of what the provider's own check has found. The next look at the saved quote would bring back the name that
 * was typed, which hasn't passed any check, and a consent to the other one would be lost. So that is saved, or not taken.
 */
function decideUse(product: KycProduct, quote: object, found: KycOutcome): ResultUse {
  const { canBeSaved, savesProviderCheck } = product.kyc;
  if (!found.ok || isPaid(quote)) return savesProviderCheck ? 'save' : 'keep here';
  const checked = withResult(product, quote, found);
  const isOtherProposer = (includesPan = true) =>
    proposerKey(product, checked, includesPan) !== proposerKey(product, quote, includesPan);
  if (canBeSaved?.(quote) === false) {
    return isOtherProposer(!!product.customer(quote).pan) ? 'refuse' : 'keep number';
  }
  const isRenamed = normalizedName(product, checked) !== normalizedName(product, quote);
  return savesProviderCheck || isOtherProposer() || isRenamed ? 'save' : 'keep here';
}

/** Yes or no */
function isConclusive(found: KycOutcome): boolean {
  return found.ok || found.reason === 'not-verified';
}

function withResult(product: KycProduct, record: object, found: KycOutcome): object {
  const checked = structuredClone(record);
  takeResult(product, checked, found);
  return checked;
}

function takeResult(product: KycProduct, record: object, found: KycOutcome): void {
  if (found.ok) takeDetails(product, record, found.value);
  else product.kyc.target.setVerified(record, 'No');
}

/** The proposer may be somebody's nominee. */
function takeDetails(product: KycProduct, record: object, found: KycDetails): void {
  const before = structuredClone(record);
  applyKycDetails(record, found, product.kyc.target);
  updateNominees(product, record, before);
}

/** Nobody is found without a PAN: the summary offers the provider's own check. */
function failureMessage(
  { kyc, customer }: KycProduct,
  record: object,
  reason?: FailureReason,
): string {
  if (!customer(record).pan) return '';
  if (reason !== 'not-verified') return NO_RESULT;
  return kyc.tellsFailure ? KYC_FAILED : '';
}
