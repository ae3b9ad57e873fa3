import { COVERS } from '../../../environments/insurer/homes';
import type { ContentsCover } from './contents.rules';

/** `name`: shown on the screen, and also the key of the insurer's description of the cover. */
export function createContentsCover(
  kind: ContentsCover['kind'],
  name: keyof typeof COVERS,
  premiumField?: ContentsCover['premiumField'],
): ContentsCover {
  return { kind, name, note: COVERS[name], premiumField };
}

/** Goods that all home products insure. */
export const GOODS_COVERS: readonly ContentsCover[] = [
  createContentsCover('contents', 'Household goods'),
  createContentsCover('appliances', 'Appliances', 'appliancesPremium'),
  createContentsCover('externalEquipments', 'Outside equipment', 'externalEquipmentPremium'),
  createContentsCover('mobileEquipments', 'Electronics', 'mobileEquipmentPremium'),
  createContentsCover('jewelleryValuables', 'Jewellery', 'jewelleryValuablePremium'),
  createContentsCover('paintingValuables', 'Valuables', 'paintingValuablePremium'),
  createContentsCover('baggage', 'Baggage'),
];
