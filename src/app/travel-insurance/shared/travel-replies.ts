import { acceptedOutcome, Outcome } from '../../common/backend/outcome';
import { readProposalFailure } from '../../common/backend/product-replies';

interface ProposalReply {
  data?: { StatusCode?: string; Message?: string };
  SAVEDDETAILS?: { StatusCode?: string; Message?: string };
}

/** Reads the reply to a proposal. Accepted proposals have a status in `data`, refused ones in `SAVEDDETAILS`. */
export function readTravelProposalReply({ data, SAVEDDETAILS }: ProposalReply): Outcome<string> {
  if (data?.StatusCode === 'S-001') return acceptedOutcome(data.Message ?? '');
  return readProposalFailure(SAVEDDETAILS?.Message, SAVEDDETAILS?.StatusCode);
}
