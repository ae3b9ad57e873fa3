import { COVERS } from '../../../environments/insurer/homes';
import type { ContentsCover } from './contents.rules';

/** With what the insurer says that it pays. */
export function contentsCover(
  kind: ContentsCover['kind'],
  name: keyof typeof COVERS,
  premiumField?: ContentsCover['premiumField'],
): ContentsCover {
  return { kind, name, note: COVERS[name], premiumField };
}

/** What home products insure of the contents. */
export const GOODS_COVERS: readonly ContentsCover[] = [
  contentsCover('contents', 'Household goods'),
  contentsCover('appliances', 'Appliances', 'appliancesPremium'),
  contentsCover('externalEquipments', 'Outside equipment', 'externalEquipmentPremium'),
  contentsCover('mobileEquipments', 'Electronics', 'mobileEquipmentPremium'),
  contentsCover('jewelleryValuables', 'Jewellery', 'jewelleryValuablePremium'),
  contentsCover('paintingValuables', 'Valuables', 'paintingValuablePremium'),
  contentsCover('baggage', 'Baggage'),
];
