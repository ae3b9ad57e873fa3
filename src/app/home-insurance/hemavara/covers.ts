import { joined } from '../../common/summary/facts';
import { GOODS } from '../shared/contents-covers';

export const CONTENTS_COVERS = GOODS.map((cover) =>
  cover.kind === 'jewelleryValuables'
    ? { ...cover, note: joined([cover.note, 'Up to ₹5 lakh, including valuables'], '\n') }
    : cover,
);
