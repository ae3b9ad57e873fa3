/**
 * Returns the reply to a submitted proposal. It has only a status code if the proposal is accepted,
 * and only a message if it is refused.
 */
export const proposalReply = (StatusCode: string, Message: string) =>
  StatusCode === 'S-001' ? { data: { StatusCode } } : { SAVEDDETAILS: { Message } };

const POLICY = ['policyCode', 'expiryDate', 'businessStatus', 'vivodStatus'];

/**
 * Removes the fields about policies from a list of quotes. Back ends for travel insurance don't
 * send them.
 */
export function withoutPolicies(found: { data?: object[] }): object {
  const cut = (row: object) =>
    Object.fromEntries(Object.entries(row).filter(([name]) => !POLICY.includes(name)));
  return found.data ? { ...found, data: found.data.map(cut) } : found;
}
