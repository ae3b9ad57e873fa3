/**
 * What home has to know of the product. Home takes nothing else of it: what that imports is what all summaries need,
 * and whatever home needs, too, customers with a link load in many small files.
 */
export const OLVANE_BASICS = {
  name: 'Olvane',
  recordKey: 'Olvane',
  root: '/olvane',
  summaryScreen: 'policy-summary',
};
