import { rupeesInWords } from '../../../common/fields/money';
import { addressOf, proposerFacts, termFact } from '../../../common/summary/facts';
import { healthSection } from '../../../common/summary/health-section';
import { SummarySection } from '../../../common/summary/summary-settings';
import { coversIn } from '../../shared/covers';
import { paymentsInWords, peopleFacts, previousPolicies } from '../../shared/summary-facts';
import { COVERS } from '../covers';
import { KinfoldModel } from '../kinfold.model';
import { KINFOLD } from '../kinfold.product';
import { insuredIn } from '../people';
import { chosenQuote } from '../price.rules';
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
        ['Extra covers', coversIn(COVERS, record).join(', ')],
        termFact(chosenQuote(record)?.POLICYSTARTDATE),
        ['Policy term', years && (years === '1' ? '1 year' : `${years} years`)],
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
