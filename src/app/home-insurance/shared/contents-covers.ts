import type { ContentsCover } from './contents.rules';

/** What home products insure of the contents. `jewellery`: how far it is covered. */
export function contentsCovers(jewellery: string): readonly ContentsCover[] {
  return [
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
      note: jewellery,
      price: 'jewelleryValuablePremium',
    },
    {
      kind: 'paintingValuables',
      name: 'Valuables',
      note: 'Pays for paintings and other works of art',
      price: 'paintingValuablePremium',
    },
    { kind: 'baggage', name: 'Baggage', note: 'Pays for what you take along on a journey' },
  ];
}
