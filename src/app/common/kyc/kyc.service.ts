import { inject, Injectable, Injector } from '@angular/core';
import { Router } from '@angular/router';
import { defer, EMPTY, identity, map, Observable, of, switchMap } from 'rxjs';
import { assignKnownFields } from '../assign-to';
import { ApiClient } from '../backend/api-client';
import { emitNoReplyAfterTimeout } from '../backend/short-timeout';
import { LookupClient } from '../backend/lookup-client';
import {
  acceptedOutcome,
  isUnclearOutcome,
  Outcome,
  FailureReason,
  refusedOutcome,
} from '../backend/outcome';
import { AuthenticationData } from '../common.model';
import { formatRupees } from '../fields/money';
import { runAfterBusyOverlay } from '../look/after-busy';
import { getFullName, normalizeForComparison } from '../product/describe';
import { isSamePrice } from '../record/last-step';
import { syncNomineesWithPeople } from '../record-people/nominees';
import { CurrentSale } from '../record/current-sale';
import { toAbsoluteUrl } from '../product/absolute-url';
import { isPaid, ALREADY_PAID_MESSAGE } from '../product/paid';
import { getSummaryAddress } from '../product/screen-addresses';
import { Product } from '../product/product';
import { mayBeSameName } from '../record-people/renamed';
import { KycDetails, ProductKyc, RegisteredAddress } from '../product/product-kyc';
import { ProofsService } from '../saved-quote/proofs.service';
import { ModelDataService } from '../session/model-data.service';
import { SellerService } from '../session/seller.service';
import {
  KYC_FAILED_TEXT,
  KycClient,
  KycSearch,
  NO_RESULT_TEXT,
  NOT_FINISHED_OUTCOME,
} from './kyc-client';
import { applyKycDetails } from './kyc-details';
import { differsFromRegisteredTown, toRegisteredHome, formatTownAndPinCode } from './kyc-home';

/** After this time, the sale continues without the KYC register's reply. */
const SEARCH_TIMEOUT_MS = 20_000;

const NAME_REPLACED_TEXT = 'We changed the name to the one in the KYC register';
const NOT_SAVED_TEXT = 'We could not save the result of the KYC check';
const NO_PRICE_TEXT = 'No price is available for the address in the KYC register';

const PROPOSER_CHANGED_OUTCOME = refusedOutcome(
  'The proposer has changed. Check the proposal, then continue',
);

const REGISTER_DIFFERS_OUTCOME = refusedOutcome(
  'The KYC register has a different name or PAN. Correct it under “Proposer”, then continue',
);

const RECORD_INCOMPLETE_OUTCOME = refusedOutcome(
  'Some details of this proposal did not load. Go through the pages of the proposal again, then repeat the KYC check',
);

const unchanged = (record: object) => record;

type KycProduct = Product<object> & { kyc: ProductKyc<object> };

/** The result of a search in the KYC register, or of a check on the KYC provider's page. */
type KycOutcome = Outcome<KycDetails>;
type ResultUse = 'refuse' | 'keep number' | 'keep here' | 'save';

interface CheckResult {
  record: object;
  message: string;
}

