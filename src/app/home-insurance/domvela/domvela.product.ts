/*
 * Describes the product to the shared sale code: its paths and documents, how requests are built,
 * how a KYC result and address reach the record, and which prices and extra covers are listed. It
 * starts from the shared home settings, and the entries below the spread override those of the
 * same name. The callbacks receive the record and read or change it directly, without state of
 * their own.
 */
import { assignKnownFields } from '../../common/assign-to';
import { isYes } from '../../common/backend/reply-values';
import { formatRupeesShort } from '../../common/fields/money';
import { Product } from '../../common/product/product';
import { getChosenExtraCoverTexts } from '../shared/accident-covers';
import { ESCALATION_COVER } from '../shared/covers';
import { setProposerAddress, getProposerAddressEntries } from '../shared/home-address';
import { readProposerSaveReply } from '../shared/home-replies';
import { HOME_PRODUCT_BASE } from '../shared/home.product';
import { createHomePriceLines } from '../shared/price-lines';
import { CONTENTS_COVERS } from './covers';
import { Domvela, newDomvelaRecord } from './domvela.model';
import { toDomvelaRequest } from './domvela-request';

export const DOMVELA: Product<Domvela> = {
  ...HOME_PRODUCT_BASE,
  name: 'Domvela',
  recordKey: 'domvela',
  agentKey: 'auth',
  requestBody: toDomvelaRequest,
  root: '/home-insurance/domvela',
  foundBy: 'number',
  terms: 'DV Home Insurance Plan-Policy Terms and conditions.pdf',
  // Building-only policies have no annex. A type other than "Home Building" and "Both" gets the
  // annex for contents.
  annexFilesByName: ({ homeProduct: { typeOfPolicy } }): Record<string, string> => {
    if (typeOfPolicy === 'Home Building') return {};
    return typeOfPolicy === 'Both'
      ? { 'annexure for building and contents': 'Annexure1_combi_ForDV.pdf' }
      : { 'annexure for contents': 'Annexure1_Contents_ForDV.pdf' };
  },
  consent: {
    key: 'DM',
    base: 'Domvela_path',
    folder: 'Services',
    name: 'Motor',
    requestFormat: 'named',
  },
  kyc: {
    key: 'DM',
    target: {
      isVerified: ({ proposer }) => proposer.kycDone === 'Yes',
      applyVerification: ({ proposer }, verified) => {
        // `validatePan` becomes "No" only if an earlier KYC check had succeeded. Otherwise, a "Yes" stays, because the
        // insurer can also verify a PAN without KYC.
        if (verified === 'Yes' || proposer.kycDone === 'Yes') proposer.validatePan = verified;
        // Must come after the check above, which needs the earlier kycDone. When a "Yes" is reset
        // to "No", assigning first would hide the earlier success and leave validatePan at "Yes".
        assignKnownFields(proposer, { kycDone: verified, eKYCVerified: verified });
      },
      ckycNo: ({ proposer }) => proposer.cKycNumber,
      dropCkycNo: ({ proposer }) => void (proposer.cKycNumber = ''),
      proposer: (record) => record.proposer,
      // An empty PAN becomes undefined, so it isn't passed on as an entered number.
      toProposerFields: (details) => ({
        panNumber: details.panNumber || undefined,
        cKycNumber: details.ckycNo,
      }),
    },
    address: {
      readAddress: ({ proposer }) => getProposerAddressEntries(proposer),
      // Empties the area, because requests join it to the third address line, where an earlier
      // area would not suit the new address.
      applyAddress: ({ proposer }, home) => setProposerAddress(proposer, { ...home, area: '' }),
    },
    saveEndpoint: { base: 'Domvela_Path', path: '/Proposer' },
    readSaveReply: readProposerSaveReply,
    keepsFailureLocal: true,
  },
  newRecord: newDomvelaRecord,
  // Only covers with their own price have a line. The line "Contents" includes the others.
  priceLines: (record) =>
    createHomePriceLines(
      record,
      CONTENTS_COVERS.filter(({ premiumField }) => premiumField),
    ),
  extraCovers: getExtraCoverTexts,
};

function getExtraCoverTexts(record: Domvela): readonly string[] {
  return [
    ...getChosenExtraCoverTexts(record, [ESCALATION_COVER]),
    ...getExtraContentsCoverTexts(record),
  ];
}

/**
 * Lists the chosen extra covers with their insured amounts, read from the field named after the
 * cover, such as lossofCashValue for lossofCash. An absent amount is shown as 0. Terrorism and
 * employees aren't in CONTENTS_COVERS, so they are added separately, and the filter removes the
 * empty texts of those not chosen.
 */
export function getExtraContentsCoverTexts({ homeProduct: { homeContent } }: Domvela): string[] {
  if (!homeContent) return [];
  const extraContentsCovers = CONTENTS_COVERS.filter(
    ({ isExtraCover, kind }) => isExtraCover && isYes(homeContent[kind]),
  );
  const { employeesCompensation, noEmployeesCompensation, terrorism } = homeContent;
  return [
    ...extraContentsCovers.map(
      ({ kind, name }) => `${name} (${formatRupeesShort(homeContent[`${kind}Value`] ?? 0)})`,
    ),
    isYes(terrorism) ? 'Terrorism (contents)' : '',
    isYes(employeesCompensation) ? `Accident cover for employees: ${noEmployeesCompensation}` : '',
  ].filter(Boolean);
}
