/*
 * Turns a Kinfold record into the sections of the summary, which the policy summary and the
 * offline payment screen both use. Each section names the screen where its data is entered. The
 * facts are label and text pairs computed from the record, which isn't changed. The proposer
 * section depends on a second function, because its data may not have been entered yet.
 */
import { formatRupeesShort } from '../../../common/fields/money';
import {
  createPolicyPeriodFact,
  createProposerFacts,
  formatAddress,
} from '../../../common/summary/facts';
import { createHealthSection } from '../../../common/summary/health-section';
import { SummarySection } from '../../../common/summary/summary-settings';
import { listChosenCoverTexts } from '../../shared/covers';
import {
  formatInstalments,
  formatPreviousPolicies,
  getInsuredPeopleFacts,
} from '../../shared/summary-facts';
import { COVERS } from '../covers';
import { KinfoldModel } from '../kinfold.model';
import { KINFOLD } from '../kinfold.product';
import { getInsuredPeople } from '../people';
import { getChosenPrice } from '../price.rules';
import { KINFOLD_HEALTH } from '../questions';

/**
 * Builds the sections in display order. The health section is told whether every person has
 * `medicalQuestions`; one person without them makes this false, even if the others have answered.
 */
export function createSummarySections(record: KinfoldModel): SummarySection[] {
  const { existingInsurerData, insuredDetails, product } = record;
  // The term is a string, so it is compared with '1': '1' becomes "1 year" and '3' becomes "3
  // years". An empty term or sum insured stays empty instead of becoming a text such as "undefined
  // years".
  const { installmentTerm, periodOfInsurance: years, sumInsured } = product;
  return [
    {
      heading: 'Cover',
      screen: 'kinfold-premium',
      facts: [
        ['Sum insured', sumInsured && `${formatRupeesShort(sumInsured)} for the whole family`],
        ['Extra covers', listChosenCoverTexts(COVERS, record).join(', ')],
        createPolicyPeriodFact(getChosenPrice(record)?.POLICYSTARTDATE),
        ['Policy term', years && (years === '1' ? '1 year' : `${years} years`)],
        ['Payments', formatInstalments(installmentTerm, KINFOLD.premium(record))],
        ['Switching from', formatPreviousPolicies(existingInsurerData)],
      ],
    },
    {
      heading: 'People',
      screen: 'insured-details',
      extraLinks: [{ label: 'Add or remove', screen: 'kinfold-premium-form' }],
      facts: getInsuredPeopleFacts({ insuredDetailsData: getInsuredPeople(record) }),
    },
    createHealthSection(
      record,
      KINFOLD_HEALTH,
      insuredDetails.every((insured) => insured.medicalQuestions),
    ),
    { heading: 'Proposer', screen: 'proposer-details', facts: getProposerAndNomineeFacts(record) },
  ];
}

function getProposerAndNomineeFacts(record: KinfoldModel): SummarySection['facts'] {
  const { contactDetails: proposerContact, generalDetails: nominee, proposerInfo } = record;
  // The first address line shows whether the proposer's details have been entered. Without it, the
  // section has no facts, even if the record already has a name or mobile number.
  if (!proposerContact.addressOne) return [];
  const addressLines = [
    proposerContact.addressOne,
    proposerContact.addressTwo,
    proposerContact.addressThree,
    proposerContact.addressFour,
  ];
  // The text for Form 60 is empty unless the value is exactly 'Yes'.
  return [
    ...createProposerFacts(KINFOLD.customer(record), {
      aadhaar: proposerInfo.aadharNumber,
      address: formatAddress(addressLines, proposerContact.city, proposerContact.pincode),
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
