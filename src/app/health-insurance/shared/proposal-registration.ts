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
 * `proposal`: what it says beside the usual; undefined when none has to go out.
 */
export function createProposalRegistration<R extends HealthPolicyRecord>(
  record: OpenRecord<R>,
  backEnd: Pick<HealthBackEnd<R>, 'uploadDocument' | 'saveGProposerDetails'>,
  proposal: (record: R) => Partial<GProposal> | undefined = ({ referralStatus }) => ({
    referralStatus,
  }),
): (message: string) => void {
  const pageModels = inject(ModelDataService);
  const proofs = inject(ProofsService);
  const { product } = record;
  return (message) =>
    record.request({
      waiting: 'Registering the proposal',
      send: (copy) => {
        const proposalFields = needsConsent(copy) && proposal(copy);
        if (!proposalFields) return;
        return backEnd
          .uploadDocument({
            quoteId: copy.quoteId,
            hasUploadFile: false,
            isDigitalUpload: true,
            declarations: 'Yes',
          })
          .pipe(
            switchMap((upload) =>
              upload.ok
                ? backEnd.saveGProposerDetails({
                    ...linkRequest(record),
                    isOfflinePaymentDone: copy.isOfflinePaymentDone,
                    ...proposalFields,
                  })
                : of(upload),
            ),
          );
      },
      next: (saved) => {
        if (message) pageModels.setPageModel('message', message);
        if (!needsConsent(saved)) return summaryAddress(product);
        proofs.forgetShown(product.quoteId(record.value()));
        return `/otp?productName=${product.consent.key}`;
      },
    });
}
