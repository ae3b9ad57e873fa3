/**
 * What the home screen needs of this product. Home doesn't import `OLVANE`, because the bundler would then split the
 * code of all summaries into many small files for customers with a link.
 */
export const OLVANE_BASICS = {
  name: 'Olvane',
  recordKey: 'Olvane',
  root: '/olvane',
  summaryScreen: 'policy-summary',
};
