/*
 * Turns a home policy record into the six sections of the summary, each with a heading, the screen
 * it belongs to and a list of labelled facts. createHomeSummarySections calls one helper for most
 * sections and builds the cover section itself. The products differ only in the details they pass
 * in, such as their contents covers and loan fact. Helpers return an empty list if their part of
 * the record isn't filled in, and an empty text for a single missing value, so the section order
 * never changes.
 */
import { SMALL_PIECES } from '../../../environments/insurer/homes';
import { isYes } from '../../common/backend/reply-values';
import { formatRupees, formatRupeesShort } from '../../common/fields/money';
import { Fact } from '../../common/look/facts.component';
import { Product } from '../../common/product/product';
import { getPersonName } from '../../common/record-people/people';
import {
  createNomineeFact,
  createProposerFacts,
  formatAddress,
  joinTexts,
} from '../../common/summary/facts';
import { SummarySection } from '../../common/summary/summary-settings';
import { ContentsCover } from './contents.rules';
import { getInsuredAddressText } from './home-address';
import { getContentsSumInsured, getPolicyPeriod, HomePolicyRecord, HomeShield } from './home.model';
import { findCoveredSpouse, toSpouseEntries } from './proposer-accident.rules';

interface HomeSummaryDetails {
  contentsCovers: readonly ContentsCover[];
  /** Material of the building, such as "Concrete". Set if the price depends on it. */
  buildingMaterial?: string;
  /**
   * Shown before the covers in the contents section.
   */
  extraContentsFacts?: readonly Fact[];
  /** Whether there is a loan on the home: "Yes", "No", or '' if not answered yet. */
  hasLoan: string;
  /** The loan number or the lender, depending on the product. */
  loanDetailFact: Fact;
}

export function createHomeSummarySections<R extends HomePolicyRecord>(
  product: Product<R>,
  {
    contentsCovers,
    buildingMaterial,
    hasLoan: loanAnswer,
    loanDetailFact,
    extraContentsFacts = [],
  }: HomeSummaryDetails,
  record: R,
): SummarySection[] {
  return [
    {
      heading: 'Building',
      screen: 'buildingGetQuote',
      facts: getBuildingFacts(record, buildingMaterial),
    },
    {
      heading: 'Contents',
      screen: 'contentsGetQuote',
      facts: getContentsFacts(record, contentsCovers, extraContentsFacts),
    },
    {
      heading: 'Cover',
      screen: 'selectPlan',
      facts: [
        ['Policy term', joinTexts(getPolicyPeriod(record), ' to ')],
        ['Extra covers', joinTexts(product.extraCovers?.(record) ?? [])],
        getLoanFact(record, loanAnswer),
        ...(loanAnswer === 'Yes' ? [loanDetailFact] : []),
      ],
    },
    { heading: 'Insured home', screen: 'buildingDetails', facts: getPropertyFacts(record) },
    {
      heading: 'Proposer',
      screen: 'proposerDetails',
      facts: getHomeProposerFacts(product, record),
    },
    { heading: 'Spouse', screen: 'proposerDetails', facts: getSpouseFacts(record) },
  ];
}

function getBuildingFacts({ homeProduct }: HomePolicyRecord, buildingMaterial = ''): Fact[] {
  const { homeShield: building, propertyDetails, typeOfPolicy } = homeProduct;
  // The policy type is checked as well as the section, so building data in the record isn't shown
  // for a policy that covers only contents.
  if (!building || typeOfPolicy === 'Home Content') return [];
  const {
    buildingAge,
    buildingSI,
    compoundwallSI,
    costOfConstruction,
    landscapeSI,
    sqftAreaBuilt,
    totalSI,
  } = building;
  // The building's own age counts only if the property details have no actualYears.
  const age = propertyDetails.actualYears ?? buildingAge;
  // The total appears only if a compound wall or landscape adds to the building. With a building
  // sum alone, it stays empty.
  return [
    ['Sum insured', formatSumInsured(buildingSI)],
    ['Built-up area', sqftAreaBuilt ? `${sqftAreaBuilt} sq ft` : ''],
    ['Building cost', costOfConstruction ? `${formatRupees(costOfConstruction)} a sq ft` : ''],
    ['Compound wall', formatSumInsured(compoundwallSI)],
    ['Landscape', formatSumInsured(landscapeSI)],
    ['Total', compoundwallSI || landscapeSI ? formatSumInsured(totalSI) : ''],
    ['Age', age ? `${age} years` : ''],
    ['Built of', buildingMaterial],
  ];
}

