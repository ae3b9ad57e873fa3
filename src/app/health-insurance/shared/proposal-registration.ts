import { inject } from '@angular/core';
import { of, switchMap } from 'rxjs';
import { GProposal } from '../../common/common.model';
import { CurrentSale } from '../../common/record/current-sale';
import { getSummaryAddress } from '../../common/product/screen-addresses';
import { createProposalLinkRequest } from '../../common/record/proposal-request';
import { ProofsService } from '../../common/saved-quote/proofs.service';
import { ModelDataService } from '../../common/session/model-data.service';
import { HealthBackEnd } from './health-sale-settings';
import { HealthPolicyRecord } from './health.model';

export function needsProposalConsent({ offlineConsent, otpVerified }: HealthPolicyRecord): boolean {
  return !otpVerified && offlineConsent !== 'Yes';
}

/**
 * Returns a function that registers the proposal after the KYC check. It saves the declarations from the proposer's
 * page, sends the proposal and opens the page for the consent code. If the customer has already agreed, it only opens
 * the summary, because a new registration would lose the consent. Call this in a field initializer.
 * `getProposalFields`: returns additional fields of the proposal, or undefined if nothing should be sent.
 */
export function createProposalRegistration<R extends HealthPolicyRecord>(
  currentSale: CurrentSale<R>,
  backEnd: Pick<HealthBackEnd<R>, 'uploadDocument' | 'saveGProposerDetails'>,
  getProposalFields: (record: R) => Partial<GProposal> | undefined = ({ referralStatus }) => ({
    referralStatus,
  }),
): (summaryMessage: string) => void {
  const pageModels = inject(ModelDataService);
  const proofsService = inject(ProofsService);
  const { product } = currentSale;
  return (summaryMessage) =>
    currentSale.sendRequest({
      busyText: 'Registering the proposal',
      send: (recordCopy) => {
        const proposalFields = needsProposalConsent(recordCopy) && getProposalFields(recordCopy);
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
                    ...createProposalLinkRequest(currentSale),
                    isOfflinePaymentDone: recordCopy.isOfflinePaymentDone,
                    ...proposalFields,
                  })
                : of(uploadOutcome),
            ),
          );
      },
      next: (savedRecord) => {
        if (summaryMessage) pageModels.setPageModel('summaryMessage', summaryMessage);
        if (!needsProposalConsent(savedRecord)) return getSummaryAddress(product);
        proofsService.clearShownProposal(product.quoteId(currentSale.value()));
        return `/otp?productName=${product.consent.key}`;
      },
    });
}
