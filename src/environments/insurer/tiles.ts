/**
 * Text below Tessel's name on the home screen. **A sample:** replace it with the insurer's own
 * words before anybody buys.
 *
 * This is a separate file, because the home screen needs none of the other texts.
 */
export const TESSEL = 'Family health up to 65, also with asthma or diabetes';
