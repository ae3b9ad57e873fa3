/*
 * Describes the product to the shared sale code: where its record is kept, how a request is built,
 * and how consent, KYC, prices and covers work. The shared home settings are spread first, so the
 * entries here replace those with the same name.
 */
import { KYC_RECORD_TARGET } from '../../common/kyc/shared-kyc';
import { Product } from '../../common/product/product';
import { getChosenExtraCoverTexts } from '../shared/accident-covers';
import { ESCALATION_COVER } from '../shared/covers';
import { readProposerSaveReply } from '../shared/home-replies';
import { HOME_PRODUCT_BASE } from '../shared/home.product';
import { createHomePriceLines } from '../shared/price-lines';
import { CONTENTS_COVERS } from './covers';
import { HomePolicyDetails, newHemavaraRecord } from './hemavara.model';
import { toHemavaraRequest } from './hemavara-request';

export const HEMAVARA: Product<HomePolicyDetails> = {
  ...HOME_PRODUCT_BASE,
  name: 'Hemavara',
  recordKey: 'homePolicyDetails',
  agentKey: 'auth',
  requestBody: toHemavaraRequest,
  root: '/home-insurance/hemavara',
  terms: 'Policy Document_Vudedev, Hemavara Policy.pdf',
  consent: {
    key: 'HMV',
    base: 'HMV_PATH',
    name: 'Hemavara',
    offlineStatus: 'afterotp',
    paysAtBankByDefault: true,
  },
  kyc: {
    key: 'HMV',
    target: {
      ...KYC_RECORD_TARGET,
      // KYC results go to the proposer inside the record, while the rest of the target keeps the
      // shared settings.
      proposer: (record) => record.proposer,
    },
    saveEndpoint: { base: 'HMV_PATH', path: '/Product/Hemavara/Proposer' },
    readSaveReply: readProposerSaveReply,
  },
  isBankUser: ({ usertype }) => usertype === 'ruvivoUser',
  newRecord: newHemavaraRecord,
  // Passes this product's own cover list, the same one that the contents screen uses, so both show
  // the same covers.
  priceLines: (record) => createHomePriceLines(record, CONTENTS_COVERS),
  extraCovers: getExtraCoverTexts,
};

/**
 * As a function declaration it is hoisted, so the constant above can refer to it.
 */
function getExtraCoverTexts(record: HomePolicyDetails): readonly string[] {
  return getChosenExtraCoverTexts(record, [ESCALATION_COVER]);
}
