import { inject, Injectable } from '@angular/core';
import { concatMap, first, from, map, Observable, of, switchMap } from 'rxjs';
import { emitNoReplyAfterTimeout } from '../../common/backend/short-timeout';
import { createDefaultCalls } from '../../common/backend/calls';
import { findQuoteById } from '../../common/backend/find-quote';
import { acceptedOutcome, isUnclearOutcome, Outcome } from '../../common/backend/outcome';
import { readConfirmedUploadReply } from '../../common/backend/product-replies';
import { ProductService } from '../../common/backend/product.service';
import { QuoteSearch } from '../../common/common.model';
import { ModelDataService } from '../../common/session/model-data.service';
import { completeAgentData } from '../../common/session/seller.service';
import { getPeopleForPriceRequest } from '../shared/health-people';
import {
  HEALTH_NUMBER_FIELDS,
  HealthPremium,
  readHealthPremium,
  readSavedProposal,
  SavedHealthProposal,
} from '../shared/health-replies';
import { PRICE_PROCESS_FIELD, SAVE_PROCESS_FIELD } from '../shared/health.model';
import { SavedQuote } from '../shared/saved-quote-replies';
import { GROUP_CAMPAIGN_CODE, ThpPolicyModel } from './thp.model';
import { toTesselRequest, THP } from './thp.product';
import { TesselQuoteReply, readSavedTesselQuote } from './thp-replies';

const defaultTesselCalls = createDefaultCalls('Tessel');

/** The reply after saving the proposal, with the campaign code from the request. The record may lack this code. */
export type SavedTesselProposal = SavedHealthProposal & Pick<ThpPolicyModel, 'campaignCode'>;

@Injectable()
export class ThpserviceService extends ProductService<
  ThpPolicyModel,
  HealthPremium,
  SavedHealthProposal,
  SavedQuote<ThpPolicyModel>
