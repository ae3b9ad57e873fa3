import { inject } from '@angular/core';
import { of, switchMap } from 'rxjs';
import { GProposal } from '../../common/common.model';
import { OpenRecord } from '../../common/record/open-record';
import { summaryOf } from '../../common/record/place';
import { linkRequest } from '../../common/record/proposal-request';
import { ProofsService } from '../../common/record/proofs.service';
import { ModelDataService } from '../../common/session/model-data.service';
import { HealthBackEnd } from './health-sale';
import { HealthPolicyRecord } from './health.model';

/** Whether the customer agrees next, before the summary. */
export function asksConsent({ offlineConsent, otpVerified }: HealthPolicyRecord): boolean {
  return !otpVerified && offlineConsent !== 'Yes';
}

/**
 * For customers who declare on the proposer's page: what follows its KYC check. The declarations are
 * recorded, then the proposal, and then the customer agrees by code. Whoever has agreed already goes on to
 * the summary: a proposal from here counts as one that nobody has agreed to. For a field of a component.
 * `proposal`: what it says beside the usual; undefined when none has to go out.
 */
export function handOver<R extends HealthPolicyRecord>(
  record: OpenRecord<R>,
  backEnd: Pick<HealthBackEnd<R>, 'uploadDocument' | 'saveGProposerDetails'>,
  proposal: (record: R) => Partial<GProposal> | undefined = ({ referralStatus }) => ({
    referralStatus,
  }),
): (message: string) => void {
  const pages = inject(ModelDataService);
  const proofs = inject(ProofsService);
  const { product } = record;
  return (message) =>
    record.request({
      waiting: 'Registering the proposal',
      send: (copy) => {
        const own = asksConsent(copy) && proposal(copy);
        if (!own) return;
        return backEnd
          .uploadDocument({
            quoteId: copy.quoteId,
            hasUploadFile: false,
            isDigitalUpload: true,
            declarations: 'Yes',
          })
          .pipe(
            switchMap((declared) =>
              declared.ok
                ? backEnd.saveGProposerDetails({
                    ...linkRequest(record),
                    isOfflinePaymentDone: copy.isOfflinePaymentDone,
                    ...own,
                  })
                : of(declared),
            ),
          );
      },
      next: (saved) => {
        if (message) pages.setPageModel('message', message);
        if (!asksConsent(saved)) return summaryOf(product);
        proofs.forgetShown(product.quoteId(record.value()));
        return `/otp?productName=${product.consent.key}`;
      },
    });
}
