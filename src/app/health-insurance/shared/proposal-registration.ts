import { inject } from '@angular/core';
import { of, switchMap } from 'rxjs';
import { GProposal } from '../../common/common.model';
import { OpenRecord } from '../../common/record/open-record';
import { summaryAddress } from '../../common/product/screen-addresses';
import { linkRequest } from '../../common/record/proposal-request';
import { ProofsService } from '../../common/saved-quote/proofs.service';
import { ModelDataService } from '../../common/session/model-data.service';
import { HealthBackEnd } from './health-sale-settings';
import { HealthPolicyRecord } from './health.model';

/** Whether the customer agrees next, before the summary. */
export function needsConsent({ offlineConsent, otpVerified }: HealthPolicyRecord): boolean {
  return !otpVerified && offlineConsent !== 'Yes';
}

/**
 * For customers who declare on the proposer's page: what follows its KYC check. The declarations are
 * recorded, then the proposal, and then the customer agrees by code. Whoever has agreed already goes on to
 * the summary: a proposal from here counts as one that nobody has agreed to. For a field of a component.
 * `getProposalFields`: what it says beside the usual; undefined when none has to go out.
 */
export function createProposalRegistration<R extends HealthPolicyRecord>(
  record: OpenRecord<R>,
  backEnd: Pick<HealthBackEnd<R>, 'uploadDocument' | 'saveGProposerDetails'>,
  getProposalFields: (record: R) => Partial<GProposal> | undefined = ({ referralStatus }) => ({
    referralStatus,
  }),
): (message: string) => void {
  const modelDataService = inject(ModelDataService);
  const proofsService = inject(ProofsService);
  const { product } = record;
  return (message) =>
    record.sendRequest({
      busyText: 'Registering the proposal',
      send: (recordCopy) => {
        const proposalFields = needsConsent(recordCopy) && getProposalFields(recordCopy);
        if (!proposalFields) return;
        return backEnd
          .uploadDocument({
            quoteId: recordCopy.quoteId,
            hasUploadFile: false,
            isDigitalUpload: true,
            declarations: 'Yes',
          })
          .pipe(
            switchMap((uploadOutcome) =>
              uploadOutcome.ok
                ? backEnd.saveGProposerDetails({
                    ...linkRequest(record),
                    isOfflinePaymentDone: recordCopy.isOfflinePaymentDone,
                    ...proposalFields,
                  })
                : of(uploadOutcome),
            ),
          );
      },
      next: (savedRecord) => {
        if (message) modelDataService.setPageModel('summaryMessage', message);
        if (!needsConsent(savedRecord)) return summaryAddress(product);
        proofsService.clearShownProposal(product.quoteId(record.value()));
        return `/otp?productName=${product.consent.key}`;
      },
    });
}
