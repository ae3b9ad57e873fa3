/**
 * Holds the two answers to a yes-or-no question as texts.
 */
export const YES_NO = ['Yes', 'No'];
