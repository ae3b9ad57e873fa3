import { COVERS } from '../../../environments/insurer/homes';
import { isYes } from '../../common/backend/reply-values';
import { Cover } from '../../common/quote/priced-choice';
import { createContentsCover, GOODS_COVERS } from '../shared/contents-covers';
import type { ContentsCover } from '../shared/contents.rules';
import { getTermInYears, HomePolicyRecord } from '../shared/home.model';

export const TERRORISM_COVER: Cover<HomePolicyRecord> = {
  name: 'Terrorism',
  getHint: () => COVERS.Terrorism,
  // This cover is offered for a term of one year. If an older quote has it for a longer term, it is shown so that it
  // can be removed.
  isOffered: (record) =>
    !!record.homeProduct.homeShield &&
    (getTermInYears(record) === 1 || TERRORISM_COVER.isOn(record)),
  isOn: ({ homeProduct }) => isYes(homeProduct.homeShield?.coverTerrorismRisk),
  setOn: ({ homeProduct }, isOn) => {
    homeProduct.homeShield!.coverTerrorismRisk = isOn ? 'Yes' : 'No';
  },
};

export const CONTENTS_COVERS: readonly ContentsCover[] = [
  ...GOODS_COVERS,
  { ...createContentsCover('thirdPartyLiability', 'Liability'), isExtraCover: true },
  { ...createContentsCover('tempResettlement', 'Temporary relocation'), isExtraCover: true },
  { ...createContentsCover('lossofCash', 'Lost cash'), isExtraCover: true },
];
