/*
 * Holds the catalogue of home screen tiles and works out which of them a seller gets to see. A
 * tile has up to two links, and a link joins the flags that unlock it with either an address in
 * the app or a call to the insurer's portals. `getAllowedTileGroups` takes the seller's flags and
 * an address check from its caller, clears the links that fail, then drops tiles without links and
 * groups without tiles. It builds new groups and tiles on each call, so the catalogue stays as it
 * was written. Nothing is opened here: a portal link acts only once it is given a `PortalActions`.
 */
import { TESSEL } from '../../environments/insurer/tiles';
import { IconName } from '../common/look/icon-names';
import { PageModels } from '../common/session/page-models';
import { SellerFlags } from '../common/session/seller-flags';
import { PolicyTask } from './home.rules';

/** Opens the insurer's portals, which are outside the app. The home screen implements this for its tiles. */
export interface PortalActions {
  /**
   * Takes the same two values as `getPortalPagePath`, which turns `Travel` and `Search` into
   * `health/Travel`.
   */
  onsearchPolicy(subline: string, task: PolicyTask): void;
  commercialClicked(): void;
}

/** A link of a tile. Shown to users who have at least one of its `flags`. */
interface TileLink {
  /**
   * One matching flag is enough, and an empty list would hide the link from everybody. The `keyof`
   * type turns a misspelt flag into a compile error.
   */
  flags: readonly (keyof SellerFlags)[];
  /** The address of a screen in the app. */
  address?: string;
  /** Opens a portal outside the app. Used for links without an `address`. */
  openPortal?(portalActions: PortalActions): void;
}

export interface Tile {
  /**
   * Not unique, so it can't serve as a key. The catalogue has two tiles named VarelTopUp, and a
   * seller with both `enableHealthPolicy` and `enableCallcenterProducts` gets both of them.
   */
  name: string;
  description: string;
  icon: IconName;
  /**
   * The main link, also for tiles that only find or show something, such as Travel policies or
   * Ruvivo's terms. It is undefined when the seller may not use it: with `enableHomeSearch` alone,
   * Hemavara keeps just its quotes link.
   */
  saleLink?: TileLink;
  /**
   * Left out in the catalogue where a tile has a single purpose, such as Olvane or the portal
   * tiles. Otherwise it is undefined when the seller lacks its flags or can't open its address.
   */
  quotesLink?: TileLink;
  /** The edition of Tessel that the tile opens. Both editions have the same address. */
  selectedProduct?: PageModels['selectedProduct'];
}

/**
 * Groups returned by `getAllowedTileGroups` have at least one tile, so a heading never stands
 * alone.
 */
export interface TileGroup {
  name: string;
  tiles: readonly Tile[];
}

/**
 * `as const` keeps the flag names as literals. Widened to `string[]`, the list would no longer fit
 * the `flags` of a link.
 */
const RUVIVO_AND_CALL_CENTRE_FLAGS = ['enableruvivoProducts', 'enableCallcenterProducts'] as const;
/** Flags of users who sell the partner-bank editions of Devazu and Hemavara. */
const BANK_EDITION_FLAGS = [
  'enableDevazuandhmv',
  'enableostrelProducts',
  'enableCallcenterProducts',
] as const;

/** The address of the page for vehicle papers, which the home screen offers even to users without an API key. */
export const VEHICLE_PAPERS_ADDRESS = '/rcdetails';

/**
 * The order here is the order in the result, for groups as well as tiles, because `Object.entries`
 * follows the order in which such keys were written. A group name that is a whole number, such as
 * `2026`, would break this, as JavaScript lists those keys first. Sale and quotes links have
 * separate flags, so a change to who may sell a product usually concerns two lists.
 */
