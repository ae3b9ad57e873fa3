/*
 * Extends one note in the shared goods covers, on a copy so that the shared entry stays unchanged.
 */
import { joinTexts } from '../../common/summary/facts';
import { GOODS_COVERS } from '../shared/contents-covers';

export const CONTENTS_COVERS = GOODS_COVERS.map((cover) =>
  cover.kind === 'jewelleryValuables'
    ? { ...cover, note: joinTexts([cover.note, 'Up to ₹5 lakh, including valuables'], '\n') }
    : cover,
);
