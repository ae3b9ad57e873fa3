import { rupees, rupeesInWords } from '../../common/fields/money';
import { Fact } from '../../common/look/facts.component';
import { Cover } from '../../common/quote/priced-choice';
import { Product } from '../../common/record/product';
import { addressOf, joined, nameOf, proposerFacts } from '../../common/summary/facts';
import { SummarySection } from '../../common/summary/summary-settings';
import { ACCIDENT_COVERS } from './accident';
import { ContentsCover } from './contents.rules';
import { HomePolicyRecord, isYes, policyPeriod, sumInsuredOfContents } from './home.model';

interface Covers<R> {
  contents: readonly ContentsCover[];
  /** Beside the accident covers, which both home products have. */
  extras: readonly Cover<R>[];
}

/** What is insured, where, and who buys the policy. */
export function homeSections<R extends HomePolicyRecord>(
  product: Product<R>,
  covers: Covers<R>,
  record: R,
): SummarySection[] {
  return [
    { heading: 'Building', screen: 'buildingGetQuote', facts: buildingFacts(record) },
    {
      heading: 'Contents',
      screen: 'contentsGetQuote',
      facts: contentsFacts(record, covers.contents),
    },
    {
      heading: 'Cover',
      screen: 'selectPlan',
      facts: [
        ['Policy term', joined(policyPeriod(record), ' to ')],
        ['Extra covers', joined(extraCovers(record, covers.extras))],
      ],
    },
    { heading: 'Insured home', screen: 'buildingDetails', facts: propertyFacts(record) },
    { heading: 'Proposer', screen: 'proposerDetails', facts: whoBuys(product, record) },
  ];
}

function buildingFacts({ homeProduct }: HomePolicyRecord): Fact[] {
  const { homeShield: building, typeOfPolicy } = homeProduct;
  if (!building || typeOfPolicy === 'Home Content') return [];
  const { buildingSI, compoundwallSI, costOfConstruction, totalSI } = building;
  return [
    ['Sum insured', inWords(buildingSI)],
    ['Building cost', Number(costOfConstruction) ? `${rupees(costOfConstruction)} a sq ft` : ''],
    ['Compound wall', inWords(compoundwallSI)],
    ['Total', Number(compoundwallSI) ? inWords(totalSI) : ''],
  ];
}

function contentsFacts(
  { homeProduct }: HomePolicyRecord,
  covers: readonly ContentsCover[],
): Fact[] {
  const { homeContent: contents, typeOfPolicy } = homeProduct;
  if (!contents || typeOfPolicy === 'Home Building') return [];
  return [
    ...covers.map(({ kind, name }): Fact => [name, inWords(contents[`${kind}Value`])]),
    ['Total', inWords(sumInsuredOfContents(contents))],
  ];
}

function extraCovers<R extends HomePolicyRecord>(
  record: R,
  extras: readonly Cover<R>[],
): readonly string[] {
  const building = record.homeProduct.homeShield;
  const chosen = [...ACCIDENT_COVERS, ...extras].filter((cover) => cover.isOn(record));
  return [
    isYes(building?.lossOfRent) ? `Loss of rent for ${building!.noOfMonths} months` : '',
    isYes(building?.alternateAccommodation)
      ? `Another home for ${building!.acNoOfMonths} months`
      : '',
    isYes(building?.coverTerrorismRisk) ? 'Terrorism' : '',
    ...chosen.map(({ name }) => name),
  ];
}

function propertyFacts({ homeProduct }: HomePolicyRecord): Fact[] {
  const property = homeProduct.propertyDetails;
  if (!property?.address1) return []; // a saved quote may have no property yet
  const { address1, address2, address3, address4, area, city, pincode, floorNumber } = property;
  return [
    ['Address', addressOf([address1, address2, address3, address4, area], city, pincode)],
    ['Floor', String(floorNumber || '')],
  ];
}

function whoBuys<R extends HomePolicyRecord>(product: Product<R>, record: R): Fact[] {
  const { proposer } = record;
  const { addressLine1, addressLine2, addressLine3, addressLine4, area, city, pincode } = proposer;
  if (!addressLine1) return [];
  return proposerFacts(product.customer(record), {
    aadhaar: proposer.aadharNumber,
    address: addressOf(
      [addressLine1, addressLine2, addressLine3, addressLine4, area],
      city,
      pincode,
    ),
    nominee: nameOf(proposer.nomineFirstName, proposer.nomineLastName),
    relation: proposer.nomineeRelationShipWithProposer,
  });
}

function inWords(sum?: number | null): string {
  return Number(sum) ? rupeesInWords(sum!) : '';
}
