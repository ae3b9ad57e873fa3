import { acceptedOutcome, Outcome } from '../../common/backend/outcome';
import { readProposalRefusal } from '../../common/backend/product-replies';

interface ProposalReply {
  data?: { StatusCode?: string; Message?: string };
  SAVEDDETAILS?: { StatusCode?: string; Message?: string };
}

/** The status of an accepted proposal is in `data`, that of a refused one in `SAVEDDETAILS`. */
export function readTravelProposal({ data, SAVEDDETAILS }: ProposalReply): Outcome<string> {
  if (data?.StatusCode === 'S-001') return acceptedOutcome(data.Message ?? '');
  return readProposalRefusal(SAVEDDETAILS?.Message, SAVEDDETAILS?.StatusCode);
}