@Injectable({ providedIn: 'root' })
export class KycService {
  private readonly kycClient = inject(KycClient);
  private readonly lookupClient = inject(LookupClient);
  private readonly apiClient = inject(ApiClient);
  private readonly pageModels = inject(ModelDataService);
  private readonly sellerService = inject(SellerService);
  private readonly proofsService = inject(ProofsService);
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);

  /**
   * Whether the proposer has passed a KYC check that is still valid. Pass `recordToCheck` to include a form's entries
   * that aren't in the record yet.
   */
  isKycVerified(currentSale: CurrentSale<object>, recordToCheck = currentSale.value()): boolean {
    const product = getKycProduct(currentSale);
    return (
      product.kyc.target.isVerified(recordToCheck) &&
      this.proofsService.hasNoOutdatedKyc(product, recordToCheck)
    );
  }

  getPathAfterKyc(currentSale: CurrentSale<object>): string {
    const product = getKycProduct(currentSale);
    return product.kyc.summaryAddress?.(currentSale.value()) ?? getSummaryAddress(product);
  }

  /** Returns the summary's full URL. Pass it to `checkKycAndOpenSummary` if the check starts on the summary. */
  buildUrlAfterKyc(currentSale: CurrentSale<object>): string {
    const { kyc, quoteId } = getKycProduct(currentSale);
    const query = kyc.searchOnSummary?.sendsQuoteId && { quoteNo: quoteId(currentSale.value()) };
    return toAbsoluteUrl(this.getPathAfterKyc(currentSale), query);
  }

  /**
   * Searches the KYC register for the proposer, saves the result and opens the summary, even if the search fails. If no
   * search is needed, returns the summary's address at once. Call this in the `next` of the step that saves the
   * proposer.
   */
  checkKycAndOpenSummary(
    currentSale: CurrentSale<object>,
    {
      returnURL,
      onStayOnProposerScreen: handleStayOnProposerScreen,
      confirm: confirmSearch,
      waitsWithoutTimeLimit = false,
    }: {
      /** The summary's full URL. Set this if the check starts on the summary, not on the proposer's screen. */
      returnURL?: string;
      /** Called instead of opening the summary, for customers who stay on the proposer's screen. */
      onStayOnProposerScreen?(message: string): string | void;
      confirm?(): Promise<boolean>;
      /** Whether to wait for the result without a time limit. Set this if the user has asked for the search. */
      waitsWithoutTimeLimit?: boolean;
    } = {},
  ): string | void {
    const product = getKycProduct(currentSale);
    const finishCheck = (message = '') => {
      if (!returnURL && product.kyc.staysOnProposerScreen?.(currentSale.value()))
        return handleStayOnProposerScreen?.(message);
      if (message) this.pageModels.setPageModel('summaryMessage', message);
      return this.getPathAfterKyc(currentSale);
    };
    if (product.kyc.isOptional || this.isKycVerified(currentSale))
      return this.confirmHomeAndFinishCheck(currentSale, finishCheck);
    currentSale.sendRequest({
      busyText: 'Checking the KYC record',
      confirm: confirmSearch,
      send: (recordBefore) =>
        this.searchKycRegister(currentSale, { returnURL }).pipe(
          waitsWithoutTimeLimit ? identity : emitNoReplyAfterTimeout(SEARCH_TIMEOUT_MS),
          switchMap((kycOutcome) =>
            this.withStateSpelledByInsurer(product, recordBefore, kycOutcome),
          ),
          switchMap((kycOutcome) =>
            this.mergeAndSaveCheckResult(currentSale, kycOutcome, recordBefore),
          ),
        ),
      applyReply: (copy, checkResult) =>
        this.proofsService.applyKycAndStoreHashes(product, copy, () =>
          assignKnownFields(copy, checkResult.record),
        ),
      next: (_, { message }) => this.confirmHomeAndFinishCheck(currentSale, finishCheck, message),
    });
  }

  /**
   * Searches the KYC register for a CKYC number and writes the result into the record. `onFound` can show the result in
   * the form. Write the form's entries into the record before you call this.
   */
  verifyekyc(
    currentSale: CurrentSale<object>,
    ckycNo: string,
    onFound: (details: KycDetails) => void,
  ): void {
    const product = getKycProduct(currentSale);
    const { target } = product.kyc;
    currentSale.sendRequest({
      busyText: 'Checking the KYC record',
      send: () => this.searchKycRegister(currentSale, { ckycNo }),
      applyReply: (copy, details) => {
        this.proofsService.applyKycAndStoreHashes(product, copy, () => {
          applyDetailsAndUpdateNominees(product, copy, details);
          if (details.panNumber)
            assignKnownFields(target.proposer(copy), { validatePan: 'Yes' } as object);
        });
      },
      next: (_, details) => onFound(details),
    });
  }

  /**
   * Opens the KYC provider's page for checking the proposer. That page leads back to the summary, with `fromKyc=true`
   * in the URL.
   */
  openKycProviderPage(currentSale: CurrentSale<object>): void {
    const product = getKycProduct(currentSale);
    const { quoteIdParameter = 'quoteid' } = product.kyc;
    const [summaryPath] = this.router.url.split('?');
    currentSale.sendRequest({
      busyText: 'Opening the KYC check',
      send: (copy) => {
        const quoteId = product.quoteId(copy);
        const query = { [quoteIdParameter]: btoa(quoteId), fromKyc: 'true' };
        const returnURL = toAbsoluteUrl(summaryPath, query);
        return this.kycClient.getforkyc(quoteId, product.customer(copy), returnURL);
      },
      next: (_, url) => {
        this.proofsService.clearCheckedKycDetails(product, currentSale.value());
        currentSale.busyText.set('Opening the KYC check'); // until the other page opens
        location.assign(url);
      },
    });
  }

  /**
   * Whether the result of a check on the KYC provider's page is saved at the back end. If not, the summary requests the
   * result each time it opens.
   */
  shouldSaveProviderResult({ product }: CurrentSale<object>): boolean {
    return !!product.kyc?.savesProviderResult;
  }

  /**
   * Returns the result of the check on the KYC provider's page when the user comes back from there, and saves it if
   * necessary. Pass it to `applyAndStoreKycOutcome`. For a customer, the result is saved in the name of the `agent` who
   * made the quote.
   */
  getAndSaveKycResult(
    currentSale: CurrentSale<object>,
    agent?: AuthenticationData,
  ): Observable<KycOutcome> {
    return this.loadKycResult(currentSale, (kycOutcome) =>
      this.saveKycResultIfNeeded(
        getKycProduct(currentSale),
        currentSale.value(),
        kycOutcome,
        agent,
      ),
    );
  }

  /**
   * Returns the result of an earlier check on the KYC provider's page, when the user opens the summary again, and saves
   * it if necessary. The result is ignored if the proposer has changed since the check.
   */
  getAndSaveEarlierResult(currentSale: CurrentSale<object>): Observable<KycOutcome> {
    const product = getKycProduct(currentSale);
    return this.loadKycResult(currentSale, (kycOutcome) => {
      const currentRecord = currentSale.value();
      if (
        !mayBeSameProposer(
          product,
          withKycResult(product, currentRecord, kycOutcome),
          currentRecord,
        )
      )
        return of(NOT_FINISHED_OUTCOME);
      const needsSaving =
        decideWhereToStoreKycResult(product, currentRecord, kycOutcome) === 'save';
      return (
        needsSaving
          ? this.mergeSavedQuoteAndCheckProposer(currentSale, currentRecord)
          : of(acceptedOutcome(currentRecord))
      ).pipe(
        switchMap((mergeOutcome) =>
          mergeOutcome.ok
            ? this.saveKycResultIfNeeded(product, mergeOutcome.value, kycOutcome)
            : of(mergeOutcome),
        ),
      );
    });
  }

  applyAndStoreKycOutcome(currentSale: CurrentSale<object>, kycOutcome: KycOutcome): void {
    if (!isKycConclusive(kycOutcome)) return;
    const product = getKycProduct(currentSale);
    currentSale.editRecord((copy) =>
      this.proofsService.applyKycAndStoreHashes(product, copy, () =>
        applyKycResult(product, copy, kycOutcome),
      ),
    );
    currentSale.storeRecord();
  }

  /**
   * Requests the result of the check on the KYC provider's page. Calls `saveConclusiveResult` only if the check is finished.
   */
  private loadKycResult(
    { product, value }: CurrentSale<object>,
    saveConclusiveResult: (kycOutcome: KycOutcome) => Observable<KycOutcome>,
  ): Observable<KycOutcome> {
    // After a change of the PAN, name or birth date, the provider would still report the result for the old details
    if (!this.proofsService.hasNoOutdatedKyc(product, value())) return of(NOT_FINISHED_OUTCOME);
    return this.kycClient
      .getkycStatus(product.quoteId(value()))
      .pipe(
        switchMap((kycOutcome) =>
          isKycConclusive(kycOutcome) ? saveConclusiveResult(kycOutcome) : of(kycOutcome),
        ),
      );
  }

  private saveKycResultIfNeeded(
    product: KycProduct,
    record: object,
    kycOutcome: KycOutcome,
    agent?: AuthenticationData,
  ): Observable<KycOutcome> {
    const resultUse = decideWhereToStoreKycResult(product, record, kycOutcome);
    if (resultUse === 'refuse') return of(REGISTER_DIFFERS_OUTCOME);
    if (resultUse === 'keep number' && kycOutcome.ok)
      return of(acceptedOutcome({ ckycNo: kycOutcome.value.ckycNo }));
    if (resultUse !== 'save') {
      // This result isn't saved, so leave out a PAN that the record lacks. Otherwise, the next load of the saved quote
      // would remove the PAN, and the check would no longer be valid.
      const isNewPan = kycOutcome.ok && !product.customer(record).pan;
      return of(
        isNewPan ? acceptedOutcome({ ...kycOutcome.value, panNumber: undefined }) : kycOutcome,
      );
    }
    const authenticationData = agent && { authenticationData: agent };
    return this.saveRecordIfComplete(product, {
      ...withKycResult(product, record, kycOutcome),
      ...authenticationData,
    }).pipe(map((saveOutcome) => (saveOutcome.ok ? kycOutcome : saveOutcome)));
  }

  private searchKycRegister(
    { product, value }: CurrentSale<object>,
    searchOptions: Pick<KycSearch, 'returnURL' | 'ckycNo'>,
  ): Observable<KycOutcome> {
    const userNameKey =
      (searchOptions.returnURL && product.kyc?.searchOnSummary?.sellerParameter) || 'userName';
    const search = {
      quoteId: product.quoteId(value()),
      customer: product.customer(value()),
      userName: (this.sellerService.getAuthData() ?? this.pageModels.getPageModel('quoteAgent'))?.[
        userNameKey
      ],
      ...searchOptions,
    };
    return this.kycClient
      .getTokenforkyc(search)
      .pipe(
        switchMap((tokenOutcome) =>
          tokenOutcome.ok
            ? this.kycClient.verifykycDetails(search, tokenOutcome.value)
            : of(tokenOutcome),
        ),
      );
  }

  /**
   * Replaces the state in the result with the insurer's name for it, because the price depends on the state. The KYC
   * register may omit the state or spell it differently.
   */
  private withStateSpelledByInsurer(
    { kyc: { address, priceRequest } }: KycProduct,
    record: object,
    kycOutcome: KycOutcome,
  ): Observable<KycOutcome> {
    if (!address || !kycOutcome.ok) return of(kycOutcome);
    const { city, state } = kycOutcome.value;
    const enteredHome = address.readAddress(record);
    if (priceRequest ? !city : !differsFromRegisteredTown(enteredHome, kycOutcome.value))
      return of(kycOutcome);
    if (
      enteredHome.state &&
      normalizeForComparison(enteredHome.city) === normalizeForComparison(city)
    ) {
      return of(acceptedOutcome({ ...kycOutcome.value, state: enteredHome.state }));
    }
    return this.lookupClient.getState(city!.toUpperCase()).pipe(
      emitNoReplyAfterTimeout(),
      map((stateOutcome) =>
        acceptedOutcome({
          ...kycOutcome.value,
          state: stateOutcome.ok ? stateOutcome.value : state,
        }),
      ),
    );
  }

  private mergeAndSaveCheckResult(
    currentSale: CurrentSale<object>,
    kycOutcome: KycOutcome,
    recordAtSearch: object,
  ): Observable<Outcome<CheckResult>> {
    const product = getKycProduct(currentSale);
    const needsSaving = kycOutcome.ok || !product.kyc.keepsFailureLocal;
    const latestRecordRequest = needsSaving
      ? this.mergeSavedQuoteAndCheckProposer(currentSale, recordAtSearch)
      : of(acceptedOutcome(currentSale.value()));
    return latestRecordRequest.pipe(
      switchMap((latestOutcome) => {
        if (!latestOutcome.ok) return of(latestOutcome);
        if (isPaid(latestOutcome.value)) {
          return of(
            acceptedOutcome({ record: latestOutcome.value, message: ALREADY_PAID_MESSAGE }),
          );
        }
        if (
          kycOutcome.ok &&
          decideWhereToStoreKycResult(product, latestOutcome.value, kycOutcome) === 'keep number'
        ) {
          // The record lacks details that the back end needs to save it, so keep only the KYC number from the result
          const numberOutcome = acceptedOutcome({ ckycNo: kycOutcome.value.ckycNo });
          return of(
            acceptedOutcome(
              this.getKycCheckResult(currentSale, latestOutcome.value, numberOutcome),
            ),
          );
        }
        const checkResult = this.getKycCheckResult(currentSale, latestOutcome.value, kycOutcome);
        if (!needsSaving) return of(acceptedOutcome(checkResult));
        return this.saveRecordIfComplete(product, checkResult.record).pipe(
          map((saveOutcome) => {
            if (saveOutcome.ok || !kycOutcome.ok) return acceptedOutcome(checkResult);
            // Continue the sale, because the summary can repeat the check. After an unclear reply, show no message,
            // because the result may have been saved.
            const message = isUnclearOutcome(saveOutcome)
              ? ''
              : [NOT_SAVED_TEXT, ...saveOutcome.messages].join('. ');
            return acceptedOutcome({
              ...this.getKycCheckResult(currentSale, latestOutcome.value, saveOutcome),
              message,
            });
          }),
        );
      }),
    );
  }

  /**
   * Returns the record merged with other users' changes, so that it can be saved as a whole. Returns a refusal if
   * another user has replaced the proposer in the meantime.
   */
  private mergeSavedQuoteAndCheckProposer(
    currentSale: CurrentSale<object>,
    recordBeforeMerge: object,
  ): Observable<Outcome<object>> {
    if (!currentSale.canOthersChangeQuote()) return of(acceptedOutcome(currentSale.value()));
    const getProposerKey = (otherRecord: object) =>
      createProposerKey(getKycProduct(currentSale), otherRecord);
    return currentSale
      .mergeSavedQuoteBeforeSaving()
      .pipe(
        map((latestOutcome) =>
          latestOutcome.ok &&
          getProposerKey(latestOutcome.value) !== getProposerKey(recordBeforeMerge)
            ? PROPOSER_CHANGED_OUTCOME
            : latestOutcome,
        ),
      );
  }

  private getKycCheckResult(
    currentSale: CurrentSale<object>,
    enteredRecord: object,
    kycOutcome: KycOutcome,
  ): CheckResult {
    const product = getKycProduct(currentSale);
    const { address, target } = product.kyc;
    const checkedRecord = withKycResult(product, enteredRecord, kycOutcome);
    let message = kycOutcome.ok
      ? ''
      : getKycFailureMessage(product, checkedRecord, kycOutcome.reason);
    if (kycOutcome.ok) {
      // If the KYC register has no KYC number for the proposer, remove the entered one, because it must be wrong
      if (address && !kycOutcome.value.ckycNo) target.dropCkycNo(checkedRecord);
      if (
        getNormalizedProposerName(product, checkedRecord) !==
        getNormalizedProposerName(product, enteredRecord)
      )
        message = NAME_REPLACED_TEXT;
    }
    this.storeRegisteredHome(currentSale, kycOutcome);
    return { record: checkedRecord, message };
  }

  /** Stores the address from the KYC register for `confirmHomeAndFinishCheck`, if it includes the state. */
  private storeRegisteredHome(currentSale: CurrentSale<object>, kycOutcome: KycOutcome): void {
    const { customer, kyc } = getKycProduct(currentSale);
    const { pan } = customer(currentSale.value());
    const { registered } = currentSale.localState;
    const registeredHome =
      kyc.address && kycOutcome.ok && kycOutcome.value.state && toRegisteredHome(kycOutcome.value);
    const confirmedTownAndPinCode = registered?.pan === pan ? registered.livesIn : undefined;
    currentSale.updateLocalState({
      registered: registeredHome
        ? { pan, home: registeredHome, livesIn: confirmedTownAndPinCode }
        : undefined,
    });
  }

  /**
   * Asks where the proposer lives if the KYC register has another town, because the register is often outdated. Asks
   * again if the person, the town or the PIN code has changed since the answer.
   */
  private confirmHomeAndFinishCheck(
    currentSale: CurrentSale<object>,
    finishCheck: (message: string) => string | void,
    message = '',
  ): string | void {
    const { customer, kyc } = getKycProduct(currentSale);
    const { registered } = currentSale.localState;
    const registeredHome = registered?.home as RegisteredAddress | undefined;
    const enteredHome = registeredHome && kyc.address?.readAddress(currentSale.value());
    const needsNoConfirmation =
      !enteredHome?.city || formatTownAndPinCode(enteredHome) === registered?.livesIn;
    if (needsNoConfirmation || !differsFromRegisteredTown(enteredHome, registeredHome!))
      return finishCheck(message);

    const { firstName } = customer(currentSale.value());
    const priceBefore = currentSale.premium();
    currentSale.sendRequest({
      busyText: '', // none, because a dialog covers the page
      send: () =>
        defer(async () => {
          const { askWhereProposerLives } = await import('./home-question.component');
          await new Promise<void>(runAfterBusyOverlay);
          return askWhereProposerLives(this.injector, {
            firstName,
            enteredHome,
            registeredHome: registeredHome!,
          });
        }).pipe(
          switchMap((answer) => {
            if (!answer) return EMPTY;
            return answer === 'as entered'
              ? of(acceptedOutcome({}))
              : this.saveRegisteredHomeAfterMerge(currentSale, answer);
          }),
        ),
      applyReply: (copy, updatedRecord) => void assignKnownFields(copy, updatedRecord),
      next: (currentRecord) => {
        const currentHome = kyc.address!.readAddress(currentRecord);
        currentSale.updateLocalState({
          registered: { ...registered!, livesIn: formatTownAndPinCode(currentHome) },
        });
        const price = currentSale.premium();
        if (isSamePrice(priceBefore, price)) return finishCheck(message);
        this.pageModels.setPageModel('hasZoneChanged', 'true');
        const priceText = `In ${currentHome.city}, the price is now ${formatRupees(price)} instead of ${formatRupees(priceBefore)}`;
        return finishCheck([message, priceText].filter(Boolean).join('. '));
      },
    });
  }

  /** Saves the address from the KYC register with its price, unless the premium was paid while the dialog was open. */
  private saveRegisteredHomeAfterMerge(
    currentSale: CurrentSale<object>,
    home: RegisteredAddress,
  ): Observable<Outcome<object>> {
    currentSale.busyText.set(
      getKycProduct(currentSale).kyc.priceRequest ? 'Getting the price' : 'Saving the address',
    );
    return this.mergeSavedQuoteAndCheckProposer(currentSale, currentSale.value()).pipe(
      switchMap((latestOutcome) =>
        latestOutcome.ok && !isPaid(latestOutcome.value)
          ? this.saveHomeAndUpdatePrice(getKycProduct(currentSale), latestOutcome.value, home)
          : of(latestOutcome),
      ),
    );
  }

  private saveHomeAndUpdatePrice(
    product: KycProduct,
    record: object,
    home: RegisteredAddress,
  ): Observable<Outcome<object>> {
    const { requestBody = unchanged, kyc } = product;
    const recordWithHome = structuredClone(record);
    kyc.address!.applyAddress(recordWithHome, home);
    const { priceRequest } = kyc;
    if (!priceRequest) return this.saveRecordIfComplete(product, recordWithHome);
    const processField = { process: 'calculatePremium' };
    return this.apiClient
      .post(
        { ...priceRequest.endpoint, numbers: priceRequest.numberFields },
        requestBody({ ...recordWithHome, ...processField }),
        (reply) =>
          priceRequest.applyPrice(recordWithHome, reply)
            ? acceptedOutcome(undefined)
            : refusedOutcome(NO_PRICE_TEXT),
      )
      .pipe(
        switchMap((priceOutcome) =>
          priceOutcome.ok
            ? this.saveRecordIfComplete(product, { ...recordWithHome, ...processField })
            : of(priceOutcome),
        ),
        map((saveOutcome) => (saveOutcome.ok ? acceptedOutcome(recordWithHome) : saveOutcome)),
      );
  }

  private saveRecordIfComplete(
    { kyc, requestBody = unchanged }: KycProduct,
    record: object,
  ): Observable<Outcome<object>> {
    if (kyc.canBeSaved?.(record) === false) return of(RECORD_INCOMPLETE_OUTCOME);
    return this.apiClient.post(kyc.saveEndpoint, requestBody(record), (reply) => {
      const saveOutcome = kyc.readSaveReply(reply);
      return saveOutcome.ok ? acceptedOutcome(record) : saveOutcome;
    });
  }
}

