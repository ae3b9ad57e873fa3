import { Refusal } from '../core';
import { writeDate } from '../dates';
import { Faults } from '../nirvasa/checks';
import { Quote } from '../quotes/quote';

/** How accident and loan cover are answered. */
export const refused = (refusal: Refusal) => ({
  result: {
    Success: false,
    statusCode: refusal.code || 'E-0505',
    message: refusal instanceof Faults ? 'Validation Failed' : refusal.message,
    ...(refusal instanceof Faults && { validationErrors: refusal.faults }),
  },
});
export const DONE = {
  Success: true,
  statusCode: 'S-0001',
  message: 'Premium calculated Successfully',
};

export const said = (StatusCode: string, Message: string) => ({
  data: { StatusCode, Message },
  result: { statusCode: StatusCode, message: Message },
});
export function dates({ expiryDate, startDate }: Pick<Quote, 'startDate' | 'expiryDate'>) {
  return {
    policyStartDate: `${writeDate(startDate)} 00:00:00`,
    policyExpiryDate: writeDate(expiryDate),
  };
}
