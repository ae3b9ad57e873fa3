import { accepted, Outcome } from '../../common/backend/outcome';
import { entriesIn, FLAGS, reading, textIn, yesNo } from '../../common/backend/reply-values';
import { HomeReply, readHomeProduct, refusal } from '../shared/home-replies';
import { inOurWords } from './domvela-request';
import { Domvela } from './domvela.model';

/** The saved record comes back as it was sent, with its prices. */
export function readSavedQuote(reply: HomeReply<Domvela>): Outcome<Domvela> {
  if (!reply.data) return refusal(reply);
  const data = entriesIn(reply.data);
  const record = inOurWords({ ...data, proposer: { ...data.proposer } });
  return accepted({
    ...reading(record, yesNo, ...FLAGS, 'submitproposaltoOperations'),
    otpVerified: /^(true|y(es)?)$/i.test(String(record.otpVerified ?? '')),
    homeProduct: readHomeProduct(record.homeProduct),
    proposer: reading(record.proposer, textIn, 'mobileNumber'),
  });
}
