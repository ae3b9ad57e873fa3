/**
 * The part of `OLVANE` that the home screen needs. If that screen imported all of `OLVANE`, the bundler would split the
 * code of the summary pages into many small files.
 */
export const OLVANE_BASICS = {
  name: 'Olvane',
  recordKey: 'Olvane',
  root: '/olvane',
  summaryScreen: 'policy-summary',
};