function getKycProduct({ product }: CurrentSale<object>): KycProduct {
  return product as KycProduct;
}

/**
 * Returns the proposer's name and PAN as one text, to compare proposers. The middle name is left out, because often
 * only the KYC register knows it.
 */
function createProposerKey({ customer }: KycProduct, record: object, includesPan = true): string {
  const { firstName, lastName, pan } = customer(record);
  return normalizeForComparison([firstName, lastName, includesPan ? pan : ''].join(' '));
}

/**
 * Whether a KYC result is about the entered proposer. The KYC register may spell the name differently, but the PAN has
 * to match. Without an entered PAN, only the names are compared.
 */
function mayBeSameProposer(
  { customer }: KycProduct,
  checkedRecord: object,
  enteredRecord: object,
): boolean {
  const [checkedCustomer, enteredCustomer] = [customer(checkedRecord), customer(enteredRecord)];
  return (
    (!enteredCustomer.pan ||
      normalizeForComparison(checkedCustomer.pan) ===
        normalizeForComparison(enteredCustomer.pan)) &&
    mayBeSameName(checkedCustomer.firstName, enteredCustomer.firstName) &&
    mayBeSameName(checkedCustomer.lastName, enteredCustomer.lastName)
  );
}

function getNormalizedProposerName({ customer }: KycProduct, record: object): string {
  return normalizeForComparison(getFullName(customer(record)));
}

