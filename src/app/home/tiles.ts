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
  /** A screen of the app. */
  address?: string;
  /** Leaves the app. */
  open?(out: WaysOut): void;
  /** Page models that tell the product what was chosen here. */
  note?: Readonly<Record<string, string>>;
}

export interface Line {
  name: string;
  tiles: readonly Tile[];
}

type Seers = readonly (keyof Flags)[];

/** Whoever has one of these flags may go there. Until the screen is built there is no address, and no tile. */
interface Way {
  flags: Seers;
  address?: string;
}

interface Sold extends Omit<Tile, 'address' | 'open'> {
  /** Where a sale begins. */
  start: Way;
  /** Where saved quotes are found. */
  quotes?: Way;
}

const BANKS: Seers = ['enableruvivoProducts', 'enableostrelProducts'];
const RUVIVO_AND_CALLS: Seers = ['enableruvivoProducts', 'enableCallcenterProducts'];

/** An entry a product. */
const PRODUCTS: Readonly<Record<string, readonly Sold[]>> = {
  Health: [
    {
      name: 'Devazu',
      what: 'Family health',
      icon: 'p-heartbeat',
      start: { flags: ['enableHealthPolicy', ...BANKS], address: '/health-insurance/devazu' },
      quotes: {
        flags: ['enableHealthSearch', ...BANKS],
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
      what: 'Family health, with ABCD cover',
      icon: 'p-shield-plus',
      note: { selectedProduct: 'thp' },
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
      note: { selectedProduct: 'thpGroup' },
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
      what: 'Health for students',
      icon: 'p-student',
      start: { flags: ['enableHealthPolicy'], address: '/olvane' },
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
      start: { flags: ['enableHealthPolicy', 'enablerozuvuPolicy'] },
      quotes: { flags: ['enableHealthSearch', 'enablerozuvuPolicy'] },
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
        address: '/vehicle-insurance/two-wheeler-insurance',
      },
      quotes: {
        flags: ['enableTwoWheelerSearch'],
        address: '/vehicle-insurance/two-wheeler-insurance/search-pending-quotes',
      },
    },
  ],
  Home: [
    {
      name: 'Hemavara',
      what: 'Building and contents',
      icon: 'p-house-line',
      start: {
        flags: ['enableIssueHomePolicy', 'enableZOZEZAProducts', ...BANKS],
        address: '/home-insurance/hemavara',
      },
      quotes: {
        flags: ['enableHomeSearch', 'enableZOZEZAProducts', ...BANKS],
        address: '/home-insurance/hemavara/search-pending-quotes',
      },
    },
    {
      name: 'Domvela',
      what: 'Building and contents, with more covers',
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
    },
  ],
};

const PORTAL: readonly (Tile & { flags: Seers })[] = [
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
];

/** What a seller may open. */
export function linesFor(flags: Partial<Flags>): readonly Line[] {
  const isSeenBy = (seers: Seers) => seers.some((flag) => flags[flag]);
  const isOpen = (way?: Way): way is Way => !!way?.address && isSeenBy(way.flags);
  const lines: Line[] = Object.entries(PRODUCTS).map(([name, products]) => ({
    name,
    tiles: products
      .filter(({ start }) => isOpen(start))
      .map((product) => ({ ...product, address: product.start.address })),
  }));
  const quotes: Tile[] = Object.values(PRODUCTS)
    .flat()
    .filter((product) => isOpen(product.quotes))
    .map(({ name, quotes, note }) => ({
      name: `${name} quotes`,
      what: 'Find one',
      icon: 'p-file-magnifying-glass',
      address: quotes!.address,
      note,
    }));
  lines.push({ name: 'Quotes and policies', tiles: quotes });
  lines.push({ name: 'Agent portal', tiles: PORTAL.filter((tile) => isSeenBy(tile.flags)) });
  return lines.filter(({ tiles }) => tiles.length);
}
