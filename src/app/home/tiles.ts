import { TESSEL } from '../../environments/insurer/tiles';
import { IconName } from '../common/look/icon-names';
import { PageModels } from '../common/session/page-models';
import { SellerFlags } from '../common/session/seller-flags';
import { PolicyTask } from './home.rules';

/** The ways out of the app. The home screen knows them. */
export interface PortalLinks {
  onsearchPolicy(subline: string, task: PolicyTask): void;
  commercialClicked(): void;
}

/** Whoever has one of these flags may go there. */
interface TileLink {
  flags: readonly (keyof SellerFlags)[];
  /** A screen of the app. Until it is built there is no address, and nobody sees the way. */
  address?: string;
  /** Leaves the app. */
  openPortal?(out: PortalLinks): void;
}

export interface Tile {
  name: string;
  what: string;
  icon: IconName;
  /** Where a sale begins. */
  start?: TileLink;
  /** Where saved quotes are found. */
  quotes?: TileLink;
  /** Which edition begins, where one sale sells several. */
  selectedProduct?: PageModels['selectedProduct'];
}

export interface TileGroup {
  name: string;
  tiles: readonly Tile[];
}

const RUVIVO_AND_CALLS = ['enableruvivoProducts', 'enableCallcenterProducts'] as const;
/** Who sells the partner-bank editions of Devazu and Hemavara. */
const BANKS_EDITIONS = [
  'enableDevazuandhmv',
  'enableostrelProducts',
  'enableCallcenterProducts',
] as const;

/** Who collects them needs no key. */
export const PAPERS_ADDRESS = '/rcdetails';

