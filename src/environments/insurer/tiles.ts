/**
 * What home says of Tessel, below its name. **A sample:** the insurer's own words take its place before anybody buys.
 *
 * A file of its own, as home needs none of the others.
 */
export const TESSEL = 'Family health up to 65, also with asthma or diabetes';
