import { Flags } from './flags';
import { flagsOfRoles, Partner, partnerAfterReload, partnerAtSignIn } from './partners';

const ZOZEZA = 'UA487909';
const CALL_CENTRE = 'MF261276';

it.each<[string, string | undefined, Partner | undefined, Partner | undefined]>([
  // id, party code, at the sign-in, after a reload
  ['VM318204', 'VM318204', undefined, undefined],
  ['VM318204', undefined, undefined, undefined],
  ['xRuvivo7', undefined, 'ruvivo', 'ruvivo'],
  ['ruvivo', ZOZEZA, 'ruvivo', 'ruvivo'],
  ['ostrel1', undefined, undefined, 'ostrel'],
  ['PLM-OSTREL', undefined, undefined, 'ostrel'],
  ['plm00518', CALL_CENTRE, 'callCentre', 'rozuvu'],
  ['UA102233', ZOZEZA, 'zozeza', 'zozeza'],
  ['UA102233', ZOZEZA.toLowerCase(), undefined, undefined],
  ['MF104477', CALL_CENTRE, 'callCentre', 'callCentre'],
])('knows the partner of %s with party code %s', (id, partyCode, atSignIn, afterReload) => {
  expect(partnerAtSignIn(id, partyCode)).toBe(atSignIn);
  expect(partnerAfterReload(id, partyCode)).toBe(afterReload);
});

it.each<[(string | number)[], (keyof Flags)[]]>([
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
  expect(Object.keys(flagsOfRoles(roles)).sort()).toEqual(flags);
});
