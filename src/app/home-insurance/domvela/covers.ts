import { Cover } from '../../common/quote/priced-choice';
import type { ContentsCover } from '../shared/contents.rules';
import { HomePolicyRecord, isYes, termOf } from '../shared/home.model';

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
  {
    kind: 'contents',
    name: 'Household goods',
    note: 'Pays for lost or damaged furniture, clothes and kitchenware',
  },
  {
    kind: 'appliances',
    name: 'Appliances',
    note: 'Pays for the fridge, the washing machine, the television',
    price: 'appliancesPremium',
  },
  {
    kind: 'externalEquipments',
    name: 'Outside equipment',
    note: 'Pays for what is kept outside: solar panels, pumps, aerials',
    price: 'externalEquipmentPremium',
  },
  {
    kind: 'mobileEquipments',
    name: 'Electronics',
    note: 'Pays for what you carry about: laptops, phones, cameras',
    price: 'mobileEquipmentPremium',
  },
  {
    kind: 'jewelleryValuables',
    name: 'Jewellery',
    note: 'Pays for lost or stolen jewellery',
    price: 'jewelleryValuablePremium',
  },
  {
    kind: 'paintingValuables',
    name: 'Valuables',
    note: 'Pays for paintings and other works of art',
    price: 'paintingValuablePremium',
  },
  { kind: 'baggage', name: 'Baggage', note: 'Pays for what you take along on a journey' },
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
