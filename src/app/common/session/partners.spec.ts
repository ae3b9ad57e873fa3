/*
 * Checks with two tables how a seller's IDs lead to a partner and how role codes add up to flags.
 * The first table shows which ID wins when several could match.
 */
import { findPartnerOfUser, getSellerFlagsOfRoles, Partner } from './partners';
import { SellerFlags } from './seller-flags';

const ZOZEZA = 'UA487909';
const CALL_CENTRE = 'MF261276';

// The login ID counts for 'ruvivo' alone: 'ostrel' as login ID finds nothing. A mark in the agent
// ID beats the party code, so 'plm00518' gives 'rozuvu' despite the call centre's code.
it.each<[string, string | undefined, string | undefined, Partner | undefined]>([
  // login id, agent id, party code
  ['one', 'VM318204', 'VM318204', undefined],
  ['one', undefined, undefined, undefined],
  ['one', 'xRuvivo7', undefined, 'ruvivo'],
  ['ruvivo', undefined, ZOZEZA, 'ruvivo'],
  ['one', 'ostrel1', undefined, 'ostrel'],
  ['ostrel', 'VM318204', undefined, undefined],
  ['one', 'PLM-OSTREL', undefined, 'ostrel'],
  ['one', 'plm00518', CALL_CENTRE, 'rozuvu'],
  ['one', 'UA102233', ZOZEZA, 'zozeza'],
  ['one', 'UA102233', ZOZEZA.toLowerCase(), undefined],
  ['one', 'MF104477', CALL_CENTRE, 'callCentre'],
])('knows for whom %s sells, with agent id %s and party code %s', (loginId, id, code, partner) => {
  expect(findPartnerOfUser(loginId, id, code)).toBe(partner);
});

it.each<[(string | number)[], (keyof SellerFlags)[]]>([
  [[], []],
  [['9999'], []],
  [
    ['4001', 501],
    ['enableCarSearch', 'enableHealthPolicy', 'enableTravelSearch', 'enableTwoWheelerSearch'],
  ],
  [[10027], ['enableCarPolicy', 'enableTravelPolicy', 'enableTwoWheelerPolicy']],
  [
    [435, 510, 10079],
    [
      'enableCovidPolicy',
      'enableCovidSearch',
      'enableHealthSearch',
      'enableHomeSearch',
      'enableIssueHomePolicy',
    ],
  ],
])('lets an agent with the roles %j do what they grant together', (roles, flags) => {
  // Compares sorted names, so each expected list has to be in alphabetical order.
  expect(Object.keys(getSellerFlagsOfRoles(roles)).sort()).toEqual(flags);
});
