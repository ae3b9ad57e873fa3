import { QuoteFlags, YesNo } from '../common.model';

/** Back ends write the same value in several ways. These bring it into ours. */

/** Anything but "YES", "Yes" and "Y" is a no, and so is nothing at all. */
export function yesNo(flag?: string | null): YesNo {
  return ['YES', 'Yes', 'Y'].includes(flag ?? '') ? 'Yes' : 'No';
}

export type FlagsReply = Partial<Record<keyof QuoteFlags, string | null>>;

export function flagsIn(reply: FlagsReply): QuoteFlags {
  return {
    isPaymentDone: yesNo(reply.isPaymentDone),
    sendLinkToCustomer: yesNo(reply.sendLinkToCustomer),
    declarations: yesNo(reply.declarations),
    documentUpload: yesNo(reply.documentUpload),
  };
}

/** A list without entries may be missing. */
export function listIn<T>(entries?: readonly T[] | null): readonly T[] {
  return entries ?? [];
}

/** Numbers may come as text. Undefined when there is none: a missing amount is not 0. */
export function numberIn(value?: number | string | null): number | undefined {
  const number = value === '' ? NaN : Number(value ?? NaN);
  return Number.isNaN(number) ? undefined : number;
}