/**
 * Decides what to do with a KYC result: save it at the back end, keep it in this browser, keep only its KYC number, or
 * refuse it. Until the premium is paid, a changed name has to be saved. Otherwise, the next load of the saved quote
 * would restore the old name.
 */
function decideWhereToStoreKycResult(
  product: KycProduct,
  record: object,
  kycOutcome: KycOutcome,
): ResultUse {
  const { canBeSaved, savesProviderResult } = product.kyc;
  if (!kycOutcome.ok || isPaid(record)) return savesProviderResult ? 'save' : 'keep here';
  const checkedRecord = withKycResult(product, record, kycOutcome);
  const isOtherProposer = (includesPan = true) =>
    createProposerKey(product, checkedRecord, includesPan) !==
    createProposerKey(product, record, includesPan);
  if (canBeSaved?.(record) === false) {
    return isOtherProposer(!!product.customer(record).pan) ? 'refuse' : 'keep number';
  }
  const isRenamed =
    getNormalizedProposerName(product, checkedRecord) !==
    getNormalizedProposerName(product, record);
  return savesProviderResult || isOtherProposer() || isRenamed ? 'save' : 'keep here';
}

/** Whether the proposer has passed or failed the check. */
function isKycConclusive(kycOutcome: KycOutcome): boolean {
  return kycOutcome.ok || kycOutcome.reason === 'not-verified';
}

