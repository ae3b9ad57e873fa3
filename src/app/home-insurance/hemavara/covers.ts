import { contentsCovers } from '../shared/contents-covers';

export const CONTENTS_COVERS = contentsCovers(
  'Pays for up to ₹5 lakh of jewellery, valuables included',
);