> {
  private readonly pageModels = inject(ModelDataService);

  protected readonly serviceCalls = this.addDefaultCalls({
    name: 'Tessel',
    base: 'THP_PATH',
    numbers: HEALTH_NUMBER_FIELDS,
    calculatePremium: {
      body: (record) => ({
        ...toTesselRequest({ ...record, insuredDetailsData: getPeopleForPriceRequest(record) }),
        ...PRICE_PROCESS_FIELD,
      }),
      read: readHealthPremium,
    },
    saveProposer: {
      body: (record) => ({ ...toTesselRequest(record), ...SAVE_PROCESS_FIELD }),
      read: readSavedProposal,
    },
    retrievequotedetails: {
      // With these flags, the back end also returns quotes whose link has expired.
      body: ({ quoteId }) => ({ quoteId, isSendlinkExpiry: false, sendlinkExpiry: false }),
      read: (reply: TesselQuoteReply) =>
        readSavedTesselQuote(reply, {
          company: this.pageModels.getPageModel('employeegroupcompanyName'),
          code: this.pageModels.getPageModel('employeeCode'),
        }),
    },
    uploadDocument: { read: readConfirmedUploadReply },
    offlinePayments: {
      query: (change) => {
        const queryEntries = Object.entries(defaultTesselCalls.offlinePayments.query!(change)!);
        return Object.fromEntries(queryEntries.map(([name, value]) => [name, value ?? '']));
      },
    },
    // The service that sends one-time codes for the consent calls this product "Devazu".
    consentState: createDefaultCalls('Devazu').consentState,
    getexpireyDate: { ...createDefaultCalls('Devazu').getexpireyDate, base: 'AB_PATH' },
    additionalCalls: {
      verifyPreviousPolicy: {
        base: 'ZERUDIR_URL_PREFIX',
        path: 'DorventUATServices/getPolicyDetails',
        about: 'the policy',
        read: (reply: { newResDto?: { status?: string } }) =>
          acceptedOutcome(reply.newResDto?.status === 'Success'),
      },
    },
  });

  /**
   * Returns the saved quote with its campaign code, which the back end's reply omits. If the search for the code fails,
   * the quote still opens, because viewing, consent and payment don't need the code.
   */
  override retrievequotedetails(quoteId: string): Observable<Outcome<SavedQuote<ThpPolicyModel>>> {
    return super.retrievequotedetails(quoteId).pipe(
      switchMap((quoteOutcome) => {
        if (!quoteOutcome.ok || quoteOutcome.value.parts.campaignCode) return of(quoteOutcome);
        const { agent, parts } = quoteOutcome.value;
        return this.findCampaignCode({
          authenticationData: completeAgentData(agent),
          quoteId,
        }).pipe(
          emitNoReplyAfterTimeout(),
          map((codeOutcome) => {
            const campaignCode = codeOutcome.ok ? codeOutcome.value : undefined;
            const isCodeKnown = !!campaignCode || !codeOutcome.ok; // if no search finds the quote, the code of a new record stays
            return acceptedOutcome({
              agent,
              parts: { ...parts, ...(isCodeKnown && { campaignCode }) },
            });
          }),
        );
      }),
    );
  }

  override calculatePremium(record: ThpPolicyModel): Observable<Outcome<HealthPremium>> {
    return this.sendWithCampaignCode(record, (recordWithCode) =>
      super.calculatePremium(recordWithCode),
    );
  }

  override saveProposer(record: ThpPolicyModel): Observable<Outcome<SavedTesselProposal>> {
    return this.sendWithCampaignCode(record, (recordWithCode) =>
      super.saveProposer(recordWithCode).pipe(
        map((saveOutcome) => {
          const { campaignCode } = recordWithCode;
          return saveOutcome.ok
            ? acceptedOutcome({ ...saveOutcome.value, campaignCode })
            : saveOutcome;
        }),
      ),
    );
  }

  /**
   * Sends a request with the quote's campaign code. If the record lacks the code, this searches for it first, so that
   * the quote isn't sold in the wrong edition.
   */
  private sendWithCampaignCode<T>(
    record: ThpPolicyModel,
    send: (recordWithCode: ThpPolicyModel) => Observable<Outcome<T>>,
  ): Observable<Outcome<T>> {
    const { authenticationData, campaignCode, quoteId } = record;
    if (campaignCode) return send(record);
    return this.findCampaignCode({ authenticationData, quoteId }).pipe(
      switchMap((codeOutcome) =>
        codeOutcome.ok
          ? send({ ...record, campaignCode: codeOutcome.value ?? 'THP1' })
          : of(codeOutcome),
      ),
    );
  }

  /**
   * Returns the campaign code of a quote. Searches with "THP1" first, because a search with the code for groups can
   * also find quotes of the other edition.
   */
  private findCampaignCode(
    quoteSearch: Pick<QuoteSearch, 'authenticationData' | 'quoteId'>,
  ): Observable<Outcome<string | undefined>> {
    const storedRecord = this.pageModels.getRecord(THP);
    if (storedRecord?.campaignCode && storedRecord.quoteId === quoteSearch.quoteId) {
      return of(acceptedOutcome(storedRecord.campaignCode));
    }
    return from(['THP1', GROUP_CAMPAIGN_CODE]).pipe(
      concatMap((campaignCode) =>
        findQuoteById(this, { ...quoteSearch, campaignCode }).pipe(
          map((quoteOutcome) => {
            if (quoteOutcome.ok) return acceptedOutcome(quoteOutcome.value && campaignCode);
            const mustBeGroupQuote =
              campaignCode === GROUP_CAMPAIGN_CODE && !isUnclearOutcome(quoteOutcome);
            return mustBeGroupQuote ? acceptedOutcome(campaignCode) : quoteOutcome; // the search with "THP1" hasn't found it
          }),
        ),
      ),
      first((codeOutcome) => !codeOutcome.ok || !!codeOutcome.value, acceptedOutcome(undefined)),
      // If the back end refuses the search, "THP1" is used. That edition asks for more details, so none are left out.
      map((codeOutcome) =>
        codeOutcome.ok || isUnclearOutcome(codeOutcome) ? codeOutcome : acceptedOutcome('THP1'),
      ),
    );
  }

  /** Whether a company of the insurer's group has a policy with this number. */
  verifyPreviousPolicy(policyNo: string): Observable<Outcome<boolean>> {
    return this.sendCall(this.serviceCalls.additionalCalls.verifyPreviousPolicy, { policyNo });
  }
}
