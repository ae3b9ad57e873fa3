/*
 * Holds the accepted bank names and, in memory, the prepaid receipts of each agent. receiptsOf
 * creates an agent's receipts on the first request and then returns the same objects, so a balance
 * lowered by a payment stays lowered until forgetReceipts replaces the map.
 */
import { agent } from '../users';

export const BANKS = [
  'Bank of Narmada',
  'Ganga Valley Bank',
  'Konkan Cooperative Bank',
  'Nilgiri Bank',
  'Sahyadri Bank',
];

interface Receipt {
  receiptNumber: string;
  amount: number;
  balanceAmount: number;
}

/** Receipts for money that agents have paid to the insurer in advance, by agent id. */
let receipts = new Map<string, Receipt[]>();

export function receiptsOf(partyCode: string): Receipt[] {
  const agentId = agent(partyCode)?.agentid;
  if (!agentId) return [];
  if (!receipts.has(agentId)) receipts.set(agentId, newReceipts());
  return receipts.get(agentId)!;
}

function newReceipts(): Receipt[] {
  return Array.from({ length: 12 }, (_, index) => {
    // Index 5 gives 12000 + 1250 = 13250, with the number RC2604195.
    const amount = [250000, 12000, 98500, 7500][index % 4] + index * 250;
    return { receiptNumber: `RC${2604110 + index * 17}`, amount, balanceAmount: amount };
  });
}

export function forgetReceipts(): void {
  receipts = new Map();
}
