/** How trips are answered for. */

/** A yes tells nothing but its code, a no nothing but its reason. */
export const proposalReply = (StatusCode: string, Message: string) =>
  StatusCode === 'S-001' ? { data: { StatusCode } } : { SAVEDDETAILS: { Message } };

const POLICY = ['policyCode', 'expiryDate', 'businessStatus', 'vivodStatus'];

/** No list of quotes tells that one has become a policy. */
export function withoutPolicies(found: { data?: object[] }): object {
  const cut = (row: object) =>
    Object.fromEntries(Object.entries(row).filter(([name]) => !POLICY.includes(name)));
  return found.data ? { ...found, data: found.data.map(cut) } : found;
}
