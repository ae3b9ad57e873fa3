/** Everyday words for options that lists have under another name. */
export const SYNONYMS: Readonly<Record<string, readonly string[] | undefined>> = {
  father: ['dad'],
  homemaker: ['housewife', 'house wife'],
  housewife: ['homemaker', 'house wife'],
  husband: ['spouse'],
  mother: ['mum', 'mom'],
  'not working': ['unemployed'],
  retired: ['pensioner'],
  spouse: ['wife', 'husband'],
  wife: ['spouse'],
};
