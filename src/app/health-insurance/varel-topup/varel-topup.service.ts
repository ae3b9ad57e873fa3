import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { createDefaultCalls } from '../../common/backend/calls';
import {
  acceptedOutcome,
  Outcome,
  readRefusal,
  refusedOutcome,
  unreadableReplyOutcome,
} from '../../common/backend/outcome';
import { ProductService } from '../../common/backend/product.service';
import { GProposal, UploadFileData } from '../../common/common.model';
import { getPeopleForPriceRequest } from '../shared/health-people';
import {
  HEALTH_NUMBER_FIELDS,
  HealthPremium,
  PremiumReply,
  readHealthPremium,
  readSavedProposal,
  SavedHealthProposal,
  SavedReply,
} from '../shared/health-replies';
import { PRICE_PROCESS_FIELD, SAVE_PROCESS_FIELD } from '../shared/health.model';
import { SavedQuote } from '../shared/saved-quote-replies';
import { TOP_UP_EDITION, TOP_UP_PRODUCT } from './edition';
import { VarelTopUpPolicyModel } from './varel-topup.model';
import { readSavedTopUpQuote } from './varel-topup-replies';

const DECLINED_MESSAGE =
  'Your pre-existing medical condition, as confirmed by you, is outside the underwriting acceptance norms set for this product and hence you cannot proceed.';
const ANSWERS_SAVED_MESSAGE = 'Successfully Updated Medical Question Details';

@Injectable()
export class VarelTopupService extends ProductService<
  VarelTopUpPolicyModel,
  HealthPremium,
  SavedHealthProposal,
  SavedQuote<VarelTopUpPolicyModel>
> {
  private readonly product = inject(TOP_UP_PRODUCT);
  private readonly topUpEdition = inject(TOP_UP_EDITION);

  private readonly uploadCallSettings = {
    body: (upload: UploadFileData) => ({
      ...this.topUpEdition.getDefaultUploadFields(upload),
      ...upload,
    }),
  };

  protected readonly serviceCalls = this.addDefaultCalls({
    name: 'VarelTopUp',
    base: 'VTP_PATH',
    numbers: HEALTH_NUMBER_FIELDS,
    calculatePremium: {
      body: (record) => {
        const body = this.buildRequestBody(record);
        return {
          ...body,
          // After the health questions, the banks' edition has "CalculatePremium" in `process`, with a capital C. The
          // back end needs this value unchanged.
          ...(record.process !== 'CalculatePremium' && PRICE_PROCESS_FIELD),
          insuredDetailsData: getPeopleForPriceRequest(body),
        };
      },
      read: (reply: PremiumReply, record) =>
        readTopUpPremium(this.topUpEdition.normalizePriceReply?.(reply, record) ?? reply, record),
    },
    saveProposer: {
      body: (record) => ({ ...this.buildRequestBody(record), ...SAVE_PROCESS_FIELD }),
      read: (reply: SavedReply, record) =>
        readSavedProposal(this.topUpEdition.normalizePriceReply?.(reply, record) ?? reply),
    },
    retrievequotedetails: { read: readSavedTopUpQuote },
    uploadDocument: this.uploadCallSettings,
    consentState: createDefaultCalls(this.product.consent.name ?? this.product.consent.key)
      .consentState,
    // Devazu's back end stores the policies of VarelTopUp, so their expiry dates are requested there.
    getexpireyDate: { ...createDefaultCalls('Devazu').getexpireyDate, base: 'AB_PATH' },
    additionalCalls: {
      uploadDeclarations: {
        ...createDefaultCalls('VarelTopUp').uploadDocument,
        ...this.uploadCallSettings,
        read: readDeclarationsUploadReply,
      },
      updatepolicy: {
        path: '/Product/VarelTopUp/updateInsuredMedicalInfo',
        about: 'the answers',
        body: ({ insuredDetailsData, quoteId }: VarelTopUpPolicyModel) => ({
          quoteId,
          insuredDetailsData,
        }),
        read: readAnswersUpdateReply,
      },
    },
  });

  /**
   * The back end for `createProposalRegistration`. An upload succeeds only if the reply confirms the declarations,
   * because the proposal must not be sent without them.
   */
  readonly proposalRegistrationBackEnd = {
    uploadDocument: (upload: UploadFileData) =>
      this.sendCall(this.serviceCalls.additionalCalls.uploadDeclarations, upload),
    saveGProposerDetails: (proposal: GProposal) => this.saveGProposerDetails(proposal),
  };

  private buildRequestBody(record: VarelTopUpPolicyModel) {
    return this.product.requestBody!(record) as VarelTopUpPolicyModel;
  }

  /** Saves the two health answers that were missing in a quote made as the top-up of another policy. */
  updatepolicy(record: VarelTopUpPolicyModel): Observable<Outcome> {
    return this.sendCall(this.serviceCalls.additionalCalls.updatepolicy, record);
  }
}

function readDeclarationsUploadReply({ status }: { status?: string }): Outcome<string> {
  return status === 'Payment is pending with customer'
    ? acceptedOutcome(status)
    : readRefusal(status);
}

/**
 * Reads the reply after answers were saved. The insurer can save the answers and still decline the customer. Only the
 * message shows this, not the status code.
 */
function readAnswersUpdateReply({
  message,
  statusCode,
}: {
  message?: string;
  statusCode?: string;
}): Outcome {
  if (message === DECLINED_MESSAGE) return refusedOutcome(DECLINED_MESSAGE);
  if (statusCode !== 'S-1004') return readRefusal(message, statusCode);
  return [undefined, ANSWERS_SAVED_MESSAGE].includes(message)
    ? acceptedOutcome(undefined)
    : unreadableReplyOutcome('the answers');
}

function readTopUpPremium(
  reply: PremiumReply,
  record: VarelTopUpPolicyModel,
): Outcome<HealthPremium> {
  const { QuoteId, Result } = reply.PREMIUMDETAILS;
  return !QuoteId && Result.message === DECLINED_MESSAGE
    ? refusedOutcome(DECLINED_MESSAGE, '', 'declined')
    : readHealthPremium(reply, record);
}
