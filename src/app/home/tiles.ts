import { IconName } from '../common/look/icon-names';
import { Flags } from '../common/session/flags';
import { PolicyTask } from './home.rules';

/** The ways out of the app. The home screen knows them. */
export interface WaysOut {
  onsearchPolicy(subline: string, task: PolicyTask): void;
  commercialClicked(): void;
}

export interface Tile {
  name: string;
  what: string;
  icon: IconName;
  /** Whoever has one of these flags sees the tile. */
  flags: readonly (keyof Flags)[];
  /** A screen of the app. Until it is built there is no address, and no tile. */
  address?: string;
  /** Leaves the app. */
  open?(out: WaysOut): void;
}

export interface Line {
  name: string;
  tiles: readonly Tile[];
}

const BANKS: readonly (keyof Flags)[] = ['enableruvivoProducts', 'enableostrelProducts'];

const LINES: readonly Line[] = [
  {
    name: 'Health',
    tiles: [
      {
        name: 'Devazu',
        what: 'Family health',
        icon: 'p-heartbeat',
        flags: ['enableHealthPolicy', ...BANKS],
        address: '/health-insurance/devazu',
      },
    ],
  },
  {
    name: 'Home',
    tiles: [
      {
        name: 'Hemavara',
        what: 'Building and contents',
        icon: 'p-house-line',
        flags: ['enableIssueHomePolicy', 'enableZOZEZAProducts', ...BANKS],
        address: '/home-insurance/hemavara',
      },
    ],
  },
  {
    name: 'Quotes and policies',
    tiles: [
      {
        name: 'Devazu quotes',
        what: 'And issued policies',
        icon: 'p-file-magnifying-glass',
        flags: ['enableHealthSearch', ...BANKS],
        address: '/health-insurance/devazu/search-pending-quotes',
      },
      {
        name: 'Hemavara quotes',
        what: 'And issued policies',
        icon: 'p-file-magnifying-glass',
        flags: ['enableHomeSearch', 'enableZOZEZAProducts', ...BANKS],
        address: '/home-insurance/hemavara/search-pending-quotes',
      },
    ],
  },
  {
    name: 'Agent portal',
    tiles: [
      {
        name: 'Travel',
        what: 'Price and policy',
        icon: 'p-airplane-tilt',
        flags: ['enableTravelPolicy'],
        open: (out) => out.onsearchPolicy('Travel', 'IssuePolicy'),
      },
      {
        name: 'Travel policies',
        what: 'Find one',
        icon: 'p-file-magnifying-glass',
        flags: ['enableTravelSearch'],
        open: (out) => out.onsearchPolicy('Travel', 'Search'),
      },
      {
        name: 'Group Covid',
        what: 'New policy',
        icon: 'p-first-aid-kit',
        flags: ['enableCovidPolicy'],
        open: (out) => out.onsearchPolicy('GroupCovid', 'IssuePolicy'),
      },
      {
        name: 'Group Covid policies',
        what: 'Find one',
        icon: 'p-file-magnifying-glass',
        flags: ['enableCovidSearch'],
        open: (out) => out.onsearchPolicy('GroupCovid', 'Search'),
      },
      {
        name: 'Commercial lines',
        what: 'Cover for companies',
        icon: 'p-buildings',
        flags: ['enableHealthPolicy', 'enableostrelProducts'],
        open: (out) => out.commercialClicked(),
      },
    ],
  },
];

/** What a seller may open. */
export function linesFor(flags: Partial<Flags>): readonly Line[] {
  return LINES.map(({ name, tiles }) => ({
    name,
    tiles: tiles.filter(
      (tile) => (tile.address || tile.open) && tile.flags.some((flag) => flags[flag]),
    ),
  })).filter(({ tiles }) => tiles.length);
}
