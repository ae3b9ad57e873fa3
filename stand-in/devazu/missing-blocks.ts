import { Answer, Call, Routes } from '../core';
import { allQuotes } from '../quotes/store';
import { AuthenticationBlock, blockOf } from '../users';

/**
 * From a customer's link the app sends these calls without the agent's block. Each is to be removed
 * as soon as the app sends it, and this file with the last one.
 */
const SENT_WITHOUT = ['CalculatePremium', 'SaveProposerAndInsuredDetails', 'GProposal'];

/** Puts in the block of the agent whose customer has the link. */
export function withBlocks(root: string, routes: Routes): Routes {
  for (const name of SENT_WITHOUT) {
    const answer = routes[`POST ${root}/${name}`] as Answer<Sent>;
    routes[`POST ${root}/${name}`] = (call: Call<Sent>) => {
      const quote = allQuotes().find(({ id, linkSent }) => linkSent && id === call.body.quoteId);
      const isMissing = quote && !call.body.authenticationData?.agentId;
      if (isMissing) call.body.authenticationData = blockOf(quote.agentId);
      return answer(call);
    };
  }
  return routes;
}

interface Sent {
  quoteId: string;
  authenticationData?: AuthenticationBlock;
}
