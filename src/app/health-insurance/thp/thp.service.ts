import { inject, Injectable } from '@angular/core';
import { concatMap, first, from, map, Observable, of, switchMap } from 'rxjs';
import { briefly } from '../../common/backend/briefly';
import { usualCalls } from '../../common/backend/calls';
import { findQuote } from '../../common/backend/find-quote';
import { accepted, isUnanswered, Outcome } from '../../common/backend/outcome';
import { readConfirmedUpload } from '../../common/backend/product-replies';
import { ProductService } from '../../common/backend/product.service';
import { QuoteSearch } from '../../common/common.model';
import { ModelDataService } from '../../common/session/model-data.service';
import { withKey } from '../../common/session/seller.service';
import { peopleToPrice } from '../shared/health-people';
import {
  HEALTH_NUMBERS,
  HealthPremium,
  readHealthPremium,
  readSavedProposal,
  SavedHealthProposal,
} from '../shared/health-replies';
import { TO_PRICE, TO_SAVE } from '../shared/health.model';
import { SavedQuote } from '../shared/saved-quote-replies';
import { GROUP_EDITION, ThpPolicyModel } from './thp.model';
import { asSent, THP } from './thp.product';
import { OwnReply, readSavedQuote } from './thp-replies';

const usual = usualCalls('Tessel');

/** With the edition in which it went out: the record may not have known it. */
export type SavedTessel = SavedHealthProposal & Pick<ThpPolicyModel, 'campaignCode'>;

@Injectable()
export class ThpserviceService extends ProductService<
  ThpPolicyModel,
  HealthPremium,
  SavedHealthProposal,
  SavedQuote<ThpPolicyModel>
> {
  private readonly pages = inject(ModelDataService);

  protected readonly calls = this.table({
    name: 'Tessel',
    base: 'THP_PATH',
    numbers: HEALTH_NUMBERS,
    calculatePremium: {
      body: (record) => ({
        ...asSent({ ...record, insuredDetailsData: peopleToPrice(record) }),
        ...TO_PRICE,
      }),
      read: readHealthPremium,
    },
    saveProposer: {
      body: (record) => ({ ...asSent(record), ...TO_SAVE }),
      read: readSavedProposal,
    },
    retrievequotedetails: {
      // An old link still opens.
      body: ({ quoteId }) => ({ quoteId, isSendlinkExpiry: false, sendlinkExpiry: false }),
      read: (reply: OwnReply) =>
        readSavedQuote(reply, {
          company: this.pages.getPageModel('employeegroupcompanyName'),
          code: this.pages.getPageModel('employeeCode'),
        }),
    },
    uploadDocument: { read: readConfirmedUpload },
    offlinePayments: {
      query: (change) => {
        const sent = Object.entries(usual.offlinePayments.query!(change)!);
        return Object.fromEntries(sent.map(([name, value]) => [name, value ?? '']));
      },
    },
    // The service that sends the codes takes this product for Devazu when it is asked about a consent.
    consentState: usualCalls('Devazu').consentState,
    getexpireyDate: { ...usualCalls('Devazu').getexpireyDate, base: 'AB_PATH' },
    more: {
      verifyPreviousPolicy: {
        base: 'ZERUDIR_URL_PREFIX',
        path: 'DorventUATServices/getPolicyDetails',
        about: 'the policy',
        read: (reply: { newResDto?: { status?: string } }) =>
          accepted(reply.newResDto?.status === 'Success'),
      },
    },
  });

  /** The saved quote doesn't tell its edition. Whoever only looks at it, agrees or pays can do without. */
  override retrievequotedetails(quoteId: string): Observable<Outcome<SavedQuote<ThpPolicyModel>>> {
    return super.retrievequotedetails(quoteId).pipe(
      switchMap((saved) => {
        if (!saved.ok || saved.value.parts.campaignCode) return of(saved);
        const { agent, parts } = saved.value;
        return this.findEdition({ authenticationData: withKey(agent), quoteId }).pipe(
          briefly(),
          map((edition) => {
            const campaignCode = edition.ok ? edition.value : undefined;
            const isTold = !!campaignCode || !edition.ok; // a new record begins with one
            return accepted({ agent, parts: { ...parts, ...(isTold && { campaignCode }) } });
          }),
        );
      }),
    );
  }

  override calculatePremium(record: ThpPolicyModel): Observable<Outcome<HealthPremium>> {
    return this.inEdition(record, (known) => super.calculatePremium(known));
  }

  override saveProposer(record: ThpPolicyModel): Observable<Outcome<SavedTessel>> {
    return this.inEdition(record, (known) =>
      super.saveProposer(known).pipe(
        map((saved) => {
          const { campaignCode } = known;
          return saved.ok ? accepted({ ...saved.value, campaignCode }) : saved;
        }),
      ),
    );
  }

  /** Without its edition, the quote could be sold as the wrong product. */
  private inEdition<T>(
    record: ThpPolicyModel,
    send: (known: ThpPolicyModel) => Observable<Outcome<T>>,
  ): Observable<Outcome<T>> {
    const { authenticationData, campaignCode, quoteId } = record;
    if (campaignCode) return send(record);
    return this.findEdition({ authenticationData, quoteId }).pipe(
      switchMap((edition) =>
        edition.ok ? send({ ...record, campaignCode: edition.value ?? 'THP1' }) : of(edition),
      ),
    );
  }

  /** A search for the group's quotes may find any: only what the other one doesn't find can be the group's. */
  private findEdition(
    wanted: Pick<QuoteSearch, 'authenticationData' | 'quoteId'>,
  ): Observable<Outcome<string | undefined>> {
    const open = this.pages.getRecord(THP);
    if (open?.campaignCode && open.quoteId === wanted.quoteId) {
      return of(accepted(open.campaignCode));
    }
    return from(['THP1', GROUP_EDITION]).pipe(
      concatMap((campaignCode) =>
        findQuote(this, { ...wanted, campaignCode }).pipe(
          map((found) => {
            if (found.ok) return accepted(found.value && campaignCode);
            const isLast = campaignCode === GROUP_EDITION && !isUnanswered(found);
            return isLast ? accepted(campaignCode) : found; // the other one hasn't found it
          }),
        ),
      ),
      first((edition) => !edition.ok || !!edition.value, accepted(undefined)),
      // The first one asks for more.
      map((edition) => (edition.ok || isUnanswered(edition) ? edition : accepted('THP1'))),
    );
  }

  /** Whether a policy of another company of the group is known. */
  verifyPreviousPolicy(policyNo: string): Observable<Outcome<boolean>> {
    return this.ask(this.calls.more.verifyPreviousPolicy, { policyNo });
  }
}