/** An entry a product. */
const TILES: Readonly<Record<string, readonly Tile[]>> = {
  Health: [
    {
      name: 'Devazu',
      what: 'Family health',
      icon: 'p-heartbeat',
      start: {
        flags: ['enableHealthPolicy', ...BANKS_EDITIONS],
        address: '/health-insurance/devazu',
      },
      quotes: {
        flags: ['enableHealthSearch', ...BANKS_EDITIONS],
        address: '/health-insurance/devazu/search-pending-quotes',
      },
    },
    {
      name: 'VarelTopUp',
      what: 'More cover for large bills',
      icon: 'p-stack-plus',
      start: {
        flags: ['enableHealthPolicy', 'enableVarelTopUp'],
        address: '/health-insurance/varel-topup',
      },
      quotes: {
        flags: ['enableHealthSearch'],
        address: '/health-insurance/varel-topup/search-pending-quotes',
      },
    },
    {
      name: 'VarelTopUp',
      what: 'For customers of the bank',
      icon: 'p-stack-plus',
      start: { flags: RUVIVO_AND_CALLS, address: '/health' },
      quotes: { flags: RUVIVO_AND_CALLS, address: '/health/search-pending-quotes' },
    },
    {
      name: 'Tessel',
      what: TESSEL,
      icon: 'p-shield-plus',
      selectedProduct: 'thp',
      start: {
        flags: ['enableHealthPolicy', 'enableruvivoProducts', 'enableThp'],
        address: '/health-insurance/thp',
      },
      quotes: {
        flags: ['enableHealthSearch', 'enableruvivoProducts', 'enableThp'],
        address: '/health-insurance/thp/search-pending-quotes',
      },
    },
    {
      name: 'Tessel Group',
      what: 'For members of a group policy',
      icon: 'p-shield-plus',
      selectedProduct: 'thpGroup',
      start: {
        flags: ['enableHealthPolicy', 'enableruvivoProducts'],
        address: '/health-insurance/thp',
      },
      quotes: {
        flags: ['enableHealthSearch', 'enableruvivoProducts'],
        address: '/health-insurance/thp/search-pending-quotes',
      },
    },
    {
      name: 'Kinfold',
      what: 'The whole family on one policy',
      icon: 'p-users-three',
      start: { flags: ['enableHealthPolicy'], address: '/health-insurance/kinfold' },
      quotes: {
        flags: ['enableHealthSearch'],
        address: '/health-insurance/kinfold/search-pending-quotes',
      },
    },
    {
      name: 'Nirvasa',
      what: 'Basic health',
      icon: 'p-first-aid-kit',
      start: { flags: ['enableHealthPolicy'], address: '/health-insurance/nirvasa' },
      quotes: {
        flags: ['enableHealthSearch'],
        address: '/health-insurance/nirvasa/search-pending-quotes',
      },
    },
    {
      name: 'Brevola',
      what: 'Cash for days in hospital',
      icon: 'p-bed',
      start: {
        flags: ['enableHealthPolicy', ...RUVIVO_AND_CALLS],
        address: '/bv/health-insurance/brevola',
      },
      quotes: {
        flags: ['enableHealthSearch', ...RUVIVO_AND_CALLS],
        address: '/bv/health-insurance/brevola/search-pending-quotes',
      },
    },
    {
      name: 'Olvane',
      what: 'Health cover for Olvane students',
      icon: 'p-student',
      start: { flags: ['enableHealthPolicy'], address: '/olvane' },
    },
  ],
  Vehicles: [
    {
      name: 'Car',
      what: 'Damage and liability',
      icon: 'p-car',
      start: { flags: ['enableCarPolicy'], address: '/vehicle-insurance/car-insurance/get-quote' },
      quotes: {
        flags: ['enableCarSearch'],
        address: '/vehicle-insurance/car-insurance/search-pending-quotes',
      },
    },
    {
      name: 'Two-wheeler',
      what: 'Damage and liability',
      icon: 'p-motorcycle',
      start: {
        flags: ['enableTwoWheelerPolicy'],
        address: '/vehicle-insurance/two-wheeler-insurance/get-quote',
      },
      quotes: {
        flags: ['enableTwoWheelerSearch'],
        address: '/vehicle-insurance/two-wheeler-insurance/search-pending-quotes',
      },
    },
    {
      name: 'Vehicle papers',
      what: 'Certificates and licences',
      icon: 'p-files',
      start: { flags: ['enableRCupload'], address: PAPERS_ADDRESS },
    },
  ],
  Home: [
    {
      name: 'Hemavara',
      what: 'Building and contents',
      icon: 'p-house-line',
      start: {
        flags: ['enableIssueHomePolicy', 'enableZOZEZAProducts', ...BANKS_EDITIONS],
        address: '/home-insurance/hemavara',
      },
      quotes: {
        flags: ['enableHomeSearch', 'enableZOZEZAProducts', ...BANKS_EDITIONS],
        address: '/home-insurance/hemavara/search-pending-quotes',
      },
    },
    {
      name: 'Domvela',
      what: 'Building and contents, with extra covers',
      icon: 'p-armchair',
      start: {
        flags: [
          'enableIssueHomePolicy',
          'enableruvivoProducts',
          'enableZOZEZAProducts',
          'enablerozuvuPolicy',
        ],
        address: '/home-insurance/domvela',
      },
      quotes: {
        flags: [
          'enableHomeSearch',
          'enableruvivoProducts',
          'enableZOZEZAProducts',
          'enablerozuvuPolicy',
        ],
        address: '/home-insurance/domvela/retrieveQuote',
      },
    },
  ],
  Travel: [
    {
      name: 'Travora',
      what: 'Trips in India',
      icon: 'p-train',
      start: { flags: ['enableTravelPolicy'], address: '/travel-insurance/travora' },
      quotes: {
        flags: ['enableTravelSearch'],
        address: '/travel-insurance/travora/search-pending-quotes',
      },
    },
    {
      name: 'Devudud',
      what: 'Trips abroad',
      icon: 'p-airplane-tilt',
      start: { flags: ['enableTravelPolicy'], address: '/travel-insurance/devudud' },
      quotes: {
        flags: ['enableTravelSearch'],
        address: '/travel-insurance/devudud/wf-search-pending-quotes',
      },
    },
  ],
  'Accident and loans': [
    {
      name: 'Sampara',
      what: 'Personal accident',
      icon: 'p-bandaids',
      start: { flags: ['enableHealthPolicy'], address: '/personalaccident-insurance/sampara' },
      quotes: {
        flags: ['enableHealthSearch'],
        address: '/personalaccident-insurance/sampara/search-pending-quotes',
      },
    },
    {
      name: 'Personal accident',
      what: 'Individual plan',
      icon: 'p-bandaids',
      start: {
        flags: ['enablerozuvuPolicy'],
        address: '/personalaccident-insurance/Individual-Pa',
      },
      quotes: {
        flags: ['enablerozuvuPolicy'],
        address: '/personalaccident-insurance/Individual-Pa/search-pending-quotes',
      },
    },
    {
      name: 'Repayo',
      what: 'Loan instalments',
      icon: 'p-hand-coins',
      start: {
        flags: ['enableHealthPolicy', 'enablerozuvuPolicy'],
        address: '/repayo/repayo-flow/get-quote',
      },
      quotes: {
        flags: ['enableHealthSearch', 'enablerozuvuPolicy'],
        address: '/repayo/repayo-flow/search-pending-quotes',
      },
    },
  ],
  'Agent portal': [
    {
      name: 'Travel',
      what: 'Price and policy',
      icon: 'p-airplane-tilt',
      start: {
        flags: ['enableTravelPolicy'],
        openPortal: (out) => out.onsearchPolicy('Travel', 'IssuePolicy'),
      },
    },
    {
      name: 'Travel policies',
      what: 'Find a policy',
      icon: 'p-file-magnifying-glass',
      start: {
        flags: ['enableTravelSearch'],
        openPortal: (out) => out.onsearchPolicy('Travel', 'Search'),
      },
    },
    {
      name: 'Group Covid',
      what: 'New policy',
      icon: 'p-first-aid-kit',
      start: {
        flags: ['enableCovidPolicy'],
        openPortal: (out) => out.onsearchPolicy('GroupCovid', 'IssuePolicy'),
      },
    },
    {
      name: 'Group Covid policies',
      what: 'Find a policy',
      icon: 'p-file-magnifying-glass',
      start: {
        flags: ['enableCovidSearch'],
        openPortal: (out) => out.onsearchPolicy('GroupCovid', 'Search'),
      },
    },
    {
      name: 'Commercial lines',
      what: 'Cover for companies',
      icon: 'p-buildings',
      start: {
        flags: ['enableHealthPolicy', 'enableostrelProducts'],
        openPortal: (out) => out.commercialClicked(),
      },
    },
  ],
  Documents: [
    {
      name: "Ruvivo's terms",
      what: 'For customers of the bank',
      icon: 'p-files',
      start: { flags: RUVIVO_AND_CALLS, address: '/Ruvivo' },
    },
  ],
};

/** What a seller may open: by the rights, and among the screens that the session opens at all. */
export function tileGroupsFor(
  flags: Partial<SellerFlags>,
  mayOpen: (address: string) => boolean,
): readonly TileGroup[] {
  const ifAllowed = (link?: TileLink) =>
    link?.flags.some((flag) => flags[flag]) &&
    (link.openPortal || (link.address && mayOpen(link.address)))
      ? link
      : undefined;
  return Object.entries(TILES)
    .map(([name, tiles]) => ({
      name,
      tiles: tiles
        .map((tile) => ({ ...tile, start: ifAllowed(tile.start), quotes: ifAllowed(tile.quotes) }))
        .filter(({ start, quotes }) => start || quotes),
    }))
    .filter(({ tiles }) => tiles.length);
}
