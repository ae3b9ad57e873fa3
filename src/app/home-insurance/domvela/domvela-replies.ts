import { accepted, Outcome } from '../../common/backend/outcome';
import { personKey } from '../../common/record-people/people';
import { withEmptyProposerAddressLines } from '../shared/home-address';
import {
  HomePremium,
  HomeReply,
  readHomeProduct,
  readHomeRefusal,
  readSaleProgress,
} from '../shared/home-replies';
import { readSavedRecord } from './domvela-request';
import { Domvela } from './domvela.model';

/** It may tell nothing of the consent. */
export type SavedQuote = Omit<Domvela, 'otpVerified'> & Partial<Pick<Domvela, 'otpVerified'>>;

/** The saved record comes back as it was sent, with its prices, but may not repeat its number. */
export function readSavedQuote(
  reply: HomeReply<Domvela>,
  { quoteId }: { quoteId?: string } = {},
): Outcome<SavedQuote> {
  if (!reply.data?.homeProduct) return readHomeRefusal(reply);
  const record: SavedQuote = readSavedRecord(reply.data);
  delete record.otpVerified; // a "no" is only what was sent before there was a code
  const { otpVerified, ...saleProgress } = readSaleProgress(reply.data);
  return accepted({
    ...(quoteId && { quoteId }),
    ...record,
    ...saleProgress,
    ...(otpVerified && { otpVerified }),
    proposer: withEmptyProposerAddressLines(record.proposer),
    homeProduct: readHomeProduct(withContentsPrice(record.homeProduct)),
  });
}

/**
 * In the KYC register. A saved quote that doesn't repeat it means the one known here, unless somebody else buys: the PAN
 * tells that, or else the name and the birth date.
 */
export function findCkycNumber(
  { proposer: savedProposer }: SavedQuote,
  { proposer: currentProposer }: Domvela,
) {
  const [savedPerson, currentPerson] = [savedProposer, currentProposer].map(
    ({ panNumber, dateofBirth, ...identity }) =>
      panNumber || personKey({ ...identity, dateOfBirth: dateofBirth }),
  );
  return (
    savedProposer.cKycNumber ??
    (savedPerson === currentPerson ? currentProposer.cKycNumber : undefined)
  );
}

const TAX_FIELDS = ['cgst', 'sgst', 'igst', 'utgst'] as const;

/**
 * Of building and contents, only the sections tell their price: that of both may be the one that was sent. The
 * contents' taxes are what those of both have beyond the building's.
 */
export function withContentsPrice<P extends HomePremium['homeProduct']>(product: P): P {
  const { homeShield, homeContent } = product;
  if (!homeShield || !homeContent) return product;
  const contentsTaxes = TAX_FIELDS.filter((tax) => product[tax] !== undefined).map((tax) => [
    tax,
    product[tax]! - (homeShield[tax] ?? 0),
  ]);
  return {
    ...product,
    premium: undefined,
    homeContent: { ...Object.fromEntries(contentsTaxes), ...homeContent },
  };
}
