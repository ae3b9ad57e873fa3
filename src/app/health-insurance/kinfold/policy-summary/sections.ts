import { nameOf } from '../../../common/record/who';
import { addressOf, proposerFacts } from '../../../common/summary/facts';
import { healthSection } from '../../../common/summary/health-section';
import { SummarySection } from '../../../common/summary/summary-settings';
import { paymentsInWords, peopleFacts, previousPolicies } from '../../shared/summary-facts';
import { coverFacts } from '../cover-facts';
import { KinfoldModel } from '../kinfold.model';
import { KINFOLD } from '../kinfold.product';
import { insuredIn } from '../people';
import { KINFOLD_HEALTH } from '../questions';

export function sectionsOf(record: KinfoldModel): SummarySection[] {
  const { existingInsurerData, insuredDetails, product } = record;
  const { periodOfInsurance: years, installmentTerm } = product;
  return [
    {
      heading: 'Cover',
      screen: 'kinfold-premium',
      facts: [
        ...coverFacts(record),
        ['Policy term', years === '1' ? '1 year' : `${years} years`],
        ['Payments', paymentsInWords(installmentTerm, KINFOLD.premium(record))],
        ['Moves from', previousPolicies(existingInsurerData)],
      ],
    },
    {
      heading: 'People',
      screen: 'insured-details',
      also: [{ label: 'Add or remove', screen: 'kinfold-premium-form' }],
      facts: peopleFacts({ insuredDetailsData: insuredIn(record) }),
    },
    healthSection(
      record,
      KINFOLD_HEALTH,
      insuredDetails.every((one) => one.medicalQuestions),
    ),
    { heading: 'Proposer', screen: 'proposer-details', facts: whoBuys(record) },
  ];
}

function whoBuys(record: KinfoldModel): SummarySection['facts'] {
  const { contactDetails: home, generalDetails: nominee, proposerInfo } = record;
  if (!home.addressOne) return [];
  const lines = [home.addressOne, home.addressTwo, home.addressThree, home.addressFour];
  return [
    ...proposerFacts(KINFOLD.customer(record), {
      aadhaar: proposerInfo.aadharNumber,
      address: addressOf(lines, home.city, home.pincode),
      nominee: nameOf({ firstName: nominee.nomineeFirstname, lastName: nominee.nomineeLastname }),
      relation: nominee.nomineeRelationship,
    }),
    ['Form 60', proposerInfo.form60 === 'Yes' ? 'Signed, in place of a PAN' : ''],
  ];
}
