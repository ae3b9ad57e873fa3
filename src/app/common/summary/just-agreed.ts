import { ModelDataService } from '../session/model-data.service';

/** Whether the customer has just agreed to this quote, so that its proposal has to go out. It is told once. */
export function takeAgreement(pages: ModelDataService, quoteId: string): boolean {
  const isForThis = pages.getPageModel('sendProposalForm') === quoteId;
  if (isForThis) pages.removeModel('sendProposalForm');
  return isForThis;
}
