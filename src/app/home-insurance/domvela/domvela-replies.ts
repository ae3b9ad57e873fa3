import { accepted, Outcome } from '../../common/backend/outcome';
import { entriesIn, FLAGS, reading, textIn, yesNo } from '../../common/backend/reply-values';
import { HomeReply, readHomeProduct, refusal } from '../shared/home-replies';
import { inOurWords } from './domvela-request';
import { Domvela } from './domvela.model';

/** It may tell nothing of the consent. */
export type SavedQuote = Omit<Domvela, 'otpVerified'> & Partial<Pick<Domvela, 'otpVerified'>>;

/** The saved record comes back as it was sent, with its prices. */
export function readSavedQuote(reply: HomeReply<Domvela>): Outcome<SavedQuote> {
  if (!reply.data) return refusal(reply);
  const data = entriesIn(reply.data);
  const { otpVerified, ...record } = inOurWords({ ...data, proposer: { ...data.proposer } });
  return accepted({
    ...reading(record, yesNo, ...FLAGS, 'submitproposaltoOperations'),
    ...(otpVerified !== undefined && {
      otpVerified: /^(true|y(es)?)$/i.test(String(otpVerified)),
    }),
    homeProduct: readHomeProduct(record.homeProduct),
    proposer: reading(record.proposer, textIn, 'mobileNumber'),
  });
}
