/*
 * Turns a health record into labelled facts for a summary: the insured people, the proposer, the
 * cover, and the payments with previous policies. Each exported facts function reads its part of
 * the record and returns label and text pairs without changing the record. Details that aren't
 * known mostly become empty texts, which the joining helpers and fallback texts build on.
 */
import { ExistingInsurerData } from '../../common/common.model';
import { formatLabelForSentence } from '../../common/fields/control-state';
import { formatRupees, formatRupeesShort } from '../../common/fields/money';
import { Fact } from '../../common/look/facts.component';
import { toLabelledPeople } from '../../common/people/relations';
import { toCustomer } from '../../common/product/describe';
import { Insured } from '../../common/proposal/insured.rules';
import { getPersonName } from '../../common/record-people/people';
import { createProposerFacts, formatAddress, joinTexts } from '../../common/summary/facts';
import { getSumInsuredScopeText, RecordWithCover } from './cover-type';
import { getChosenTermPrice, getPolicyOverlapWarning } from './health-price';
import { HealthPolicyRecord } from './health.model';

export function getInsuredPeopleFacts({
  insuredDetailsData: members,
}: {
  insuredDetailsData: readonly Insured[];
}): Fact[] {
  // The labelled people must be in the same order as `members`, because the index is used to find
  // each person's details.
  return toLabelledPeople(members).map(({ label }, index) => {
    const { firstName, lastName, dateOfBirth, gender, ...otherDetails } = members[index];
    // The gender is left out until a first name is entered. Weight and height are also left out
    // while they are missing or zero.
    const details = [
      getPersonName({ firstName, lastName }),
      dateOfBirth,
      firstName && gender.toLowerCase(),
      otherDetails.occupation?.toLowerCase(),
      formatHeight(otherDetails),
      otherDetails.weight && `${otherDetails.weight}\u00a0kg`,
    ];
    return [label, joinTexts(details) || 'Not entered yet'];
  });
}

/** Returns the height as "5 ft 9 in", even if only the centimetres are known. */
function formatHeight({ height = 0, heightInFeet: feet, heightInInch = 0 }: Partial<Insured>) {
  // Rounding the total before splitting it avoids "5 ft 12 in": 182 cm is 71.65 inches, which
  // becomes 72 and then 6 ft 0 in. Feet and inches that were entered take precedence over the
  // centimetres.
  const inches = feet ? feet * 12 + heightInInch : Math.round(height / 2.54);
  // A height of zero returns 0 instead of a text, so the caller must treat it as missing.
  return inches && `${Math.floor(inches / 12)}\u00a0ft\u00a0${inches % 12}\u00a0in`;
}

export function getProposerSummaryFacts({
  proposerDetailsData: proposer,
}: Pick<HealthPolicyRecord, 'proposerDetailsData'>): Fact[] {
  const { address1, address2, address3, address4, city, pinCode } = proposer;
  // The address marks whether the proposer's details are filled in. Without its first line, there
  // are no proposer facts at all, even if a name is known.
  if (!address1) return [];
  const facts = createProposerFacts(toCustomer(proposer), {
    aadhaar: proposer.proposerAadharNumber,
    address: formatAddress([address1, address2, address3, address4], city, pinCode),
    nominee: {
      firstName: proposer.nomineeFirstName,
      lastName: proposer.nomineeLastName,
      dateOfBirth: proposer.nomineeDateOfBirth,
      relation: proposer.nomineeRelationship,
    },
  });
  return [...facts, ['Form 60', proposer.form60 === 'Yes' ? 'Signed because there is no PAN' : '']];
}

export function getCoverFacts(record: RecordWithCover, extraCovers: readonly string[]): Fact[] {
  const { deductibleAmount, planType, policyExpiryDate, policyStartDate, sumInsured } =
    record.calculatePremiumData;
  // The scope of the sum insured is only added to an actual amount, so a record without one
  // doesn't show a scope by itself.
  return [
    ['Plan', planType],
    [
      'Sum insured',
      sumInsured
        ? joinTexts(
            [formatRupeesShort(sumInsured), formatLabelForSentence(getSumInsuredScopeText(record))],
            ' ',
          )
        : '',
    ],
    ['Deductible', deductibleAmount ? formatRupeesShort(deductibleAmount) : ''],
    ['Extra covers', joinTexts(extraCovers)],
    ['Policy term', joinTexts([policyStartDate, policyExpiryDate], ' to ')],
  ];
}

/**
 * Combines the chosen term's price with the previous and other policies. Other policies are read
 * from the first insured person only, and an empty list of people gives empty texts for them.
 */
export function getPaymentAndPolicyFacts(record: HealthPolicyRecord): Fact[] {
  const { calculatePremiumData, existingInsurerData, insuredDetailsData } = record;
  const [firstInsured] = insuredDetailsData;
  const otherPolicies = firstInsured?.otherInsurancePolicyDetails ?? [];
  // This answer is needed because a saved quote can omit the previous insurer's name.
  const isSwitchingInsurer = firstInsured?.isInsuredOptingForPortability === 'Yes';
  return [
    [
      'Payments',
      formatInstalments(
        calculatePremiumData.installmentTerm,
        getChosenTermPrice(record)?.finalPremium,
      ),
    ],
    [
      'Switching from',
      formatPreviousPolicies(existingInsurerData) || (isSwitchingInsurer ? 'Another insurer' : ''),
    ],
    ['Start', getPolicyOverlapWarning(record)],
    ['Other policy', joinTexts(otherPolicies.map(({ policyNumber }) => policyNumber))],
    ['Employee', joinTexts(otherPolicies.map(({ employeeNumber }) => employeeNumber))],
  ];
}

/** Returns the instalments as text, for example "12 a year, ₹1,580 each (₹18,960 a year)". */
export function formatInstalments(
  paymentsPerYear: number | string | undefined,
  amountPerPayment = 0,
): string {
  // The term can be a text such as "4", so it is converted first. With 5,000 per payment, that
  // gives 20,000 a year. A missing term becomes NaN, which fails the comparison below and gives an
  // empty text, as a single payment does.
  const paymentCount = Number(paymentsPerYear);
  return paymentCount > 1
    ? `${paymentCount} a year, ${formatRupees(amountPerPayment)} each (${formatRupees(amountPerPayment * paymentCount)} a year)`
    : '';
}

/**
 * Without policies, the result is empty, which lets `getPaymentAndPolicyFacts` fall back to
 * "Another insurer".
 */
export function formatPreviousPolicies(policies: readonly ExistingInsurerData[] = []): string {
  return policies.map(formatPreviousPolicy).join('; ');
}

function formatPreviousPolicy({
  insurerName,
  policyNumber,
  expiryDate,
  portingReason,
}: ExistingInsurerData) {
  // Each porting reason becomes a separate part of the text, and a missing list adds nothing.
  return joinTexts([
    insurerName,
    policyNumber,
    expiryDate && `until ${expiryDate}`,
    ...(portingReason ?? []),
  ]);
}
