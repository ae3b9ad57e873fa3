import { ContentsCover } from '../shared/contents.rules';

export const CONTENTS_COVERS: readonly ContentsCover[] = [
  { kind: 'contents', name: 'Household goods', note: 'Furniture, clothes, kitchenware' },
  { kind: 'appliances', name: 'Appliances', note: 'Fridge, washing machine, television' },
  { kind: 'externalEquipments', name: 'Outside equipment', note: 'Solar panels, pumps, aerials' },
  { kind: 'mobileEquipments', name: 'Electronics', note: 'Laptops, phones, cameras' },
  { kind: 'jewelleryValuables', name: 'Jewellery', note: 'Up to ₹5 lakh with the valuables' },
  { kind: 'paintingValuables', name: 'Valuables', note: 'Paintings and other works of art' },
  { kind: 'baggage', name: 'Baggage', note: 'What you take along on a journey' },
];
