import { accepted, Outcome } from '../../common/backend/outcome';
import { personKey } from '../../common/record-people/people';
import { withEmptyProposerLines } from '../shared/home-address';
import {
  HomePremium,
  HomeReply,
  readHomeProduct,
  readProgress,
  refusal,
} from '../shared/home-replies';
import { toRecord } from './domvela-request';
import { Domvela } from './domvela.model';

/** It may tell nothing of the consent. */
export type SavedQuote = Omit<Domvela, 'otpVerified'> & Partial<Pick<Domvela, 'otpVerified'>>;

/** The saved record comes back as it was sent, with its prices, but may not repeat its number. */
export function readSavedQuote(
  reply: HomeReply<Domvela>,
  { quoteId }: { quoteId?: string } = {},
): Outcome<SavedQuote> {
  if (!reply.data?.homeProduct) return refusal(reply);
  const record: SavedQuote = toRecord(reply.data);
  delete record.otpVerified; // a "no" is only what was sent before there was a code
  const { otpVerified, ...progress } = readProgress(reply.data);
  return accepted({
    ...(quoteId && { quoteId }),
    ...record,
    ...progress,
    ...(otpVerified && { otpVerified }),
    proposer: withEmptyProposerLines(record.proposer),
    homeProduct: readHomeProduct(withSectionPrices(record.homeProduct)),
  });
}

/**
 * In the KYC register. A saved quote that doesn't repeat it means the one known here, unless somebody else buys: the PAN
 * tells that, or else the name and the birth date.
 */
export function findCkycNumber({ proposer: saved }: SavedQuote, { proposer: current }: Domvela) {
  const [one, other] = [saved, current].map(
    ({ panNumber, dateofBirth, ...person }) =>
      panNumber || personKey({ ...person, dateOfBirth: dateofBirth }),
  );
  return saved.cKycNumber ?? (one === other ? current.cKycNumber : undefined);
}

const TAX_FIELDS = ['cgst', 'sgst', 'igst', 'utgst'] as const;

/**
 * Of building and contents, only the sections tell their price: that of both may be the one that was sent. The
 * contents' taxes are what those of both have beyond the building's.
 */
export function withSectionPrices<P extends HomePremium['homeProduct']>(product: P): P {
  const { homeShield, homeContent } = product;
  if (!homeShield || !homeContent) return product;
  const taxes = TAX_FIELDS.filter((tax) => product[tax] !== undefined).map((tax) => [
    tax,
    product[tax]! - (homeShield[tax] ?? 0),
  ]);
  return {
    ...product,
    premium: undefined,
    homeContent: { ...Object.fromEntries(taxes), ...homeContent },
  };
}