const TILES: Readonly<Record<string, readonly Tile[]>> = {
  Health: [
    {
      name: 'Devazu',
      description: 'Family health',
      icon: 'p-heartbeat',
      saleLink: {
        flags: ['enableHealthPolicy', ...BANK_EDITION_FLAGS],
        address: '/health-insurance/devazu',
      },
      quotesLink: {
        flags: ['enableHealthSearch', ...BANK_EDITION_FLAGS],
        address: '/health-insurance/devazu/search-pending-quotes',
      },
    },
    {
      name: 'VarelTopUp',
      description: 'More cover for large bills',
      icon: 'p-stack-plus',
      saleLink: {
        flags: ['enableHealthPolicy', 'enableVarelTopUp'],
        address: '/health-insurance/varel-topup',
      },
      quotesLink: {
        flags: ['enableHealthSearch'],
        address: '/health-insurance/varel-topup/search-pending-quotes',
      },
    },
    {
      name: 'VarelTopUp',
      description: 'For customers of the bank',
      icon: 'p-stack-plus',
      saleLink: { flags: RUVIVO_AND_CALL_CENTRE_FLAGS, address: '/health' },
      quotesLink: { flags: RUVIVO_AND_CALL_CENTRE_FLAGS, address: '/health/search-pending-quotes' },
    },
    {
      name: 'Tessel',
      description: TESSEL,
      icon: 'p-shield-plus',
      selectedProduct: 'thp',
      saleLink: {
        flags: ['enableHealthPolicy', 'enableruvivoProducts', 'enableThp'],
        address: '/health-insurance/thp',
      },
      quotesLink: {
        flags: ['enableHealthSearch', 'enableruvivoProducts', 'enableThp'],
        address: '/health-insurance/thp/search-pending-quotes',
      },
    },
    {
      name: 'Tessel Group',
      description: 'For members of a group policy',
      icon: 'p-shield-plus',
      selectedProduct: 'thpGroup',
      saleLink: {
        flags: ['enableHealthPolicy', 'enableruvivoProducts'],
        address: '/health-insurance/thp',
      },
      quotesLink: {
        flags: ['enableHealthSearch', 'enableruvivoProducts'],
        address: '/health-insurance/thp/search-pending-quotes',
      },
    },
    {
      name: 'Kinfold',
      description: 'The whole family on one policy',
      icon: 'p-users-three',
      saleLink: { flags: ['enableHealthPolicy'], address: '/health-insurance/kinfold' },
      quotesLink: {
        flags: ['enableHealthSearch'],
        address: '/health-insurance/kinfold/search-pending-quotes',
      },
    },
    {
      name: 'Nirvasa',
      description: 'Basic health',
      icon: 'p-first-aid-kit',
      saleLink: { flags: ['enableHealthPolicy'], address: '/health-insurance/nirvasa' },
      quotesLink: {
        flags: ['enableHealthSearch'],
        address: '/health-insurance/nirvasa/search-pending-quotes',
      },
    },
    {
      name: 'Brevola',
      description: 'Cash for days in hospital',
      icon: 'p-bed',
      saleLink: {
        flags: ['enableHealthPolicy', ...RUVIVO_AND_CALL_CENTRE_FLAGS],
        address: '/bv/health-insurance/brevola',
      },
      quotesLink: {
        flags: ['enableHealthSearch', ...RUVIVO_AND_CALL_CENTRE_FLAGS],
        address: '/bv/health-insurance/brevola/search-pending-quotes',
      },
    },
    {
      name: 'Olvane',
      description: 'Health cover for Olvane students',
      icon: 'p-student',
      saleLink: { flags: ['enableHealthPolicy'], address: '/olvane' },
    },
  ],
  Vehicles: [
    {
      name: 'Car',
      description: 'Damage and liability',
      icon: 'p-car',
      saleLink: {
        flags: ['enableCarPolicy'],
        address: '/vehicle-insurance/car-insurance/get-quote',
      },
      quotesLink: {
        flags: ['enableCarSearch'],
        address: '/vehicle-insurance/car-insurance/search-pending-quotes',
      },
    },
    {
      name: 'Two-wheeler',
      description: 'Damage and liability',
      icon: 'p-motorcycle',
      saleLink: {
        flags: ['enableTwoWheelerPolicy'],
        address: '/vehicle-insurance/two-wheeler-insurance/get-quote',
      },
      quotesLink: {
        flags: ['enableTwoWheelerSearch'],
        address: '/vehicle-insurance/two-wheeler-insurance/search-pending-quotes',
      },
    },
    {
      name: 'Vehicle papers',
      description: 'Certificates and licences',
      icon: 'p-files',
      saleLink: { flags: ['enableRCupload'], address: VEHICLE_PAPERS_ADDRESS },
    },
  ],
  Home: [
    {
      name: 'Hemavara',
      description: 'Building and contents',
      icon: 'p-house-line',
      saleLink: {
        flags: ['enableIssueHomePolicy', 'enableZOZEZAProducts', ...BANK_EDITION_FLAGS],
        address: '/home-insurance/hemavara',
      },
      quotesLink: {
        flags: ['enableHomeSearch', 'enableZOZEZAProducts', ...BANK_EDITION_FLAGS],
        address: '/home-insurance/hemavara/search-pending-quotes',
      },
    },
    {
      name: 'Domvela',
      description: 'Building and contents, with extra covers',
      icon: 'p-armchair',
      saleLink: {
        flags: [
          'enableIssueHomePolicy',
          'enableruvivoProducts',
          'enableZOZEZAProducts',
          'enablerozuvuPolicy',
        ],
        address: '/home-insurance/domvela',
      },
      quotesLink: {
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
      description: 'Trips in India',
      icon: 'p-train',
      saleLink: { flags: ['enableTravelPolicy'], address: '/travel-insurance/travora' },
      quotesLink: {
        flags: ['enableTravelSearch'],
        address: '/travel-insurance/travora/search-pending-quotes',
      },
    },
    {
      name: 'Devudud',
      description: 'Trips abroad',
      icon: 'p-airplane-tilt',
      saleLink: { flags: ['enableTravelPolicy'], address: '/travel-insurance/devudud' },
      quotesLink: {
        flags: ['enableTravelSearch'],
        address: '/travel-insurance/devudud/wf-search-pending-quotes',
      },
    },
  ],
  'Accident and loans': [
    {
      name: 'Sampara',
      description: 'Personal accident',
      icon: 'p-bandaids',
      saleLink: { flags: ['enableHealthPolicy'], address: '/personalaccident-insurance/sampara' },
      quotesLink: {
        flags: ['enableHealthSearch'],
        address: '/personalaccident-insurance/sampara/search-pending-quotes',
      },
    },
    {
      name: 'Personal accident',
      description: 'Individual plan',
      icon: 'p-bandaids',
      saleLink: {
        flags: ['enablerozuvuPolicy'],
        address: '/personalaccident-insurance/Individual-Pa',
      },
      quotesLink: {
        flags: ['enablerozuvuPolicy'],
        address: '/personalaccident-insurance/Individual-Pa/search-pending-quotes',
      },
    },
    {
      name: 'Repayo',
      description: 'Loan instalments',
      icon: 'p-hand-coins',
      saleLink: {
        flags: ['enableHealthPolicy', 'enablerozuvuPolicy'],
        address: '/repayo/repayo-flow/get-quote',
      },
      quotesLink: {
        flags: ['enableHealthSearch', 'enablerozuvuPolicy'],
        address: '/repayo/repayo-flow/search-pending-quotes',
      },
    },
  ],
  'Agent portal': [
    {
      name: 'Travel',
      description: 'Price and policy',
      icon: 'p-airplane-tilt',
      saleLink: {
        flags: ['enableTravelPolicy'],
        // The actions arrive as a parameter when the link is used, so the catalogue needs no
        // reference to the home screen. Having no address, the link also skips the address check,
        // and the flag alone decides. `getPortalPagePath` gives this pair the quick calculation
        // page.
        openPortal: (out) => out.onsearchPolicy('Travel', 'IssuePolicy'),
      },
    },
    {
      name: 'Travel policies',
      description: 'Find a policy',
      icon: 'p-file-magnifying-glass',
      saleLink: {
        flags: ['enableTravelSearch'],
        // A search, yet stored as the sale link, because this tile has nothing else to offer. It
        // needs `enableTravelSearch`, so a seller may have this tile without the Travel tile
        // above, or the other way round.
        openPortal: (out) => out.onsearchPolicy('Travel', 'Search'),
      },
    },
    {
      name: 'Group Covid',
      description: 'New policy',
      icon: 'p-first-aid-kit',
      saleLink: {
        flags: ['enableCovidPolicy'],
        // `GroupCovid` has to be spelt exactly like this: `getPortalPagePath` compares it to
        // choose the page for group policies, and another spelling would lead to the general
        // `health/basicDetails` page.
        openPortal: (out) => out.onsearchPolicy('GroupCovid', 'IssuePolicy'),
      },
    },
    {
      name: 'Group Covid policies',
      description: 'Find a policy',
      icon: 'p-file-magnifying-glass',
      saleLink: {
        flags: ['enableCovidSearch'],
        // For a search the product name becomes part of the path, here `health/GroupCovid`.
        openPortal: (out) => out.onsearchPolicy('GroupCovid', 'Search'),
      },
    },
    {
      name: 'Commercial lines',
      description: 'Cover for companies',
      icon: 'p-buildings',
      saleLink: {
        flags: ['enableHealthPolicy', 'enableostrelProducts'],
        // Needs neither product nor task, so it has its own action. As `enableHealthPolicy`
        // unlocks it too, agents for health see this tile although it belongs to no health group.
        openPortal: (out) => out.commercialClicked(),
      },
    },
  ],
  Documents: [
    {
      name: "Ruvivo's terms",
      description: 'For customers of the bank',
      icon: 'p-files',
      saleLink: { flags: RUVIVO_AND_CALL_CENTRE_FLAGS, address: '/Ruvivo' },
    },
  ],
};

/**
 * Flags that are missing from `sellerFlags` count as not set, so `{}` gives an empty list.
 * `canOpenAddress` is asked only about links whose flags already match, and never about portal
 * links. Both have to agree: with the flags of Zozeza and a check that accepts only addresses
 * ending in `/hemavara`, one group remains, with one tile that has only its sale link.
 */
export function getAllowedTileGroups(
  sellerFlags: Partial<SellerFlags>,
  canOpenAddress: (address: string) => boolean,
): readonly TileGroup[] {
  // Returns the link itself or undefined, and a tile without that link gives undefined as well.
  // With `enableHomeSearch` alone, Domvela's sale link has no matching flag and is cleared, while
  // its quotes link matches and goes on to the address check. A link with both `openPortal` and an
  // address would pass without that check, so a link should have just one of them.
  const getAllowedLink = (link?: TileLink) =>
    link?.flags.some((flag) => sellerFlags[flag]) &&
    (link.openPortal || (link.address && canOpenAddress(link.address)))
      ? link
      : undefined;
  // The spread has to come before the two links. The other way round, it would put the refused
  // links back. Both filters run after the links were cleared because they judge what is left:
  // with `enableIssueHomePolicy` alone, Home keeps Hemavara and Domvela, and the other six groups
  // lose all their tiles and disappear.
  return Object.entries(TILES)
    .map(([name, tiles]) => ({
      name,
      tiles: tiles
        .map((tile) => ({
          ...tile,
          saleLink: getAllowedLink(tile.saleLink),
          quotesLink: getAllowedLink(tile.quotesLink),
        }))
        .filter(({ saleLink, quotesLink }) => saleLink || quotesLink),
    }))
    .filter(({ tiles }) => tiles.length);
}
