import { acceptedOutcome, Outcome } from '../../common/backend/outcome';
import { createPersonKey } from '../../common/record-people/people';
import { addMissingProposerAddressLines } from '../shared/home-address';
import {
  HomePremium,
  HomeReply,
  readHomeRefusal,
  readPricedHomeProduct,
  readSaleProgressFlags,
} from '../shared/home-replies';
import { convertSavedQuoteToRecord } from './domvela-request';
import { Domvela } from './domvela.model';

/** A saved quote. The reply may omit `otpVerified`, which says whether the customer has agreed with a one-time code. */
export type SavedQuote = Omit<Domvela, 'otpVerified'> & Partial<Pick<Domvela, 'otpVerified'>>;

/** Reads the reply for a saved quote. If the reply lacks the quote number, the requested `quoteId` is used. */
export function readSavedDomvelaQuote(
  reply: HomeReply<Domvela>,
  { quoteId }: { quoteId?: string } = {},
): Outcome<SavedQuote> {
  if (!reply.data?.homeProduct) return readHomeRefusal(reply);
  const record: SavedQuote = convertSavedQuoteToRecord(reply.data);
  delete record.otpVerified; // a "false" is only the default of our own requests
  const { otpVerified, ...saleProgress } = readSaleProgressFlags(reply.data);
  return acceptedOutcome({
    ...(quoteId && { quoteId }),
    ...record,
    ...saleProgress,
    ...(otpVerified && { otpVerified }),
    proposer: addMissingProposerAddressLines(record.proposer),
    homeProduct: readPricedHomeProduct(fillContentsTaxesAndDropTotal(record.homeProduct)),
  });
}

/**
 * Returns the KYC number from the saved quote. If it has none, returns the record's, but only for the same proposer:
 * the PAN or, without a PAN, the name and birth date must match.
 */
export function findProposerCkycNumber(
  { proposer: savedProposer }: SavedQuote,
  { proposer: currentProposer }: Domvela,
) {
  const [savedPersonKey, currentPersonKey] = [savedProposer, currentProposer].map(
    ({ panNumber, dateofBirth, ...identity }) =>
      panNumber || createPersonKey({ ...identity, dateOfBirth: dateofBirth }),
  );
  return (
    savedProposer.cKycNumber ??
    (savedPersonKey === currentPersonKey ? currentProposer.cKycNumber : undefined)
  );
}

const TAX_FIELDS = ['cgst', 'sgst', 'igst', 'utgst'] as const;

/**
 * If a reply has prices for building and contents, fills in the taxes on the contents: the total taxes minus those on
 * the building. Removes the total price, because the reply may only repeat it from the request.
 */
export function fillContentsTaxesAndDropTotal<P extends HomePremium['homeProduct']>(product: P): P {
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
