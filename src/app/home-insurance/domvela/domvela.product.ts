import { assignTo } from '../../common/assign-to';
import { isYes } from '../../common/backend/reply-values';
import { rupeesInWords } from '../../common/fields/money';
import { Product } from '../../common/product/product';
import { extraCovers } from '../shared/accident-covers';
import { ESCALATION_COVER } from '../shared/covers';
import { setProposerAddress, proposerAddress } from '../shared/home-address';
import { readHomeProposer } from '../shared/home-replies';
import { HOME_PRODUCT_BASE } from '../shared/home.product';
import { priceLines } from '../shared/price-lines';
import { CONTENTS_COVERS } from './covers';
import { Domvela, newDomvela } from './domvela.model';
import { toRequest } from './domvela-request';

export const DOMVELA: Product<Domvela> = {
  ...HOME_PRODUCT_BASE,
  name: 'Domvela',
  recordKey: 'domvela',
  agentKey: 'auth',
  body: toRequest,
  root: '/home-insurance/domvela',
  foundBy: 'number',
  terms: 'DV Home Insurance Plan-Policy Terms and conditions.pdf',
  annexes: ({ homeProduct: { typeOfPolicy } }): Record<string, string> => {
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
    request: 'named',
  },
  kyc: {
    key: 'DM',
    target: {
      isVerified: ({ proposer }) => proposer.kycDone === 'Yes',
      setVerified: ({ proposer }, verified) => {
        // Nobody found takes back no "Yes" that the insurer has told, but another name, birth date or PAN does.
        if (verified === 'Yes' || proposer.kycDone === 'Yes') proposer.validatePan = verified;
        assignTo(proposer, { kycDone: verified, eKYCVerified: verified });
      },
      ckycNo: ({ proposer }) => proposer.cKycNumber,
      dropCkycNo: ({ proposer }) => void (proposer.cKycNumber = ''),
      proposer: (record) => record.proposer,
      inProposer: (details) => ({
        panNumber: details.panNumber || undefined,
        cKycNumber: details.ckycNo,
      }),
    },
    home: {
      of: ({ proposer }) => proposerAddress(proposer),
      enter: ({ proposer }, home) => setProposerAddress(proposer, { ...home, area: '' }),
    },
    save: { base: 'Domvela_Path', path: '/Proposer' },
    readSaved: readHomeProposer,
    keepsFailure: true,
  },
  newRecord: newDomvela,
  // The others, and the employees, are in the price of the contents.
  priceLines: (record) =>
    priceLines(
      record,
      CONTENTS_COVERS.filter(({ premiumField }) => premiumField),
    ),
  extraCovers: extraCoverNames,
};

function extraCoverNames(record: Domvela): readonly string[] {
  return [...extraCovers(record, [ESCALATION_COVER]), ...contentsExtrasInWords(record)];
}

export function contentsExtrasInWords({ homeProduct: { homeContent } }: Domvela): string[] {
  if (!homeContent) return [];
  const extras = CONTENTS_COVERS.filter(({ isExtra, kind }) => isExtra && isYes(homeContent[kind]));
  const { employeesCompensation, noEmployeesCompensation, terrorism } = homeContent;
  return [
    ...extras.map(
      ({ kind, name }) => `${name} (${rupeesInWords(homeContent[`${kind}Value`] ?? 0)})`,
    ),
    isYes(terrorism) ? 'Terrorism (contents)' : '',
    isYes(employeesCompensation) ? `Accident cover for employees: ${noEmployeesCompensation}` : '',
  ].filter(Boolean);
}