function withKycResult(product: KycProduct, record: object, kycOutcome: KycOutcome): object {
  const checkedRecord = structuredClone(record);
  applyKycResult(product, checkedRecord, kycOutcome);
  return checkedRecord;
}

function applyKycResult(product: KycProduct, record: object, kycOutcome: KycOutcome): void {
  if (kycOutcome.ok) applyDetailsAndUpdateNominees(product, record, kycOutcome.value);
  else product.kyc.target.applyVerification(record, 'No');
}

/**
 * Writes the proposer's details from the KYC register into the record. If the proposer is also a nominee, updates the
 * nominee, too.
 */
function applyDetailsAndUpdateNominees(
  product: KycProduct,
  record: object,
  details: KycDetails,
): void {
  const recordBefore = structuredClone(record);
  applyKycDetails(record, details, product.kyc.target);
  syncNomineesWithPeople(product, record, recordBefore);
}

/**
 * Returns the message after a failed KYC check. Empty for a proposer without a PAN, because the KYC register can't find
 * such a person. The summary then offers a check on the KYC provider's page.
 */
function getKycFailureMessage(
  { kyc, customer }: KycProduct,
  record: object,
  reason?: FailureReason,
): string {
  if (!customer(record).pan) return '';
  if (reason !== 'not-verified') return NO_RESULT_TEXT;
  return kyc.showsFailureOnSummary ? KYC_FAILED_TEXT : '';
}
