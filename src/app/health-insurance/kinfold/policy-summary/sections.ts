import { rupeesInWords } from '../../../common/fields/money';
import { addressOf, proposerFacts, termFact } from '../../../common/summary/facts';
import { healthSection } from '../../../common/summary/health-section';
import { SummarySection } from '../../../common/summary/summary-settings';
import { chosenCoverNames } from '../../shared/covers';
import { paymentsInWords, peopleFacts, previousPoliciesInWords } from '../../shared/summary-facts';
import { COVERS } from '../covers';
import { KinfoldModel } from '../kinfold.model';
import { KINFOLD } from '../kinfold.product';
import { insuredPeople } from '../people';
import { chosenPrice } from '../price.rules';
import { KINFOLD_HEALTH } from '../questions';

export function sectionsOf(record: KinfoldModel): SummarySection[] {
  const { existingInsurerData, insuredDetails, product } = record;
  const { installmentTerm, periodOfInsurance: years, sumInsured } = product;
  return [
    {
      heading: 'Cover',
      screen: 'kinfold-premium',
      facts: [
        ['Sum insured', sumInsured && `${rupeesInWords(sumInsured)} for the whole family`],
        ['Extra covers', chosenCoverNames(COVERS, record).join(', ')],
        termFact(chosenPrice(record)?.POLICYSTARTDATE),
        ['Policy term', years && (years === '1' ? '1 year' : `${years} years`)],
        ['Payments', paymentsInWords(installmentTerm, KINFOLD.premium(record))],
        ['Switching from', previousPoliciesInWords(existingInsurerData)],
      ],
    },
    {
      heading: 'People',
      screen: 'insured-details',
      also: [{ label: 'Add or remove', screen: 'kinfold-premium-form' }],
      facts: peopleFacts({ insuredDetailsData: insuredPeople(record) }),
    },
    healthSection(
      record,
      KINFOLD_HEALTH,
      insuredDetails.every((one) => one.medicalQuestions),
    ),
    { heading: 'Proposer', screen: 'proposer-details', facts: proposerSummary(record) },
  ];
}

function proposerSummary(record: KinfoldModel): SummarySection['facts'] {
  const { contactDetails: home, generalDetails: nominee, proposerInfo } = record;
  if (!home.addressOne) return [];
  const lines = [home.addressOne, home.addressTwo, home.addressThree, home.addressFour];
  return [
    ...proposerFacts(KINFOLD.customer(record), {
      aadhaar: proposerInfo.aadharNumber,
      address: addressOf(lines, home.city, home.pincode),
      nominee: {
        firstName: nominee.nomineeFirstname,
        lastName: nominee.nomineeLastname,
        dateOfBirth: nominee.nomineeDob,
        relation: nominee.nomineeRelationship,
      },
    }),
    ['Form 60', proposerInfo.form60 === 'Yes' ? 'Signed because there is no PAN' : ''],
  ];
}
