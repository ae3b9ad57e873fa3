/*
 * Checks the summary's texts for a policy with nearly everything chosen: covers, a top-up,
 * instalments, a previous insurer, an illness and a smoking habit. The record is filled first,
 * then the sections are created once and compared as label and text pairs.
 */
import { HABITS } from '../../../../environments/insurer/health';
import { newLifestyleDetails, newMedicalDetails } from '../../shared/health.model';
import { newDevazuInsured, newDevazuRecord } from '../devazu.model';
import { createSummarySections } from './sections';

it('shows everything that the customer buys and declares', () => {
  const record = newDevazuRecord();
  const illness = {
    nameOfIllness: 'Malaria',
    monthOfDiagnosis: 'June',
    yearOfDiagnosis: '2023',
    medicationDetail: 'Quinine',
    treatmentOutCome: 'Cured',
  };
  // Object.assign accepts incomplete entries, such as a quote with nothing but a premium.
  Object.assign(record, {
    isVTUOpted: 'Yes',
    premiumQuoteDetails: [{ finalPremium: 1500.5 }],
    existingInsurerData: [{ insurerName: 'Konkan General', policyNumber: 'KG-77' }],
    insuredDetailsData: [
      {
        ...newDevazuInsured('Self'),
        ...{ firstName: 'Arvind', lastName: 'Mehta', dateOfBirth: '14/03/1978', gender: 'Male' },
        ...{ occupation: 'Teacher', heightInFeet: 5, heightInInch: 9, weight: 74 },
        medicalDetails: newMedicalDetails(),
        lifestyleDetails: {
          ...newLifestyleDetails(),
          ...{ smoking: 'Yes', smokingQuantity: '3', smokingNumberOfYears: '1' },
        },
        additionMedicalDetails: [illness],
      },
    ],
  });
  // Four instalments of 1,500.50 make the 6,002 a year expected below, and 2000000 is written as
  // 20 lakh.
  Object.assign(record.calculatePremiumData, {
    hospitalCashbenefitOpted: 'on',
    isVoluntaryCoPaymentSelected: 'Yes',
    voluntaryCoPaymentPercentage: 20,
    installmentTerm: '4',
    vtuSumInsured: '2000000',
  });
  Object.assign(record.proposerDetailsData, {
    address1: '14 Lake View Road',
    panNumber: 'ABCPM4321K',
  });

  const sections = createSummarySections(record);
  // Facts without a text are dropped, so the comparison sees just the labels that have something
  // to show.
  const facts = sections.flatMap((section) => section.facts).filter(([, text]) => text);
  // The PAN ABCPM4321K must appear masked, with its last four characters readable.
  expect(Object.fromEntries(facts)).toMatchObject({
    'Extra covers': 'Hospital cash, Pay a share of each claim (20%)',
    'Second policy': 'VarelTopUp of ₹20 lakh',
    Payments: '4 a year, ₹1,500.50 each (₹6,002 a year)',
    'Switching from': 'Konkan General, KG-77',
    Self: 'Arvind Mehta, 14/03/1978, male, teacher, 5\u00a0ft\u00a09\u00a0in, 74\u00a0kg',
    Arvind: 'Malaria, June 2023, medicine: Quinine, now: Cured',
    PAN: 'XXXXXX321K',
  });
  // Relies on the health section being the third that createSummarySections returns.
  const smokes = sections[2].answers?.find(({ ask }) => ask === HABITS.smoking.ask);
  // Leaves the unit of the quantity open, but requires the singular "1 year".
  expect(smokes?.who).toMatch(/^Arvind \(3 .* for 1 year\)$/);
});
