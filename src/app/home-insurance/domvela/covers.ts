import { isYes } from '../../common/backend/reply-values';
import { Cover } from '../../common/quote/priced-choice';
import { contentsCovers } from '../shared/contents-covers';
import type { ContentsCover } from '../shared/contents.rules';
import { HomePolicyRecord, termOf } from '../shared/home.model';

/** For one year every building has it. */
export const TERRORISM: Cover<HomePolicyRecord> = {
  name: 'Terrorism',
  note: () => 'Pays for damage to the building by terrorism',
  isOffered: (record) => !!record.homeProduct.homeShield && termOf(record) > 1,
  isOn: ({ homeProduct }) => isYes(homeProduct.homeShield?.coverTerrorismRisk),
  turn: ({ homeProduct }, on) => {
    homeProduct.homeShield!.coverTerrorismRisk = on ? 'Yes' : 'No';
  },
};

export const CONTENTS_COVERS: readonly ContentsCover[] = [
  ...contentsCovers('Pays for lost or stolen jewellery'),
  {
    kind: 'thirdPartyLiability',
    name: 'Liability',
    note: 'Pays when others are hurt in the home, or their things damaged',
    isExtra: true,
  },
  {
    kind: 'tempResettlement',
    name: 'Moving out for a while',
    note: 'Pays for the move while damage keeps you out of your home',
    isExtra: true,
  },
  {
    kind: 'lossofCash',
    name: 'Lost cash',
    note: 'Pays for money that is stolen from the home',
    isExtra: true,
  },
];
