/*
 * Builds the common parts of replies about accident and loan cover, where a refusal with `faults`
 * gets a general message and lists the details in `validationErrors`.
 */
import { Refusal } from '../core';
import { writeDate } from '../dates';
import { Quote } from '../quotes/quote';

/** How accident and loan cover are answered. */
export const refused = ({ code, faults, message }: Refusal) => ({
  result: {
    Success: false,
    statusCode: code || 'E-0505',
    message: faults ? 'Validation Failed' : message,
    validationErrors: faults,
  },
});
export const DONE = {
  Success: true,
  statusCode: 'S-0001',
  message: 'Premium calculated Successfully',
};

/**
 * Code and text are sent twice, and the spelling of the keys differs between `data` and `result`.
 */
export const said = (StatusCode: string, Message: string) => ({
  data: { StatusCode, Message },
  result: { statusCode: StatusCode, message: Message },
});
/**
 * Only the start date carries a time, which is midnight.
 */
export function dates({ expiryDate, startDate }: Pick<Quote, 'startDate' | 'expiryDate'>) {
  return {
    policyStartDate: `${writeDate(startDate)} 00:00:00`,
    policyExpiryDate: writeDate(expiryDate),
  };
}