function getContentsFacts(
  { homeProduct }: HomePolicyRecord,
  covers: readonly ContentsCover[],
  extraFacts: readonly Fact[],
): Fact[] {
  const { homeContent: contents, typeOfPolicy } = homeProduct;
  if (!contents || typeOfPolicy === 'Home Building') return [];
  // Each kind has two fields in the contents: the kind itself holds whether it is insured, and the
  // kind followed by "Value" holds its sum.
  const toFact = ({ kind, name }: ContentsCover): Fact => [
    name,
    formatSumInsured(contents[`${kind}Value`]),
  ];
  // A total of 0 reads "None insured" only if the section has a price and no main cover is set to
  // yes. If a main cover is set to yes, or there is no price yet, the total stays empty.
  const total = getContentsSumInsured(contents);
  const mainCovers = covers.filter(({ isExtraCover }) => !isExtraCover);
  // A total of 0 doesn't mean that no goods are insured, because some replies omit the sums.
  const hasNoInsuredGoods =
    contents.premium !== undefined && !mainCovers.some(({ kind }) => isYes(contents[kind]));
  return [
    ...extraFacts,
    ...mainCovers.map(toFact),
    ['Total', !total && hasNoInsuredGoods ? 'None insured' : formatSumInsured(total)],
    ['Single pieces', isYes(contents.perItemLimit) ? SMALL_PIECES.yes : ''],
  ];
}

const LOAN_TEXTS: Readonly<Record<string, string>> = {
  Yes: 'There is a loan on the home',
  No: 'No loan on the home',
};

/** The customer's consent stores a missing answer as "No". It then stays valid if the seller answers "No" later. */
function getLoanFact({ homeProduct }: HomePolicyRecord, loanAnswer: string): Fact {
  // The loan question depends on the building section. Without one, the fact has no agreed text
  // either.
  if (!homeProduct.homeShield) return ['Loan', ''];
  // Example: for the answer '' the visible text is empty, but the agreed text is "No loan on the
  // home". For "Yes", both texts say that there is a loan.
  return ['Loan', LOAN_TEXTS[loanAnswer] ?? '', { agreed: LOAN_TEXTS[loanAnswer || 'No'] }];
}

function getPropertyFacts(record: HomePolicyRecord): Fact[] {
  const { homeShield, propertyDetails } = record.homeProduct;
  const address = getInsuredAddressText(record);
  // The address decides for the whole section: without it, floor and owner are left out too.
  if (!address) return [];
  return [
    ['Address', address],
    ['Floor', String(propertyDetails.floorNumber || '')],
    ['Owner', getOwnerText(homeShield)],
  ];
}

/**
 * An unanswered question gives an empty text, so that it isn't mistaken for "Somebody else".
 */
function getOwnerText(building: HomeShield | null): string {
  if (!building?.proposerOwnerSame) return '';
  return isYes(building.proposerOwnerSame) ? 'The proposer' : 'Somebody else';
}

function getSpouseFacts({ homeProduct }: HomePolicyRecord): Fact[] {
  const { firstName, lastName, dateOfBirth, occupation, nominee } = toSpouseEntries(
    findCoveredSpouse(homeProduct),
  );
  // toSpouseEntries returns an object even without a covered spouse, so an empty first name is
  // what shows that there is nobody to list.
  if (!firstName) return [];
  return [
    ['Name', getPersonName({ firstName, lastName })],
    ['Date of birth', dateOfBirth],
    ['Occupation', occupation],
    createNomineeFact(nominee),
  ];
}

function getHomeProposerFacts<R extends HomePolicyRecord>(product: Product<R>, record: R): Fact[] {
  const { proposer } = record;
  const { addressLine1, addressLine2, addressLine3, addressLine4, area, city, pincode } = proposer;
  // The first address line stands for a filled-in proposer. Until it is there, the section stays
  // empty, even if a name or mobile number is known.
  if (!addressLine1) return [];
  return createProposerFacts(product.customer(record), {
    aadhaar: proposer.aadharNumber,
    address: formatAddress(
      [addressLine1, addressLine2, addressLine3, addressLine4, area],
      city,
      pincode,
    ),
    nominee: {
      firstName: proposer.nomineFirstName,
      lastName: proposer.nomineLastName,
      dateOfBirth: proposer.nomineeDOB,
      relation: proposer.nomineeRelationShipWithProposer,
    },
  });
}

/**
 * Missing sums and 0 both become an empty text, so a cover without a sum doesn't show a zero
 * amount. A sum of 500000 becomes "₹5 lakh".
 */
function formatSumInsured(sum?: number | null): string {
  return sum ? formatRupeesShort(sum) : '';
}
