/** Other words that users may type when they look for an option. The keys are the options in lower case. */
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
