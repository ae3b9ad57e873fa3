import { COVERS } from '../../../environments/insurer/homes';
import type { ContentsCover } from './contents.rules';

export function createContentsCover(
  kind: ContentsCover['kind'],
  name: keyof typeof COVERS,
  premiumField?: ContentsCover['premiumField'],
): ContentsCover {
  return { kind, name, note: COVERS[name], premiumField };
}

/** Covers for goods, which all home products offer. */
export const GOODS_COVERS: readonly ContentsCover[] = [
  createContentsCover('contents', 'Household goods'),
  createContentsCover('appliances', 'Appliances', 'appliancesPremium'),
  createContentsCover('externalEquipments', 'Outside equipment', 'externalEquipmentPremium'),
  createContentsCover('mobileEquipments', 'Electronics', 'mobileEquipmentPremium'),
  createContentsCover('jewelleryValuables', 'Jewellery', 'jewelleryValuablePremium'),
  createContentsCover('paintingValuables', 'Valuables', 'paintingValuablePremium'),
  createContentsCover('baggage', 'Baggage'),
];
