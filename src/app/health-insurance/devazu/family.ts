/*
 * Lists the relations a Devazu policy can insure, the closest family first, and allows four
 * children at most.
 */
import { CLOSEST_FAMILY } from '../shared/family';

export const FAMILY_RULES = {
  relations: [
    ...CLOSEST_FAMILY,
    'Brother',
    'Sister',
    'Brother in Law',
    'Sister in Law',
    'Uncle',
    'Aunt',
    'Grandfather',
    'Grandmother',
    'Granddaughter',
    'Grandson',
    'Nephew',
    'Nice',
    'Son-In-Law',
    'Daughter-In-Law',
  ],
  maxChildren: 4,
};
